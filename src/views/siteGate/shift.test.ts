import { afterEach, expect, test, vi } from 'vitest'
import { http, type HttpReply } from '@/api/http'
import { Role } from '@/utils/roles'
import { callPage } from '../../../sim/phone/page'
import { installApp, pass } from '../../../sim/testApp'
import { createGuard, type TruckInSight } from '../../../sim/testGuard'
import { simulate } from '../../../sim/testPlatform'
import { signIn, tell, type PhoneState } from '../../../sim/world'

/** Another seed gives another shift. */
const seed = Number(process.env.SHIFT_SEED ?? 1)
let last = seed
const chance = () => (last = (last * 48271) % 2147483647) / 2147483647
const anyOf = <Row>(rows: readonly Row[]) => rows[Math.floor(chance() * rows.length)]

const platform = simulate({ role: Role.siteAdmin })
const { world, phone } = platform
const [site] = world.sites
const [template] = site.templates

/** Nobody goes off duty: the second guard takes over the phone of the first, who gets it back later. */
const stints = [
  { id: 4, name: '王小敏', shift: '白班', in_out: { scan_times_setting: 1 } },
  { id: 21, name: '赵一平', shift: '晚班', in_out: { scan_times_setting: 2 } },
  { id: 4, name: '王小敏', shift: '白班', in_out: { automatic_release: 2 } },
].map((stint) => ({ ...stint, site: site.title, isAutomatic: 'automatic_release' in stint.in_out }))

const byTemplate = {
  hopper: String(template.carhopper),
  fleet: template.car_company!.title!,
  muck: template.mucktype!.title,
  place: template.muckplace!.title,
  by: 'camera',
} as const

const byGuard = () => ({
  hopper: anyOf(['10.6', '11.6', '18', '20']),
  fleet: anyOf(site.fleets).title!,
  muck: anyOf(site.muckTypes).title,
  place: anyOf([{ title: '自倒' }, ...site.muckPlaces]).title,
  by: anyOf(['scan', 'wrong scan', 'photo', 'camera'] as const),
})

/** What is true of each truck, whatever phone and servers do. */
const trucks = Array.from({ length: 100 }, (_, i) => {
  const stint = stints[Math.floor((i * stints.length) / 100)]
  const truck: TruckInSight = {
    plate: `粤B${20300 + 7 * i}`,
    source: anyOf(site.sources).title,
    ...(stint.isAutomatic ? byTemplate : byGuard()),
  }
  return { ...truck, stint, driver: { id: 300 + i, username: `司机${i}`, mobile: '' } }
})
const priceKey = ({ place, muck, hopper }: TruckInSight) => `1/${place}/${muck}/${hopper}`
trucks.forEach((truck, i) => (site.prices[priceKey(truck)] = 200 + i))
Object.assign(world, { trucks, orders: [], entries: [] })

/** `slow`: the milliseconds that a server takes at most; `lost`: the part of its answers that never arrives. */
type Trouble = Partial<PhoneState> & { slow?: number; lost?: number }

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

function suffer(next: Trouble) {
  trouble = next
  const { slow: _slow, lost: _lost, ...state } = next
  tell(world, { phone: { network: 'fine', late: {}, ...state } })
}

const { send } = http
const badNetwork: typeof send = (call) =>
  new Promise((resolve, reject) => {
    const { slow = 6000, lost = 0 } = trouble
    const [isLost, delay] = [chance() < lost, 1 + chance() * slow]
    const late = setTimeout(() => reject(new Error(`timeout of ${call.timeout}ms exceeded`)), call.timeout)
    const arrive = (reply: HttpReply) => {
      clearTimeout(late)
      resolve(reply)
    }
    send(call).then((reply) => isLost || setTimeout(arrive, delay, reply), reject)
  })

afterEach(() => void vi.useRealTimers())

test('a hundred trucks leave once each, with what is true of them', { timeout: 300_000 }, async () => {
  const app = installApp(badNetwork)
  const guard = createGuard(platform, chance)
  const story = [`SHIFT_SEED=${seed}`]

  async function serve(i: number, gate: 'entry' | 'exit') {
    const truck = trucks[i]
    const { by, plate, stint } = truck
    world.phone.plates = [by === 'wrong scan' ? trucks[i ? i - 1 : 1].plate : plate]
    suffer(anyOf(troubles))
    // After this tap the app is killed.
    let lastTap = i % 20 === 7 ? anyOf(['添加车斗照', '打印并放行']) : ''
    story.push([plate, gate, by, JSON.stringify(trouble), lastTap].join(' '))

    await guard.serve(
      { guard: stint, truck, gate },
      {
        async meanwhile(look) {
          await app.untilStarted()
          if (look === 12) suffer({ slow: 0 })
          if (chance() < 0.1) window.dispatchEvent(new Event('pageshow'))
          const next = !stint.isAutomatic && chance() < 0.05 && trucks[i + 1]
          if (next) tell(world, { truck: { gate: 'exit', plate: next.plate } })
        },
        async afterTap(name) {
          if (name !== lastTap) return
          lastTap = ''
          await pass(300 * chance())
          await app.restart()
        },
      },
    )
  }

  async function begin({ id, in_out, isAutomatic }: (typeof stints)[number]) {
    site.projectConfig = { in_out: { selectCarType: 1, isSocket: 1, ...in_out }, work: { showWorkType: 1 } }
    void phone.invoke('saveData', { key: 'isDIYConfingOption_101', value: isAutomatic ? '1' : '0' })
    signIn(world, { id })
    if (world.orders.length === 0) return app.restart()
    callPage('logoutSuccess')
    callPage('loginSuccess')
    await pass(100)
  }

  localStorage.setItem('selectedRole', String(Role.siteAdmin))
  for (const [i, { stint }] of trucks.entries()) {
    if (stint !== trucks[i - 1]?.stint) await begin(stint)
    if (stint === stints[1]) await serve(i, 'entry')
    await serve(i, 'exit')
  }
  suffer({ slow: 0 })
  await pass(10000)

  // The last text on a picture names its truck.
  const plateOn = (path = '') =>
    `粤B${atob(world.pictures.get(path)?.split(',')[1] ?? '')
      .match(/\d{5}(?=<)/g)
      ?.pop()}`
  const left = world.orders.map((order) => ({
    plate: order.car_plate_number,
    hopper: String(order.carhopper),
    fleet: order.car_company,
    muck: order.mucktype,
    place: order.is_assign ? order.muckplace : '自倒',
    price: Number(order.price),
    shift: order.work_type,
    guard: order.manage_out_name,
    driver: order.driver_name,
    photos: [...new Set([order.out_img_path, ...(order.out_extra_img_paths as string[])].map(plateOn))],
  }))
  const truth = trucks.map(({ plate, hopper, fleet, muck, place, ...truck }) => ({
    ...{ plate, hopper, fleet, muck, place },
    price: site.prices[priceKey({ plate, hopper, fleet, muck, place, ...truck })],
    shift: truck.stint.shift === '白班' ? '0' : '1',
    guard: truck.stint.name,
    // Only the server knows him.
    driver: expect.toBeOneOf([truck.driver.username, '']),
    photos: [plate],
  }))
  expect(left.reverse(), story.join('\n')).toEqual(truth)
})
