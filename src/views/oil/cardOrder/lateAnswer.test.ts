/*
 * Opens a card order from a station's list and checks that both list and page learn of a change
 * even when its answer comes late or never. openOrder signs in, selects the station, waits for the
 * row and clicks it, and returns handles that find the row and the buttons anew at each use. A
 * test either holds a reply until the user has gone back, or lets the server carry out the change
 * and then throws in place of the answer.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { createRouter, createWebHashHistory } from 'vue-router'
import RootView from '@/shell/RootView.vue'
import { useOilStore } from '@/store/oil'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import StationViewPage from '../station/StationViewPage.vue'
import NewOilDetailPage from './NewOilDetailPage.vue'

enableAutoUnmount(afterEach)

const CONFIRM = '/oilapi/oilorder/updateCardOrder'
const REFUND = '/oilapi/oilorder/refund'
const REPRINT = '/api/order/addPrintHistory'
const DETAIL = '/oilapi/oilorder/getOrderDetail'
const LIST = '/oilapi/oilorder/getCardOrderLists'

/** A station whose drivers pay by card, with one of its orders opened. */
async function openOrder(litres: number) {
  const platform = simulate({ role: Role.oilAdmin })
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(Role.oilAdmin)
  useOilStore().MU_selectedOilpro({ id: 502, title: '龙岗中心油站' })
  const router = createRouter({
    history: createWebHashHistory(),
    routes: [
      { path: '/', name: 'oilAdminProjectView', component: StationViewPage },
      { path: '/common/newOilDetail', name: 'newOilDetail', component: NewOilDetailPage },
    ],
  })
  await router.push('/')
  const app = mount(RootView, { global: { plugins: [router] }, attachTo: document.body })
  const row = () => app.findAll('button').find((one) => one.text().includes(`${litres}升`))
  await vi.waitFor(() => expect(row()).toBeTruthy())
  await row()!.trigger('click')
  // The last match is taken, so a dialog's button added later to the document wins over a page's
  // button of the same name.
  const button = (name: string) =>
    [...document.querySelectorAll('button')].filter((one) => one.textContent?.trim() === name).pop()
  return {
    ...platform,
    row,
    // Retries until the button exists, as button(name)! fails with a TypeError before that.
    tap: (name: string) => vi.waitFor(() => button(name)!.click()).then(flushPromises),
    async goBack() {
      router.back()
      await vi.waitFor(() => expect(router.currentRoute.value.name).toBe('oilAdminProjectView'))
      await flushPromises()
    },
  }
}

test('the list learns of a confirmation whose answer comes after the user is back', async () => {
  const { row, tap, goBack, hold, calls } = await openOrder(160)
  const release = hold(CONFIRM)
  await tap('确认并打印小票')
  await goBack()
  expect(row()!.text()).toContain('待确认')
  release()
  await vi.waitFor(() => expect(row()!.text()).toContain('已完成'))
  // One call in all: the row was updated in place, without loading the list again.
  expect(calls(LIST)).toHaveLength(1)
})

test('it also loses an order that goes back to its driver', async () => {
  const { row, tap, goBack, hold } = await openOrder(160)
  const release = hold(REFUND)
  await tap('打回')
  await tap('确定')
  await goBack()
  // Until the server has answered, the order stays listed.
  expect(row()).toBeTruthy()
  release()
  await vi.waitFor(() => expect(row()).toBeUndefined())
  // Else it would cover the messages of the next test.
  await vi.waitFor(() => expect(document.body.textContent).toContain('打回成功'))
})

test.each([
  [CONFIRM, ['确认并打印小票'], '已完成'],
  [REFUND, ['退款', '确定'], '已退款'],
  [REFUND, ['打回', '确定'], '已打回'],
])('after a lost answer to %s by %s, page and list show that the order is %s', async (...story) => {
  const [url, buttons, outcome] = story
  const { row, tap, goBack, on, calls } = await openOrder(160)
  on(url, async (_, usual) => {
    // The simulated server makes the change first; only its answer is lost.
    await usual()
    throw new Error('Network Error')
  })
  for (const button of buttons) await tap(button)
  await vi.waitFor(() => expect(document.body.textContent).toContain('网络信号差'))
  // The failed call brought no status, so it has to be read from the server again.
  await vi.waitFor(() => expect(document.body.textContent).toContain(`订单状态${outcome}`))
  await goBack()
  // An order sent back leaves the list, while one refunded or completed stays with its new status.
  if (outcome === '已打回') expect(row()).toBeUndefined()
  else expect(row()!.text()).toContain(outcome)
  // The change must not be sent twice.
  expect(calls(url)).toHaveLength(1)
})

test('an order whose confirmation got no answer can be printed again at once', async () => {
  const { tap, on, calls } = await openOrder(160)
  on(CONFIRM, async (_, usual) => {
    await usual()
    throw new Error('Network Error')
  })
  await tap('确认并打印小票')
  // Both steps repeat until the reprint has been asked for, since a tap on the button may come too
  // early.
  await vi.waitFor(async () => {
    await tap('补打小票')
    expect(calls(REPRINT)).toHaveLength(1)
  })
})

test('details without a status leave the order in the list as it is', async () => {
  const { row, on, goBack, calls } = await openOrder(160)
  await vi.waitFor(() => expect(calls(DETAIL)).toHaveLength(1))
  await goBack()
  const before = row()!.text()
  on(DETAIL, async (_, usual) => {
    const { data } = (await usual()) as { data: object }
    // onCardOrderChange reports nothing when the status is undefined, so the row keeps its text.
    return { status: 0, data: { ...data, status: undefined } }
  })
  await row()!.trigger('click')
  await vi.waitFor(() => expect(calls(DETAIL)).toHaveLength(2))
  await goBack()
  expect(row()!.text()).toBe(before)
})
