/*
 * Describes the fixed layouts as plain data for layOut to read. Head entries carry fixed spots,
 * while body entries only carry an order: each printed line goes below the one before, and an
 * empty item takes no line. Runs of lines that several layouts share are separate lists, spread
 * into each of them.
 */
import type { ticketItems } from './ticketItems'

type Item = keyof ReturnType<typeof ticketItems>
/**
 * The magnification sets width and height alike; without it an element keeps its own size.
 */
export type Spot = [x: number, y: number, magnification?: number]

export interface Layout {
  /** Each with its id, and its place in normal and in large print. */
  head: [Item, id: string, normal?: Spot, large?: Spot][]
  /** One line below the other, each with its id. */
  body: [Item, id: string][]
  /** Where the first line of the body stands, in normal and in large print. */
  top: [normal: number, large: number]
  left: number
  /** The transport stamp is printed unless the site's boss has switched it off. */
  stampedByDefault?: boolean
}

/**
 * stampFrame has no spot and keeps the 445, 630 that logoOrStamp gives it, so moving the stamp
 * means moving the frame there too. Logo and stamp may overlap, because ticketItems fills only one
 * of them.
 */
const picturesAndStamp = (signature: string, logo: string): Layout['head'] => [
  ['signature', signature, [480, 480]],
  ['logo', logo, [440, 570]],
  ['stamp', '-2', [460, 640]],
  ['stampFrame', '-2.1'],
]

/**
 * The list orders the lines, not the ids: hopperState with 25 prints before excavator with 20.
 */
const bodyAfterPlate: Layout['body'] = [
  ['fleet', '9'],
  ['driver', '10'],
  ['releasedBy', '11'],
  ['dumpWay', '12'],
  ['muckType', '13'],
  ['customContent', '13'],
  ['hopperState', '25'],
  ['excavator', '20'],
  ['excavatorNumber', '20'],
  ['netWeight', '17'],
  ['weights', '17'],
  ['price', '14'],
  ['shift', '15'],
  ['remark', '21'],
  ['entryTime', '16'],
  ['exitTime', '17'],
  ['printTime', '18'],
  ['operator', '19'],
]

const load: Layout['body'] = [
  ['dumpWay', '9'],
  ['muckType', '10'],
  ['customContent', '13'],
  ['hopperState', '25'],
  ['excavator', '20'],
  ['excavatorNumber', '20'],
]

/**
 * netWeight and weights depend on the same condition, so they print together or not at all.
 */
const peopleAndWeights: Layout['body'] = [
  ['fleet', '12'],
  ['driver', '13'],
  ['releasedBy', '14'],
  ['netWeight', '17'],
  ['weights', '17'],
]

/**
 * Layout 5 does without this list because it has price and shift in its head.
 */
const priceAndShift: Layout['body'] = [
  ['price', '15'],
  ['shift', '15'],
]

const foot: Layout['body'] = [
  ['remark', '21'],
  ['entryTime', '17'],
  ['exitTime', '18'],
  ['printTime', '19'],
  ['operator', '21'],
  ['note', '20'],
]

const ticketTemplate1: Layout = {
  head: [
    ['siteTitle', '1', [0, 20], [250, 100]],
    ['qrCode', '2', [30, 100], [0, 405]],
    ['note', '3', [180, 100], [145, 200]],
    ['dumpCompany', '4', [180, 150], [145, 300]],
    ['dumpCompanyRest', '4.1', [290, 175]],
    ['orderNumber', '5', [180, 210], [145, 400]],
    ...picturesAndStamp('-3', '-1'),
  ],
  body: [['plateLine', '6'], ['bossInLongLine', '8'], ...bodyAfterPlate],
  top: [260, 510],
  left: 30,
}

/**
 * The boss stands in the head at 240, so the body starts at 285, lower than the 260 of layout 1,
 * and has no line for the boss.
 */
const ticketTemplate2: Layout = {
  head: [
    ['dumpCompanyTitle', '1', [0, 20], [250, 100]],
    ['siteTitle', '2', [0, 75], [250, 200]],
    ['qrCode', '3', [30, 140], [0, 500]],
    ['note', '4', [180, 150], [145, 300]],
    ['orderNumber', '5', [180, 195], [145, 400]],
    ...picturesAndStamp('-3', '-1'),
    ['bossInHead', '6', [180, 240], [145, 500]],
  ],
  body: [['plateLine', '8'], ...bodyAfterPlate],
  top: [285, 600],
  left: 30,
}

/**
 * The load has two spots, 20 apart, for a short and a long plate. In large print a magnification
 * of 2 replaces the plate's own height of 3.
 */
const ticketTemplate3: Layout = {
  head: [
    ['siteTitle', '1', [0, 20], [250, 100]],
    ['qrCode', '2', [30, 100], [0, 405]],
    ['plateLabel', '3', [180, 100], [145, 200]],
    ['plate', '4', [240, 85], [205, 220, 2]],
    ['hopper', '5', [453, 100], [400, 200]],
    ['hopperAfterLongPlate', '5.1', [473, 100], [420, 200]],
    ['orderNumber', '6', [180, 210], [145, 400]],
    ['dumpCompany', '7', [180, 150], [145, 290]],
    ['dumpCompanyRest', '7.1', [290, 175], [255, 340]],
    ...picturesAndStamp('8.5', '8'),
  ],
  body: [...load, ['boss', '11'], ...peopleAndWeights, ...priceAndShift, ...foot],
  top: [260, 510],
  left: 30,
}

const ticketTemplate4: Layout = {
  head: [
    ['dumpCompanyTitle', '1', [0, 20], [250, 100]],
    ['siteTitle', '2', [0, 75], [250, 200]],
    ['qrCode', '3', [30, 140], [0, 500]],
    ['plateLabel', '4', [180, 150], [145, 300]],
    ['plate', '5', [240, 135], [205, 320, 2]],
    ...picturesAndStamp('-3', '-1'),
    ['hopper', '6', [455, 150], [400, 300]],
    ['hopperAfterLongPlate', '6.1', [475, 150], [420, 300]],
    ['orderNumber', '7', [180, 195], [145, 400]],
    ['bossInHead', '8', [180, 245], [145, 500]],
  ],
  body: [
    ['hopperState', '25'],
    ['dumpWay', '10'],
    ['muckType', '11'],
    ['customContent', '13'],
    ['excavator', '20'],
    ['excavatorNumber', '20'],
    ...peopleAndWeights,
    ...priceAndShift,
    ...foot,
  ],
  top: [285, 600],
  left: 30,
}

/**
 * With a shift, the shift stands at x -3 and the price beside it at 287; without one, priceAlone
 * takes the -3. All three share y 250, so the body starts at 290. If no logo is shown, the stamp
 * is printed even when the site's creator has no config.
 */
const ticketTemplate5: Layout = {
  head: [
    ['siteTitle', '1', [0, 20], [250, 100]],
    ['qrCode', '2', [400, 100], [0, 405]],
    ['plateLabel', '3', [-3, 100], [145, 200]],
    ['plate', '4', [57, 85], [205, 220, 2]],
    ['hopper', '5', [273, 100], [400, 200]],
    ['hopperAfterLongPlate', '5.1', [293, 100], [420, 200]],
    ['wideOrderNumber', '6', [-3, 210], [145, 400]],
    ['dumpCompany', '7', [-3, 150], [145, 290]],
    ['dumpCompanyRest', '7.1', [107, 175], [255, 340]],
    ...picturesAndStamp('8.5', '8'),
    ['priceAlone', '15', [-3, 250]],
    ['priceBesideShift', '15.1', [287, 250]],
    ['shift', '15', [-3, 250]],
  ],
  body: [...load, ['bossInLongLine', '11'], ...peopleAndWeights, ...foot],
  top: [290, 510],
  left: -3,
  stampedByDefault: true,
}

/**
 * The keys are the print types. A type without an entry gives undefined, which buildFixedTicketJob
 * turns into an error.
 */
export const ticketTemplates: Record<string, Layout | undefined> = {
  1: ticketTemplate1,
  2: ticketTemplate2,
  3: ticketTemplate3,
  4: ticketTemplate4,
  5: ticketTemplate5,
}
