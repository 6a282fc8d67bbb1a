/*
 * Tests changing the plate on a release form, by typing, by scanning again or by confirming it as
 * it is. `openForm` puts the first truck into the order and mounts the whole shell, since the
 * plate sheets and dialogs appear outside the field. At an exit a new plate passes a check of the
 * latest release time before the order takes it over; at entry it is taken without any request.
 * Some tests hold an answer back and change the situation meanwhile.
 */
import { DOMWrapper, enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { h } from 'vue'
import { createMemoryHistory, createRouter } from 'vue-router'
import RootView from '@/shell/RootView.vue'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import ScanOutCarplate from './ScanOutCarplate.vue'

const [first, second, third] = ['粤BD12345', '粤B68R21', '粤BDK3072']
const screen = new DOMWrapper(document.body)

enableAutoUnmount(afterEach)

/** A release form that shows the first truck. */
async function openForm({ entry = false } = {}) {
  const platform = simulate({ role: Role.siteAdmin, plates: [second, third] })
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(Role.siteAdmin)
  useProjectStore().SET_SELECT_PROJECT({ id: 101, title: '滨江新城', projectConfig: {} })
  const order = useOrderStore()
  order.setOrderInfoByScan({ plateNumber: first, pic: 'photo', path: 'photo.png' })

  const router = createRouter({
    history: createMemoryHistory(),
    routes: [
      { path: '/scan', name: 'scan', component: { render: () => h('div') } },
      { path: '/form', name: 'form', component: { render: () => h(ScanOutCarplate, { entry }) } },
    ],
  })
  // The scan page comes first in the history, so there is a page to go back to when the form is
  // left.
  await router.push('/scan')
  await router.push('/form')
  mount(RootView, { global: { plugins: [router] }, attachTo: document.body })
  await flushPromises()

  async function press(...names: string[]) {
    for (const name of names) {
      // Hidden buttons are skipped, and of several with the same name the last one in the document
      // is tapped.
      const buttons = screen.findAll('button').filter((button) => button.isVisible())
      const named = buttons.filter((button) =>
        [button.text(), button.attributes('aria-label')].includes(name),
      )
      await named.pop()!.trigger('click')
      await flushPromises()
    }
  }
  /** Types a plate of the same length over the current one. */
  async function correct(plate: string) {
    await press('修改')
    // Selects the first box, so the plate typed next overwrites the old one from its first
    // character. A shorter plate would leave old characters behind.
    await screen.findAll('.boxes button')[0].trigger('click')
    await press(...Array.from(plate), '确认')
  }
  return { ...platform, order, router, press, correct }
}

const plateInHand = (plateNumber: string) =>
  vi.waitFor(() => expect(useOrderStore().orderInfo.plateNumber).toBe(plateNumber))

test('another plate is another truck, with its own order and times', async () => {
  const { order, press, on } = await openForm()
  const latestTime = vi.fn(() => ({ status: 0, data: { time: '2026-01-02 03:04:05' } }))
  on('/api/order/latestTime', latestTime)
  on('queryOrderStatus', () => ({ status: '0', data: { index: 0, orderInfo: { createTime: '02:00' } } }))
  order.MU_set_order_mucktype({ id: 7, title: '黄土' })

  // Confirming the plate unchanged means the same truck, so no request goes out.
  await press('修改', '返回', '确认')
  expect(latestTime).not.toHaveBeenCalled()
  await press('修改', '重扫')
  // The scanned plate appears as a button only after the phone has answered. Until then the press
  // throws, and `waitFor` tries it again.
  await vi.waitFor(() => press(second))
  await press('确认')
  await plateInHand(second)
  // The soil type chosen for the first truck is gone, which shows that a new order began and the
  // plate wasn't just replaced.
  expect(order.orderInfo).toMatchObject({ lastReleaseTime: '2026-01-02 03:04:05', mucktype: '' })
  // The entry time comes from the phone's open order for the new plate and is noted outside the
  // order store.
  await vi.waitFor(() => expect(localStorage.getItem('tempCreateTime')).toBe('02:00'))
})

test('the owner of a corrected plate is looked up', async () => {
  const { order, correct } = await openForm()
  await correct(third)
  await plateInHand(third)
  await vi.waitFor(() => expect(order.orderInfo.captainName).toBe('黄志强'))
})

test('a correction that is still being checked when the user leaves is given up', async () => {
  const { order, correct, on, router } = await openForm()
  let answer: ((reply: object) => void) | undefined
  // Keeps the answer in the test's hands, so the user can leave while the check is still running.
  on('/api/order/latestTime', () => new Promise((resolve) => (answer = resolve)))
  await correct(third)
  await vi.waitFor(() => expect(answer).toBeDefined())
  await router.push('/scan')
  answer!({ status: 0 })
  await flushPromises()
  // The late answer is a good one and would have let the plate through; only the leaving stops it.
  expect(order.orderInfo.plateNumber).toBe(first)
})

test('with a wrong clock the plate stays, and the form is left', async () => {
  const { order, correct, on, router } = await openForm()
  // The server's time lies far from the phone's, which counts as a wrong clock.
  on('/api/order/latestTime', () => ({ status: 0, data: { serverTime: '2020-01-01 00:00:00' } }))
  await correct(third)
  await vi.waitFor(() => expect(document.body.textContent).toContain('手机当前时间有误'))
  document.querySelector<HTMLElement>('.van-dialog__confirm')!.click()
  // Confirming the warning leads back to the scan page, and the refused plate never enters the
  // order.
  await vi.waitFor(() => expect(router.currentRoute.value.name).toBe('scan'))
  expect(order.orderInfo.plateNumber).toBe(first)
})

test('a scanned plate that the site knows is taken without a question', async () => {
  const { press, phone, calls } = await openForm()
  // The setting is kept on the phone for each site, with the site's id 101 at the end of the key.
  await phone.invoke('saveData', { key: 'SMART_PLATE_SETTING_101', value: '1' })
  await press('修改', '重扫')
  await plateInHand(second)
  expect(calls('ScanPlate')[0].params).toMatchObject({ projectName: '滨江新城（放行照）' })
  // Without a question on the screen, the plate read aloud tells the user which truck was taken.
  expect(calls('speak')[0].params).toEqual({ speakContent: second })
})

test('at entry every confirmed plate begins the order again, without asking anybody', async () => {
  const { order, press, correct, calls } = await openForm({ entry: true })
  const before = order.orderInfo
  await press('修改', '确认')
  // Compares the object itself: even the same plate gives a new order at entry.
  expect(order.orderInfo).not.toBe(before)
  await correct(third)
  // The photo of the first scan is carried over to the order of the corrected plate.
  expect(order.orderInfo).toMatchObject({ plateNumber: third, path: 'photo.png' })
  for (const name of ['/api/order/latestTime', 'queryOrderStatus']) expect(calls(name)).toEqual([])
})

test('the answer to a scan that was taken over already changes nothing', async () => {
  const { order, press, hold, calls } = await openForm({ entry: true })
  const answer = hold('ScanPlate')
  await press('修改', '重扫')
  // Another scan puts a new truck in hand while the phone's answer is still held.
  order.setOrderInfoByScan({ plateNumber: second })
  answer()
  // Makes sure that the late answer has really come before checking for silence; otherwise the
  // test would pass too early.
  await vi.waitFor(() => expect(calls('ScanPlate')[0].reply).toBeTruthy())
  await flushPromises()
  expect(calls('speak')).toEqual([])
})
