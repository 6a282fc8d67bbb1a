/*
 * Holds the dumping sites of a world with their tickets, unloadings and unmanned entries, and
 * offers the lookups and state changes that endpoints build on. When the sites are first made,
 * letTrucksIn plays a series of arrivals into the first two, so that tickets, unloadings and
 * orders agree with one another. Later edits go straight into these objects, so callers count on
 * dumpingSitesOf handing out the same ones again. Lookups for one site, batch or ticket refuse
 * when nothing matches, so their results need no check.
 */
import dayjs from 'dayjs'
import type { PlaceOrder, SoilTicket, SoilTicketBatch, UnloadingArea } from '@/api/endpoints/place'
import { is, sameId, type Id } from '../../../src/utils/loose.ts'
import { dumpingSites, type Batch, type DumpingSite } from '../../data/dumpingSites.ts'
import type { ReleasedOrder } from '../../data/orders.ts'
import { newId } from '../../data/sites.ts'
import { refuse } from '../../server/reply.ts'
import { timeText } from '../../time.ts'
import { perWorld, type World } from '../../world.ts'

/** Who has let a truck in, when, and where to. */
interface Entry {
  manager?: string
  area?: UnloadingArea
  time?: string
}

/**
 * Pass the batch that owns the ticket, since its used_count rises along with the ticket's change
 * of status. An entry without a time counts as now. The order is spread into a new object, so
 * replacing a field of the order later doesn't alter the ticket.
 */
export function redeemTicket(batch: Batch, ticket: SoilTicket, order: PlaceOrder, entry: Entry) {
  batch.used_count++
  Object.assign(ticket, {
    status: 2,
    used_time: entry.time ?? timeText(),
    recipients_fk: { username: entry.manager },
    unloading_area: entry.area,
    order_sn: order.building_order_sn,
    order_related: { ...order, manage_in_name: entry.manager },
  })
}

/** A truck unloads with the ticket of its building site. */
export function unload(site: DumpingSite, order: ReleasedOrder, weight_in: Id, entry: Entry) {
  const record = {
    create_time: entry.time ?? timeText(),
    manager_user: { username: entry.manager },
    unloading_area: entry.area,
  }
  // The order learns the name of the dumping site, and the site's row points back to the order.
  // Having muckplace_unloading also stops lastFrom from picking this order again.
  order.muckplace_unloading = { ...record, muck_place: { title: site.title } }
  site.unloadings.unshift({ ...record, id: newId(), weight_in, muckorder: order })
}

/** Oldest first: three on each of the last three days, and twelve since midnight. */
function arrivals() {
  const today = dayjs().startOf('day')
  const earlier = [3, 2, 1].flatMap((days) =>
    [9, 14, 20].map((hour) => today.subtract(days, 'day').hour(hour)),
  )
  // Thirteen steps for twelve trucks keep the last arrival before the present moment: at 13:00 a
  // step is one hour, and the trucks come at 1:00, 2:00 and so on up to 12:00.
  const step = dayjs().diff(today) / 13
  return [...earlier, ...Array.from({ length: 12 }, (_, i) => today.add((i + 1) * step))].map((time) =>
    timeText(time),
  )
}

const photos = (...names: string[]) => JSON.stringify(names.map((name) => `uploader/${name}.png`))

/** No truck has come from building site 101: its orders are free to be scanned. */
function letTrucksIn(world: World, site: DumpingSite, taken: Set<ReleasedOrder>) {
  // Picks the first order in the world's list that left the given building site before `time` and
  // is neither cancelled by status -1, unloaded nor taken, then marks it as taken. Such an order
  // has to exist for each arrival, as the callers read its fields at once. Times are compared as
  // text.
  function lastFrom(siteId: number, time: string) {
    const isFree = (order: ReleasedOrder) =>
      !taken.has(order) && !order.muckplace_unloading && !is(order.status, -1)
    const order = world.orders.find(
      (one) => is(one.project_id_FK, siteId) && one.finish_time! < time && isFree(one),
    )!
    taken.add(order)
    return order
  }
  const printed = site.batches.filter(({ prints }) => prints.length)

  for (const [i, time] of arrivals().entries()) {
    const entry = { time, manager: i % 4 ? '孙秀英' : '钱小芳', area: site.areas[i % site.areas.length] }
    const { order_sn, car_plate_number } = lastFrom(103, time)
    const truck = {
      car_plate_number,
      building_order_sn: i % 3 === 1 ? undefined : order_sn,
      img_paths: photos(car_plate_number),
      hopper_img: photos('车斗'),
    }
    const batch = printed[i % printed.length]
    // used_count doubles as the index of the next ticket: with 4 used, tickets[4] is the fifth.
    // This needs the used tickets to be the first ones of the batch.
    redeemTicket(batch, batch.tickets[batch.used_count], { ...truck, weight_in: 30 + i / 4 }, entry)
    // Every third truck is followed by an unloading with another site's order: i = 2 takes one
    // from 104, i = 5 one from 102.
    if (i % 3 === 2) unload(site, lastFrom(i % 2 ? 102 : 104, time), 28.5 + i / 2, entry)

    // Hours from 6 up to but not including 18 give work_type 0: an arrival at 14:00 gets 0, one at
    // 20:00 gets 1.
    const hour = dayjs(time).hour()
    site.unmanned.unshift({
      ...truck,
      order_sn: `ZT${site.id}${time.replace(/\D/g, '')}`,
      car_company: { title: '宏达车队' },
      work_type: hour >= 6 && hour < 18 ? 0 : 1,
      work_group_date: time.slice(0, 10),
      finish_time: time,
      is_unmanned: 1,
    })
  }
}

/** Includes the deleted dumping sites. */
export const dumpingSitesOf = perWorld((world) => {
  const sites = dumpingSites(world)
  // Shared by both sites, so that an order used at the first isn't used again at the second.
  const taken = new Set<ReleasedOrder>()
  for (const site of sites.slice(0, 2)) letTrucksIn(world, site, taken)
  return sites
})

export const liveDumpingSites = (world: World) => dumpingSitesOf(world).filter((site) => !site.delete_time)

export function dumpingSiteOf(world: World, id?: Id) {
  const site = dumpingSitesOf(world).find((one) => sameId(one.id, id))
  if (!site) throw refuse('渣土场不存在')
  return site
}

const allBatches = (world: World) => dumpingSitesOf(world).flatMap(({ batches }) => batches)

export function batchOf(world: World, batchNumber?: Id) {
  const batch = allBatches(world).find((one) => sameId(one.batch_number, batchNumber))
  if (!batch) throw refuse('土票批次不存在')
  return batch
}

/**
 * Stops at the first match and returns its batch too, because redeemTicket needs the pair.
 */
export function findTicket(world: World, isWanted: (ticket: SoilTicket) => boolean) {
  for (const batch of allBatches(world)) {
    const ticket = batch.tickets.find(isWanted)
    if (ticket) return { batch, ticket }
  }
  throw refuse('土票不存在')
}

/** A batch and a ticket as the server answers them. */
export const batchRow = ({ tickets: _tickets, prints: _prints, ...batch }: Batch): SoilTicketBatch => batch
export const ticketRow = (batch: Batch, ticket: SoilTicket): SoilTicket => ({
  ...ticket,
  batch_fk: batchRow(batch),
})

/** As rows, newest first. */
export const usedTickets = ({ batches }: DumpingSite) =>
  batches
    .flatMap((batch) =>
      batch.tickets.filter(({ used_time }) => used_time).map((one) => ticketRow(batch, one)),
    )
    .sort((a, b) => b.used_time!.localeCompare(a.used_time!))

/**
 * Compares whole days as text, both ends included, so the dates must be written year first, as in
 * 2024-05-01. A missing time becomes an empty string, which sorts before any filled-in startDate
 * and gives false.
 */
export const isWithin = (time = '', { startDate, endDate }: { startDate: string; endDate: string }) =>
  time.slice(0, 10) >= startDate && time.slice(0, 10) <= endDate

/**
 * The comparison is strict, so onDuty has to hold the id in the same type as the site's own.
 */
export const administratorsAt = (world: World, site: DumpingSite) =>
  world.people.filter(({ id }) => world.onDuty.get(id) === site.id)
