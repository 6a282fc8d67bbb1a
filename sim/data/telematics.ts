import dayjs, { type Dayjs } from 'dayjs'
import type { DiggerMachine } from '@/api/endpoints/diggerBoss'
import type { MachineLiveRecord, WorkSegment } from '@/api/endpoints/digMachine'
import { wgs84ToGcj02 } from '../../src/utils/geo.ts'
import { timeText } from '../time.ts'
import type { World } from '../world.ts'
import { excavatorsOf, type Excavator } from './excavators.ts'

/** The terminals and cameras on the machines, by machine id. */
export const devices: Record<number, Partial<DiggerMachine> | undefined> = {
  701: {
    machine_uuid: 'T701',
    cameral_device_serial: 'CAM701',
    plateform: 1,
    ip_address: '10.8.12.34:8080',
    loading_analysis: 1,
  },
  702: { machine_uuid: 'T702', cameral_device_serial: 'CAM702', plateform: 2 },
  703: { machine_uuid: 'T703', cameral_device_serial: 'CAM703', plateform: 5, ip_address: '/sim/video/' },
  704: { cameral_device_serial: 'CAM704', plateform: 3 },
}

const TANK_LITRES = 400
export const bindTime = () => dayjs().subtract(20, 'day').startOf('day')

/** The machine of a terminal or of a camera. */
export const machineWith = (world: World, device?: string) =>
  excavatorsOf(world).machines.find(
    ({ id }) => device && [devices[id]?.machine_uuid, devices[id]?.cameral_device_serial].includes(device),
  )

const earlier = (a: Dayjs, b: Dayjs) => (a.isBefore(b) ? a : b)
const later = (a: Dayjs, b: Dayjs) => (a.isAfter(b) ? a : b)

/** When the engine ran: during the machine's shifts, and on a day without any from morning to evening. */
function enginePeriods(world: World, machine: Excavator, midnight: Dayjs) {
  const end = earlier(midnight.endOf('day'), dayjs())
  const shifts = excavatorsOf(world)
    .shifts.filter((shift) => shift.machine === machine)
    .map(({ start_time, end_time }) => [later(dayjs(start_time), midnight), earlier(dayjs(end_time), end)])
    .filter(([from, to]) => from.isBefore(to))
    .reverse()
  if (shifts.length) return shifts
  const evening = earlier(midnight.add(17, 'hour'), end)
  return [[later(evening.subtract(9, 'hour'), midnight), evening]]
}

/** Minutes of running, idling and standing still, again and again. */
const RHYTHM = [
  ['working', 52],
  ['idle', 11],
  ['working', 38],
  ['off', 14],
  ['idle', 7],
] as const

/** What a machine has done on a day ("YYYY-MM-DD"), up to now. */
export function segmentsOf(world: World, machine: Excavator, day: string) {
  const segments: WorkSegment[] = []
  if (dayjs(day).isBefore(bindTime())) return segments
  for (const [from, to] of enginePeriods(world, machine, dayjs(day)))
    for (let start = from, i = 0; to.diff(start, 'second') > 0; i++) {
      const [state, minutes] = RHYTHM[i % RHYTHM.length]
      const end = earlier(start.add(minutes, 'minute'), to)
      if (state !== 'off') segments.push({ state, time: [timeText(start), timeText(end)] })
      start = end
    }
  return segments
}

const secondsOf = (segments: WorkSegment[]) =>
  segments.reduce((sum, { time: [start, end] }) => sum + dayjs(end).diff(start, 'second'), 0)

/** A machine's GPS position after some steps of its way round the site. */
export function placeOf({ id, site, lastSite }: Excavator, step = 0) {
  const { lng = 114.0579, lat = 22.5431 } = site ?? lastSite ?? {}
  const angle = id * 2 + step / 7
  const reach = 0.0015 + step * 0.00004
  const [x, y] = [Number(lng) + reach * Math.cos(angle), Number(lat) + reach * Math.sin(angle)]
  const shifted = wgs84ToGcj02(x, y)
  return { longitude: 2 * x - shifted.longitude, latitude: 2 * y - shifted.latitude }
}

/** The tank is filled up each night. A reading every two minutes while the engine runs, the newest first. */
export function fuelLevels(segments: WorkSegment[]) {
  let volume = 360
  const reading = (present_ts: string) => ({
    present_ts,
    volume,
    percentage: volume / TANK_LITRES,
    tank_id: 0,
  })
  const levels = segments.slice(0, 1).map(({ time }) => reading(time[0]))
  for (const segment of segments) {
    const litresAnHour = segment.state === 'working' ? 21 : 5
    const [start, end] = segment.time
    for (let time = dayjs(start).add(2, 'minute'); time.isBefore(end); time = time.add(2, 'minute')) {
      volume = Math.max(20, volume - litresAnHour / 30)
      levels.unshift(reading(timeText(time)))
    }
  }
  return levels
}

export function liveRecordOf(world: World, machine: Excavator): MachineLiveRecord {
  const [level] = fuelLevels(segmentsOf(world, machine, dayjs().format('YYYY-MM-DD')))
  const machine_state = ['working', 'idle', 'off'][(machine.id - 701) % 3]
  const isOff = machine_state === 'off'
  const volume = level?.volume ?? 360
  const fuel_percentage = volume / TANK_LITRES
  return {
    state_info: { machine_state },
    location_info: { ...placeOf(machine), address: machine.site?.address },
    device_info: [{ hardware_state: isOff ? 'offline' : 'normal' }],
    sensor_infos: [{ hardware_state: isOff ? 'off' : 'working' }],
    fuel_info: [
      { tank_id: 0, fuel_percentage, fuel_volume: Math.round(volume), fuel_update_ts: dayjs().unix() },
    ],
  }
}

/** Nothing for a day on which the machine stood still. */
export function workDayOf(world: World, machine: Excavator, day: string) {
  const segments = segmentsOf(world, machine, day)
  if (!segments.length) return
  const total_time = secondsOf(segments)
  const working_time = secondsOf(segments.filter(({ state }) => state === 'working'))
  return {
    machine_uuid: devices[machine.id]?.machine_uuid,
    work_records: JSON.stringify(segments),
    work_records_start_dt: segments[0].time[0],
    total_time,
    working_time,
    idle_time: total_time - working_time,
  }
}

/** The days with work from `first` to `last`, the newest first. */
export function workDaysOf(world: World, machine: Excavator, first: string, last: string) {
  if (!devices[machine.id]?.machine_uuid) return []
  const dayBefore = (i: number) => dayjs(last).subtract(i, 'day').format('YYYY-MM-DD')
  const days = Array.from({ length: dayjs(last).diff(first, 'day') + 1 }, (_, i) => dayBefore(i))
  return days.flatMap((day) => workDayOf(world, machine, day) ?? [])
}
