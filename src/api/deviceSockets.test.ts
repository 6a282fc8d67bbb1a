import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { closeDeviceSocketsExcept, openDeviceSocket } from './deviceSockets'
import { latestSocket, liveSockets, TestSocket, useTestSockets } from './testSocket'

const camera = 'ws://192.168.1.20:9800'

beforeEach(() => {
  vi.useFakeTimers()
  useTestSockets()
})
afterEach(() => {
  closeDeviceSocketsExcept()
  vi.useRealTimers()
})

test('a device has one connection for each kind of link', () => {
  const first = openDeviceSocket(camera, { type: 'carCameraIn' })
  const onOpen = vi.fn()
  expect(openDeviceSocket(camera, { type: 'carCameraIn', onOpen })).toBe(first)
  expect(onOpen).toHaveBeenCalledOnce()
  openDeviceSocket(camera, { type: 'carCameraOut' })
  expect(TestSocket.all).toHaveLength(2)
})

test('a lost device is tried 10 times more, and as often again after it was back', () => {
  openDeviceSocket(camera)
  const dropUntilGivenUp = () => {
    const before = TestSocket.all.length
    do {
      latestSocket().drop()
      vi.advanceTimersByTime(3000)
    } while (latestSocket().readyState !== 3)
    return TestSocket.all.length - before
  }
  for (let drops = 0; drops < 7; drops++) {
    latestSocket().drop()
    vi.advanceTimersByTime(3000)
  }
  latestSocket().accept()
  expect(dropUntilGivenUp()).toBe(10)
})

test('a closed connection stays closed', () => {
  const socket = openDeviceSocket(camera)
  latestSocket().drop()
  socket.close()
  vi.advanceTimersByTime(60000)
  expect(TestSocket.all).toHaveLength(1)
})

test('a failed connection makes way for a new one, and nothing is left behind', () => {
  const [onMessage, onClose] = [vi.fn(), vi.fn()]
  openDeviceSocket(camera, { onMessage, onClose })
  latestSocket().fail()
  vi.advanceTimersByTime(3000)
  const old = latestSocket()
  expect(old).not.toBe(TestSocket.all[0])
  onClose.mockClear()

  openDeviceSocket(camera)
  old.receive('plate')
  old.drop()
  vi.advanceTimersByTime(3000)
  expect(onMessage).not.toHaveBeenCalled()
  expect(onClose).not.toHaveBeenCalled()
  expect(liveSockets()).toEqual([camera])

  latestSocket().fail()
  vi.advanceTimersByTime(3000)
  closeDeviceSocketsExcept()
  expect(liveSockets()).toEqual([])
})

test('only the devices of the site stay connected', () => {
  const scale = 'ws://192.168.1.20:6432'
  for (const url of [camera, scale, 'ws://192.168.1.2:9800', 'ws://192.168.1.200/plates'])
    openDeviceSocket(url)
  closeDeviceSocketsExcept(['192.168.1.20'])
  expect(liveSockets()).toEqual([camera, scale])
})

test('an address that is none is reported, not thrown', () => {
  const onError = vi.fn()
  openDeviceSocket('ws://192.168 .1:9800', { onError })
  vi.advanceTimersByTime(60000)
  expect(onError).toHaveBeenCalledOnce()
})

test.each([
  { isHeartbeat: true, sent: ['open the gate', 'ping', 'ping'] },
  { isHeartbeat: false, sent: ['open the gate'] },
])('heartbeat $isHeartbeat', ({ isHeartbeat, sent }) => {
  const socket = openDeviceSocket(camera, { isHeartbeat })
  socket.send('lost')
  latestSocket().accept()
  socket.send('open the gate')
  vi.advanceTimersByTime(60000)
  latestSocket().drop()
  expect(TestSocket.all[0].sent).toEqual(sent)
})
