/*
 * Runs the track code against a simulated server: fences, the right to see tracks, unloading
 * reports, order cards and the popup with the live position. Most tests about order in time hold
 * the replies back and release them one by one, so that they can look at what has been asked in
 * between. `flushPromises` lets pending work settle before each check. The cards share the cache
 * of `orderTracks`, which is keyed by the order object, so each test builds its own orders.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { h, shallowRef } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import type { TrackQuery } from '@/api/endpoints/common'
import type { SiteOrder } from '@/api/endpoints/order'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { noteMarkers } from '../../../../sim/map/unseenMap'
import { simulate } from '../../../../sim/testPlatform'
import ArrivalTrack from '@/components/orders/link/ArrivalTrack.vue'
import { getFencing } from './fences'
import OrderTrack from './OrderTrack.vue'
import { mayTrack } from './orderTracks'
import TrackPopup from './TrackPopup.vue'
import { turnsOf } from './turnsOf'
import { useUnloadings } from './useUnloadings'

enableAutoUnmount(afterEach)

const TRACK = '/api/car/getCarHistoryNew'
const point = { lng: 116.404, lat: 39.915 }
const fence = (shape: object, title = '卸土区') => ({ title, information: JSON.stringify(shape) })
const circle = { fencingType: 'circle', centerPoint: point, radius: '300' }
/**
 * `point` after `bd09ToGcj02`, to six decimals, because fences are stored in other coordinates
 * than the map's.
 */
const shifted = [expect.closeTo(116.397627, 6), expect.closeTo(39.908657, 6)]

// An unnamed fence is filtered out before its JSON is read, and an unknown shape yields nothing,
// so neither harms the others. Broken JSON or a missing centre throws, which empties the whole
// list. A missing radius is no error and becomes 0.
test.each([
  ['a circle', [fence(circle)], [{ center: shifted, radius: 300 }]],
  ['a polygon', [fence({ fencingType: 'polygon', path: [point] })], [{ path: [shifted] }]],
  ['one without a name, and an unknown shape', [fence(circle, ''), fence({ fencingType: 'line' })], []],
  ['a good one and a broken one', [fence(circle), { title: '二区', information: '{"fenc' }], []],
  ['a circle without a centre', [fence({ ...circle, centerPoint: { lng: null, lat: '' } })], []],
  ['a circle without a radius', [fence({ ...circle, radius: undefined })], [{ center: shifted, radius: 0 }]],
])('the fences for %s', async (_name, data, fences) => {
  simulate({ role: Role.siteBoss }).on('/api/muckplace/getFenceListById', () => ({ status: 0, data }))
  expect(await getFencing(1)).toEqual(fences)
})

// The signed-in user has the id 4. In the third row he is named only for site 102 while 101 is
// selected, so he may not. In the last row the id is a string and must still match.
test.each([
  [Role.siteBoss, {}, true],
  [Role.siteAdmin, {}, false],
  [Role.siteAdmin, { 101: [21], 102: [4] }, false],
  [Role.siteAdmin, { 101: ['4'] }, true],
])('role %s with the named administrators %j may see tracks: %s', async (role, selectAdminList, may) => {
  simulate({ role })
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(role)
  useProjectStore().SET_SELECT_PROJECT({
    id: 101,
    title: '滨江新城',
    projectConfig: { work: { selectAdminList } },
  })
  expect(mayTrack()).toBe(may)
})

test('unloading reports are asked once and in turn; a list waits for none of an earlier one', async () => {
  const { on, cut, calls } = simulate({ role: Role.siteBoss })
  let unloadings!: ReturnType<typeof useUnloadings>
  mount({ setup: () => ((unloadings = useUnloadings()), () => h('p')) })
  const { loadingList, askUnloading, forgetUnloadings } = unloadings
  // A failed question must not block the queue: A is still asked after it.
  cut('/api/car/unloading')
  askUnloading('lost')
  await flushPromises()

  // One function per request that has arrived; calling it lets that request be answered.
  const waiting: (() => Promise<unknown>)[] = []
  on('/api/car/unloading', async (query, usual) => {
    await usual()
    await new Promise<void>((answer) => waiting.push(() => (answer(), flushPromises())))
    return { status: 0, data: { nickname: (query as { orderSn: string }).orderSn } }
  })
  // A goes out and B queues behind it. Forgetting drops B and frees the new list from waiting for
  // A, so C goes out at once. The repeated C isn't asked again, and D waits for C.
  for (const orderSn of ['A', 'B']) askUnloading(orderSn)
  await flushPromises()
  forgetUnloadings()
  for (const orderSn of ['C', 'C', 'D']) askUnloading(orderSn)
  await flushPromises()
  const asked = () => calls('/api/car/unloading').map(({ params }) => (params as { orderSn: string }).orderSn)
  expect(asked()).toEqual(['A', 'C'])

  // The array grows during the loop: answering C sends D, whose own entry is then reached in the
  // same loop.
  for (const answer of waiting) await answer()
  expect(asked()).toEqual(['A', 'C', 'D'])
  // The late answer to A leaves no entry, since its list has been forgotten.
  expect(loadingList).toEqual({ C: { nickname: 'C' }, D: { nickname: 'D' } })
})

/**
 * Each order has a site of its own, 100 plus its id, so a query shows whose site it was asked for.
 */
const order = (id: number, more = {}): SiteOrder => ({
  id,
  order_sn: `SN${id}`,
  car_plate_number: `粤B${id}`,
  project_id_FK: 100 + id,
  finish_time: '2024-05-01 10:00:00',
  ...more,
})

/** Cards that are all in view. The test answers each question: with a refusal that names its plate. */
function openCards(orders: SiteOrder[], isListed = true) {
  const asked: (TrackQuery & { answer(): Promise<unknown> })[] = []
  simulate({ role: Role.siteBoss }).on(TRACK, (sent) => {
    const query = sent as TrackQuery
    return new Promise((reply) => {
      // The reply has no `trail_switch`, so `inlineFailure` shows its `errmsg`. The text on a card
      // thus tells whose answer it received.
      asked.push({ ...query, answer: () => (reply({ status: -1, errmsg: query.vclN }), flushPromises()) })
    })
  })
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue({ top: 0, bottom: 9 } as DOMRect)
  // `turnsOf` tells lists apart by identity, so showing another array begins a new queue.
  const shown = shallowRef(orders)
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [{ path: '/:any(.*)', component: h('p') }],
  })
  const inTurn = isListed ? turnsOf(() => shown.value) : undefined
  const cards = () =>
    shown.value.map((order, n) => h(OrderTrack, { order, inTurn, waits: !!inTurn && n > 0 }))
  const page = mount(() => h('div', cards()), { global: { plugins: [router] } })
  const show = (others: SiteOrder[]) => ((shown.value = others), flushPromises())
  return { asked, show, texts: () => page.findAll('.mask').map((mask) => mask.text()) }
}

test('the cards of a list ask one after another, each for its own site and only once', async () => {
  const orders = [order(1), order(2, { finish_time: undefined }), order(3)]
  const { asked, show, texts } = openCards(orders)
  await flushPromises()
  await new Promise((rested) => setTimeout(rested, 150))
  // `toMatchObject` also compares the array's length, so this proves that the third card hasn't
  // asked yet. The period begins a minute before the exit at 10:00.
  expect(asked).toMatchObject([{ vclN: '粤B1', projectId: 101, qryBtm: '2024-05-01 09:59:00' }])
  await asked[0].answer()
  // The second truck has no exit time, hence no query: its turn passes without a request and the
  // third card is already loading.
  expect(texts()).toEqual(['粤B1', '车辆尚未出场', '加载中...'])
  expect(asked[1]).toMatchObject({ vclN: '粤B3', projectId: 103 })

  // The cards go away while the third question is open. Its answer still lands in the state cached
  // for that order object, so showing the same orders again needs no third request.
  await show([])
  await asked[1].answer()
  await show(orders)
  expect(texts()).toEqual(['粤B1', '车辆尚未出场', '粤B3'])
  expect(asked).toHaveLength(2)
})

test('a list waits for no track of the list before', async () => {
  const { asked, show } = openCards([order(1), order(2)])
  await new Promise((rested) => setTimeout(rested, 150))
  await show([order(3)])
  expect(asked.map(({ vclN }) => vclN)).toEqual(['粤B1', '粤B3'])
  // The old queue now reaches the job of order 2, which must be dropped because its list is no
  // longer shown.
  await asked[0].answer()
  expect(asked).toHaveLength(2)
})

test.each([
  ['the order itself', OrderTrack],
  ['where it arrives', ArrivalTrack],
])('beside %s a truck that is still on its site has no track to ask for', async (_place, component) => {
  const track = vi.fn()
  simulate({ role: Role.placeAdmin }).on(TRACK, track)
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [{ path: '/:any(.*)', component: h('p') }],
  })
  const card = mount(component, {
    props: { order: order(1, { finish_time: undefined }) },
    global: { plugins: [router] },
  })
  await flushPromises()
  expect([card.get('.mask').text(), track.mock.calls]).toEqual(['车辆尚未出场', []])
})

test("a late answer never appears under the next truck's order", async () => {
  const { asked, show, texts } = openCards([order(1)], false)
  // The cards have no key, so the same component instance goes on with the new order while the
  // first question is still open. The answers then come in reverse order, and the one for order 1
  // must stay in that order's own state.
  await show([order(2)])
  await asked[1].answer()
  await asked[0].answer()
  expect(texts()).toEqual(['粤B2'])
})

test('each tap on the live position asks for it again, after a failure and after a success', async () => {
  const drawn = noteMarkers()
  const { on } = simulate({ role: Role.siteBoss })
  const router = createRouter({ history: createMemoryHistory(), routes: [{ path: '/', component: h('p') }] })
  const query = { vclN: '粤B1', qryBtm: '2024-05-01 09:59:00', qryEtm: '2024-05-01 11:59:00', projectId: 1 }
  const points = [114, 115].map((longitude) => ({ longitude, latitude: 22, gtm: '' }))
  mount(TrackPopup, {
    props: { track: { query, points, distance: 0 }, fencing: [] },
    global: { plugins: [router] },
  })
  // Searched in the whole document, so it is found wherever the popup puts its buttons.
  const live = [...document.querySelectorAll('button')].find((one) => one.textContent.includes('实时'))!
  async function tap(reply: object) {
    on(TRACK, () => reply)
    live.click()
    await flushPromises()
    // The truck's label holds nothing but the plate, which sets it apart from the labels at the
    // track's ends.
    const truck = [...drawn].find(({ options }) => options?.content?.textContent === '粤B1')
    // Whole degrees are enough to tell the replies apart, and small shifts of the coordinates
    // don't matter.
    return truck && Math.round(truck.options!.position[0])
  }
  // The server counts in 1/600000 of a degree: 13200000 is latitude 22.
  const at = (lng: number) => ({ status: 0, data: { result: [{ lon: lng * 600000, lat: 13200000 }] } })

  await flushPromises()
  expect(await tap({ status: -1 })).toBeUndefined()
  expect(await tap(at(113))).toBe(113)
  expect(await tap(at(112))).toBe(112)
  // A reply without a position leaves the truck where it was last seen.
  expect(await tap({ status: 0, data: null })).toBe(112)
})
