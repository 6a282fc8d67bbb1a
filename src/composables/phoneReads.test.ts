/*
 * Feeds simulated phone replies to `readAddress` and `cameraPhoto`, and checks the address that is
 * put together and whether a photo is handed over for upload.
 */
import { expect, test } from 'vitest'
import { simulate } from '../../sim/testPlatform'
import { cameraPhoto } from './cameraPhoto'
import { readAddress } from './readAddress'

// 上海市 contains 市, so the province is dropped and the name appears once. A latitude alone is enough
// for a place with an empty address, while neither of the two gives undefined.
test.each([
  [{ province: '广东省', city: '深圳市', street: '科苑路', number: '15号' }, '0', '广东省深圳市科苑路15号'],
  [{ province: '上海市', city: '上海市', district: '徐汇区' }, '0', '上海市徐汇区'],
  [{ latitude: 22.5, longitude: 113.9 }, '0', ''],
  [{}, '0', undefined],
  [{ city: '深圳市' }, '1', undefined],
])('the address of %j with status %s', async (data, status, address) => {
  simulate().on('GetLocationInfo', () => ({ status, data }))
  expect((await readAddress())?.address).toBe(address)
})

const album = [{ image: 'picture', path: 'own.png' }]

test.each([
  ['with a path stays with the phone', { data: 'picture', path: 'a.png' }, false],
  ['without a path is handed to the phone for its upload', { data: 'picture' }, true],
  ['from an album that gives the bare picture is handed to the phone, too', { data: ['picture'] }, true],
  ['from the album is handed to the phone for its upload', { data: album, path: 'a.png' }, true],
])('a photo %s', async (_, reply, isHandedOver) => {
  const { on, calls } = simulate()
  on('pickPhoto', () => ({ status: '0', ...reply }))
  const photo = await cameraPhoto()
  expect(photo).toMatchObject({ url: 'picture', path: expect.stringMatching(/\.png$/) })
  const uploads = calls('uploadPic').map(({ params }) => params)
  // The path handed to the phone must equal the one in the photo, or the photo would point to a
  // file that was not uploaded.
  expect(uploads).toMatchObject(isHandedOver ? [{ pic: 'picture', path: photo!.path }] : [])
})
