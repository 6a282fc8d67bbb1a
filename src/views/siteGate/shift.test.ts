/*
 * Plays eighty trucks through a site's gate against a simulated phone and servers that answer
 * late, lose replies or fall silent. The seed fixes the trucks and the draws, and the expected
 * entries and orders are worked out from the trucks before the test runs. A guard serves the
 * trucks one by one, at the entry first where the site scans twice, while troubles change, events
 * arrive and the app is now and then killed. At the end the records in the world must match the
 * expected lists one for one and in the same order.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { http, type HttpReply } from '@/api/http'
import { Role } from '@/utils/roles'
import { callPage } from '../../../sim/phone/page'
import { installApp, pass } from '../../../sim/testApp'
import { createGuard, type TruckInSight } from '../../../sim/testGuard'
import { simulate } from '../../../sim/testPlatform'
import { signIn, tell, type PhoneState } from '../../../sim/world'

/** Another seed gives another shift. */
const seed = Number(process.env.SHIFT_SEED ?? 7)
/**
 * Module state shared by every draw, so one draw more or less anywhere changes all that follow. A
 * seed of 0 would stay 0 for good.
 */
let last = seed
/**
 * The product stays below 2^53 and is therefore exact. Seed 7 first gives 7 * 48271 = 337897, or
 * about 0.00016; the result stays below 1, which keeps `anyOf` inside its rows.
 */
const chance = () => (last = (last * 48271) % 2147483647) / 2147483647
const anyOf = <Row>(rows: readonly Row[]) => rows[Math.floor(chance() * rows.length)]

const platform = simulate({ role: Role.siteAdmin })
const { world, phone } = platform
const [site] = world.sites
const [template] = site.templates

const [day, night] = [
  { id: 4, name: '王小敏', shift: '白班' },
  { id: 21, name: '赵一平', shift: '晚班' },
]
const twice = { scan_times_setting: 2, changeInOrOut: 2 }
const signCardWatermark = { enable: 1, items: { plateNumber: { enabled: 1 } } }

/** Nobody goes off duty: the two guards hand the phone to each other. */
const stints = [
  { ...day, in_out: { scan_times_setting: 1 } },
  { ...night, in_out: { ...twice, signCardWatermark } },
  { ...day, in_out: { ...twice, show_weight: 1, priceTonsChecked: ['2'] } },
  { ...night, in_out: { automatic_release: 2 } },
  { ...day, in_out: { scan_times_setting: 1, link_digger: 1 }, isBound: true },
  { ...night, in_out: { scan_times_setting: 1, priceTonsChecked: ['2'] }, isBound: true },
].map((stint) => ({
  /** The guard leaves it to the app what is known of a plate: hopper or tare, and the muck of its loading. */
  isBound: false,
  ...stint,
  site: site.title,
  isAutomatic: 'automatic_release' in stint.in_out,
  isScannedTwice: 'changeInOrOut' in stint.in_out,
  isWeighed: 'priceTonsChecked' in stint.in_out,
  isLoadingLinked: 'link_digger' in stint.in_out,
}))

const byTemplate = {
  hopper: String(template.carhopper),
  fleet: template.car_company!.title!,
  muck: template.mucktype!.title,
  place: template.muckplace!.title,
  by: 'camera',
} as const

/**
 * A function, so that each truck draws its own values. `自倒` stands for no dumping place and is as
 * likely as any one of the site's places.
 */
const byGuard = () => ({
  hopper: anyOf(['10.6', '11.6', '18', '20']),
  fleet: anyOf(site.fleets).title!,
  muck: anyOf(site.muckTypes).title,
  place: anyOf([{ title: '自倒' }, ...site.muckPlaces]).title,
  by: anyOf(['scan', 'wrong scan', 'photo', 'camera'] as const),
})

/** What is true of each truck, whatever phone and servers do. */
const trucks = Array.from({ length: 80 }, (_, i) => {
  // Splits the trucks into six runs without a gap: 0 to 13 are the first stint, since 13 * 6 / 80
  // is 0.975, and truck 14 begins the second with 1.05.
  const stint = stints[Math.floor((i * stints.length) / 80)]
  // The later spreads win: a weighed truck loses the hopper drawn for it and gets '0' and two
  // weights. The exit weight is at least 30 and the entry weight at most 16, so the load is
  // positive.
  const truck: TruckInSight = {
    plate: `粤B${20300 + 7 * i}`,
    source: anyOf(site.sources).title,
    ...(stint.isAutomatic ? byTemplate : byGuard()),
    ...(stint.isWeighed && { hopper: '0', tons: { entry: 12 + (i % 5), exit: 30 + (i % 9) } }),
  }
  return { ...truck, stint, driver: { id: 300 + i, username: `司机${i}`, mobile: '' } }
})
const priceKey = ({ place, muck, hopper, tons }: TruckInSight) =>
  tons ? `2/${place}/${muck}` : `1/${place}/${muck}/${hopper}`
// Trucks with the same key share one price, the one written last. `shouldLeave` reads the prices
// and must therefore come after this loop.
trucks.forEach((truck, i) => (site.prices[priceKey(truck)] = 200 + i))
Object.assign(world, { trucks, orders: [], entries: [] })

/**
 * Only the two stints that scan twice record entries. None may be left open, because each of these
 * trucks also leaves.
 */
const shouldEnter = trucks
  .filter(({ stint }) => stint.isScannedTwice)
  .map(({ plate, source, muck, tons, stint }) => ({
    ...{ plate, source, muck },
    tons: tons?.entry ?? 0,
    guard: stint.name,
    photos: [plate],
    isOpen: false,
  }))
/**
 * Weighed loads are priced by the ton: 12 in and 33 out at 230 make 21 * 230 = 4830. Other loads
 * cost the listed price once.
 */
const shouldLeave = trucks.map(({ stint, driver, ...truck }) => {
  const { plate, hopper, fleet, muck, place, tons } = truck
  return {
    ...{ plate, hopper, fleet, muck, place },
    price: Number(site.prices[priceKey(truck)]) * (tons ? tons.exit - tons.entry : 1),
    shift: stint.shift === '白班' ? '0' : '1',
    guard: stint.name,
    // Only the server knows him.
    driver: expect.toBeOneOf([driver.username, '']),
    photos: [plate],
    loading: stint.isLoadingLinked ? `ZC${plate}` : undefined,
  }
})

/** What the servers know of the plates. */
const tareRule = { bindPiZhong: 0, siteIds: JSON.stringify([site.id]) }
// The answer holds the `tareRule` object itself, so what `begin` writes into it at each new stint
// counts from the next request on.
platform.on('/api/user/getConfig', () => ({ status: 0, data: tareRule }))
platform.on('/api/car/getCarHopper', (query) => {
  const { carPlate } = query as { carPlate: string }
  const known = trucks.filter(({ plate }) => plate === carPlate)
  return {
    status: 0,
    data: known.map(({ hopper, fleet, tons }) => ({ hopper, team: fleet, weight: tons?.entry })),
  }
})
platform.on('/diggerapi/muckorder/diggerList', () => ({
  status: 0,
  data: trucks.map(({ plate, muck }, id) => ({
    ...{ id: id + 1, car_plate_number: plate, digger_loading_number: `ZC${plate}` },
    project_mucktype_id: site.muckTypes.find(({ title }) => title === muck)!.id,
  })),
}))

/** The trucks on an order's photos: the last text on a picture names its truck. */
function platesOn(scan?: string, others?: unknown) {
  // A path without a picture becomes an empty text and ends as `粤Bundefined`, so a missing photo
  // makes the comparison fail.
  const plates = [scan, ...(others as string[])].map((path = '') => {
    // Decoding yields bytes, not Chinese characters, so just the five digits in front of a tag are
    // looked for and the prefix is put back by hand.
    const drawn = atob(world.pictures.get(path)?.split(',')[1] ?? '')
    return `粤B${drawn.match(/\d{5}(?=<)/g)?.pop()}`
  })
  // Pictures of one truck collapse into a single plate; a photo that belongs to another truck adds
  // a second one and shows up as a difference.
  return [...new Set(plates)]
}
const haveEntered = () =>
  world.entries.map((entry) => ({
    plate: entry.car_plate_number,
    source: entry.muckplace,
    muck: entry.mucktype,
    tons: entry.in_weight,
    guard: entry.manage_in_name,
    photos: platesOn(entry.in_img_path, entry.extra_img_paths),
    isOpen: !entry.is_out,
  }))
const haveLeft = () =>
  world.orders.map((order) => ({
    plate: order.car_plate_number,
    hopper: String(order.carhopper),
    fleet: order.car_company,
    muck: order.mucktype,
    place: order.is_assign ? order.muckplace : '自倒',
    price: Number(order.price),
    shift: order.work_type,
    guard: order.manage_out_name,
    driver: order.driver_name,
    photos: platesOn(order.out_img_path, order.out_extra_img_paths),
    loading: order.digger_loading?.digger_loading_number,
  }))

/** `slow`: the milliseconds that a server takes at most; `lost`: the part of its answers that never arrives. */
type Trouble = Partial<PhoneState> & { slow?: number; lost?: number }

/**
 * An empty trouble is not a quick network: `badNetwork` then still takes up to 6 seconds for an
 * answer.
 */
const troubles: Trouble[] = [
  {},
  { slow: 0 },
  { slow: 15000 },
  { slow: 800, lost: 0.2 },
  { network: 'off' },
  { late: { getData: 700 } },
  { late: { getData: 2500, saveData: 3500 } },
  { late: { getData: 'never' } },
  { late: { getPic: 'never', uploadPic: 'never' } },
  { late: { queryLXDOrderOnly: 'never', queryOrderStatus: 'never' } },
  { late: { ScanPlate: 3000, pickPhoto: 3000 } },
  { late: { ScanPlate: 'never' } },
  { late: { pickPhoto: 'never' } },
  { late: { inOrder: 5000, outOrder: 5000 } },
  { late: { inOrder: 'never', outOrder: 'never' } },
]
let trouble: Trouble = {}

/**
 * Starts from a sound phone each time, so nothing of the previous trouble lingers. `slow` and
 * `lost` concern the servers and are kept out of the phone's state.
 */
function suffer(next: Trouble) {
  trouble = next
  const { slow: _slow, lost: _lost, ...state } = next
  tell(world, { phone: { network: 'fine', late: {}, ...state } })
}

const { send } = http
const badNetwork: typeof send = (call) =>
  new Promise((resolve, reject) => {
    // Read once per call: a change of trouble does not alter the delay of a request already under
    // way.
    const { slow = 6000, lost = 0 } = trouble
    const [isLost, delay] = [chance() < lost, 1 + chance() * slow]
    const late = setTimeout(() => reject(new Error(`timeout of ${call.timeout}ms exceeded`)), call.timeout)
    const arrive = (reply: HttpReply) => {
      clearTimeout(late)
      resolve(reply)
    }
    // The server has handled the call even if its answer is lost; the caller then sees just the
    // timeout. This is how a repeated request could record a truck twice.
    send(call).then((reply) => isLost || setTimeout(arrive, delay, reply), reject)
  })

afterEach(() => void vi.useRealTimers())

test('eighty trucks come and leave once each, with what is true of them', { timeout: 300_000 }, async () => {
  const app = installApp(badNetwork)
  const guard = createGuard(platform, chance)
  // Printed when the comparison fails. The seed comes first so that the same shift can be played
  // again.
  const story = [`SHIFT_SEED=${seed}`]

  async function serve(i: number, gate: 'entry' | 'exit') {
    const truck = trucks[i]
    const { by, plate, stint, tons } = truck
    // A wrong scan reads the plate of the truck before. For the first truck, `at(-1)` gives the
    // last one.
    world.phone.plates = [by === 'wrong scan' ? trucks.at(i - 1)!.plate : plate]
    // What is bound to a plate comes late, but in time.
    suffer({ ...anyOf(troubles), ...(stint.isBound && { slow: 2500, lost: 0, network: 'fine' }) })
    // After this tap the app is killed.
    let lastTap = i % 20 === 7 ? anyOf(['添加车斗照', gate === 'entry' ? '入场放行' : '打印并放行']) : ''
    story.push([plate, gate, by, JSON.stringify(trouble), lastTap].join(' '))

    // A copy, because the servers' handlers still answer from `trucks`. The guard does not see the
    // blanked values, yet the finished order must contain them.
    const inSight = { ...truck }
    if (stint.isBound) inSight.hopper = ''
    if (stint.isLoadingLinked) inSight.muck = ''
    await guard.serve(
      { guard: stint, truck: inSight, gate },
      {
        async meanwhile(look) {
          // The app may be in the middle of a restart, and the calls below need it running.
          await app.untilStarted()
          // One scale serves both ways.
          for (const type of [1, 2])
            if (tons) callPage('getWeight', { type, connect: 0, weight: 1000 * tons[gate] })
          // From the twentieth look on the trouble is over, so that a truck held up by a silent
          // phone can still be served.
          if (look === 20) suffer({ slow: 0 })
          if (chance() < 0.1) window.dispatchEvent(new Event('pageshow'))
          // Now and then the next truck is reported while this one is still being served, and must
          // not get into its order. The last truck has no successor.
          const next = !stint.isAutomatic && chance() < 0.05 && trucks[i + 1]
          if (next) tell(world, { truck: { gate: 'exit', plate: next.plate } })
        },
        async afterTap(name) {
          // Clearing `lastTap` below makes the kill happen once per gate. It falls up to 300 ms
          // after the tap, so a request may be halfway.
          if (name !== lastTap) return
          lastTap = ''
          await pass(300 * chance())
          await app.restart()
        },
      },
    )
  }

  async function begin({ id, in_out, isAutomatic, isBound }: (typeof stints)[number]) {
    tareRule.bindPiZhong = isBound ? 1 : 0
    // The site's settings are in place before the app starts or hears of the login. A stint's own
    // `in_out` fields override the two defaults.
    site.projectConfig = { in_out: { selectCarType: 1, isSocket: 1, ...in_out }, work: { showWorkType: 1 } }
    void phone.invoke('saveData', { key: 'isDIYConfingOption_101', value: isAutomatic ? '1' : '0' })
    signIn(world, { id })
    // With no order yet, this is the first stint and the app has to start. Later guards take over
    // the running app, so what it still holds of the previous guard is put to the test too.
    if (world.orders.length === 0) return app.restart()
    callPage('logoutSuccess')
    callPage('loginSuccess')
    await pass(100)
  }

  localStorage.setItem('selectedRole', String(Role.siteAdmin))
  for (const [i, { stint }] of trucks.entries()) {
    // Compares by identity: trucks of one stint share one object. Truck 0 has no predecessor, so
    // it begins a stint as well.
    if (stint !== trucks[i - 1]?.stint) await begin(stint)
    if (stint.isScannedTwice) await serve(i, 'entry')
    await serve(i, 'exit')
  }
  // Gives requests still under way time to arrive, so that a late duplicate is counted too.
  suffer({ slow: 0 })
  await pass(10000)

  // The world's lists run from newest to oldest, the expected ones in order of service. The
  // reversal touches only the fresh arrays, not the world.
  const passed = { entered: haveEntered().reverse(), left: haveLeft().reverse() }
  expect(passed, story.join('\n')).toEqual({ entered: shouldEnter, left: shouldLeave })
})
