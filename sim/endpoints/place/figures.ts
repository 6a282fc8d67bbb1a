import type { UnmannedCar } from '@/api/endpoints/place'
import type { Id } from '../../../src/utils/loose.ts'
import { serve } from '../../server/serve.ts'
import type { World } from '../../world.ts'
import { shiftCard } from '../statistics/statistics.ts'
import { carLogOf } from './gate.ts'
import { administratorsAt, dumpingSiteOf, isWithin, usedTickets } from './world.ts'

const pageOf = <Row>(rows: Row[], page = 1, pageSize = rows.length) =>
  rows.slice((page - 1) * pageSize, page * pageSize)

/** The trucks of the newest day up to the given one, and the day with trucks before that. */
function unmannedDay(world: World, siteId?: Id, latest = '9999') {
  const { unmanned } = dumpingSiteOf(world, siteId)
  const dayOf = ({ work_group_date = '' }: UnmannedCar) => work_group_date
  const [date, before] = new Set(unmanned.map(dayOf).filter((day) => day <= latest))
  return { date, before, trucks: unmanned.filter((truck) => dayOf(truck) === date) }
}

serve({
  '/api/placeorder/ticketOrderList'(world, { muckplaceId, page, pageSize, purchaser = '', ...query }) {
    const site = dumpingSiteOf(world, muckplaceId)
    const rows = usedTickets(site).filter(
      ({ used_time, batch_fk }) =>
        isWithin(used_time, query) && batch_fk?.purchaser_name?.includes(purchaser),
    )
    if (query.isNoPage) return rows
    const onDuty = administratorsAt(world, site).map(({ username }) => ({ worker_related: { username } }))
    return {
      list: pageOf(rows, page, pageSize),
      sum: rows.length,
      total: rows.length,
      workingManager: { work_history_related: onDuty },
    }
  },
  '/api/muckplace/getPlaceUnLoadingList'(world, { muckplaceId, page, pageSize, ...days }) {
    const rows = dumpingSiteOf(world, muckplaceId).unloadings.filter((one) => isWithin(one.create_time, days))
    const last_page = Math.ceil(rows.length / pageSize)
    return { data: pageOf(rows, page, pageSize), total: rows.length, current_page: page, last_page }
  },
  '/api/placeorder/placeCarLogList'(world, { muckplaceId, ...days }) {
    const list = carLogOf(dumpingSiteOf(world, muckplaceId)).filter((one) => isWithin(one.create_time, days))
    return { list, sum: list.length }
  },
  '/api/unmanned/muckplaceorder-list'(world, { muckplaceId, dateTime }) {
    const { trucks, before } = unmannedDay(world, muckplaceId, dateTime)
    return { list: trucks, nextDateTime: before }
  },
  '/api/unmanned/muckplaceorder-group'(world, { muckplaceIds: [siteId], dateTime }) {
    const { date, trucks, before } = unmannedDay(world, siteId, dateTime)
    const orders = trucks.map((truck) => ({ ...truck, car_company: truck.car_company?.title }))
    return date
      ? { ...shiftCard(date, orders as Parameters<typeof shiftCard>[1]), nextDate: before }
      : ([] as [])
  },
})
