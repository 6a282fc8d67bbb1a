/*
 * Plays a queue of twelve trucks at the two barriers of one site and checks that it leaves one
 * order for each truck, with that truck's own weight. Each lane holds visits, and once a simulated
 * second `observe` works out from their times whom the cameras see and who stands on the scale.
 * The loop closes through the app: its spoken success message opens the barrier, which sets the
 * truck's departure and, at the entry, queues it for the exit. Every random choice comes from one
 * seeded sequence, so a failing queue can be replayed with the seed that heads the story.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { TestSocket, useTestSockets } from '@/api/testSocket'
import { Role } from '@/utils/roles'
import { callPage } from '../../../sim/phone/page'
import { installApp, pass } from '../../../sim/testApp'
import { simulate } from '../../../sim/testPlatform'
import { signIn, tell, type Gate } from '../../../sim/world'

/** Another seed gives another queue. */
const seed = Number(process.env.QUEUE_SEED ?? 4)
const second = 1000
const minute = 60 * second

/** One fleet: the last two signs tell its trucks apart. */
const trucks = Array.from({ length: 12 }, (_, i) => ({ plate: `粤B${20301 + i}`, tons: 30 + i }))
type Truck = (typeof trucks)[number]

/** A truck at a barrier: when a camera sees it first, how long it takes to the scale, when it has driven off. */
interface Visit {
  /**
   * Trucks with an odd index start at the entry and get a second visit at the exit; the others
   * have an exit visit only.
   */
  truck: Truck
  from: number
  /**
   * Milliseconds to the scale, counted from when the truck is seen and the one ahead has gone,
   * whichever is later.
   */
  rolling: number
  /** What the native app has reported: each plate once. */
  reports: Set<string>
  /**
   * Set as soon as the barrier opens, to a moment still ahead; until then the truck counts as
   * leaving and stays in view.
   */
  goneAt?: number
}

afterEach(() => void vi.useRealTimers())

test.each([
  ['native app', 1],
  ['page', 0],
])('the %s links the cameras: one order for each truck', { timeout: 300_000 }, async (_, isSocket) => {
  // State of a multiplicative generator modulo 2147483647. Each `upTo` advances it, so one more
  // call anywhere changes the whole queue after it. A seed of 0 would stay 0 for good. Seed 4
  // first gives 4 * 48271 = 193084, a fraction of about 0.00009.
  let last = seed
  const upTo = (most: number) => most * ((last = (last * 48271) % 2147483647) / 2147483647)
  const story = [`QUEUE_SEED=${seed}`]
  const note = (...words: string[]) => story.push([new Date().toLocaleTimeString('sv'), ...words].join(' '))

  const { world, phone, on } = simulate()
  const [site, , { projectConfig }] = world.sites
  const known = trucks.map(({ plate }) => ({ ...world.trucks[0], plate }))
  Object.assign(world, { trucks: known, orders: [] })
  const in_out = { ...projectConfig.in_out, isSocket, selectCarType: 1, priceTonsChecked: ['2'] }
  site.projectConfig = { ...projectConfig, in_out }
  void phone.invoke('saveData', { key: `isDIYConfingOption_${site.id}`, value: '1' })

  const lanes: Record<Gate, Visit[]> = { entry: [], exit: [] }
  const arrive = (gate: Gate, truck: Truck, wait: number) =>
    lanes[gate].push({ truck, from: Date.now() + wait, rolling: upTo(8 * second), reports: new Set() })

  /** The barrier opens for whoever stands there. */
  function open(gate: Gate) {
    // The lanes are kept in order of arrival, so the first visit without a departure is the one at
    // the barrier. A success message with nobody waiting would throw here and fail the test.
    const visit = lanes[gate].find(({ goneAt }) => !goneAt)!
    visit.goneAt = Date.now() + 2 * second + upTo(2 * second)
    if (gate === 'entry') arrive('exit', visit.truck, 6 * minute)
  }
  on('speak', (said) => {
    const { speakContent } = said as { speakContent: string }
    note(speakContent)
    if (speakContent.endsWith('入场成功')) open('entry')
    if (speakContent.endsWith('放行成功')) open('exit')
  })

  // Only one of the first five signs can turn into Z, so the last two still identify the truck:
  // 粤B20301 may be read as 粤BZ0301, never with another ending.
  function read(gate: Gate, { truck, reports }: Visit) {
    // Mud hides another sign each time.
    const license = upTo(1) < 0.1 ? truck.plate.replace(truck.plate[Math.floor(upTo(5))], 'Z') : truck.plate
    if (!isSocket) {
      const camera = TestSocket.all.filter(({ url }) => url.includes(`${gate}-camera`)).pop()
      return camera?.receive({ reco_result: { plate_info: { license, color: '黄色' } } })
    }
    // The gate is part of the key because a leaving truck is read by both cameras. A misread plate
    // is another key, so it is reported as well.
    if (reports.has(gate + license)) return
    reports.add(gate + license)
    note(gate, 'camera', license)
    tell(world, { truck: { gate, plate: license } })
  }

  function observe(gate: Gate) {
    const now = Date.now()
    const here = lanes[gate].filter(({ from, goneAt = Infinity }) => from < now && now < goneAt)
    const leaving = here.find(({ goneAt }) => goneAt)
    const [front, behind] = here.filter(({ goneAt }) => !goneAt)
    // The latest departure in this lane. A truck that still stands there counts as 0, and the next
    // one starts rolling only after this moment.
    const freeAt = Math.max(...lanes[gate].map(({ goneAt = 0 }) => goneAt))
    const isWeighed = front && now > Math.max(front.from, freeAt) + front.rolling
    if (leaving) for (const camera of ['entry', 'exit'] as const) read(camera, leaving)
    if (front) read(gate, front)
    if (behind && isSocket) read(gate, behind)
    // A truck that is driving off still loads the scale, so the next one can't be weighed before
    // it has gone.
    const onScale = leaving ?? (isWeighed ? front : undefined)
    if (gate === 'exit')
      callPage('getWeight', { type: 2, connect: 0, weight: 1000 * (onScale?.truck.tons ?? 0) })
  }

  const tap = (name: string) =>
    [...document.querySelectorAll<HTMLElement>('*')]
      .filter((one) => one.textContent?.trim() === name)
      .pop()
      ?.click()
  signIn(world, { role: Role.siteAdmin })
  localStorage.setItem('selectedRole', String(Role.siteAdmin))
  useTestSockets()
  window.location.hash = ''
  await installApp().restart()
  tap(site.title)
  await pass(second)
  tap('白班')
  await pass(second)
  let wait = 0
  for (const [i, truck] of trucks.entries())
    arrive(i % 2 ? 'entry' : 'exit', truck, (wait += upTo(10 * second)))
  // Ends early once there are as many orders as trucks, and gives up after 1800 looks, half an
  // hour of simulated time. The six minutes between entry and exit have to fit in.
  for (let look = 0; look < 1800 && world.orders.length < trucks.length; look++) {
    observe('entry')
    observe('exit')
    // Who enters is let in by hand.
    if (upTo(1) < 0.5) tap('入场放行')
    await pass(second)
  }
  // Time for a second order.
  await pass(30 * second)

  const left = world.orders
    .map((order) => ({ tons: Number(order.out_weight), plate: order.car_plate_number }))
    .sort((a, b) => a.tons - b.tons)
  // Sorted by weight, the orders must match the trucks one to one: a second order, a missing one
  // or a neighbour's weight all fail. Only the last two signs are compared, as an order may carry
  // a misread plate.
  const own = trucks.map(({ plate, tons }) => ({ tons, plate: expect.stringMatching(`${plate.slice(-2)}$`) }))
  expect(left, story.join('\n')).toEqual(own)
})
