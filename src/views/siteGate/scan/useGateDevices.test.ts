/*
 * Mounts a page that uses useGateDevices, with test sockets and fake timers, and takes the network
 * away for a minute. Afterwards the camera has to be linked again, while the weighbridge that was
 * switched off stays off.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { closeDeviceSocketsExcept } from '@/api/deviceSockets'
import { liveSockets, TestSocket, useTestSockets } from '@/api/testSocket'
import RootView from '@/shell/RootView.vue'
import { useAdminStore } from '@/store/admin'
import { useProjectStore } from '@/store/project'
import { simulate } from '../../../../sim/testPlatform'
import { useGateDevices } from './useGateDevices'

enableAutoUnmount(afterEach)
afterEach(() => {
  closeDeviceSocketsExcept()
  vi.useRealTimers()
})

const camera = 'ws://10.0.0.8:9800'

test('links that are lost for a while come back by themselves, unless the user has switched them off', async () => {
  simulate()
  useTestSockets()
  vi.useFakeTimers()
  let devices!: ReturnType<typeof useGateDevices>
  // The component renders nothing; it only hands the devices to the test.
  const gate = { setup: () => ((devices = useGateDevices(() => {})), () => null) }
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [{ name: 'scan', path: '/siteAdmin/scan', component: gate }],
  })
  await router.push('/siteAdmin/scan')
  mount(RootView, { global: { plugins: [router] } })
  const equipConfig = [
    { mode: 'exitCamera', IP: '10.0.0.8' },
    { mode: 'exitBridge', IP: '10.0.0.9' },
  ] as const
  // With isSocket 0 the page opens the sockets itself; with 1 it would leave them to the native
  // app.
  const projectConfig = { in_out: { isSocket: 0 }, equipConfig: [...equipConfig] }
  useProjectStore().SET_SELECT_PROJECT({ id: 101, title: '滨江新城', projectConfig })
  await flushPromises()
  // A readyState of 0 means still connecting: neither accepted nor failed so far.
  const open = () => TestSocket.all.filter(({ readyState }) => readyState === 0)
  open().forEach((socket) => socket.accept())
  devices.disconnect('wagonOut')
  expect(liveSockets()).toEqual([camera])

  // Without Wi-Fi.
  TestSocket.all.find(({ url }) => url === camera)!.fail()
  // Whatever is opened in this minute fails within a second, so the link's own attempts run out.
  for (let second = 0; second < 60; second++) {
    await vi.advanceTimersByTimeAsync(1000)
    open().forEach((socket) => socket.fail())
  }
  // The page looks for lost links every 30 seconds, so this stretch is long enough for one more
  // attempt, which now succeeds.
  await vi.advanceTimersByTimeAsync(30000)
  open().forEach((socket) => socket.accept())
  expect(liveSockets()).toEqual([camera])
  expect(useAdminStore().carCameraOut.statusText).toBe('连接成功')
})
