/*
 * Drives the admin store's camera and weighbridge links from end to end, with sockets, phone
 * storage, uploads and the clock all under the test's control. A test selects a site, has the
 * store connect a device and feeds frames into the resulting socket. It then checks the link's
 * state, the calls to `getWeight` or the page's callback, and the list of plates kept for the
 * site. The faked phone answers only when the fake clock moves, so `settled` has to run between a
 * frame and the checks on what came of it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { closeDeviceSocketsExcept } from '@/api/deviceSockets'
import { latestSocket, liveSockets, TestSocket, useTestSockets } from '@/api/testSocket'
import type { DeviceMap } from '@/store/project/siteConfig'
import { useAdminStore } from './index'
import { deleteCameraPlateRecord, expectAgain, listCameraPlateRecords } from './cameraRecords'
import { useProjectStore } from '@/store/project'

const minute = 60000

/** The phone's store; uploads wait for the test when `holdUploads` is set. */
function usePhone() {
  // `uploads` collects the replies still owed. The flag is read when an upload starts, so clearing
  // it later releases nothing: the test must also call the collected functions.
  const phone = { store: new Map<string, string>(), holdUploads: false, uploads: [] as (() => void)[] }
  type Params = { key: string; value: string }
  const methods: Record<string, (params: Params, reply: (reply: object) => void) => void> = {
    getData: ({ key }, reply) => reply({ status: '0', data: { value: phone.store.get(key) } }),
    saveData({ key, value }, reply) {
      phone.store.set(key, value)
      reply({ status: '0' })
    },
    uploadPic(_params, reply) {
      const done = () => reply({ status: '1' })
      if (phone.holdUploads) phone.uploads.push(done)
      else done()
    },
  }
  vi.stubGlobal('trv_app', true)
  vi.stubGlobal(import.meta.env.VITE_BRIDGE_OBJECT, {
    [import.meta.env.VITE_BRIDGE_CALLBACK]: (handler: unknown) => handler,
    // Replies come 5 ms later on the fake clock, never within the call itself, so overlapping
    // requests really do overlap. The 100 ms of `settled` leave room for a chain of several calls.
    invoke: (_space: string, name: string, call: { params: Params; callback: () => void }) =>
      setTimeout(() => methods[name](call.params, call.callback), 5),
  })
  return phone
}

/**
 * Replaces the whole device map, so a device that is not named has no address at the new site. For
 * example, `{ exitBridge: 'a' }` becomes `{ exitBridge: { mode: 'exitBridge', IP: 'a' } }`.
 */
function selectSite(id: number, addresses: Partial<Record<keyof DeviceMap, string>>) {
  const devices = Object.entries(addresses).map(([mode, IP]) => [mode, { mode, IP }])
  Object.assign(useProjectStore().Selected, { id, deviceIP: Object.fromEntries(devices) })
}

/**
 * The two colours differ: the one beside the plate decides whether the frame counts as a truck,
 * while the outer 3 is the one expected in the record.
 */
const frame = (license: string, color = '黄色') =>
  JSON.stringify({ reco_result: { plate_info: { license, color }, full_image: 'aGk=', color: 3 } })

const settled = () => vi.advanceTimersByTimeAsync(100)
/**
 * The listing is requested before the clock moves and awaited after. Awaiting it at once would
 * hang, since the phone's reply waits on a fake timer.
 */
const plates = async (projectId: number) => {
  const records = listCameraPlateRecords({ projectId })
  await settled()
  return (await records).map(({ data }) => data.plateNumber)
}

let phone: ReturnType<typeof usePhone>
const getWeight = vi.fn()

beforeEach(() => {
  vi.useFakeTimers()
  useTestSockets()
  vi.stubGlobal('initProjectConifg', {})
  vi.stubGlobal('getWeight', getWeight.mockReset())
  phone = usePhone()
})
afterEach(() => {
  closeDeviceSocketsExcept()
  vi.useRealTimers()
})

test('the device list tells what became of a link', () => {
  const admin = useAdminStore()
  const text = () => admin.wagonOut.statusText
  admin.AC_admin_connect_wagonOut()
  expect(text()).toBe('ip不存在')

  // The blanks around the address must not reach the socket's URL.
  selectSite(7, { exitBridge: ' 192.168.1.30 ' })
  admin.AC_admin_connect_wagonOut()
  expect(text()).toBe('正在连接...')
  expect(latestSocket().url).toBe('ws://192.168.1.30:6432')
  latestSocket().accept()
  expect(admin.wagonOut).toMatchObject({ status: true, statusText: '连接成功' })
  latestSocket().fail()
  expect(admin.wagonOut).toMatchObject({ status: false, statusText: '连接已关闭' })
})

test('a device that the user switched off stays off at this site until he wants it back', () => {
  selectSite(7, { approachBridge: '192.168.1.31' })
  const admin = useAdminStore()
  admin.AC_admin_connect_wagonIn()
  const old = latestSocket()
  old.accept()
  old.receive('+0120005')
  admin.wagonIn.ws?.close()
  admin.AC_admin_set_colseConnect({ key: 'wagonIn', value: true })
  expect(admin.wagonIn.weight).toBe(0)

  // Reads the switches back under the site's own key, as a page does on opening, so the refusal to
  // connect has to survive a fresh read.
  admin.AC_admin_get_colseConnect()
  admin.AC_admin_connect_wagonIn()
  expect(admin.wagonIn.statusText).toBe('连接已断开')
  expect(liveSockets()).toEqual([])

  admin.AC_admin_set_colseConnect({ key: 'wagonIn', value: false })
  admin.AC_admin_connect_wagonIn()
  latestSocket().accept()
  // The replaced socket drops after its successor was accepted. If the link still listened to it,
  // the working connection would show as closed.
  old.drop()
  expect(admin.wagonIn).toMatchObject({ status: true, statusText: '连接成功' })
})

// The digits count ten-thousandths for the display: 8505 gives 0.8505. The page gets a text frame
// unchanged, but the number 850.5 for a Blob. Where `reported` is undefined, `getWeight` must not
// be called at all.
test.each([
  { frame: '+0008505', weight: 0.8505, reported: '+0008505' },
  { frame: new Blob(['\u0002+0008505\u0003']), weight: 0.8505, reported: 850.5 },
  { frame: '+0000000', weight: 0, reported: undefined },
  { frame: 'no weight', weight: 0, reported: undefined },
])('weighbridge frame $frame', async ({ frame, weight, reported }) => {
  selectSite(7, { exitBridge: '192.168.1.30' })
  const admin = useAdminStore()
  admin.AC_admin_connect_wagonOut()
  latestSocket().receive(frame)
  await settled()
  expect(admin.wagonOut.weight).toBe(weight)
  // `connect` has to be true although the test never accepted the socket: a frame that arrives
  // shows that the link works.
  const reading = { type: '2', weight: reported, connect: true }
  expect(getWeight.mock.calls).toEqual(reported === undefined ? [] : [[reading]])
})

test('a truck at the camera is reported once in five minutes, and listed for an hour', async () => {
  selectSite(7, { approachCamera: '192.168.1.20' })
  const callback = vi.fn()
  useAdminStore().AC_admin_connect_carCameraIn({ callback })
  const camera = latestSocket()

  phone.holdUploads = true
  // Broken JSON, a message without a result and a blue plate yield nothing. The repeated yellow
  // plate arrives while the first one's picture is still uploading, so it must be recognised
  // before that upload ends.
  for (const text of ['{', '{}', frame('粤B00001', '蓝色'), frame('粤B12345'), frame('粤B12345')]) {
    camera.receive(text)
  }
  await settled()
  phone.holdUploads = false
  phone.uploads.forEach((done) => done())
  await settled()
  expect(callback).toHaveBeenCalledOnce()
  const { data } = callback.mock.calls[0][0]
  expect(data).toMatchObject({ plateNumber: '粤B12345', type: 1, color: 3, isAction: 0, id: data.timestamp })

  // Six minutes exceed the five-minute window, so the known plate counts as a new visit. With the
  // green plate that makes 1 + 2 = 3 reports.
  vi.advanceTimersByTime(6 * minute)
  camera.receive(frame('粤B12345'))
  camera.receive(frame('粤B67890', '渐变绿'))
  await settled()
  expect(callback).toHaveBeenCalledTimes(3)
  expect(await plates(7)).toEqual(['粤B67890', '粤B12345', '粤B12345'])

  // The first reading is now about 61 minutes old and leaves the list; the two from minute 6 are
  // 55 minutes old and stay.
  vi.advanceTimersByTime(55 * minute)
  camera.receive(frame('粤B22222'))
  await settled()
  expect(await plates(7)).toEqual(['粤B22222', '粤B67890', '粤B12345'])

  // The user sets the phone's clock right.
  vi.setSystemTime(Date.now() - 120 * minute)
  // The earlier reading of this plate now lies two hours in the future. It must not pass for a
  // recent one, or the truck would go unreported until the clock caught up.
  camera.receive(frame('粤B22222'))
  await settled()
  expect(callback).toHaveBeenCalledTimes(5)
  expect((await plates(7)).slice(0, 2)).toEqual(['粤B22222', '粤B22222'])
})

test('a truck that is expected again is reported once the one before has left, and listed by its last reading', async () => {
  selectSite(7, { exitCamera: '192.168.1.21' })
  const callback = vi.fn()
  useAdminStore().AC_admin_connect_carCameraOut({ callback })
  // The third frame repeats the first plate within the window, hence two reports for three frames.
  for (const plate of ['粤B12345', '粤B67890', '粤B12345']) {
    latestSocket().receive(frame(plate))
    await settled()
  }
  expect(callback).toHaveBeenCalledTimes(2)
  expectAgain(callback.mock.calls[0][0].data.id)
  // Right after `expectAgain` the truck may still be standing at the camera, so this frame is not
  // reported; the one five seconds later is.
  latestSocket().receive(frame('粤B12345'))
  await settled()
  expect(callback).toHaveBeenCalledTimes(2)
  vi.advanceTimersByTime(5000)
  latestSocket().receive(frame('粤B12345'))
  latestSocket().receive(frame('粤B67890'))
  await settled()
  expect(callback).toHaveBeenCalledTimes(3)
  // Not awaited, because the clock first moves inside `plates`. With the newest reading deleted,
  // no older entry of the same plate may reappear: the new reading has replaced it.
  void deleteCameraPlateRecord({ projectId: 7, id: callback.mock.calls[2][0].data.id })
  expect(await plates(7)).toEqual(['粤B67890'])
})

test('a truck whose picture the phone never takes is listed at once, and reported a little later', async () => {
  selectSite(7, { exitCamera: '192.168.1.21' })
  const callback = vi.fn()
  useAdminStore().AC_admin_connect_carCameraOut({ callback })
  phone.holdUploads = true
  latestSocket().receive(frame('粤B12345'))
  await settled()
  // The record is listed while the upload is still pending; only the callback waits, and for no
  // more than about five seconds.
  expect(await plates(7)).toEqual(['粤B12345'])
  expect(callback).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(5000)
  expect(callback).toHaveBeenCalledOnce()
})

test('records that come and go at the same time are all kept in order', async () => {
  selectSite(7, { approachCamera: '192.168.1.20', exitCamera: '192.168.1.21' })
  // The stored list holds a null entry, which must do no harm, and a record with the numeric id 1,
  // which is deleted below by the string '1'.
  phone.store.set('plateRecordkey_7', JSON.stringify([null, { data: { id: 1, timestamp: Date.now() } }]))
  const admin = useAdminStore()
  admin.AC_admin_connect_carCameraIn({})
  admin.AC_admin_connect_carCameraOut({})
  const [entry, exit] = TestSocket.all
  entry.receive(frame('粤B11111'))
  exit.receive(frame('粤B22222'))
  // Two additions and a deletion start before the phone has answered any of them. If each wrote
  // back the list as it stood at the start, the last to save would undo the others.
  const deleted = deleteCameraPlateRecord({ projectId: 7, id: '1' })
  await settled()
  expect(await deleted).toBe(true)
  expect(await plates(7)).toEqual(['粤B22222', '粤B11111'])
})

test('what a device of one site reports never reaches another site', async () => {
  const callback = vi.fn()
  const admin = useAdminStore()
  selectSite(7, { exitCamera: '192.168.1.20', exitBridge: '192.168.1.30' })
  admin.AC_admin_connect_carCameraOut({ callback })
  admin.AC_admin_connect_wagonOut()
  const [camera, scale] = TestSocket.all
  camera.receive(frame('粤B11111'))

  // The camera's frame arrived before the change of site and is still being processed; the scale's
  // frame comes after it. The plate is kept for site 7, but neither may reach the page of site 8.
  selectSite(8, { exitCamera: '192.168.1.20' })
  scale.receive('+0120005')
  await settled()
  expect(getWeight).not.toHaveBeenCalled()
  expect(callback).not.toHaveBeenCalled()
  expect(await plates(7)).toEqual(['粤B11111'])

  // The same camera, asked for by the other site's page.
  const ofOtherSite = vi.fn()
  admin.AC_admin_connect_carCameraOut({ callback: ofOtherSite })
  camera.receive(frame('粤B22222'))
  await settled()
  // Still the two sockets from before: the camera's is shared, and its frames now go to the new
  // callback and to site 8's list.
  expect(TestSocket.all).toHaveLength(2)
  expect(ofOtherSite).toHaveBeenCalledOnce()
  expect(await plates(8)).toEqual(['粤B22222'])
})

test.each([
  ['another scale', '192.168.1.31'],
  ['the same address', '192.168.1.30'],
])("the next site's weighbridge, with %s, shows no weight before its own", (_, exitBridge) => {
  const admin = useAdminStore()
  const connect = (id: number, address: string) => {
    selectSite(id, { exitBridge: address })
    admin.AC_admin_connect_wagonOut()
  }
  connect(7, '192.168.1.30')
  latestSocket().receive('+0120005')
  // Connecting again for the same site keeps the reading; a change of site id clears it, even when
  // the address stays the same.
  connect(7, '192.168.1.30')
  expect(admin.wagonOut.weight).toBe(12.0005)
  connect(8, exitBridge)
  expect(admin.wagonOut.weight).toBe(0)
})

test('cameras that changed places are not both entry and exit', () => {
  const admin = useAdminStore()
  const connect = (approachCamera: string, exitCamera: string) => {
    selectSite(7, { approachCamera, exitCamera })
    admin.AC_admin_connect_carCameraIn({})
    admin.AC_admin_connect_carCameraOut({})
  }
  connect('192.168.1.20', '192.168.1.21')
  // Each camera takes the address that the other one holds. Exactly two sockets may remain, the
  // entry's listed first, or one camera would report trucks in both directions.
  connect('192.168.1.21', '192.168.1.20')
  expect(liveSockets()).toEqual(['ws://192.168.1.21:9800', 'ws://192.168.1.20:9800'])
})
