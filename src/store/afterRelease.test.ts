/*
 * Checks which photos are still left for the page to upload after a release, depending on the
 * passage and the app's build.
 */
import { expect, test } from 'vitest'
import { photosToUpload } from './afterRelease'
import { zeroRecord } from './releaseOrder'

const photo = (path: string) => ({ url: `data:${path}`, path })
const record = {
  ...zeroRecord(),
  ...{ scan_plant_pic: 'data:scan', path: 'scan' },
  extraImgPath: [photo('hopper')],
  sceneImg: [photo('site')],
}

// The neighbouring builds pin the limits, where the answer changes; NaN must leave nothing to
// upload at an exit.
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
] as const)('at an %s, build %d leaves the page %j', (passage, build, paths) => {
  expect(photosToUpload(record, passage, build)).toEqual(paths.map(photo))
})
