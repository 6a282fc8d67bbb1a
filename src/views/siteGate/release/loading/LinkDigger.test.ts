/*
 * Runs LinkDigger inside a release form on a simulated platform and checks the link that ends up
 * in the order store. Each test goes through openLink, which answers the list request, scans the
 * first plate and waits for the outcome. Later steps swap the handler of a request with `on`
 * before they trigger it, as a handler must be in place when the request goes out. Tests on timing
 * answer with a promise they resolve themselves, so that other actions can fall between request
 * and reply.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../../sim/testPlatform'
import LinkDigger from './LinkDigger.vue'
import { first, openFields, screen, second, toast } from '@/components/releaseForm/testForm'

/**
 * The defaults describe an order that can still be linked; `more` is spread last, so a test can
 * override status or muckorder_id.
 */
const loading = (id: number, car_plate_number: string, more = {}) => ({
  id,
  car_plate_number,
  digger_related: { number: `${id}号机` },
  project_mucktype_id: 2,
  muckorder_id: 0,
  status: 1,
  ...more,
})

/**
 * The list handler is set before the scan, which sets off the request. The caller gets the form
 * with the first list already handled.
 */
async function openLink(loadings: object[], path?: string) {
  const form = await openFields(simulate({ role: Role.siteAdmin }), [LinkDigger], { path })
  const answer = (rows: object[]) => () => ({ status: 0, data: rows })
  form.on('/diggerapi/muckorder/diggerList', answer(loadings))
  form.scan(first)
  await flushPromises()
  // Reads the store anew at each call. The second value is 1 when a sole order was linked by
  // itself, 0 when there were several.
  const link = () => {
    const { orderInfo, orderLinkcarplate, orderLinkdiggerName } = form.order
    return [orderInfo.diggerLoadingId, orderInfo.bindType, orderLinkdiggerName, orderLinkcarplate]
  }
  const openList = () => form.page.get('.van-cell').trigger('click')
  /** Chooses a loading order, or takes the choice back. */
  async function choose(number: string) {
    // Matches by part of the row's text, so one number must not be contained in another: "1号机"
    // would also hit "11号机". The list has to be open first.
    const row = screen.findAll('.loading').find((one) => one.text().includes(number))
    await row!.trigger('click')
    await form.press('确认')
  }
  return { ...form, answer, link, openList, choose }
}

test('the only loading order of the plate is linked for good, with its muck type', async () => {
  const { link, openList, page, order, calls } = await openLink([loading(1, first)])
  expect(link()).toEqual([1, 1, '1号机', first])
  expect(order.orderInfo.mucktype).toBe('淤泥')
  await openList()
  expect(page.find('.loading').exists()).toBe(false)
  expect(calls('/diggerapi/muckorder/diggerList').pop()!.params).not.toHaveProperty('driverOutId')
})

test('of several one is chosen, unless it is taken by now', async () => {
  const { link, openList, on, answer, choose } = await openLink([loading(1, second), loading(2, first)])
  expect(link()).toEqual([2, 0, '2号机', first])
  await openList()
  for (const [now, message] of [
    [[loading(1, second, { status: -1 })], '装车单已被挖机司机删除'],
    [[loading(1, second, { muckorder_id: 7 })], '装车单已被挖机司机关联'],
    [[], '未找到该装车单'],
  ] as const) {
    // The list still shows order 1 as free; only this fresh answer, asked for on confirming, tells
    // that it is gone or taken.
    on('/diggerapi/digger/getLoadingInfo', answer([...now]))
    await choose('1号机')
    await vi.waitFor(() => expect(toast()).toBe(message))
    expect(link()[0]).toBe(2)
    // A click on a chosen row takes the choice back, so the choice returns to order 2 before the
    // next round clicks order 1 again.
    await choose('2号机')
  }
})

test('a refused list is no empty one, and is asked for again', async () => {
  const { link, on, answer, openList, press, scan } = await openLink([])
  on('/diggerapi/muckorder/diggerList', () => ({ status: -1, errmsg: '系统繁忙' }))
  scan(second)
  await flushPromises()
  await openList()
  expect(screen.text()).toContain('系统繁忙')
  expect(screen.text()).not.toContain('暂无装车单')
  on('/diggerapi/muckorder/diggerList', answer([loading(2, second)]))
  await press('重试')
  expect(link()).toEqual([2, 1, '2号机', second])
})

test('what the user has chosen is still there when he comes back to the form', async () => {
  const { link, on, answer, choose, openList, order, router } = await openLink([
    loading(1, second),
    loading(2, first),
  ])
  on('/diggerapi/digger/getLoadingInfo', answer([loading(1, second)]))
  await openList()
  await choose('1号机')
  await vi.waitFor(() => expect(link()).toEqual([1, 0, '1号机', second]))
  // Differs from the loading's own 淤泥. Linking afresh on return would give order 2 and 淤泥, so both
  // expected values show that the user's state was kept.
  order.MU_set_order_mucktype({ id: 1, title: '黄土' })
  await router.push('/other')
  await router.push('/siteAdmin/scanOut')
  await flushPromises()
  expect([link()[0], order.orderInfo.mucktype]).toEqual([1, '黄土'])
})

test('a link that the user has taken away stays away when he comes back to the form', async () => {
  const { link, choose, openList, router, scan } = await openLink([loading(1, second), loading(2, first)])
  await openList()
  // Order 2 was linked by the scan, as its plate matches, so this click removes it.
  await choose('2号机')
  expect(link()[0]).toBeUndefined()
  await router.push('/other')
  await router.push('/siteAdmin/scanOut')
  await flushPromises()
  expect(link()[0]).toBeUndefined()
  // A new scan ends the refusal: order 1 carries the second plate and is linked.
  scan(second)
  await flushPromises()
  expect(link()[0]).toBe(1)
})

test('a corrected plate counts once it is confirmed, also after the list was closed', async () => {
  const { link, on, answer, choose, openList, press } = await openLink([loading(1, '粤BD12348')])
  on('/diggerapi/digger/getLoadingInfo', answer([loading(1, first)]))
  await openList()
  await choose('1号机')
  await vi.waitFor(() => expect(link()[3]).toBe('粤BD12348'))

  await openList()
  await screen.get('.loading button').trigger('click')
  await flushPromises()
  // The last box holds the last character of the plate, so the 8 of 粤BD12348 becomes 5.
  await screen.findAll('.boxes button').pop()!.trigger('click')
  await press('5', '确认')
  await vi.waitFor(() => expect(screen.get('.loading').text()).toContain(first))
  await press('取消')
  await openList()
  await press('确认')
  await vi.waitFor(() => expect(link()[3]).toBe(first))
})

test('a loading that comes late changes the price, unless the guard has typed one', async () => {
  const { on, scan, order } = await openLink([])
  // The price hangs on the muck type, which only the loading brings, so 180 can't be found before
  // the reply.
  order.MU_Site_orderPriceList({ 1: { 自倒: { 淤泥: { 18: { price: 180 } } } } })
  for (const [typed, price] of [
    [undefined, 180],
    ['150', '150'],
  ]) {
    let reply!: (list: object) => void
    on('/diggerapi/muckorder/diggerList', () => new Promise((resolve) => (reply = resolve)))
    scan(first)
    order.setOrderCarHopper('18')
    // `reply` is set only once the request has been made; calling it earlier would throw.
    await vi.waitFor(() => expect(reply).toBeDefined())
    if (typed) order.MU_set_order_price(typed)
    reply({ status: 0, data: [loading(1, first)] })
    await vi.waitFor(() => expect(order.orderInfo.mucktype).toBe('淤泥'))
    expect(order.orderInfo.price).toBe(price)
  }
})

test('a list that comes late is not linked to the next truck', async () => {
  const { link, on, scan, router } = await openLink([])
  let reply!: (list: object) => void
  on('/diggerapi/muckorder/diggerList', () => new Promise((resolve) => (reply = resolve)))
  scan(first)
  await vi.waitFor(() => expect(reply).toBeDefined())
  await router.push('/other')
  scan(second)
  // The row bears the first plate, but the order has moved on to the second by now; linking it
  // would give 1 instead of undefined.
  reply({ status: 0, data: [loading(1, first)] })
  await flushPromises()
  expect(link()[0]).toBeUndefined()
})
