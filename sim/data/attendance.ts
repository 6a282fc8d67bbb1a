import dayjs, { type Dayjs } from 'dayjs'
import type { DriverAttendance } from '@/api/endpoints/carBoss'
import type { Id } from '@/utils/loose'
import { Role } from '../../src/utils/roles.ts'
import { sentHome, takenTrucks, truckAtWork } from '../endpoints/account/staffLists.ts'
import { timeText } from '../time.ts'
import { perWorld, type World } from '../world.ts'
import type { Person } from './people.ts'

export interface ClockIn extends DriverAttendance {
  driverId: number
  begin_working_time: string
}

const DAYS_BACK = 70
const addresses = ['深圳市南山区滨海大道3001号', '深圳市宝安区西乡大道停车场', '深圳市龙岗区坂雪岗大道88号']

export const driversOf = (world: World) => world.people.filter(({ roles }) => roles.includes(Role.driver))

function clockIn({ id, username }: Person, plate: string, start: Dayjs): ClockIn {
  return {
    driverId: id,
    driver: { username },
    car_plate_number: plate,
    begin_working_time: timeText(start),
    stop_working_time: '',
    address_on: addresses[id % 3],
    img_on: 'attendance/上班打卡.jpg',
    hours: 0,
  }
}

/** A shift that the boss ends has no photo and no address of its end. */
function clockOff(shift: ClockIn, end: Dayjs, isForced: boolean) {
  return Object.assign(shift, {
    stop_working_time: timeText(end),
    hours: end.diff(shift.begin_working_time, 'hour', true).toFixed(2),
    off_status: isForced ? 1 : 0,
    address_off: isForced ? '' : addresses[end.date() % 3],
    img_off: isForced ? '' : 'attendance/下班打卡.jpg',
  })
}

/** Hour of the start and length of a day's shifts: a day off, a night, a day with a break, ordinary days. */
const rota = [
  [[7, 10]],
  [[6, 11]],
  [[22, 8]],
  [],
  [
    [7, 4],
    [13, 5],
  ],
  [[7, 10]],
  [[8, 9]],
]

function pastShifts(driver: Person, plate: string) {
  const days = Array.from({ length: DAYS_BACK }, (_, i) => DAYS_BACK - i)
  const shifts = days.flatMap((back) =>
    rota[(back + driver.id) % rota.length].map(([hour, length]) => {
      const start = dayjs()
        .startOf('day')
        .subtract(back, 'day')
        .hour(hour)
        .minute((back * 7) % 40)
      const end = start.add(length * 60 + ((back * 11) % 30), 'minute')
      return clockOff(clockIn(driver, plate, start), end, back % 17 === 0)
    }),
  )
  return shifts.filter(({ stop_working_time }) => dayjs().diff(stop_working_time, 'hour') > 5)
}

/** Running for a driver at work; the others have just gone home. */
function latestShift(world: World, driver: Person, plate: string) {
  const now = dayjs()
  if (truckAtWork(world, driver)) return clockIn(driver, plate, now.subtract(5, 'hour'))
  return clockOff(clockIn(driver, plate, now.hour(Math.max(now.hour() - 4, 0)).minute(0)), now, false)
}

const recorded = perWorld((world) =>
  driversOf(world).flatMap((driver) => {
    const plate = world.trucks.find((truck) => truck.driver.id === driver.id)?.plate
    return plate ? [...pastShifts(driver, plate), latestShift(world, driver, plate)] : []
  }),
)

/** A driver's clock-ins, oldest first. One who has been sent home, from whichever page, is clocked off. */
export function clockInsOf(world: World, driver: Person) {
  const own: ClockIn[] = recorded(world).filter(({ driverId }) => driverId === driver.id)
  const running = own.find(({ stop_working_time }) => !stop_working_time)
  if (running && !truckAtWork(world, driver)) clockOff(running, dayjs(), true)
  return own
}

export const runningShift = (world: World, driver: Person) =>
  clockInsOf(world, driver).find(({ stop_working_time }) => !stop_working_time)

export const driverAtTheWheel = (world: World, plate: Id | undefined) =>
  driversOf(world).find((driver) => plate && truckAtWork(world, driver)?.plate === plate)

/** Drivers who have been told that their shift is over. */
export const knowsOfEnd = new WeakSet<Person>()
/** Drivers whose shift ended when the boss changed the way of clocking in. */
export const endedByMode = new WeakSet<Person>()

export function goOffWork(world: World, driver: Person, proof = { address_off: '', img_off: '' }) {
  const running = runningShift(world, driver)
  if (running) Object.assign(clockOff(running, dayjs(), false), proof)
  sentHome.add(driver)
  knowsOfEnd.add(driver)
}

/** Clocks a driver in, and ends his shift with another truck if he has one. */
export function goToWork(
  world: World,
  driver: Person,
  plate: string,
  proof = { address_on: '', img_on: '' },
) {
  goOffWork(world, driver)
  for (const drivers of [sentHome, knowsOfEnd, endedByMode]) drivers.delete(driver)
  takenTrucks.set(driver, { plate })
  recorded(world).push({ ...clockIn(driver, plate, dayjs()), ...proof })
}
