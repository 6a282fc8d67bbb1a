/*
 * Turns an order into a print job that holds the same ticket twice, in normal and in large print.
 * The site's print type picks the template, ticketItems makes the elements once, and layOut
 * arranges them for each size. Head elements go to fixed spots, while body lines are stacked below
 * each other. Placing copies an element before changing it, so both passes can share the items.
 */
import type { TicketOrder } from '@/api/endpoints/order'
import { is, toNumber } from '@/utils/loose'
import { enlargedTitle, PrintElementType, topRule, type PrintElement, type PrintJob } from '@/print/elements'
import { ticketBody } from '@/print/paper'
import { buildReprintStamp } from '@/print/stamps'
import { ticketItems } from './ticketItems'
import { ticketTemplates, type Layout, type Spot } from './ticketTemplates'
import { printNumber, type TicketSource } from './ticketTexts'

/** Moves an element to `spot`; without one it keeps its own position, if any. */
function placeTicketElement(element: PrintElement, spot: Spot | undefined, large: boolean): PrintElement {
  if (!spot) return element
  const [x, y, magnification] = spot
  // A large title takes only y from its spot: with [250, 100] the site title lands at x 150.
  if (large && element.type === PrintElementType.wrappedTitle) return enlargedTitle(element, y)
  const sizes = magnification && { sizeHorizontal: magnification, sizeVertical: magnification }
  return { ...element, x, y, ...sizes }
}

/** The elements of a ticket, in normal or in large print. */
function layOut(template: Layout, items: ReturnType<typeof ticketItems>, order: TicketOrder, large: boolean) {
  const elementsOf = (name: keyof typeof items) => [items[name] || []].flat()
  const head = template.head.flatMap(([name, id, normalSpot, largeSpot]) =>
    elementsOf(name).map((element) =>
      placeTicketElement({ id, ...element }, large ? largeSpot : normalSpot, large),
    ),
  )

  const left = large ? 0 : template.left
  const [normalTop, largeTop] = template.top
  const body = ticketBody([topRule, ...head], large ? largeTop : normalTop, large ? 80 : 40)
  for (const [name, id] of template.body) {
    // The stamp is placed by this line's y, so it moves along when longer lines above push the
    // line down.
    const isStamped = name === 'releasedBy' && printNumber(order) > 1
    elementsOf(name).forEach((element, i) => {
      // A continuation is indented by 120: with a left of 30 it starts at 150.
      const line = i ? { ...element, id: `${id}.1`, x: left + 120 } : { ...element, id, x: left }
      body.addLine((y) => [...(isStamped ? buildReprintStamp(y, order, large) : []), { ...line, y }])
    })
  }
  return body.elements
}

/** A ticket in one of the layouts that every site can choose. */
export function buildFixedTicketJob(source: TicketSource): PrintJob {
  const { print } = source.siteConfig
  // A type of 0 means layout 3, while a 7 finds no template and throws.
  const template = ticketTemplates[toNumber(print.print_type, 0) || 3]
  if (!template) throw new Error(`There is no ticket layout ${print.print_type}`)
  const items = ticketItems(source, template.stampedByDefault)
  return {
    data: layOut(template, items, source.order, false),
    data2: layOut(template, items, source.order, true),
    printtype: Math.trunc(toNumber(print.printCount, 0)) || 2,
    printlogo: is(print.printLogo, 1) ? '1' : '',
    printAllot: print.printAllot ?? {},
    printConfig: print,
  }
}
