/*
 * Draws a print job as the sheets of paper that would come out of the printer, as SVG in HTML
 * figures. A job is split into sheets, each sheet's elements are placed on white paper, and a
 * table picks the drawing function by the type of the element. Sizes, character widths and line
 * breaks come from the same module of paper measures that the app's printing code has, so text
 * takes the room here that is reckoned there.
 */
import qrcode from 'qrcode-generator'
import { PrintElementType, type CustomPrintJob, type PrintElement, type PrintJob } from '@/print/elements'
import {
  charWidth,
  LARGE_SIZE,
  NORMAL_SIZE,
  PAPER_WIDTH,
  PICTURE_HEIGHT,
  qrSize,
  textSize,
  textWidth,
  wrappedLines,
  WRAPPED_STEP,
} from '@/print/paper'

export type Job = PrintJob | CustomPrintJob

type Attributes = Record<string, string | number>

function svg(tag: string, attributes: Attributes, content: (Node | string)[] = []) {
  // SVG elements need their namespace; those from plain `createElement` would not be drawn.
  const node = document.createElementNS('http://www.w3.org/2000/svg', tag)
  for (const [name, value] of Object.entries(attributes)) node.setAttribute(name, String(value))
  node.append(...content)
  return node
}

/** Each character stands in its own cell, as on the printer, whatever font the browser has. */
function drawLine(text: string, x: number, y: number, size: number) {
  const fontSize = size * 0.86
  // The glyph is a little smaller than its cell, and half the difference goes to its left: a size
  // of 24 gives a font of 20.64 and an inset of 1.68.
  let left = x + (size - fontSize) / 2
  const cells = Array.from(text).map((character) => {
    const cell = left
    left += charWidth(character, size)
    return cell
  })
  // SVG takes a list in `x` as one position for each character. The `y` of an element is its top
  // but that of SVG text its baseline, so a size of 24 puts it 4 + 16 = 20 lower.
  const place = { x: cells.join(' '), y: y + 4 + (size * 2) / 3, 'font-size': fontSize }
  return svg('text', { ...place, style: 'font-family: monospace; white-space: pre' }, [text])
}

/** Titles are centred. One that needs two lines has them in the room of one. */
function drawTitle(element: PrintElement) {
  const { printContent = '', lineWidth = Infinity, y = 0 } = element
  // `lineWidth` counts characters here, and both limits must hold for the large size. Without a
  // `lineWidth` only the paper's width decides.
  const fits = printContent.length <= lineWidth && textWidth(printContent, LARGE_SIZE) <= PAPER_WIDTH
  const [size, lines] = fits ? [LARGE_SIZE, [printContent]] : [NORMAL_SIZE, wrappedLines(element)]
  // Each line is centred by its own width.
  return lines.map((line, i) => drawLine(line, (PAPER_WIDTH - textWidth(line, size)) / 2, y + i * size, size))
}

function drawText(element: PrintElement) {
  const { printContent = '', x = 0, y = 0 } = element
  return [drawLine(printContent, x, y, textSize(element))]
}

function drawWrappedText(element: PrintElement) {
  const { x = 0, y = 0 } = element
  return wrappedLines(element).map((line, i) => drawLine(line, x, y + i * WRAPPED_STEP, NORMAL_SIZE))
}

function drawQrCode(element: PrintElement) {
  const { printContent = '', level = 'L', x = 0, y = 0 } = element
  // Type 0 lets the library choose the smallest code that holds the content at this level.
  const code = qrcode(0, level)
  code.addData(printContent)
  code.make()
  const count = code.getModuleCount()
  const indexes = Array.from({ length: count }, (_, i) => i)
  // Each dark module becomes a square of one unit: column 3 in row 5 gives `M3 5h1v1h-1z`. The
  // test reads the code back from this form, so both must change together.
  const dark = indexes.flatMap((row) =>
    indexes.filter((column) => code.isDark(row, column)).map((column) => `M${column} ${row}h1v1h-1z`),
  )
  const size = qrSize(element)
  // The viewBox counts modules, so the code fills its printed size however many it has.
  const frame = { x, y, width: size, height: size, viewBox: `0 0 ${count} ${count}` }
  return [svg('svg', { ...frame, 'shape-rendering': 'crispEdges' }, [svg('path', { d: dark.join('') })])]
}

const drawRule = ({ x = 0, y = 0, end_x = 0, end_y = 0, lineWidth = 1 }: PrintElement) => [
  svg('line', { x1: x, y1: y, x2: end_x, y2: end_y, stroke: 'black', 'stroke-width': lineWidth }),
]

/**
 * Unlike in a rule, `end_x` and `end_y` are the width and height here. SVG centres a stroke on the
 * edge, so the box is drawn half a line further in: at x 0 with width 100 and a line of 2, it
 * starts at 1, is 98 wide and covers 0 to 100.
 */
const drawBox = ({ x = 0, y = 0, end_x = 0, end_y = 0, lineWidth = 1 }: PrintElement) => [
  svg('rect', {
    x: x + lineWidth / 2,
    y: y + lineWidth / 2,
    width: end_x - lineWidth,
    height: end_y - lineWidth,
    fill: 'none',
    stroke: 'black',
    'stroke-width': lineWidth,
  }),
]

/** A picture stands in the middle of the room that is left beside it. */
function drawPicture({ printContent = '', x = 0, y = 0 }: PrintElement) {
  // Content without a data URL prefix is taken as the Base64 of a PNG.
  const href = printContent.startsWith('data:') ? printContent : `data:image/png;base64,${printContent}`
  return [svg('image', { href, x, y, width: PAPER_WIDTH - x, height: PICTURE_HEIGHT })]
}

/**
 * The record type demands an entry for each element type, so a new type doesn't compile until it
 * can be drawn.
 */
const draw: Record<PrintElement['type'], (element: PrintElement) => Element[]> = {
  [PrintElementType.text]: drawText,
  [PrintElementType.note]: drawText,
  [PrintElementType.title]: drawTitle,
  [PrintElementType.wrappedTitle]: drawTitle,
  [PrintElementType.wrappedText]: drawWrappedText,
  [PrintElementType.qrCode]: drawQrCode,
  [PrintElementType.rule]: drawRule,
  [PrintElementType.box]: drawBox,
  [PrintElementType.image]: drawPicture,
}

/**
 * An element without `end_y` counts only with its top; the room for its text comes from the extra
 * 100 that the paper gets.
 */
const bottomOf = (element: PrintElement) =>
  (element.y ?? 0) + (element.type === PrintElementType.qrCode ? qrSize(element) : (element.end_y ?? 0))

/** What has no place on the paper isn't printed. */
function drawPaper(elements: PrintElement[]) {
  const placed = elements.filter(({ x, y }) => x !== undefined && y !== undefined)
  // The 0 covers a sheet without placed elements, where the maximum of nothing would be -Infinity;
  // such a paper is 100 high.
  const height = Math.max(0, ...placed.map(bottomOf)) + 100
  const size = { width: PAPER_WIDTH, height, viewBox: `0 0 ${PAPER_WIDTH} ${height}` }
  const white = svg('rect', { width: PAPER_WIDTH, height, fill: 'white' })
  // The white ground comes first, because SVG paints later elements over earlier ones.
  return svg('svg', size, [white, ...placed.flatMap((element) => draw[element.type](element))])
}

function sheet(caption: string, elements: PrintElement[]) {
  const figure = document.createElement('figure')
  const text = document.createElement('figcaption')
  text.textContent = caption
  figure.append(text, drawPaper(elements))
  return figure
}

/** What comes out of the printer for a `Print` or a `NewPrint`, a figure for each different sheet. */
export function drawTicket(job: Job, { largePrint = false } = {}): HTMLElement[] {
  // Only a fixed job has `printtype`. A custom job holds the content of each copy, so each gets
  // its own sheet.
  if (!('printtype' in job)) return job.data.map(({ newdata }, i) => sheet(`Copy ${i + 1}`, newdata))
  // All copies of a fixed job are alike, so it is drawn once and their number stands in the
  // caption.
  const normal = sheet(`Copies: ${job.printtype}`, job.data)
  return largePrint && job.data2 ? [normal, sheet('In large print', job.data2)] : [normal]
}
