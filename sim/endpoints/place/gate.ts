import type { PlaceCarLog } from '@/api/endpoints/place'
import { parseJson } from '../../../src/utils/json.ts'
import { is, sameId, type Id } from '../../../src/utils/loose.ts'
import type { DumpingSite } from '../../data/dumpingSites.ts'
import type { Person } from '../../data/people.ts'
import { refuse } from '../../server/reply.ts'
import { serve, serveNativeApp } from '../../server/serve.ts'
import type { World } from '../../world.ts'
import {
  dumpingSiteOf,
  dumpingSitesOf,
  findTicket,
  liveDumpingSites,
  redeemTicket,
  ticketRow,
  unload,
  usedTickets,
} from './world.ts'

/** The trucks that came with a soil ticket and whose plate is known, newest first. */
export function carLogOf(site: DumpingSite): PlaceCarLog[] {
  const tickets = usedTickets(site).filter(({ order_related }) => order_related?.car_plate_number)
  return tickets.map(({ used_time, recipients_fk, order_related: order }, i) => {
    const [path] = parseJson<string[]>(order?.img_paths, [])
    return {
      id: site.id * 1000 + tickets.length - i,
      car_plate_number: order?.car_plate_number,
      create_time: used_time,
      manager_in: recipients_fk,
      img: path && JSON.stringify({ in: path }),
    }
  })
}

function rowOf(...search: Parameters<typeof findTicket>) {
  const { batch, ticket } = findTicket(...search)
  return ticketRow(batch, ticket)
}

function siteOrderOf(world: World, orderSn?: string) {
  const order = world.orders.find(({ order_sn, status }) => order_sn === orderSn && !is(status, -1))
  if (!order) throw refuse('工单不存在')
  return order
}

const linkedNumbers = (world: World) =>
  new Set(dumpingSitesOf(world).flatMap((site) => usedTickets(site).map(({ order_sn }) => order_sn)))

function unlinkedOrder(world: World, orderSn: string) {
  if (linkedNumbers(world).has(orderSn)) throw refuse('该工单已被关联', -4)
  return siteOrderOf(world, orderSn)
}

const entryAt = (site: DumpingSite, areaId: Id, user?: Person) => ({
  manager: user?.username,
  area: site.areas.find(({ id }) => sameId(id, areaId)),
})

/** The next printed ticket of a site's newest batch that has one. */
const nextSoilTicket = ({ batches }: DumpingSite) =>
  batches.flatMap(({ tickets }) => tickets).find((one) => is(one.status, 1) && one.batch_history_fk)

/** For the panel: at each dumping site, one soil ticket in each state. */
export const soilTicketsToTry = (world: World) =>
  liveDumpingSites(world).flatMap((site) => {
    const voided = site.batches.flatMap(({ tickets }) => tickets).find(({ status }) => is(status, -1))
    return Object.entries({ usable: nextSoilTicket(site), used: usedTickets(site)[0], voided }).flatMap(
      ([state, ticket]) => (ticket ? { site: site.title, state, qrCode: ticket.serial_number! } : []),
    )
  })

serve({
  '/api/ticket/getOne': (world, { serialNumber }) =>
    rowOf(world, (one) => one.serial_number === serialNumber),
  '/api/ticket/manualGetOne': (world, { batchNumber, ticketNumber }) =>
    rowOf(
      world,
      (one) => sameId(one.batch_number_FK, batchNumber) && sameId(one.ticket_number, ticketNumber),
    ),
  '/api/placeorder/scanMuckOrder': (world, { orderSn }) => void unlinkedOrder(world, orderSn),

  '/api/placeorder/createOrder': (world, fields, user) => {
    const { batch, ticket } = findTicket(world, ({ id }) => sameId(id, fields.ticketId))
    if (!sameId(batch.muck_place_fk?.id, fields.muckplaceId)) throw refuse('非本渣土场土票')
    if (!is(ticket.status, 1)) throw refuse('该土票已被使用或作废')
    const linked = fields.buildingOrderSn ? unlinkedOrder(world, fields.buildingOrderSn) : undefined
    const order = {
      building_order_sn: linked?.order_sn,
      car_plate_number: linked?.car_plate_number ?? fields.carPlateNumber,
      weight_in: fields.weightIn,
      img_paths: fields.imgPaths,
      hopper_img: fields.hopperImg,
    }
    redeemTicket(
      batch,
      ticket,
      order,
      entryAt(dumpingSiteOf(world, fields.muckplaceId), fields.unloadingAreaId, user),
    )
  },
  '/api/muckplace/muckplaceUnLoading': (world, fields, user) => {
    const site = dumpingSiteOf(world, fields.muck_place_id)
    const order = siteOrderOf(world, fields.order_sn)
    if (order.muckplace_unloading) throw refuse('该小票已完成卸土')
    unload(site, order, fields.weight_in, entryAt(site, fields.unloading_area_id, user))
  },

  '/api/placeorder/getTicketOrderById': (world, { id }) => rowOf(world, (one) => sameId(one.id, id)),
  '/api/placeorder/getPlaceCarLogById': (world, { id }) =>
    dumpingSitesOf(world)
      .flatMap(carLogOf)
      .filter((truck) => sameId(truck.id, id)),
})

serveNativeApp({
  /** The ticket that the next driver shows at the user's dumping site: a soil ticket, or his site's. */
  '/native/ticketAtGate': (world, { isSoilTicket }: { isSoilTicket: boolean }) => {
    const site = dumpingSiteOf(world, world.onDuty.get(Number(world.phone.user?.id)))
    if (isSoilTicket) return nextSoilTicket(site)?.serial_number
    const linked = linkedNumbers(world)
    const order = world.orders.find(
      (one) =>
        one.work_order_ticket_for_unloading_soil &&
        is(one.status, 4) &&
        !one.muckplace_unloading &&
        !linked.has(one.order_sn),
    )
    return order && `/g?o=${order.order_sn}&t=1`
  },
})
