import dayjs, { type ConfigType } from 'dayjs'
import { distanceKm, wgs84ToGcj02 } from './geo'
import { listOf, toNumber, type Id } from './loose'
import { timeText } from './time'

/** As the track service sends it: in 1/600000 degree, and 0 while the truck had no fix. */
interface TrackRow {
  lon?: Id
  lat?: Id
  gtm?: string
}

/** A point of a track in the map's coordinates, with its time. */
export interface MapPoint {
  longitude: number
  latitude: number
  gtm?: string
}

/** Nothing for a row without a fix. */
export function toMapPoint({ lon, lat, gtm }: TrackRow): MapPoint | undefined {
  const [east, north] = [toNumber(lon, 0), toNumber(lat, 0)]
  if (east && north) return { ...wgs84ToGcj02(east / 600000, north / 600000), gtm }
}

export const toMapPoints = (rows: TrackRow[] | null | undefined) => listOf(listOf(rows).map(toMapPoint))

/** "20240501/093000" as "2024-05-01 09:30:00". */
export const timeConversion = (gtm?: string) =>
  String(gtm ?? '').replace(/^(\d{4})(\d\d)(\d\d).(\d\d)(\d\d)(\d\d)$/, '$1-$2-$3 $4:$5:$6')

/** Whether the truck is still where it was at the point before. */
const isRepeat = ({ longitude, latitude }: MapPoint, before?: MapPoint) =>
  longitude === before?.longitude && latitude === before.latitude

export const withoutRepeats = (points: MapPoint[]) =>
  points.filter((point, n) => !isRepeat(point, points[n - 1]))

/** Kilometres: the server's own figure, or else the sum of the steps. */
export function trackLength(points: MapPoint[], distance: number) {
  if (distance) return String(distance)
  const step = (from: MapPoint, to: MapPoint) =>
    distanceKm(from.latitude, from.longitude, to.latitude, to.longitude)
  return points.reduce((sum, point, n) => sum + step(points[n - 1] ?? point, point), 0).toFixed(2)
}

/** Where the truck stood still: the start and the width of each mark, as parts of the whole slider. */
export function standingMarks(points: MapPoint[]) {
  const marks: { left: number; width: number }[] = []
  const mark = (from: number, to: number) =>
    marks.push({ left: from / points.length, width: (to - from) / points.length })

  let repeats = 0
  points.forEach((point, n) => {
    if (isRepeat(point, points[n - 1])) return repeats++
    if (repeats) mark(n - repeats, n === points.length - 1 ? n + 1 : n)
    repeats = 0
  })
  if (repeats) mark(points.length - 1 - repeats, points.length)
  return marks
}

export interface TrackWindow {
  qryBtm: string
  qryEtm: string
}

const minuteBefore = (time: ConfigType) => timeText(dayjs(time).subtract(1, 'minute'))

/** The track service lags by a minute, so both ends of the period are moved a minute back. */
export const trackWindow = (start: ConfigType, end: ConfigType): TrackWindow => ({
  qryBtm: minuteBefore(start),
  qryEtm: minuteBefore(end),
})

/** The two hours after a truck's exit, as far as they have passed. */
export function orderTrackWindow(exit: string, now = dayjs()) {
  const end = dayjs(exit).add(2, 'hour')
  return trackWindow(exit, end.isBefore(now) ? end : now)
}

/** From the exit until the truck reached a yard or a dumping site: the last 24 hours at most. */
export function arrivalTrackWindow(finishTime: string, arrival: ConfigType = dayjs()): TrackWindow {
  const dayBefore = dayjs(arrival).subtract(24, 'hour')
  return {
    qryBtm: timeText(dayBefore.isAfter(finishTime) ? dayBefore : finishTime),
    qryEtm: minuteBefore(arrival),
  }
}

export const liveWindow = (now = dayjs()) => trackWindow(now.subtract(10, 'minute'), now)
