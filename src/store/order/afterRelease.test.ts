/*
 * Checks which photos the page uploads after a release, and that a failing report doesn't disturb
 * it.
 */
import { expect, test, vi } from 'vitest'
import { simulate } from '../../../sim/testPlatform'
import { handOverEntryPhotos, photosToUpload, reportRelease } from './afterRelease'
import { zeroRecord } from './releaseOrder'

const photo = (path: string) => ({ url: `data:${path}`, path })
const record = {
  ...zeroRecord(),
  ...{ scan_plant_pic: 'data:scan', path: 'scan' },
  extraImgPath: [photo('hopper')],
  sceneImg: [photo('site')],
}

// Build 115 is the border: at an exit, 114 leaves scan and hopper to the page, 115 nothing and 116
// the site photo. An unknown build is NaN, which fails every comparison, so an exit uploads
// nothing.
test.each([
  ['exit', 114, ['scan', 'hopper']],
  ['exit', 115, []],
  ['exit', 116, ['site']],
  ['exit', NaN, []],
  ['stamped exit', 197, ['site']],
  ['stamped exit', 198, []],
  ['entry', 114, ['scan', 'hopper']],
  ['entry', 115, ['scan']],
  ['entry', 116, ['scan', 'site']],
  ['unstamped entry', 210, ['scan', 'hopper']],
] as const)('at an %s, build %d leaves the page %j', (passage, build, paths) => {
  expect(photosToUpload(record, passage, build)).toEqual(paths.map(photo))
})

// Neither case has picture data to send: one has no url, the other a web address. So the site
// photo alone is uploaded.
test.each([undefined, 'https://img.example.com/scan'])(
  'a stored photo is not replaced by %s',
  async (url) => {
    const { calls } = simulate()
    await handOverEntryPhotos({ ...record, scan_plant_pic: url }, false)
    expect(calls('uploadPic').map(({ params }) => params)).toEqual([
      expect.objectContaining({ path: 'site' }),
    ])
  },
)

test('a release counts even if it can not be reported', () => {
  // The bridge throws at once, and the call below must return all the same.
  const invoke = vi.fn(() => {
    throw new Error('the app is busy')
  })
  vi.stubGlobal(import.meta.env.VITE_BRIDGE_OBJECT, { invoke })
  reportRelease(4, { orderFinishTimeStart: 0, clickChangePlate: 0, clickPrint: 0 })
  expect(invoke).toHaveBeenCalledOnce()
})
