import type { HiredFleet } from '@/api/endpoints/common'
import { carGroupsOf, fleetPlates, withPlates } from '../../data/fleet.ts'
import type { Link } from '../../data/hailing.ts'
import { serve, type Sent } from '../../server/serve.ts'
import type { World } from '../../world.ts'
import { groupBy, isInPeriod } from '../find.ts'
import { agreedLinks, bossCounts, countsOf, isSettled, releasesOf, taskOf } from './find.ts'

function totalsOf(world: World, links: Link[]) {
  const releases = [...new Set(links.flatMap((link) => releasesOf(world, link)))]
  return {
    carPlateNumberCount: new Set(links.flatMap(({ plates }) => plates)).size,
    orderCount: releases.length,
    volumeCount: Math.round(releases.reduce((sum, { carhopper }) => sum + Number(carhopper ?? 0), 0)),
  }
}

const releasesBy = (world: World, fleet: HiredFleet) =>
  agreedLinks(world, fleet).flatMap((link) => releasesOf(world, link))

function plateCounts(world: World, fields: Sent<'/truckapi/truck/carPlateNumberListStatistics'>) {
  const { startTime: startDate, endTime: endDate, group, car_plate_number_arr: plates } = fields
  const finance = Number(fields.finance_status ?? 0)
  const releases = withPlates(releasesBy(world, fields), fleetPlates(world, group?.trim())).filter(
    (order) =>
      isInPeriod(order.finish_time, { startDate, endDate }) &&
      (!finance || isSettled(order) === (finance === 1)) &&
      (!plates?.length || plates.includes(order.car_plate_number)),
  )
  return Object.entries(groupBy(releases, (order) => order.car_plate_number)).map(([number, own]) => {
    const [orderCount, financeCount, noFinanceCount] = countsOf(own)
    return { number, orderCount, financeCount, noFinanceCount }
  })
}

serve({
  '/truckapi/project/orderDataStatistics': (world, { taskSn }) => {
    const links = agreedLinks(world, taskOf(world, taskSn))
    const list = links.map((link) => bossCounts(world, link))
    return { ...totalsOf(world, links), carBossCount: links.length, list }
  },
  '/truckapi/truck/orderDataStatistics': (world, fields) => {
    const links = agreedLinks(world, fields)
    const list = links.map((link) => {
      const [order_count, finance_count, not_finance_count] = countsOf(releasesOf(world, link))
      const { task_sn, title } = taskOf(world, link.task_sn)
      return { task_sn, onlinetruck_related: { title }, order_count, finance_count, not_finance_count }
    })
    return { ...totalsOf(world, links), taskCount: links.length, list }
  },
  '/truckapi/truck/carPlateNumberListStatistics': plateCounts,
  '/truckapi/truck/orderListStatistics': (world, fields) => {
    const group = carGroupsOf(world).find(({ plates }) => plates.includes(fields.car_plate_number))
    return withPlates(releasesBy(world, fields), [fields.car_plate_number]).map((order) => ({
      order_sn: order.order_sn,
      out_img_path: order.out_img_path,
      finish_time: order.finish_time,
      finance: Number(isSettled(order)),
      muckplace_id_FK: order.muckplace_id_FK,
      muckplace_related: order.muckplace_id_FK ? { title: order.muckplace } : undefined,
      muck_type_related: { title: order.mucktype },
      car_group_map_global_by_number: { group_related: { car_group_name: group?.car_group_name } },
    }))
  },
})
