/*
 * Checks that the digits after a plus sign become kilograms with tenths, and that a frame without
 * them gives 0.
 */
import { expect, test } from 'vitest'
import { parseWeighbridgeWeight } from './weighbridge'

// "0000125" is cut into "000012.5"; with no seventh digit, "00012." still parses as 12.
test.each([
  ['\u0002+0000125\u0003', 12.5],
  ['+0012345', 1234.5],
  ['+00012', 12],
  ['-0012345', 0],
  ['0012345', 0],
  ['+------', 0],
])('the frame %j weighs %d kg', (frame, kilograms) => {
  expect(parseWeighbridgeWeight(frame)).toBe(kilograms)
})
