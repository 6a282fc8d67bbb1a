import { expect, test } from 'vitest'
import '../endpoints/index.ts'
import { servers } from './serve.ts'

const tables = import.meta.glob<string>(['@/api/endpoints/**/*.ts', '!**/*.test.ts'], {
  eager: true,
  query: '?raw',
  import: 'default',
})

/** No page calls these, and their tables name no field of a request that could be answered. */
const uncalled = [
  '/api/approval/getPendingList',
  '/api/car/getCarHistoryList',
  '/api/carteam/deleteCar',
  '/api/carteam/deleteCarGroup',
  '/api/carteam/getCarTeam',
  '/api/carteam/projectCarOrderDetail',
  '/api/digger/diggerInfoListByProject',
  '/api/diggerDeviceWork/getWorkTimeMachinesList',
  '/api/driver/auditAddToGroup',
  '/api/driver/auditList',
  '/api/driver/gotoWork',
  '/api/order/getOrderBySn',
  '/api/order/orderStatisticsDetail',
  '/api/placeorder/createOrderByPlate',
  '/api/project/orderStatistic',
  '/api/project/recover',
  '/api/report/bossBarChart',
  '/api/ticket/used',
  '/api/url/getShortUrl',
  '/api/user/problemList',
  '/api/user/problemTypeAll',
  '/diggerapi/digger/changeWorktype',
  '/diggerapi/digger/driverList',
  '/diggerapi/digger/getWorkOvertimeList',
  '/truckapi/truck/deleteCar',
  '/truckapi/truck/deleteCarGroup',
  '/truckapi/truck/forceUnbindCar',
]

// The types of `serve` already make sure that the right server answers each path.
test('the servers answer every endpoint of the app', () => {
  const paths = Object.values(tables).flatMap((table) => table.match(/(?<=')\/[\w/]+(?= ?')/g) ?? [])
  const unanswered = paths.filter((path) => !Object.values(servers).some((server) => server.has(path)))
  expect([...new Set(unanswered)].sort()).toEqual(uncalled)
})
