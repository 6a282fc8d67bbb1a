import dayjs from 'dayjs'
import type { TrackPoint, TrackQuery } from '@/api/endpoints/common'
import { bd09ToGcj02, distanceKm, wgs84ToGcj02 } from '../../src/utils/geo.ts'
import { sameId } from '../../src/utils/loose.ts'
import type { World } from '../world.ts'

/** In the map's coordinates, unless said otherwise. */
interface Position {
  lng: number
  lat: number
}

const places: Record<string, Position> = {
  东湖渣土场: { lng: 114.15, lat: 22.58 },
  西山受纳场: { lng: 113.96, lat: 22.6 },
  坪山回填点: { lng: 114.2, lat: 22.66 },
  盐田码头: { lng: 114.23, lat: 22.57 },
}

/** Where a dumping place lies. All others, and the drivers' own, share one. */
export const placePosition = (title = '') => places[title] ?? { lng: 114.11, lat: 22.63 }

/** Inverts a coordinate shift: the position that `shift` maps to the wanted one. */
function unshift(wanted: Position, shift: (lng: number, lat: number) => object) {
  const nearer = ({ lng, lat }: Position) => {
    const [east, north] = Object.values(shift(lng, lat))
    return { lng: lng + wanted.lng - east, lat: lat + wanted.lat - north }
  }
  return nearer(nearer(wanted))
}

/** A round fence or one with corners; that of the harbour is stored cut off. */
export function fencesOf(title: string) {
  const { lng, lat } = placePosition(title)
  const at = (east: number, north: number) => unshift({ lng: lng + east, lat: lat + north }, bd09ToGcj02)
  const circle = JSON.stringify({ fencingType: 'circle', centerPoint: at(0, 0), radius: 600 })
  const corners = [at(-0.006, -0.005), at(0.007, -0.004), at(0.005, 0.006), at(-0.005, 0.004)]
  const polygon = JSON.stringify({ fencingType: 'polygon', path: corners })
  return [
    { title: '卸土区', information: title === '西山受纳场' ? polygon : circle },
    ...(title === '盐田码头' ? [{ title: '二号泊位', information: polygon.slice(0, 40) }] : []),
  ]
}

const MINUTE = 60000
const DRIVE = 40 * MINUTE
/** From the exit until the truck leaves the dumping place. */
const TRIP = 120 * MINUTE
const LOADING = 15 * MINUTE

const km = (from: Position, to: Position) => distanceKm(from.lat, from.lng, to.lat, to.lng)

/** A route along the streets of the simulated map, as a staircase of three steps. */
function road(from: Position, to: Position) {
  const street = (axis: keyof Position, part: number) =>
    Math.round((from[axis] + (to[axis] - from[axis]) * part) * 100) / 100
  const corner = (east: number, north: number) => ({ lng: street('lng', east), lat: street('lat', north) })
  const stairs = [corner(0, 0), corner(0.3, 0), corner(0.3, 0.6), corner(0.8, 0.6), corner(0.8, 1)]
  return [from, { lng: from.lng, lat: stairs[0].lat }, ...stairs, to]
}

/** The position after a part of the way, from 0 to 1. */
function along(way: Position[], part: number): Position {
  const steps = way.slice(1).map((to, n) => ({ from: way[n], to, length: km(way[n], to) }))
  let left = part * steps.reduce((sum, { length }) => sum + length, 0)
  for (const { from, to, length } of steps) {
    const done = left / length
    if (done < 1)
      return { lng: from.lng + (to.lng - from.lng) * done, lat: from.lat + (to.lat - from.lat) * done }
    left -= length
  }
  return way[way.length - 1]
}

interface Trip {
  exit: number
  way: Position[]
  /** When the loading for the next one begins. */
  end?: number
}

/** A truck's trips, newest first. */
function tripsOf(world: World, { vclN, projectId, orderSn }: TrackQuery): Trip[] {
  const all = world.orders.filter((order) => order.car_plate_number === vclN && order.finish_time)
  // The made-up orders put a truck at several sites at once: it is followed at one of them.
  const followed = all.find(({ order_sn }) => order_sn === orderSn) ?? all[0]
  // A yard sends its own id, which matches no site.
  const siteWith = (siteId: typeof projectId | undefined) => world.sites.find(({ id }) => sameId(id, siteId))
  const site = siteWith(projectId) ?? siteWith(followed?.project_id_FK)
  const gate = { lng: Number(site?.lng), lat: Number(site?.lat) }
  return all
    .filter(({ project_id_FK }) => sameId(project_id_FK, site?.id))
    .map((order) => ({ exit: +dayjs(order.finish_time), way: road(gate, placePosition(order.muckplace)) }))
    .sort((a, b) => b.exit - a.exit)
    .map((trip, n, trips) => ({ ...trip, end: trips[n - 1] && trips[n - 1].exit - LOADING }))
}

/** How far along its way a truck is: it drives out, waits in a jam, unloads, and then goes to and fro. */
function progress({ exit, end }: Trip, time: number) {
  if (time < exit + TRIP) {
    const driven = Math.max(0, (time - exit) / DRIVE)
    return Math.min(1, driven < 0.5 ? Math.min(driven, 0.4) : 0.4 + (driven - 0.5) * 1.2)
  }
  const spare = end ? end - exit - TRIP : DRIVE
  const leg = spare / (2 * Math.floor(spare / DRIVE / 2) + 1)
  return Math.abs((((time - exit - TRIP) / leg) % 2) - 1)
}

function rowAt(time: number, position?: Position): TrackPoint {
  const { lng, lat } = position ? unshift(position, wgs84ToGcj02) : { lng: 0, lat: 0 }
  return {
    lon: Math.round(lng * 600000),
    lat: Math.round(lat * 600000),
    gtm: dayjs(time).format('YYYYMMDD/HHmmss'),
  }
}

/** What a truck's tracker has reported in a window, up to its very end. */
export function trackOf(world: World, query: TrackQuery) {
  const trips = tripsOf(world, query)
  const end = Math.min(+dayjs(query.qryEtm), Date.now())
  const start = Math.max(+dayjs(query.qryBtm), end - 48 * 60 * MINUTE)
  const rows: TrackPoint[] = []
  for (let time = end; time >= start;) {
    const trip = trips.find(({ exit }) => exit - LOADING <= time)
    if (!trip) break
    const part = progress(trip, time)
    const isInTunnel = part > 0.2 && part < 0.23 && time < end
    rows.push(rowAt(time, isInTunnel ? undefined : along(trip.way, part)))
    // A parked truck reports seldom.
    time -= time > trip.exit + DRIVE + 5 * MINUTE && part === 1 ? 5 * MINUTE : MINUTE / 2
  }
  return rows.reverse()
}

const problem = (status: number | string, errmsg = '', thirdStatus = status) => ({
  status: -5,
  errmsg,
  thirdStatus,
  data: { status },
})

/** Let a truck with one of these plates out to see what the track service can answer instead of a track. */
export const troubles: Record<string, object> = {
  粤B01006: problem('1006', '无结果', 1006),
  粤B01016: problem(1016, '令牌失效'),
  粤B00006: problem(-6),
  粤B00007: problem(1001, '未查到该车辆的定位设备', -7),
  粤B00001: { status: -1, errmsg: '该车辆未授权位置查询' },
  粤B00002: { status: -1, errmsg: '轨迹服务未开通', trail_switch: 0 },
  粤B00000: { data: { result: [] } },
}
