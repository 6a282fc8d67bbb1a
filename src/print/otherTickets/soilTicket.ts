import type { PlaceProject, SoilTicket } from '@/api/endpoints/place'
import { jsbridge } from '@/api/jsbridge'
import { is, sameId } from '@/utils/loose'
import {
  boxElement,
  PrintElementType,
  qrElement,
  textElement,
  type PrintElement,
  type PrintJob,
} from '@/print/elements'
import { LARGE_SIZE, NORMAL_SIZE, PAPER_WIDTH, textWidth } from '@/print/paper'
import { dayText } from '@/utils/time'

type Site = Pick<PlaceProject, 'print_setting'>
type Line = [id: number, text: string, magnification?: number]

const [LEFT, INDENT, TOP, STEP, LARGE_STEP] = [30, 150, 240, 40, 55]
const BOX = { top: 575, width: 515, height: 100 }
const ISSUER = 'print_invoice_no'
/** Milliseconds from one sheet to the next. */
const PACE = 1000

const text = ([id, content, size = 1]: Line, x: number, y: number, more?: Partial<PrintElement>) =>
  textElement(content, { id, x, y, sizeHorizontal: size, sizeVertical: size, sizeVerticat: size, ...more })

const title = (id: number, content: string, y: number) =>
  text([id, content, 3], 0, y, { type: PrintElementType.title, txtSize: '7' })

/** The ticket's lines by the server's flags, whose names don't match the lines that they switch. */
const settingLines = ({ batch_fk: batch, ...ticket }: SoilTicket): Record<string, Line | undefined> => ({
  print_invoice_batch: [4, `批    次：${ticket.batch_number_FK ?? ''}`],
  print_invoice_buyer: [5, `票    码：${ticket.ticket_number ?? ''}/${batch?.count ?? ''}`],
  [ISSUER]: [6, `出 票 人：${batch?.issuer?.username ?? ''}`, 3],
  print_invoice_seller: [7, `购 票 人：${batch?.purchaser_name ?? ''}`],
  print_invoice_time: [8, `购票时间：${ticket.create_time ? dayText(ticket.create_time) : ''}`],
  print_invoice_print_time: [9, `打印时间：${dayText()} `],
})

/** The flags that are switched on, in the order of the site's record. */
function flagsOn({ print_setting }: Site) {
  const flags = { ...print_setting }
  if (!('print_invoice_print_time' in flags)) flags.print_invoice_print_time = 1
  return Object.keys(flags).filter((flag) => is(flags[flag], 1))
}

/** Beside the QR code there is room for 8 characters, below it for 17. */
function remarkLines(remark: string, y: number, isBesideCode: boolean) {
  const starts = isBesideCode ? [0, 8, 16, 24] : [0, 17]
  return starts.map((start, i) => {
    const part = remark.slice(start, starts[i + 1] ?? 30)
    return i ? text([11, part], INDENT, y + i * STEP) : text([10, `打印备注：${part || '-'}`], LEFT, y)
  })
}

/** The soil type in its box; in small letters where large ones wouldn't fit. */
function foot(content: string, top: number) {
  const fits = textWidth(content, LARGE_SIZE) < BOX.width - 20
  const centred = Math.round((PAPER_WIDTH - textWidth(content, NORMAL_SIZE)) / 2)
  return [
    fits ? title(13, content, top + 25) : text([13, content], centred, top + 38),
    { ...boxElement(LEFT, top, BOX.width, BOX.height), id: 14 },
  ]
}

/** A second copy has no QR code. */
export function buildSoilTicketJob(ticket: SoilTicket, site: Site, copy?: 2): PrintJob {
  const { batch_fk: batch } = ticket
  const flags = flagsOn(site)
  const lines = settingLines(ticket)
  const topOf = (row: number) =>
    flags.slice(0, row).reduce((y, flag) => y + (flag === ISSUER ? LARGE_STEP : STEP), TOP)
  // An unknown flag leaves its line blank.
  const settings = flags.flatMap((flag, row) => (lines[flag] ? [text(lines[flag], LEFT, topOf(row))] : []))
  const remark = remarkLines(ticket.print_remark ?? '', topOf(flags.length), settings.length <= 3)
  const boxTop = Math.max(BOX.top, topOf(flags.length) + remark.length * STEP)
  // The code stands beside the first four lines, or at the end if the issuer's large line is one of them.
  const codeTop = flags.slice(0, 4).includes(ISSUER) ? boxTop + BOX.height + 25 : TOP

  const data: PrintElement[] = [
    title(2, (batch?.muck_place_fk?.title ?? '').slice(0, 11), 75),
    text([3, (batch?.project_title ?? '').slice(0, 11)], LEFT, 170, { txtSize: '7' }),
    ...settings,
    ...remark,
    ...foot(`${batch?.muck_type_name ?? ''}票（${batch?.car_hopper ?? ''}方）`, boxTop),
  ]
  const code = qrElement(ticket.serial_number ?? '')
  if (!copy) data.push({ ...code, id: 12, x: 350, y: codeTop, level: 'M', num: 6 })
  return { data, printtype: 1 }
}

const printSoilTicket = (ticket: SoilTicket, site: Site, copy?: 2) =>
  jsbridge.Print(buildSoilTicketJob(ticket, site, copy), () => {})

let queue: { ticket: SoilTicket; site: Site; copy?: 2 }[] = []
let timer: ReturnType<typeof setInterval> | undefined

function printNext() {
  const next = queue.shift()
  if (!queue.length) clearInterval(timer)
  if (next) printSoilTicket(next.ticket, next.site, next.copy)
}

/** Prints a sheet a second, each ticket with its copy. Printing continues when the user leaves the page. */
export function printControl(tickets: SoilTicket[], site: Site, hasSecondCopy: boolean) {
  const copies = hasSecondCopy ? [undefined, 2 as const] : [undefined]
  const isAskedAgain = ({ serial_number }: SoilTicket) =>
    tickets.some((ticket) => sameId(ticket.serial_number, serial_number))

  // The phone may have fallen asleep during an earlier run, which still has some of these tickets.
  queue = queue.filter(({ ticket }) => !isAskedAgain(ticket))
  queue.push(...tickets.flatMap((ticket) => copies.map((copy) => ({ ticket, site, copy }))))
  clearInterval(timer)
  timer = setInterval(printNext, PACE)
}
