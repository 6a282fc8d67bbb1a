/*
 * Answers two views of the weighing orders in a yard. One steps back through the days that have
 * orders; the other counts a period's orders, with the abnormal and deleted ones apart, and names
 * who is on duty. Both read through yardOrdersOf and change nothing, and the stepping relies on
 * its newest-first order.
 */
import dayjs from 'dayjs'
import type { DayQuery } from '@/api/endpoints/wareBoss'
import type { Direction } from '../../../src/utils/yard.ts'
import { serveYard } from '../../server/serve.ts'
import type { World } from '../../world.ts'
import { yardOf, yardOrdersOf } from './world.ts'

/** The latest day with orders, up to the one asked for. */
const dayOf =
  (direction: Direction) =>
  (world: World, { projectId, dateTime }: DayQuery) => {
    const earlier = yardOrdersOf(world, direction, { projectId }).filter(
      (order) => !dateTime || order.create_time.slice(0, 10) <= dateTime,
    )
    if (!earlier.length) return null
    // The first order gives the latest day. Asked for 2024-03-03 with orders on 03-01 and 02-27,
    // the answer is 2024-03-01 with nextDateTime 2024-02-29, from which another request reaches
    // 02-27.
    const date = earlier[0].create_time.slice(0, 10)
    const list = earlier.filter((order) => order.create_time.startsWith(date))
    return {
      date,
      list,
      count: { count: list.length, plateCount: new Set(list.map((order) => order.car_plate_number)).size },
      nextDateTime: dayjs(date).subtract(1, 'day').format('YYYY-MM-DD'),
    }
  }

serveYard({
  '/api/inOrder/getOrderByday': dayOf('in'),
  '/api/outOrder/getOrderByday': dayOf('out'),
  '/api/order/getCountByDate': (world, period) => {
    const [came, went] = [yardOrdersOf(world, 'in', period), yardOrdersOf(world, 'out', period)]
    // Throws when the id matches no yard, so the counts need one existing yard.
    const { onDuty } = yardOf(world, period.projectId)
    return {
      inAll: came.length,
      inNoNormal: came.filter((order) => order.abnormal_remark).length,
      inDelete: yardOrdersOf(world, 'in', period, { deleted: true }).length,
      outAll: went.length,
      outNoNormal: went.filter((order) => order.abnormal_remark).length,
      outDelete: yardOrdersOf(world, 'out', period, { deleted: true }).length,
      workManager: world.people
        .filter(({ id }) => onDuty.has(id))
        .map(({ username }) => ({ user: { username } })),
    }
  },
})
