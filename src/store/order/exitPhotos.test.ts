/*
 * Checks that the photos of a released truck get the site's watermark even when the app is killed
 * before the phone has answered. The tests release an order against a simulated phone, load
 * `exitPhotos` anew to imitate a restart, and then compare the notes saved on the phone with the
 * photos that were stamped. The order store keeps using the module instance it was loaded with, so
 * both the old page and the restarted one can act on the same release.
 */
import { flushPromises } from '@vue/test-utils'
import { closeToast } from 'vant'
import { afterEach, expect, test, vi } from 'vitest'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import { finishExitPhotos } from './exitPhotos'

/**
 * Long enough, at over 2000 characters, that a note which still held a picture would be longer
 * than this string.
 */
const picture = `data:image/png;base64,${'aGk='.repeat(500)}`
const photo = (path: string) => ({ url: picture, path })
const noted = 'PHOTOS_TO_STAMP'
const signCardWatermark = { enable: 1, items: { plateNumber: { enabled: 1, x: 1, y: 2 } } }

/** A scanned truck with its photos, at a site with its own watermark. */
async function atTheGate(build = 200) {
  const platform = simulate({ role: Role.siteAdmin })
  platform.on('getVersion', () => ({ status: '0', data: { version: build } }))
  await useUserStore().GetInfo()
  useProjectStore().SET_SELECT_PROJECT({ id: 7, title: '', projectConfig: { in_out: { signCardWatermark } } })
  // Reading the kept notes first lets a later note be saved at once; until then `save` would start
  // this reading instead.
  await finishExitPhotos()
  const order = useOrderStore()
  order.setOrderInfoByScan({ plateNumber: '粤B12345', pic: picture, path: 'scan' })
  order.MU_set_order_extraImgPath(photo('hopper'))
  order.MU_set_order_sceneImg(photo('site'))

  const { calls } = platform
  // The latest list of notes saved on the phone. Every save writes the whole list, so '[]' means
  // that nothing is left to stamp.
  const note = () =>
    calls('saveData')
      .filter(({ params }) => (params as { key: string }).key === noted)
      .pop()
  // One list of photo paths for each time the phone was asked to draw, so a second stamping shows
  // up as a second list.
  const stamped = () =>
    calls('drawWatermark').map(({ params }) =>
      (params as { watermarksData: { ossPic: string }[] }).watermarksData.map(({ ossPic }) => ossPic),
    )
  /** The page is loaded anew, and only the phone remembers. */
  async function restart() {
    // The next import then gives a module with no notes in memory and `isRead` false, while the
    // simulated phone keeps what was saved.
    vi.resetModules()
    return import('./exitPhotos')
  }
  return { ...platform, order, note, stamped, restart }
}

interface Bridge {
  invoke(space: string, name: string, call: object): void
}

afterEach(() => {
  closeToast()
  vi.restoreAllMocks()
})

const all = ['scan', 'hopper', 'site']

// With build 197 the site photo is also expected to go through `uploadPic`, with build 200 nothing
// is.
test.each([
  [200, []],
  [197, ['site']],
])(
  'photos are stamped although the app is killed before the phone answers, build %i',
  async (build, sent) => {
    const { order, calls, on, hold, note, stamped, restart } = await atTheGate(build)
    // Holds back the phone's reply until `answer()` is called, which leaves the release halfway.
    const answer = hold('outOrder')
    // The note carries only the path of the site photo, so the restarted page has to ask the phone
    // for its picture.
    on('getPic', () => ({ status: '0', data: { pic: picture } }))
    const released = order.submitOrder()
    await vi.waitFor(() => expect(calls('outOrder')).toHaveLength(1))
    const names = calls().map(({ name }) => name)
    expect(names.indexOf('saveData')).toBeLessThan(names.indexOf('outOrder'))
    expect(JSON.stringify(note()).length).toBeLessThan(picture.length)
    expect(stamped()).toEqual([])

    const page = await restart()
    await page.finishExitPhotos()
    expect(stamped()).toEqual([all])
    expect(JSON.stringify(calls('drawWatermark')[0].params)).toContain('粤B12345')
    expect(calls('uploadPic').map(({ params }) => (params as { path: string }).path)).toEqual(sent)
    // The first of these calls stops at `isRead`; the second comes from a fresh module and finds
    // the list on the phone empty.
    await page.finishExitPhotos()
    await (await restart()).finishExitPhotos()
    expect(stamped()).toEqual([all])

    // The old page still holds its own release, so a late answer makes it hand the photos over
    // once more.
    answer()
    await released
    await vi.waitFor(() => expect(stamped()).toHaveLength(2))
  },
)

test('a truck that leaves before the earlier notes are read does not replace them', async () => {
  const { order, calls, hold, note, stamped, restart } = await atTheGate()
  const answerRelease = hold('outOrder')
  const released = order.submitOrder()
  await vi.waitFor(() => expect(calls('outOrder')).toHaveLength(1))

  const page = await restart()
  const nextTruck = { ...order.$state, orderInfo: { ...order.orderInfo, path: 'next scan' } }
  // This module hasn't read the phone's notes yet. Saving right away would replace the first
  // truck's note, so `save` reads the earlier ones first and then writes both.
  const next = page.noteExitPhotos(nextTruck, useProjectStore().Selected.projectConfig.in_out)
  await flushPromises()
  // Whichever of the two readings ends second finds `isRead` set and returns, so the first truck
  // is stamped once and not twice.
  await page.finishExitPhotos()
  await vi.waitFor(() => expect(stamped()).toEqual([all]))
  await next.handOver()
  await vi.waitFor(() => expect(note()?.params).toMatchObject({ value: '[]' }))
  expect(stamped()).toEqual([all, ['next scan', 'hopper', 'site']])

  answerRelease()
  await released
  await vi.waitFor(() => expect(stamped()).toHaveLength(3))
})

test('nothing is left to do once the phone has the photos, and none of it needs room on the phone', async () => {
  const { order, note, on, stamped, restart } = await atTheGate()
  await order.submitOrder()
  // `submitOrder` doesn't wait for the photos, so the emptied list may arrive after it has
  // resolved.
  await vi.waitFor(() => expect(note()?.params).toMatchObject({ value: '[]' }))
  await (await restart()).finishExitPhotos()
  expect(stamped()).toEqual([all])

  // From here on the phone refuses to save anything. The release must still go through and its
  // photos be stamped.
  on('saveData', () => ({ status: '1', errmsg: '存储已满' }))
  await order.submitOrder()
  await vi.waitFor(() => expect(stamped()).toEqual([all, all]))
})

test('an order that never reached the phone leaves nothing to stamp', async () => {
  const { order, note, stamped, restart } = await atTheGate()
  const bridge = (window as unknown as Record<string, Bridge>)[import.meta.env.VITE_BRIDGE_OBJECT]
  // Bound before the spy takes its place, or the mock would end up calling itself.
  const invoke = bridge.invoke.bind(bridge)
  vi.spyOn(bridge, 'invoke').mockImplementation((space, name, call) => {
    if (name === 'outOrder') throw new Error('the app is busy')
    invoke(space, name, call)
  })
  // `giveUp` drops the note and passes the same failure on, so the caller sees the original
  // message.
  await expect(order.submitOrder()).rejects.toThrow('the app is busy')
  await vi.waitFor(() => expect(note()?.params).toMatchObject({ value: '[]' }))
  await (await restart()).finishExitPhotos()
  expect(stamped()).toEqual([])
})
