import { PrintElementType, type PrintElement } from './elements'

/** Width of the paper in printer dots, like all measures here. */
export const PAPER_WIDTH = 570
/** Sides of a Chinese character. */
export const NORMAL_SIZE = 24
export const LARGE_SIZE = 48
/** From one line of a wrapped text to the next. */
export const WRAPPED_STEP = 28
export const PICTURE_HEIGHT = 90

/** Other characters are a little narrower than half a Chinese one. */
export const charWidth = (character: string, size: number) => (character < '\u0100' ? (size * 11) / 24 : size)

export const textWidth = (text: string, size: number) =>
  Array.from(text).reduce((width, character) => width + charWidth(character, size), 0)

/** Large text is printed at its full size: magnifying it changes nothing. */
export const textSize = ({ txtSize, sizeHorizontal = 1 }: PrintElement) =>
  txtSize === '7' || sizeHorizontal > 1 ? LARGE_SIZE : NORMAL_SIZE

/** A QR code is as wide as `num` characters, however much it holds. */
export const qrSize = ({ num = 4 }: PrintElement) => num * NORMAL_SIZE

/** A wrapped text is broken after `lineWidth` characters, and at the edge of the paper. */
export function wrappedLines({ printContent = '', lineWidth = Infinity, x = 0 }: PrintElement) {
  const lines = ['']
  for (const character of printContent) {
    const line = lines[lines.length - 1] + character
    const fits = line.length <= lineWidth && x + textWidth(line, NORMAL_SIZE) <= PAPER_WIDTH
    if (fits) lines[lines.length - 1] = line
    else lines.push(character)
  }
  return lines
}

/** The room that an element takes: left, top, right, bottom. Without a place it takes none. */
function areaOf(element: PrintElement) {
  const { type, printContent = '', x = NaN, y = NaN, end_x = 0, end_y = 0 } = element
  if (type === PrintElementType.box) return [x, y, x + end_x, y + end_y]
  // Pictures stand in the middle of the room beside them.
  if (type === PrintElementType.image) return [x + 20, y, PAPER_WIDTH, y + PICTURE_HEIGHT]

  if (type === PrintElementType.qrCode) return [x, y, x + qrSize(element), y + qrSize(element)]

  const size = textSize(element)
  const lines = type === PrintElementType.wrappedText ? wrappedLines(element) : [printContent]
  const width = Math.max(...lines.map((line) => textWidth(line, size)))
  return [x, y, x + width, y + (lines.length - 1) * WRAPPED_STEP + (size * 5) / 6]
}

function overlap(one: PrintElement, other: PrintElement) {
  const [left, top, right, bottom] = areaOf(one)
  const [otherLeft, otherTop, otherRight, otherBottom] = areaOf(other)
  return left < otherRight && otherLeft < right && top < otherBottom && otherTop < bottom
}

/** Adds a line at `y`, or below what it would run into there. Returns where the next one stands. */
export function addLine(
  printed: PrintElement[],
  lineAt: (y: number) => PrintElement[],
  y: number,
  step: number,
): number {
  const line = lineAt(y)
  if (line.some((element) => printed.some((other) => overlap(element, other))))
    return addLine(printed, lineAt, y + step, step)
  printed.push(...line)
  return y + step
}
