/*
 * Switches a truck between its entry form and its exit form and checks what the order keeps, what
 * is asked on the way and where the router ends up. `openForm` mounts the switch on one of the two
 * pages, and a press on the form's name followed by the other form's name starts the change. A
 * check of the latest release time stands between tap and switch, so several tests alter or delay
 * that answer.
 */
import { expect, test, vi } from 'vitest'
import { h } from 'vue'
import { openFields, screen } from '@/components/releaseForm/testForm'
import { dropQuestion } from '@/components/sheets/question'
import { currentRoute } from '@/utils/currentRoute'
import { Role } from '@/utils/roles'
import { timeText } from '@/utils/time'
import { simulate } from '../../../../sim/testPlatform'
import ScanInOrOut from './ScanInOrOut.vue'

/**
 * `path` is the page the truck starts on and `opens` the one it should reach; `form` and `other`
 * are the texts tapped in that order.
 */
const [toExit, toEntry] = [
  { path: '/siteAdmin/scanIn', form: '进场单', other: '切换至出场单', opens: '/siteAdmin/scanOut' },
  { path: '/siteAdmin/scanOut', form: '出场单', other: '切换至进场单', opens: '/siteAdmin/scanIn' },
]

async function openForm({ path }: typeof toExit) {
  // The question is shared state outside the form, so one left by an earlier test has to go first.
  dropQuestion()
  const entry = path === toExit.path
  const form = await openFields(simulate({ role: Role.siteAdmin }), [() => h(ScanInOrOut, { entry })], {
    path,
    in_out: { timein: 30 },
  })
  const isAt = (place: string) => vi.waitFor(() => expect(form.router.currentRoute.value.path).toBe(place))
  return { ...form, isAt }
}

test.each([toExit, toEntry])('"$other" clears the state of the hopper', async (way) => {
  const { press, order, isAt, calls } = await openForm(way)
  order.setOrderCarHopperStatus(1)
  await press(way.form, way.other)
  await isAt(way.opens)
  expect(order.orderInfo.carhopperstatus).toBe(0)
  // Submitting shows that the cleared state reaches the server and the printed ticket, not just
  // the store.
  await order.submitOrder()
  expect(calls('outOrder')[0].params).toMatchObject({ outHopperStatus: 0 })
  expect(JSON.stringify(calls('Print')[0].params)).not.toContain('平斗')
})

// The 30 tons weighed on the entry form are really the loaded weight. With a known entry weight
// the load is 30 - 12.5 = 17.5 tons and costs 175 at 10 a ton; with none, all 30 tons count and
// cost 300.
test.each([
  ['known', { status: '0', data: { index: 0, orderInfo: { inWeight: 12.5 } } }, '175'],
  ['unknown', { status: '1' }, '300'],
])(
  'a loaded truck that was weighed as an entering one pays for its load, entry %s',
  async (_name, held, price) => {
    const { press, order, on, isAt, calls } = await openForm(toExit)
    on('queryOrderStatus', () => held)
    order.MU_Site_orderPriceList({ 2: { 自倒: { '': { price: 10 } } } })
    order.MU_set_order_unitType(2)
    order.setOrderCarTons({ type: 'in', data: 30 })
    await press(toExit.form, toExit.other)
    await isAt(toExit.opens)
    // The switch has to drop the wrong entry weight, and pending lookups must end before the exit
    // weight is set, or the price could still change.
    await vi.waitFor(() => expect(order.orderInfo.in_weight).not.toBe(30))
    await order.untilAnswered()
    order.setOrderCarTons({ type: 'out', data: 30 })
    await order.submitOrder()
    expect(calls('outOrder')[0].params).toMatchObject({ price })
  },
)

test('a truck that has just left is known at the exit', async () => {
  const { press, order, on, isAt } = await openForm(toExit)
  const time = timeText()
  on('/api/order/latestTime', () => ({ status: 0, data: { time } }))
  await press(toExit.form, toExit.other)
  await isAt(toExit.opens)
  expect(await order.AC_evaluateShortTime()).toEqual({ isShortTime: true, lastReleaseTime: time })
})

test('with a wrong clock the truck stays in its entry form', async () => {
  const { press, on, isAt } = await openForm(toExit)
  on('/api/order/latestTime', () => ({ status: 0, data: { serverTime: '2020-01-01 00:00:00' } }))
  await press(toExit.form, toExit.other)
  await vi.waitFor(() => expect(screen.text()).toContain('手机当前时间有误'))
  await isAt(toExit.path)
})

test.each<[string, (form: Awaited<ReturnType<typeof openForm>>) => unknown]>([
  [
    'the user leaves',
    async ({ router }) => {
      await router.push('/other')
      // The shared route object isn't tied to the router made for this test, so it is moved by
      // hand.
      Object.assign(currentRoute, { name: 'other', path: '/other' })
    },
  ],
  ['another truck comes', ({ scan }) => scan('粤B7719M')],
])('nothing is switched when %s during the check', async (_case, act) => {
  const form = await openForm(toExit)
  const answer = form.hold('/api/order/latestTime')
  await form.press(toExit.form, toExit.other)
  // Waits until the phone's own query is answered, so that the held time check alone stands before
  // the switch.
  await vi.waitFor(() => expect(form.calls('queryLXDOrderOnly')[0]?.reply).toBeTruthy())
  await act(form)
  // Set after the act, because a new scan begins a new order. If the switch went ahead, this 2
  // would be reset to 0.
  form.order.setOrderCarHopperStatus(2)
  answer()
  // Nothing signals a switch that doesn't happen, so a wrong one is given time to show itself.
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(form.router.currentRoute.value.path).not.toBe(toExit.opens)
  expect(form.order.orderInfo.carhopperstatus).toBe(2)
})
