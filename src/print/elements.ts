import type { Id } from '@/utils/loose'

/** What a printed element is. */
export const PrintElementType = {
  text: 1,
  qrCode: 2,
  note: 3,
  rule: 4,
  box: 5,
  title: 6,
  image: 8,
  /** A large title that is wrapped after `lineWidth` characters. */
  wrappedTitle: 9,
  /** Text that is wrapped after `lineWidth` characters. */
  wrappedText: 10,
} as const

/** One item on a ticket, as the phone's receipt printer takes it. Positions are dots; the paper is 570 wide. */
export interface PrintElement {
  id?: Id
  type: (typeof PrintElementType)[keyof typeof PrintElementType]
  /** "3" normal, "7" large */
  txtSize?: '3' | '7'
  /** The text; for an image its Base64 data. */
  printContent?: string
  Rotation?: 0
  /** Magnifications, 1 to 3. */
  sizeHorizontal?: number
  sizeVertical?: number
  /** Titles carry `sizeVertical` under this name too. */
  sizeVerticat?: number
  I4?: 0
  x?: number
  y?: number
  /** Characters in a line, or the thickness of a stroke. */
  lineWidth?: number
  /** End of a rule; width and height of a box. */
  end_x?: number
  end_y?: number
  /** Error correction of a QR code, its mode and its size. */
  level?: 'L' | 'M'
  qrMode?: 2
  num?: number
}

/** What the native `Print` takes. Only site tickets use all members. */
export interface PrintJob {
  data: PrintElement[]
  /** The same ticket in large print. */
  data2?: PrintElement[]
  /** Copies. */
  printtype: number | string
  printlogo?: '1' | ''
  /** Labels of the copies, a1 to a4. */
  printAllot?: Record<string, string>
  printConfig?: object
}

/** What the native `NewPrint` takes: the elements of each copy. */
export interface CustomPrintJob {
  data: { newdata: PrintElement[] }[]
}

const printed = (
  type: PrintElement['type'],
  printContent: string,
  more?: Partial<PrintElement>,
): PrintElement => ({
  type,
  txtSize: '3',
  printContent,
  Rotation: 0,
  sizeHorizontal: 1,
  sizeVertical: 1,
  I4: 0,
  ...more,
})

export const textElement = (text: string, more?: Partial<PrintElement>) =>
  printed(PrintElementType.text, text, more)

export const noteElement = (text: string) => printed(PrintElementType.note, text)

export const wrappedText = (text: string, lineWidth: number) =>
  printed(PrintElementType.wrappedText, text, { lineWidth })

export const wrappedTitle = (text: string) =>
  printed(PrintElementType.wrappedTitle, text, { txtSize: '7', lineWidth: 11, sizeVerticat: 1 })

export const imageElement = (base64: string) => printed(PrintElementType.image, base64)

export const qrElement = (text: string) =>
  printed(PrintElementType.qrCode, text, { level: 'L', qrMode: 2, num: 4 })

export const boxElement = (x: number, y: number, width: number, height: number): PrintElement => ({
  type: PrintElementType.box,
  lineWidth: 4,
  x,
  y,
  end_x: width,
  end_y: height,
})

/** The rule at the top of a ticket. */
export const topRule: PrintElement = {
  id: '0',
  type: PrintElementType.rule,
  lineWidth: 4,
  x: 0,
  y: 0,
  end_x: 570,
  end_y: 0,
}

/** A title as the large print shows it. */
export function enlargedTitle(title: PrintElement, y: number): PrintElement {
  const printContent = (title.printContent ?? '').slice(0, 10)
  return {
    ...title,
    type: PrintElementType.text,
    printContent,
    sizeHorizontal: 2,
    sizeVertical: 2,
    sizeVerticat: 2,
    x: 250 - 50 * Math.floor(printContent.length / 2),
    y,
  }
}

/** A text of more than `length` characters goes on in an element of its own. */
export function cutText(label: string, text: string, length: number, restWidth?: number): PrintElement[] {
  const first = textElement(label + text.slice(0, length))
  if (text.length <= length) return [first]
  const rest = text.slice(length)
  return [first, restWidth ? wrappedText(rest, restWidth) : textElement(rest)]
}

/** Where the QR codes of all tickets lead. */
export const ticketQrBaseUrl = () => `${window.AppBaseConfig.infoUrl ?? ''}/g`
