import type { TicketOrder } from '@/api/endpoints/order'
import { parseJson } from '@/utils/json'
import { is } from '@/utils/loose'
import { boxElement, imageElement, textElement, type PrintElement } from './elements'
import { LARGE_SIZE, textWidth } from './paper'
import { printNumber, type TicketSource } from './releaseTicket/ticketTexts'

export const framedStamp = (text: string, y: number): PrintElement[] => [
  textElement(text, { txtSize: '7', sizeVertical: 3, x: 320, y: y - 30 }),
  boxElement(310, y - 45, Math.max(235, textWidth(text, LARGE_SIZE) + 19), 70),
]

/** A frame with the number of the print, at the side of a line. */
export function buildReprintStamp(
  y: number,
  order: Pick<TicketOrder, 'amount'>,
  large = false,
): PrintElement[] {
  const text = `第${printNumber(order)}次打印`
  if (!large) return framedStamp(text, y)

  // Large print has no boxes: this one is drawn with characters.
  const strokes: [string, x: number, y: number][] = [
    ['_'.repeat(10), 255, y - 120],
    ['_'.repeat(10), 255, y + 10],
    [text, 267, y - 10],
    ['|', 247, y - 28],
    ['|', 247, y + 9],
    ['|', 483, y - 28],
    ['|', 483, y + 9],
  ]
  return strokes.map(([stroke, x, top]) =>
    textElement(stroke, { sizeHorizontal: 2, sizeVertical: 2, x, y: top }),
  )
}

export function transportText({ is_assign, muckplace_related }: TicketOrder) {
  if (is(is_assign, 0)) return '自倒'
  return is(muckplace_related?.type, 1) ? '内运' : '运费'
}

/** The site's logo; without one a frame that tells who pays the transport, if the site's boss wants it. */
export function logoOrStamp({ order, siteConfig, logoBase64, siteCreator }: TicketSource, byDefault = false) {
  if (logoBase64 && !is(siteConfig.print.printLogo, 0)) return { logo: imageElement(logoBase64) }

  const account = parseJson<{ order_type?: number | string }>(siteCreator?.config, {})
  const stamped = siteCreator?.config ? is(account.order_type, 1) : byDefault
  if (!stamped) return {}
  return {
    stamp: textElement(transportText(order), { txtSize: '7', sizeVertical: 3 }),
    stampFrame: boxElement(445, 630, 125, 70),
  }
}
