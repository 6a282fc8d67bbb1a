/*
 * Tests the three lookups that follow a scan: the driver, the owner of the truck and the time of
 * its open entry. The first two write into the current order, while the entry time goes to local
 * storage. `scan` sets up the site and the truck they work on, and each test then sets or holds
 * the answers. The phone is asked for an entry before the server.
 */
import { expect, test, vi } from 'vitest'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import { findCaptain, findDriver, noteOpenEntry } from './truckLookups'

const [drivers, owner] = ['/api/driver/getDriverList', '/api/carteam/getCarNumberInfo']

function scan(plateNumber: string) {
  const platform = simulate({ role: Role.siteAdmin })
  useProjectStore().SET_SELECT_PROJECT({ id: 101, title: '滨江新城', projectConfig: {} })
  const order = useOrderStore()
  order.setOrderInfoByScan({ plateNumber })
  return { ...platform, order }
}

test('the order learns of the last driver on duty and of the owner', async () => {
  const { order, on } = scan('粤B68R21')
  // Two of the three are on duty, one marked with a number and one with text. Both forms count and
  // the later one wins, so 司机1 is taken.
  const known = [1, '1', 0].map((work_status, i) => ({ user_id: i, username: `司机${i}`, work_status }))
  on(drivers, () => ({ status: 0, data: known }))
  await findDriver()
  expect(await findCaptain({ projectId: 101 })).toMatchObject({ car_company: { title: '顺通运输' } })
  expect(order.orderInfo).toMatchObject({ driverName: '司机1', captainName: '黄志强' })
})

const open = { status: '0', data: { index: 0, orderInfo: { createTime: '07:00' } } }
const server = { status: 0, data: { create_time: '06:00' } }

// An index of 0 is an entry still open on this phone, which spares the request to the server. With
// index 1 or no record the server is asked once, and its refusal leaves no time at all.
test.each([
  ['the phone, for its own entries', open, server, '07:00', 0],
  ['the server, for entries of other phones', { status: '1' }, server, '06:00', 1],
  [
    'the server, once the phone has released the truck',
    { status: '0', data: { index: 1 } },
    server,
    '06:00',
    1,
  ],
  ['nobody when the truck never came in', { status: '1' }, { status: -3, data: null }, null, 1],
])('the entry time is told by %s', async (_name, held, status, time, requests) => {
  const { on } = scan('粤B68R21')
  const ask = vi.fn(() => status)
  on('queryOrderStatus', () => held)
  on('/api/order/carInOutStatus', ask)
  await noteOpenEntry()
  expect(localStorage.getItem('tempCreateTime')).toBe(time)
  expect(ask).toHaveBeenCalledTimes(requests)
})

test('what comes late for one truck leaves the next one alone', async () => {
  const { order, hold, on } = scan('粤B68R21')
  on('queryOrderStatus', () => open)
  const answers = [drivers, owner].map(hold)
  const found = [findDriver(), findCaptain(), noteOpenEntry()]
  // The next truck comes before any of the three lookups has its answer.
  order.setOrderInfoByScan({ plateNumber: '粤B7719M' })
  for (const answer of answers) answer()
  await Promise.all(found)
  expect(order.orderInfo).toMatchObject({ driverName: '', captainName: '' })
  // The phone's answer wasn't held, yet it too arrives after the scan and must be dropped.
  expect(localStorage.getItem('tempCreateTime')).toBeNull()
})
