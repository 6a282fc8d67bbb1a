/*
 * Mounts the map pages in a small router over a simulated platform and a fake clock, then judges
 * them by the markers drawn, the toasts shown and the requests sent. Each test goes through open,
 * which signs a role in, selects the site and shows the page, after the test's own replies have
 * replaced the default ones. From then on nothing that waits for a timer moves until pass advances
 * the clock, and press does so after each click. Several tests hold a reply back to see that an
 * answer to an old request changes nothing.
 */
import { DOMWrapper, enableAutoUnmount, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { h, KeepAlive, type Component, type VNode } from 'vue'
import { createMemoryHistory, createRouter, RouterView } from 'vue-router'
import DateTimeWheel from '@/components/calendar/wheels/DateTimeWheel.vue'
import ProCarMap from '@/components/maps/ProCarMap.vue'
import ProMap from '@/components/maps/ProMap.vue'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { currentRoute } from '@/utils/currentRoute'
import { Role } from '@/utils/roles'
import { noteMarkers } from '../../../sim/map/unseenMap'
import { simulate } from '../../../sim/testPlatform'
import CarTrackPage from './carTrack/CarTrackPage.vue'
import MapCarPage from './liveMap/MapCarPage.vue'

const TRACK = '/api/car/getCarHistoryNew'
const CARS = '/api/car/carList'
const [first, second] = ['粤BD12345', '粤B68R21']
const site = { id: 101, title: 'A&B工地', lng: '114.05', lat: '22.54' }
const screen = new DOMWrapper(document.body)

let drawn: ReturnType<typeof noteMarkers>

/**
 * Reads the markers that carry a plate as texts such as "粤BD12345 at 114", with the longitude
 * rounded; markers without one, such as a site's, are left out.
 */
const trucks = () =>
  [...drawn].flatMap(({ options }) => {
    const plate = options?.content?.querySelector('.plate')?.textContent
    return plate ? [`${plate} at ${Math.round(options.position[0])}`] : []
  })
const labels = () => [...drawn].map(({ options }) => options?.content?.textContent).join()
const toast = () => screen.find('.van-toast__text').text()
/**
 * Moves the fake clock and lets the promises due by then settle, which a plain await wouldn't do
 * for a reply on a timer.
 */
const pass = (milliseconds = 100) => vi.advanceTimersByTimeAsync(milliseconds)
/**
 * Answers a track request with one point for each longitude. The reply holds degrees times 600000,
 * so 114 goes out as 68400000 and is drawn at 114 again, and the latitude of 13500000 is 22.5.
 */
const seenAt = (longitudes: number[], trail_switch = 1) => ({
  status: 0,
  trail_switch,
  data: { result: longitudes.map((lng) => ({ lon: lng * 600000, lat: 13500000 })) },
})

/**
 * Clicks the first button whose text or aria-label is exactly the name, within the element
 * labelled with the plate if one is given. A missing button makes the test fail here with a
 * TypeError.
 */
async function press(name: string, plate?: string) {
  const buttons = (plate ? screen.get(`[aria-label="${plate}"]`) : screen).findAll('button')
  await buttons.find((one) => [one.text(), one.attributes('aria-label')].includes(name))!.trigger('click')
  await pass()
}

enableAutoUnmount(afterEach)
beforeEach(() => {
  vi.useFakeTimers()
  drawn = noteMarkers()
})
afterEach(() => vi.useRealTimers())

type Platform = ReturnType<typeof simulate>

async function open(name: string, component: Component, role: Role, prepare = (_platform: Platform) => {}) {
  const platform = simulate({ role })
  platform.on(CARS, () => ({
    status: 0,
    data: [first, second].map((plate) => ({ car_plate_number: plate })),
  }))
  platform.on(TRACK, () => seenAt([113, 114]))
  prepare(platform)
  const signingIn = useUserStore().GetInfo()
  // The clock must move before signingIn is awaited, or a reply that waits for a timer would never
  // come.
  await pass()
  await signingIn
  await useUserStore().SetSelectRole(role)
  useProjectStore().SET_SELECT_PROJECT(site)
  useProjectStore().carBossList = [site]

  const routes = [
    { path: '/', name, component },
    { path: '/:other(.+)', component: { render: () => h('div') } },
  ]
  const router = createRouter({ history: createMemoryHistory(), routes })
  router.afterEach((to) => void (currentRoute.name = String(to.name)))
  await router.push('/')
  // A page that is left is kept alive, not unmounted, so coming back shows the same instance with
  // its state.
  const kept = ({ Component }: { Component: VNode }) => h(KeepAlive, () => Component)
  const page = mount(() => h(RouterView, null, { default: kept }), {
    global: { plugins: [router] },
    attachTo: document.body,
  })
  await pass(400)
  return { ...platform, router, page }
}

test.each([
  { role: Role.siteAdmin, target: '/common/mapCar' },
  { role: Role.siteAdmin, isFull: true },
  { role: Role.siteAdmin, hasMap: false },
  { role: Role.carBoss },
  { role: Role.carBoss, mayTrack: true, isFull: true, hasMap: false, target: '/carBoss/carTrack' },
])("the site map's button: %o", async ({ role, isFull, hasMap = true, mayTrack, target }) => {
  if (!hasMap) vi.stubGlobal('AMap', undefined)
  const { router } = await open('scan', { render: () => h(ProMap, { isFull }) }, role, (platform) => {
    platform.world.phone.hasMap = hasMap
    // The flag works the other way round here: a boss gets to the track page when it is false.
    window.AppBaseConfig.isTrackPermission = !mayTrack
  })
  expect(screen.find('button').exists()).toBe(!!target)
  if (!target) return
  await press('车辆地图')
  expect(router.currentRoute.value).toMatchObject({
    path: target,
    query: mayTrack ? { title: site.title } : {},
  })
})

test("the home's map shows the sites alone, and a tap on one opens its trucks", async () => {
  const { calls, router } = await open('carBossHome', ProCarMap, Role.carBoss, () => {
    window.AppBaseConfig.isTrackPermission = false
  })
  await pass(3000)
  // Two markers, one without a text, join to ",A&B工地". After three seconds no truck has been drawn
  // or asked for.
  expect([labels(), trucks(), calls(TRACK)]).toEqual([`,${site.title}`, [], []])
  drawn.forEach((marker) => marker.click?.())
  await pass()
  expect(router.currentRoute.value.query).toEqual({ title: site.title })
})

test('a refresh ends the old walk, and its late answer moves no truck', async () => {
  let answerLate = () => {}
  const { on } = await open('mapCar', MapCarPage, Role.driver, (platform) =>
    platform.on(TRACK, () => new Promise((resolve) => (answerLate = () => resolve(seenAt([110]))))),
  )
  const track = vi.fn(() => seenAt([113, 114]))
  on(TRACK, track)
  await press('刷新')
  answerLate()
  await pass(5000)
  expect(trucks()).toEqual([`${first} at 114`, `${second} at 114`])
  // One request for each of the two trucks: the old walk has asked for none after the refresh.
  expect(track).toHaveBeenCalledTimes(2)
})

test.each([
  [Role.siteAdmin, undefined],
  [Role.driver, 3],
])("role %i asks for today's trucks, let out by %s", async (role, driverOutId) => {
  vi.setSystemTime('2026-03-02T09:30:00')
  const cars = vi.fn((_query: unknown) => ({ status: 0, data: [] }))
  await open('mapCar', MapCarPage, role, ({ on }) => on(CARS, cars))
  // The first request counts; the id of the site goes out as text, and the day starts at midnight.
  const query = cars.mock.calls[0][0] as Record<string, unknown>
  expect([query.projectId, query.startDate, query.driverOutId]).toEqual([
    '101',
    '2026-03-02 00:00:00',
    driverOutId,
  ])
})

test('the fleet map shows trucks only while the server allows it', async () => {
  const { on } = await open('carTrack', CarTrackPage, Role.carBoss)
  expect(trucks()).toEqual([`${first} at 114`])
  // From now on the replies forbid it, and even the truck already drawn must go.
  on(TRACK, () => seenAt([114], 0))
  await pass(1000)
  expect(trucks()).toEqual([])
})

// The same status of -5 reads differently: a position needs the thirdStatus as well, here as text,
// for the special wording, while a track ignores the server's errmsg.
test.each([
  ['查询位置', { status: -5, thirdStatus: '1006' }, '因第三方原因，未查询到该车辆轨迹信息'],
  ['查询位置', { status: -5, errmsg: '令牌失效' }, '令牌失效'],
  ['查询位置', seenAt([114], 0), '暂无该车辆位置信息'],
  ['查询位置', { status: 0, trail_switch: 1, data: null }, '暂无该车辆位置信息'],
  ['查询轨迹', { status: -5, errmsg: '无结果' }, '2小时内未查到该车辆信息'],
  ['查询轨迹', { status: -1 }, '查询失败，请重试'],
])('%s answered with %o', async (button, reply, text) => {
  await open('carTrack', CarTrackPage, Role.carBoss, ({ on }) => on(TRACK, () => reply))
  await press(button, first)
  expect(toast()).toBe(text)
  expect(screen.find('.maps .van-loading').exists()).toBe(false)
})

test('a truck is found at its last position with a fix', async () => {
  const { on } = await open('carTrack', CarTrackPage, Role.carBoss)
  // The 0 at the end is a point without a fix, so 116 is the last that counts.
  on(TRACK, () => seenAt([110, 116, 0]))
  await press('查询位置', first)
  expect(trucks()).toEqual([`${first} at 116`])
})

test("one truck's late track never replaces another's, and the picker knows the present time", async () => {
  vi.setSystemTime('2026-03-02T09:30:00')
  const { on, page } = await open('carTrack', CarTrackPage, Role.carBoss)
  on(TRACK, () => new Promise((resolve) => setTimeout(resolve, 500, seenAt([113, 114]))))
  await press('查询轨迹', first)
  on(TRACK, () => ({ status: 0, data: { result: [{ lon: 1, lat: 1 }] } }))
  await press('查询轨迹', second)
  await pass(1000)
  // A single point makes 0.00 km; the first truck's track from 113 to 114 would show a longer way.
  expect(labels()).toContain('终:2026-03-02 09:30:00(0.00公里)')

  // The next day has begun while the page was open, so a limit fixed at setup would be too early.
  vi.setSystemTime('2026-03-03T07:00:00')
  await press('2026-03-02 09:30')
  expect(page.getComponent(DateTimeWheel).props('maxDate')).toBe('2026-03-03 07:00')
})

test.each([
  ['mapCar', MapCarPage, Role.siteAdmin],
  ['carTrack', CarTrackPage, Role.carBoss],
] as const)('%s: a look at the orders of one truck loses no other', async (name, page, role) => {
  const answers: (() => void)[] = []
  const { router } = await open(name, page, role, ({ on }) => {
    on(CARS, () => ({
      status: 0,
      data: [first, second, '粤B3', '粤B4'].map((plate) => ({ car_plate_number: plate })),
    }))
    on(TRACK, () => new Promise((resolve) => answers.push(() => resolve(seenAt([114])))))
  })
  answers[0]()
  await pass(1000)
  const marker = [...drawn].find(({ options }) => options?.content?.textContent?.includes(first))!
  // On the track page the marker has a menu.
  const seeOrders = marker.options!.content!.querySelector('button')
  if (seeOrders) seeOrders.click()
  else marker.click!()
  await pass()
  expect(router.currentRoute.value.path).toBe('/common/orderList')
  answers[1]()
  await pass(9000)
  // Nine seconds on another page have brought no third request.
  expect(answers).toHaveLength(2)

  router.back()
  await pass(3000)
  // Settles all requests so far; those already answered ignore the second call.
  answers.forEach((answer) => answer())
  await pass(1000)
  expect(trucks()).toEqual([first, second, '粤B3', '粤B4'].map((plate) => `${plate} at 114`))
})

const slowly = (reply: object) => () => new Promise((resolve) => setTimeout(resolve, 5000, reply))
const SITES = '/api/project/list'

test("all sites' trucks don't wait for the list of sites; one site's are never those of the visit before", async () => {
  const { on, router } = await open('carTrack', CarTrackPage, Role.carBoss, (platform) =>
    platform.on(SITES, () => new Promise(() => {})),
  )
  await router.push('/away')
  await pass()
  await router.push('/')
  await pass()
  expect(screen.findAll('.car')).toHaveLength(2)

  // This refresh belongs to the visit that ends next: its answer is due about 4.8 seconds into the
  // new visit and must not fill that one's list.
  on(CARS, slowly({ status: 0, data: [{ car_plate_number: first }] }))
  await press('刷新')
  await router.push('/away')
  await pass()
  await router.push({ path: '/', query: { title: site.title } })
  await pass(5000)
  expect(screen.findAll('.car')).toHaveLength(0)
})

test('the live map tells of a failed list, but not on another page', async () => {
  const { on, router } = await open('mapCar', MapCarPage, Role.siteAdmin, (platform) =>
    platform.on(CARS, () => ({ status: -1, errmsg: '在地图上' })),
  )
  expect(toast()).toBe('在地图上')
  on(CARS, slowly({ status: -1, errmsg: '已离开' }))
  await press('刷新')
  await router.push('/away')
  await pass(5000)
  expect(document.body.textContent).not.toContain('已离开')
})
