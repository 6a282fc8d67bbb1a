/*
 * Builds a ticket from the columns that a site has chosen, with one list of columns for each copy.
 * The head is placed at fixed positions first; the remaining columns then run downwards from 260
 * in steps of 40, in the order of the list, and give way to pictures and stamps at their side. The
 * texts are worked out once and shared by the copies.
 */
import {
  cutText,
  imageElement,
  qrElement,
  textElement,
  topRule,
  wrappedTitle,
  type CustomPrintJob,
  type PrintElement,
} from '@/print/elements'
import { ticketBody } from '@/print/paper'
import { buildReprintStamp, logoOrStamp } from '@/print/stamps'
import { copyCount, ticketColumnBuilders, ticketColumnLabel } from './ticketColumns'
import { isShortPlate, printNumber, ticketTexts, type TicketSource, type TicketTexts } from './ticketTexts'

const HIDDEN = '***'
/**
 * These are printed by `headElements`, so the loop over the columns passes them by without using
 * up a line.
 */
const HEAD_COLUMNS = ['projecttitle', 'carplate', 'sn', 'dump_company']

type Placed = [id: string, x: number, y: number, element: PrintElement | '' | undefined]

/**
 * Rows without an element, such as a missing signature or logo, drop out. The id and position
 * given here replace the element's own.
 */
const place = (rows: Placed[]) =>
  rows.flatMap(([id, x, y, element]) => (element ? [{ ...element, id, x, y }] : []))

/** Title, QR code, plate, company and order number, with the pictures and stamps at their side. */
function headElements(
  source: TicketSource,
  texts: TicketTexts,
  columns: string[],
  copy: number,
): PrintElement[] {
  const { order, siteConfig } = source
  // A title, plate or order number that wasn't chosen prints as asterisks in its usual place.
  const shown = (column: string, text: string) => (columns.includes(column) ? text : HIDDEN)
  const signature = order.ext_related?.manageSignBase64
  const { logo, stamp, stampFrame } = logoOrStamp(source)
  // Unlike those, a company that wasn't chosen is left out altogether, and the order number moves
  // up from 210 to 150 into its place.
  const hasCompany = columns.includes('dump_company')
  const companyLabel = ticketColumnLabel(siteConfig, 'dump_company', copy)
  const [company, companyRest] =
    hasCompany && companyLabel ? cutText(`${companyLabel}:`, texts.dumpCompany, 10, 11) : []

  return [
    topRule,
    ...place([
      ['projecttitle', 0, 20, wrappedTitle(shown('projecttitle', texts.siteTitle))],
      ['Qrcode', 30, 100, qrElement(texts.qrCode)],
      ['carplatename', 180, 100, textElement('车牌:')],
      ['carplate', 240, 85, textElement(shown('carplate', texts.plate), { txtSize: '7', sizeVertical: 3 })],
    ]),
    ...(printNumber(order) > 1 ? buildReprintStamp(300, order) : []),
    ...place([
      ['manageSign', 440, 480, signature && imageElement(signature)],
      ['logo', 440, 570, logo],
      ['-2', 460, 640, stamp],
      ['-2.1', 445, 630, stampFrame],
      ['dump_company', 180, 150, company],
      ['dump_company_new', 290, 175, companyRest],
      ['sn', 180, hasCompany ? 210 : 150, textElement(`工单:${shown('sn', texts.orderNumber)}`)],
    ]),
  ]
}

/** Stands beside the plate. */
function loadElement({ hopperSize, netLoad, plate }: TicketTexts) {
  // Without a hopper size the net load is shown here instead.
  if (!hopperSize) return textElement(netLoad, { id: 'weight', x: 455, y: 100 })
  return textElement(hopperSize, { id: 'hoppersize', x: isShortPlate(plate) ? 453 : 473, y: 100 })
}

function ticketCopy(source: TicketSource, texts: TicketTexts, columns: string[], copy: number) {
  const body = ticketBody(headElements(source, texts, columns, copy), 260, 40)
  for (const key of columns) {
    if (HEAD_COLUMNS.includes(key)) continue
    // Added directly and not through `addLine`, because it belongs to the head: it takes no line
    // of the body, and body lines don't make room for it.
    if (key === 'calculate') body.elements.push(loadElement(texts))
    // With a hopper size that is all for this column; without one it goes on to get its ordinary
    // line too.
    if (key === 'calculate' && texts.hopperSize) continue

    const label = ticketColumnLabel(source.siteConfig, key, copy)
    const build = ticketColumnBuilders[key]
    // A column without a builder or without a label has no lines, which leaves a gap of 40 dots
    // below. An empty label still counts as one.
    const lines = build && label !== undefined ? build({ label, texts, source, copy }) : []
    lines.forEach((element, i) => {
      // The first line may bring its own id, which wins over the key; following lines are indented
      // by 120 and share the id ending in `_new`.
      const line = i ? { ...element, id: `${key}_new`, x: 120 } : { id: key, ...element, x: 0 }
      // The height is passed in because `addLine` may try several. A line at 500 that is wider
      // than 460 dots meets the signature, which covers 480 to 570, so it is tried at 540 and then
      // at 580.
      body.addLine((y) => [{ ...line, y }])
    })
    // A column that has nothing to print leaves its line empty.
    if (!lines.length) body.skipLine()
  }
  return body.elements
}

/** A ticket in the site's own layout. Each copy shows the columns that the site has chosen for it. */
export function buildCustomTicketJob(source: TicketSource): CustomPrintJob {
  // The number of copies is limited by both the setting and the lists: a site without lists gets a
  // job with no tickets in it.
  const copies = Object.values(source.siteConfig.checkedPrintData ?? {}).slice(0, copyCount(source))
  const texts = ticketTexts(source.order, source.siteConfig)
  return { data: copies.map((columns, copy) => ({ newdata: ticketCopy(source, texts, columns, copy) })) }
}
