import { expect, test } from 'vitest'
import { simulate } from '../../sim/testPlatform'
import { cameraPhoto } from './cameraPhoto'
import { readAddress } from './readAddress'

test.each([
  [{ province: '广东省', city: '深圳市', street: '科苑路', number: '15号' }, '0', '广东省深圳市科苑路15号'],
  [{ province: '上海市', city: '上海市', district: '徐汇区' }, '0', '上海市徐汇区'],
  [{ city: '深圳市' }, '1', undefined],
])('the address of %j with status %s', async (data, status, address) => {
  simulate().on('GetLocationInfo', () => ({ status, data }))
  expect((await readAddress())?.address).toBe(address)
})

test('a photo without a path gets one, and is known to need its upload', async () => {
  simulate().on('pickPhoto', () => ({ status: '0', data: 'picture' }))
  expect(await cameraPhoto()).toMatchObject({ path: expect.stringMatching(/^uploader\//), needsUpload: true })
})
