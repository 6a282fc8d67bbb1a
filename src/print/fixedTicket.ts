/*
 * Builds a print job from one of the fixed templates, in normal and in large print. The parts of
 * the ticket are made once and laid out twice: head parts go to the spots that the template names,
 * body parts follow one another downwards from the template's top. Both passes share the same part
 * objects, so placing copies an element and doesn't change it.
 */
import type { TicketOrder } from '@/api/order'
import { is, toNumber } from '@/utils/loose'
import { enlargedTitle, PrintElementType, topRule, type PrintElement, type PrintJob } from './elements'
import { addLine } from './paper'
import { buildReprintStamp } from './stamps'
import { ticketParts } from './ticketParts'
import { ticketTemplates, type Layout, type Spot } from './ticketTemplates'
import { printNumber, type TicketSource } from './ticketTexts'

/** Where an element is given no place, it keeps the one it has, if any. */
function placeTicketElement(element: PrintElement, spot: Spot | undefined, large: boolean): PrintElement {
  if (!spot) return element
  const [x, y, magnification] = spot
  // The enlarged title works out its own x from its length, so only the y of the spot counts: 8
  // characters begin at 250 - 50 * 4 = 50.
  if (large && element.type === PrintElementType.wrappedTitle) return enlargedTitle(element, y)
  const sizes = magnification && { sizeHorizontal: magnification, sizeVertical: magnification }
  return { ...element, x, y, ...sizes }
}

/** The elements of a ticket, in normal or in large print. */
function layOut(template: Layout, parts: ReturnType<typeof ticketParts>, order: TicketOrder, large: boolean) {
  // A part may be one element, a list or nothing; this makes a list of each, and an absent part
  // takes up no line.
  const elementsOf = (name: keyof typeof parts) => [parts[name] || []].flat()
  const elements = [topRule]
  for (const [name, id, normalSpot, largeSpot] of template.head) {
    for (const element of elementsOf(name))
      elements.push(placeTicketElement({ id, ...element }, large ? largeSpot : normalSpot, large))
  }

  const left = large ? 0 : template.left
  let y = template.top[large ? 1 : 0]
  for (const [name, id] of template.body) {
    // The stamp is built inside lineAt from the same top as the line, so the two stay together
    // wherever the line ends up.
    const isStamped = name === 'releasedBy' && printNumber(order) > 1
    elementsOf(name).forEach((element, i) => {
      const line = i ? { ...element, id: `${id}.1`, x: left + 120 } : { ...element, id, x: left }
      const lineAt = (top: number) => [
        ...(isStamped ? buildReprintStamp(top, order, large) : []),
        { ...line, y: top },
      ]
      y = addLine(elements, lineAt, y, large ? 80 : 40)
    })
  }
  return elements
}

/** A ticket in one of the layouts that every site can choose. */
export function buildFixedTicketJob(source: TicketSource): PrintJob {
  const { print } = source.siteConfig
  // A layout setting of 0, or one that is no number, selects layout 3. Another number without a
  // template throws below.
  const template = ticketTemplates[toNumber(print.print_type, 0) || 3]
  if (!template) throw new Error(`There is no ticket layout ${print.print_type}`)
  const parts = ticketParts(source, template.stampedByDefault)
  return {
    data: layOut(template, parts, source.order, false),
    data2: layOut(template, parts, source.order, true),
    printtype: Math.trunc(toNumber(print.printCount, 0)) || 2,
    printlogo: is(print.printLogo, 1) ? '1' : '',
    printAllot: print.printAllot ?? {},
    printConfig: print,
  }
}
