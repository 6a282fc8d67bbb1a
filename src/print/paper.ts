import { PrintElementType, type PrintElement } from './elements'

// The printer's text and paper measures, used to keep elements from overlapping. All in dots.

export const PAPER_WIDTH = 570
/** The width and height of a Chinese character. */
export const NORMAL_SIZE = 24
export const LARGE_SIZE = 48
/** From one line of a wrapped text to the next. */
export const WRAPPED_STEP = 28
export const PICTURE_HEIGHT = 90

/** Other characters are a little narrower than half a Chinese one. */
export const charWidth = (character: string, size: number) => (character < '\u0100' ? (size * 11) / 24 : size)

export function textWidth(text: string, size: number) {
  let width = 0
  for (const character of text) width += charWidth(character, size)
  return width
}

/** Large text is printed at its full size: magnifying it changes nothing. */
export const textSize = ({ txtSize, sizeHorizontal = 1 }: PrintElement) =>
  txtSize === '7' || sizeHorizontal > 1 ? LARGE_SIZE : NORMAL_SIZE

/** A QR code is as wide as `num` characters, however much it holds. */
export const qrSize = ({ num = 4 }: PrintElement) => num * NORMAL_SIZE

/** A wrapped text is broken after `lineWidth` characters, and at the edge of the paper. */
export function wrappedLines({ printContent = '', lineWidth = Infinity, x = 0 }: PrintElement) {
  const lines = ['']
  let right = x
  for (const character of printContent) {
    const width = charWidth(character, NORMAL_SIZE)
    const isFull = lines[lines.length - 1].length >= lineWidth || right + width > PAPER_WIDTH
    if (isFull) {
      lines.push('')
      right = x
    }
    lines[lines.length - 1] += character
    right += width
  }
  return lines
}

interface Area {
  left: number
  top: number
  right: number
  bottom: number
}

/** The area that an element covers. An element without a position covers none. */
function areaOf(element: PrintElement): Area {
  const { type, printContent = '', x = NaN, y = NaN, end_x = 0, end_y = 0 } = element
  const sized = (width: number, height: number) => ({ left: x, top: y, right: x + width, bottom: y + height })
  if (type === PrintElementType.box) return sized(end_x, end_y)
  if (type === PrintElementType.qrCode) return sized(qrSize(element), qrSize(element))
  // Pictures are centred between `x` and the paper's right edge.
  if (type === PrintElementType.image) return { ...sized(PAPER_WIDTH - x, PICTURE_HEIGHT), left: x + 20 }

  const size = textSize(element)
  const lines = type === PrintElementType.wrappedText ? wrappedLines(element) : [printContent]
  const width = Math.max(...lines.map((line) => textWidth(line, size)))
  return sized(width, (lines.length - 1) * WRAPPED_STEP + (size * 5) / 6)
}

const overlap = (one: Area, other: Area) =>
  one.left < other.right && other.left < one.right && one.top < other.bottom && other.top < one.bottom

/** Prints line by line below the head of a ticket, `step` dots apart. */
export function ticketBody(head: PrintElement[], top: number, step: number) {
  const elements = [...head]
  const taken = head.map(areaOf)
  let y = top

  function isBlocked(element: PrintElement) {
    const area = areaOf(element)
    return taken.some((other) => overlap(area, other))
  }

  return {
    elements,
    skipLine() {
      y += step
    },
    /** Adds a line; one that would overlap an element at its side moves below that element. */
    addLine(lineAt: (y: number) => PrintElement[]) {
      let line = lineAt(y)
      while (line.some(isBlocked)) {
        y += step
        line = lineAt(y)
      }
      elements.push(...line)
      taken.push(...line.map(areaOf))
      y += step
    },
  }
}
