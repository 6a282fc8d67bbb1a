/*
 * Manages the yards themselves: listing, adding, editing, the recycle bin, the form choices and
 * who is on duty. Deleting only stamps deletedAt, so the orders and stock stay and resuming brings
 * the yard back whole. liveYards hides stamped yards from the lists, while yardOf still finds
 * them. Listed entries are worked out from the orders at each request.
 */
import dayjs from 'dayjs'
import type { YardFields } from '@/api/endpoints/wareBoss'
import { contactOf } from '../../data/people.ts'
import { newYard, type Offer, type Yard } from '../../data/yards.ts'
import { refuse } from '../../server/reply.ts'
import { serveYard } from '../../server/serve.ts'
import { timeText } from '../../time.ts'
import type { World } from '../../world.ts'
import { groupBy } from '../find.ts'
import {
  carTypeRow,
  clientRow,
  liveYards,
  materialRow,
  offersOf,
  yardOf,
  yardOrdersOf,
  yardsOf,
} from './world.ts'

function listed(world: World, { id, boss, title, address, detailed_address, lng, lat, onDuty }: Yard) {
  // There is a start but no end, so everything from today's date on counts.
  const today = { projectId: id, startDateTime: dayjs().format('YYYY-MM-DD') }
  const [came, went] = [yardOrdersOf(world, 'in', today), yardOrdersOf(world, 'out', today)]
  // The times are texts that sort by time, so the first is today's earliest order.
  const times = [...came, ...went].map((order) => order.create_time).sort()
  const owner = world.people.find((one) => one.id === boss)
  return {
    // The entry's id differs from the yard's, so that a request with the wrong one fails.
    id: 9000 + id,
    project_id_FK: id,
    title,
    address,
    detailed_address,
    lng,
    lat,
    create_user: owner && contactOf(owner),
    todayInCount: came.length,
    todayOutCount: went.length,
    inCount: yardOrdersOf(world, 'in', { projectId: id }).length,
    outCount: yardOrdersOf(world, 'out', { projectId: id }).length,
    count: { finish: times.length },
    startTime: times[0] ?? '',
    workTime: [...onDuty.values()][0] ?? times[0] ?? '',
  }
}

/**
 * Splits one list of offers into its two directions, with the row shape left to the caller.
 */
const sides = <Row>(offers: Offer[], rowOf: (offer: Offer) => Row) => ({
  in: offersOf(offers, 'in').map(rowOf),
  out: offersOf(offers, 'out').map(rowOf),
})

function described(world: World, { title, address, detailed_address, lng, lat }: YardFields, yard?: Yard) {
  // When editing, the yard itself is passed in so that it may keep its title. Titles in the
  // recycle bin don't count as taken.
  if (liveYards(world).some((one) => one !== yard && one.title === title)) throw refuse('料场名称已存在')
  return { title, address, detailed_address, lng: String(lng), lat: String(lat) }
}

serveYard({
  '/api/project/list': (world) => liveYards(world).map((yard) => listed(world, yard)),
  '/api/project/add': (world, fields) => {
    // A taken title throws while the arguments are still being worked out, so no yard is added.
    yardsOf(world).yards.push(
      newYard(fields.title, { ...described(world, fields), boss: Number(fields.userId) }),
    )
  },
  '/api/project/edit': (world, fields) => {
    const yard = yardOf(world, fields.projectId)
    // The check runs before the assignment, and a refused edit leaves the yard untouched.
    Object.assign(yard, described(world, fields, yard))
  },
  '/api/project/delete': (world, { projectId }) => {
    yardOf(world, projectId).deletedAt = timeText()
  },
  '/api/project/deleteList': (world) => {
    // The latest deletion comes first; yards without a deletion time drop out.
    const bin = yardsOf(world)
      .yards.flatMap(({ id, title, deletedAt }) => (deletedAt ? [{ id, title, update_time: deletedAt }] : []))
      .sort((a, b) => b.update_time.localeCompare(a.update_time))
    const days = groupBy(bin, ({ update_time }) => update_time.slice(0, 10))
    return Object.entries(days).map(([delete_time, list]) => ({ delete_time, list }))
  },
  '/api/project/resume': (world, { projectId }) => {
    yardOf(world, projectId).deletedAt = undefined
  },

  '/api/config/list': (world) =>
    liveYards(world).map(({ id, materials, clients, carTypes }) => ({
      id,
      material_map_related: sides(materials, materialRow),
      client_map_related: sides(clients, clientRow),
      car_type_map_related: sides(carTypes, carTypeRow),
    })),
  '/api/work/work': (world, { projectId, userId }) => {
    // Keys are numbers, because the on-duty names are looked up by the numeric id of a person.
    // Starting again replaces the time.
    yardOf(world, projectId).onDuty.set(Number(userId), timeText())
  },
  '/api/work/off': (world, { projectId, userId }) => {
    yardOf(world, projectId).onDuty.delete(Number(userId))
  },
})
