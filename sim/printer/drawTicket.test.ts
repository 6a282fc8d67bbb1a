/*
 * Checks that the codes on drawn tickets can really be read. It takes each code's path apart,
 * paints its squares into a bitmap and lets a QR reader decode that, so no browser has to render
 * the SVG.
 */
import jsQR from 'jsqr'
import { expect, test } from 'vitest'
import { simulate } from '../testPlatform'
import { drawTicket } from './drawTicket'
import { sampleTickets } from './samples'

/** What a phone's camera reads from a drawn code. */
function readCode(code: Element) {
  // The viewBox is `0 0 count count`, in modules of the code.
  const count = Number(code.getAttribute('viewBox')?.split(' ')[2])
  const [scale, margin] = [4, 4]
  // Each module is 4 pixels wide, with 4 modules of white around the code: 25 modules give (25 +
  // 8) * 4 = 132 pixels.
  const side = (count + 2 * margin) * scale
  const pixels = new Uint8ClampedArray(side * side * 4).fill(255)
  for (const [, x, y] of code.innerHTML.matchAll(/M(\d+) (\d+)h1/g)) {
    for (let i = 0; i < scale * scale; i++) {
      const left = (Number(x) + margin) * scale + (i % scale)
      const top = (Number(y) + margin) * scale + Math.floor(i / scale)
      // Only red, green and blue become 0; the fourth byte keeps the pixel opaque.
      pixels.fill(0, (top * side + left) * 4, (top * side + left) * 4 + 3)
    }
  }
  return jsQR(pixels, side, side)?.data
}

test('every sheet of every layout has a code that reads as the address of its ticket', () => {
  simulate()
  const sheets = sampleTickets().flatMap(({ job }) => drawTicket(job, { largePrint: true }))
  // Four variants, each with five fixed layouts in normal and large print and three copies of the
  // own layout: 52 sheets.
  expect(sheets).toHaveLength(4 * (5 * 2 + 3))
  const codes = sheets.map((sheet) => sheet.querySelector('svg svg')!)
  // Many are the same, and reading one takes a while.
  for (const code of new Map(codes.map((one) => [one.innerHTML, one])).values()) {
    expect(readCode(code)).toMatch(/^https:\/\/ticket\.example\.com\/g\?o=LXD0007178000000042&t=[12]$/)
  }
})
