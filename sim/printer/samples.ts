/*
 * Builds sample print jobs for every kind of ticket, by running the app's own job builders on
 * made-up records. Release tickets come from one order and one site configuration, which a table
 * of variants partly overrides; each variant goes through five fixed layouts and one own layout.
 * The other tickets get an ordinary record and often one with long values, to show whether the
 * text still fits its place. The release samples also feed the test of the drawn codes, which
 * relies on their number and on the order number.
 */
import type { TicketOrder } from '@/api/endpoints/order'
import { buildCardTicketJob } from '@/print/otherTickets/cardTicket'
import { buildCustomTicketJob } from '@/print/releaseTicket/customTicket'
import { buildFixedTicketJob } from '@/print/releaseTicket/fixedTicket'
import { buildFuelTicketJob } from '@/print/otherTickets/fuelTicket'
import { buildLoadingTicket } from '@/print/otherTickets/loadingTicket'
import { buildSoilTicketJob } from '@/print/otherTickets/soilTicket'
import type { TicketConfig, TicketSource } from '@/print/releaseTicket/ticketTexts'
import { buildWorkLogTicket } from '@/print/otherTickets/workLogTicket'
import { buildYardTicketJob } from '@/print/otherTickets/yardTicket'
import { cardOrders } from '../data/cardOrders'
import { disputedOrders } from '../data/fuel'
import { firstWeighingOf, pastOrders, yards } from '../data/yards'
import type { Job } from './drawTicket'

/**
 * The hours agree with the times: from 07:30 to 16:45 are 9.25 hours.
 */
const workRecord = {
  id: 9030,
  digger: { number: 'A01' },
  project: { title: '坪山文化中心基坑工程' },
  user: { username: '李铁牛' },
  applyUser: { username: '高志远' },
  start_item: { id: 841, work_items: '装车' },
  work_type: 1,
  loading_count: 38,
  ext: {
    end_item_name: '土方开挖',
    start_time: '2026-03-02 07:30',
    end_time: '2026-03-02 16:45',
    hours: 9.25,
  },
}

/**
 * `btoa` takes only characters up to code 255, so the shapes must not contain Chinese text. The
 * width and height set just the viewBox; the ticket decides how large the picture appears.
 */
const picture = (width: number, height: number, shapes: string) =>
  `data:image/svg+xml;base64,${btoa(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">${shapes}</svg>`,
  )}`

const logo = picture(
  100,
  100,
  '<circle cx="50" cy="50" r="46" fill="none" stroke="#000" stroke-width="7"/><path d="M18 70 44 30l14 20 10-12 16 32z"/>',
)

/**
 * Taller than wide, unlike the square logo, so both proportions occur on the tickets.
 */
const signature = picture(
  100,
  140,
  '<path d="M8 90C30 20 44 20 34 80s20-40 28-30-12 40 4 34 14-22 26-24" fill="none" stroke="#000" stroke-width="5"/>',
)

/**
 * The base of all release samples, whose title, company and creation time other tickets borrow
 * too. The test expects this `order_sn` in the address of every code, so a new number must be
 * entered there as well.
 */
const order: TicketOrder = {
  order_sn: 'LXD0007178000000042',
  project_title: '滨江新城一期土石方工程',
  dump_company: '宏达土石方工程有限公司',
  car_plate_number: '粤B12345',
  carhopper: '18.00',
  captain_name: '陈大伟',
  car_company: '宏达车队',
  driver_name: '李志强',
  manager_out: { username: '王小明' },
  is_assign: 1,
  muckplace: '东湖渣土场',
  mucktype: '黄土',
  price: 300,
  work_type: 3,
  workTypeDate: '2026-03-12',
  create_time: '2026-03-12 09:12:40',
  finish_time: '2026-03-12 09:48:05',
}

/**
 * Has no `carhopper` volume but two weights, 15.2 and 47.7, which are 32.5 apart. The plate has
 * one character more than usual, and the remark is long enough to need several lines.
 */
const orderInTons: TicketOrder = {
  ...order,
  car_plate_number: '粤BD12345',
  carhopper: 0,
  in_weight: 15.2,
  out_weight: 47.7,
  out_hopper_status: 1,
  digger_name: '挖机3号',
  extra_digger_info: '{"diggerNumber":"WJ-0003"}',
  customized_title: '夜间运输',
  in_muckplace: '西山工地',
  order_remark: '车厢后挡板有裂缝，已提醒司机，下次进场前必须修好，否则不予放行',
}

/**
 * Leaves out the optional lines. It has no `print_type`, since each fixed layout sets its own.
 */
const siteConfig: TicketConfig = {
  printTemplate: {},
  print: { printCount: 2, printSlagType: 1, printSoilType: 1, printDriver: 0 },
  in_out: {},
  work: { showWorkType: 1 },
}

/**
 * The inner `print` must be spread again, as the outer spread would otherwise lose its values:
 * `printCount` stays 2, while `printDriver` goes from 0 to 1.
 */
const everyLine: TicketConfig = {
  ...siteConfig,
  print: {
    ...siteConfig.print,
    printDriver: 1,
    printRemark: 1,
    printCarStatus: 1,
    digger: 1,
    print_fill_open: 1,
  },
  in_out: { diyContentSwitch: 1, diggerManage: 1 },
}

/**
 * Joins its arguments and splits them at each space, so that a long list can go over several
 * strings: 'a b' and 'c' give a, b and c.
 */
const columns = (...names: string[]) => names.join(' ').split(' ')

/**
 * The keys a1 to a3 tie the name of each copy to its columns, so both objects need the same keys.
 * The three copies differ in content, and the test counts a sheet for each.
 */
const ownLayout: TicketConfig = {
  ...siteConfig,
  print: { printCount: 3, printAllot: { a1: '工地联', a2: '司机联', a3: '渣土场联' } },
  checkedPrintData: {
    a1: columns(
      'projecttitle carplate sn dump_company calculate muckplace mucktype carteam carboss driver',
      'price work manager_out_name intime outtime printtime couplet',
    ),
    a2: columns('projecttitle carplate sn calculate muckplace remark outtime couplet'),
    a3: columns('carplate calculate mucktype in_muckplace hopper digger diyContent printtime couplet'),
  },
}

/**
 * Each entry names only what differs from the plain source, and its key becomes part of the
 * sample's name. The test counts on four variants, so a new one changes the expected number of
 * sheets.
 */
const variants: Record<string, Partial<TicketSource>> = {
  'first print': {},
  'transport stamp': { siteCreator: { config: '{"order_type":1}' } },
  'reprint, signed, with logo': {
    order: { ...order, amount: 1, ext_related: { manageSignBase64: signature } },
    logoBase64: logo,
  },
  'in tons, every line': { order: orderInTons, siteConfig: everyLine, operatorName: '赵敏' },
}

export interface TicketSample {
  name: string
  job: Job
}

/** A job for every layout of a ticket, in its different forms. */
export function sampleTickets(): TicketSample[] {
  return Object.entries(variants).flatMap(([variant, changes]) => {
    // The changes are spread last, so a variant's order or configuration replaces the common one
    // as a whole.
    const source = { order, siteConfig, ...changes }
    const fixed = [1, 2, 3, 4, 5].map((print_type) => {
      // Only the layout number is set anew; the variant's other print options, such as those of
      // `everyLine`, stay.
      const print = { ...source.siteConfig.print, print_type }
      const job = buildFixedTicketJob({ ...source, siteConfig: { ...source.siteConfig, print } })
      return { name: `Layout ${print_type}, ${variant}`, job }
    })
    // The own layout replaces the variant's configuration too, so `everyLine` has no effect here,
    // while the variant's order, logo, stamp and operator still count.
    const own = buildCustomTicketJob({ ...source, siteConfig: ownLayout })
    return [...fixed, { name: `Own layout, ${variant}`, job: own }]
  })
}

/**
 * Takes the creation time of the sample order, whatever time the fuel data has.
 */
const fuelOrder = { ...disputedOrders[0], create_time: order.create_time }
/**
 * The totals fit the amounts: 99999.99 * 10.25 is 1024999.90 when rounded, and 1200.50 * 12.50 is
 * 15006.25.
 */
const longFuelValues = {
  oilproject_title: '深圳市坪山区南坪大道中心加油站',
  oil_amount: '99999.99',
  oil_price: '10.25',
  oil_total: '1024999.90',
  urea_amount: '1200.50',
  urea_price: '12.50',
  urea_total: '15006.25',
}
/**
 * Depends on the card data having at least five orders, since it takes the one at index 4.
 */
const cardOrder = { ...cardOrders()[4], project: { title: '龙岗中心油站' } }
/**
 * Spread over the card order, so its long project title replaces the short one above.
 */
const longCardValues = {
  project: { title: '深圳市龙岗区坂田街道环城南路中心加油总站' },
  fee_hike: { title: '0#车用柴油' },
  volume: '1200.55',
  card: { title: '志强土石方运输车队主卡' },
}

const loading = {
  project_related: { title: order.project_title, dumper_company: { title: order.dump_company } },
  car_plate_number: '粤BD12345',
  project_hopper: '11.6',
  digger_loading_number: 'ZC1773277960000',
  digger_related: { number: 'A01' },
  driver_related: { username: '李铁牛' },
  project_mucktype_related: { title: '黄土' },
  digger_cartype: { title: '后八轮' },
  create_time: order.create_time,
}

/**
 * Takes the first incoming order of unit 1 with status 1. The yard data must contain one, because
 * the assertion only silences the type check and the yard samples build on the result.
 */
const weighed = pastOrders(yards()).find(
  (one) => one.status === 1 && one.unit_id_FK === 1 && one.direction === 'in',
)!

/**
 * Replaces the texts with long ones and the numbers with wide ones: three digits before the point
 * in both weights, and a print count of two digits.
 */
const longYardValues = {
  sn: 'LXD10601178000000042',
  project_related: { title: '深圳市宝安区石岩街道建筑废弃物再生骨料场' },
  car_plate_number: '粤BD12345',
  client: { title: '深圳市宏达土石方工程有限公司宝安分公司' },
  car_type: { title: '六轴半挂加高栏自卸车' },
  weight_load: 999.99,
  weight_empty: 120.55,
  print_count: 11,
}

/**
 * The numbers belong together: `serial_number` is made of the batch number 00701000001 and the
 * ticket number 30, and the batch repeats its number inside `batch_fk`.
 */
const soilTicket = {
  id: 1,
  serial_number: 'TP00701000001-30',
  batch_number_FK: '00701000001',
  ticket_number: 30,
  create_time: order.create_time,
  print_remark: '限本项目使用，雨天暂停进场，票面涂改无效，请交车队长统一保管',
  batch_fk: {
    batch_number: '00701000001',
    muck_place_fk: { title: '坪山渣土场' },
    project_title: '龙华科技园地块平整一期',
    muck_type_name: '好土',
    car_hopper: 18,
    count: 100,
    issuer: { username: '郑大山' },
    purchaser_name: '陈建国',
  },
}

/**
 * Goes over `batch_fk` alone; the batch number, project title and buyer keep their ordinary
 * values.
 */
const longBatchValues = {
  muck_place_fk: { title: '深圳市坪山区碧岭街道渣土场' },
  muck_type_name: '混合建筑垃圾',
  car_hopper: 18.75,
  count: 10_000,
  issuer: { username: '欧阳大山' },
}

/**
 * Turns short names into the switches of the print settings: 'batch' gives `print_invoice_batch:
 * 1`. Names that aren't given are left out, not set to 0.
 */
function soilLines(...names: string[]) {
  return { print_setting: Object.fromEntries(names.map((name) => [`print_invoice_${name}`, 1])) }
}

/**
 * The settings grow from no switch over two and three to all five, so each height of the ticket
 * can be compared. The order of the names doesn't matter, as they only become keys.
 */
const soilTickets = (): TicketSample[] => [
  { name: 'Soil ticket', job: buildSoilTicketJob(soilTicket, {}) },
  { name: 'Soil ticket, three lines', job: buildSoilTicketJob(soilTicket, soilLines('batch', 'buyer')) },
  {
    name: 'Soil ticket, four lines',
    job: buildSoilTicketJob(soilTicket, soilLines('batch', 'buyer', 'seller')),
  },
  {
    name: 'Soil ticket, every line',
    job: buildSoilTicketJob(soilTicket, soilLines('batch', 'buyer', 'no', 'seller', 'time')),
  },
  {
    name: 'Soil ticket, long values',
    job: buildSoilTicketJob(
      { ...soilTicket, batch_fk: { ...soilTicket.batch_fk, ...longBatchValues } },
      soilLines('batch', 'buyer', 'seller', 'time', 'no'),
    ),
  },
  { name: 'Soil ticket, second copy', job: buildSoilTicketJob(soilTicket, {}, 2) },
]

/** The tickets of other places than building sites. */
export const otherTickets = (): TicketSample[] => [
  { name: 'Loading order', job: buildLoadingTicket(loading) },
  { name: 'Work log', job: buildWorkLogTicket(workRecord) },
  {
    name: 'Yard order, first weighing',
    job: buildYardTicketJob({ ...firstWeighingOf(weighed), print_count: 0 }, 1, 1),
  },
  { name: 'Yard order, reprint', job: buildYardTicketJob(weighed, 1, 1) },
  { name: 'Yard order, long values', job: buildYardTicketJob({ ...weighed, ...longYardValues }, 1, 2) },
  ...soilTickets(),
  { name: 'Fuel order', job: buildFuelTicketJob(fuelOrder) },
  { name: 'Fuel order, long values', job: buildFuelTicketJob({ ...fuelOrder, ...longFuelValues }) },
  { name: 'Card order', job: buildCardTicketJob(cardOrder) },
  { name: 'Card order, reprint', job: buildCardTicketJob(cardOrder, 2, 1, 1) },
  { name: 'Card order, long values', job: buildCardTicketJob({ ...cardOrder, ...longCardValues }, 2, 1, 12) },
  {
    name: 'Card order in cash, without prices, reprint',
    job: buildCardTicketJob({ ...cardOrder, pay_type: 3 }, 1, 0, 1),
  },
]
