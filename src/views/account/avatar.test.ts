/*
 * Checks the steps of choosing an avatar that need no canvas: the placing on the square, the path
 * for the upload and the reading of the phone's answer.
 */
import { expect, test, vi } from 'vitest'
import { avatarPath, coverSquare, pickedFile } from './avatar'

// The larger scale wins. For 300 × 600 it is 800 / 300, which gives 800 × 1600 and a top of (800 -
// 1600) / 2 = -400.
test.each([
  [1600, 800, [-400, 0, 1600, 800]],
  [400, 400, [0, 0, 800, 800]],
  [300, 600, [0, -400, 800, 1600]],
])('a picture of %i × %i covers the square', (width, height, place) => {
  expect(coverSquare(width, height)).toEqual(place)
})

// A name without an extension gets "png".
test.each([
  ['me.jpg', /^uploader\/avatar\/\d{13}_4_\w{16}\.jpg$/],
  ['me', /\.png$/],
])('the path for %s', (name, path) => {
  expect(avatarPath(4, name)).toMatch(path)
})

const file = new File(['x'], 'x.png')

test.each([
  ['album', [{ image: 'AAAA' }], 'data:image/jpeg;base64,AAAA'],
  ['album with an address', [{ image: 'https://a.b/c' }], 'https://a.b/c'],
  ['camera', 'data:image/png;base64,AAAA', 'data:image/png;base64,AAAA'],
  ['camera with a list', ['AAAA'], 'data:image/jpeg;base64,AAAA'],
])('the answer of the %s', async (_source, data, address) => {
  // Nothing is really fetched. Each case makes its own Response, because a body can be read only
  // once.
  const fetched = vi.spyOn(window, 'fetch').mockResolvedValue(new Response('x'))
  expect((await pickedFile(data)).name).toBe('avatar.jpg')
  expect(fetched).toHaveBeenCalledWith(address)
})

test('an answer may hold a file, or nothing', async () => {
  // A file is handed on as the same object, without a fetch.
  expect(await pickedFile([file])).toBe(file)
  await expect(pickedFile([])).rejects.toThrow('未获取到图片')
})
