import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { closeDialog, closeToast } from 'vant'
import { afterEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import RootView from '@/shell/RootView.vue'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { simulate } from '../../../../sim/testPlatform'
import ScanControl from './ScanControl.vue'

const [first, second] = ['粤BD12345', '粤B68R21']

enableAutoUnmount(afterEach)
afterEach(() => {
  closeDialog()
  closeToast()
  document.body.innerHTML = ''
})

/** The gate of a site that the native app links, with two trucks in front of it. */
async function openGate(in_out: object = {}) {
  const platform = simulate({ role: 4, plates: [first, second] })
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(4)
  const projectConfig = { in_out: { isSocket: 1, scan_times_setting: 2, ...in_out } }
  useProjectStore().SET_SELECT_PROJECT({ id: 101, title: '滨江新城', projectConfig })

  const form = { render: () => null }
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [
      { path: '/siteAdmin/scan', component: ScanControl },
      { path: '/siteAdmin/scanIn', component: form },
      { path: '/siteAdmin/scanOut', component: form },
    ],
  })
  await router.push('/siteAdmin/scan')
  const page = mount(RootView, { global: { plugins: [router] }, attachTo: document.body })
  await flushPromises()

  const button = (name: string) =>
    page.findAll('button').find((one) => one.isVisible() && one.text() === name)
  return {
    ...platform,
    router,
    button,
    async press(name: string) {
      await vi.waitFor(() => expect(button(name)).toBeTruthy())
      await button(name)!.trigger('click')
    },
    isAt: (path: string) => vi.waitFor(() => expect(router.currentRoute.value.path).toBe(path)),
    /** A camera of the site reads a truck. */
    report: (plateNumber: string, id: number, type = 2) =>
      window.dudoruz_camera(JSON.stringify({ status: '0', data: { plateNumber, id, type, path: '', pic: 'x' } })),
  }
}

const toast = () => document.querySelector('.van-toast')?.textContent
const inHand = () => localStorage.getItem('SIMULATION_ID')

test.each([
  ['not on the site', { status: -3, data: null }, '/siteAdmin/scanIn', ['', '', '']],
  [
    'on the site',
    { status: 0, data: { create_time: '2026-01-02 03:04:05', muckplace: '梅林隧道', in_weight: 12.5 } },
    '/siteAdmin/scanOut',
    ['2026-01-02 03:04:05', '梅林隧道', 12.5],
  ],
  ['unclear', { status: 5, data: null }, '/siteAdmin/scanOut', ['', '', '0']],
])('a truck that is %s gets its form', async (_name, reply, path, entry) => {
  const { press, on, isAt } = await openGate()
  localStorage.setItem('tempMuckplace', 'of another truck')
  on('/api/order/carInOutStatus', () => reply)
  await press('扫描车牌')
  await press('确认')
  await isAt(path)
  const { plateNumber, in_weight } = useOrderStore().orderInfo
  const noted = ['tempCreateTime', 'tempMuckplace'].map((key) => localStorage.getItem(key) ?? '')
  expect([plateNumber, ...noted, in_weight]).toEqual([first, ...entry])
})

test('a truck about which nobody can be asked stays, and the next one is served', async () => {
  const { press, cut, router, report, isAt } = await openGate()
  cut('/api/order/carInOutStatus')
  await press('扫描车牌')
  await press('确认')
  await vi.waitFor(() => expect(toast()).toBe('网络信号差，请重试。'))
  expect(router.currentRoute.value.path).toBe('/siteAdmin/scan')
  passTime()
  report(second, 41, 1)
  await press('确认')
  await isAt('/siteAdmin/scanIn')
})

test('a wrong clock keeps the truck at the gate', async () => {
  const { press, on, router } = await openGate({ scan_times_setting: 1 })
  on('/api/order/latestTime', () => ({ status: 0, data: { serverTime: '2020-01-01 00:00:00' } }))
  await press('扫描车牌')
  await press('确认')
  await vi.waitFor(() => expect(document.body.textContent).toContain('手机当前时间有误'))
  expect(router.currentRoute.value.path).toBe('/siteAdmin/scan')
})

test('a truck that a camera reports waits while another one is in hand', async () => {
  const { press, report, isAt, router, calls } = await openGate()
  report(first, 41)
  await press('确认').then(() => {})
})
