/*
 * Turns an order or a stock record into one common shape and then into the facts of a detail page.
 * `orderRecord` and `stockRecord` both take balances and amounts from `stockOf` and add a
 * `delivery` label. `titleOf` and `factsOf` later read the direction back from the end of that
 * label, so its wording carries meaning.
 */
import type { OilStockRecord, FuelOrder } from '@/api/endpoints/oil'
import type { Facts } from '@/components/orders/card/fact'
import { is, isOn, listOf, toNumber, type Id } from '@/utils/loose'

const FUEL = 0
const UREA = 1
const OUT = 1

/** An order, or a stock record that has none, with what the page adds to it. */
export interface FuelRecord extends Partial<FuelOrder> {
  isStock?: boolean
  fuelBalance?: Id
  ureaBalance?: Id
  delivery?: string
}

const inTypes: Record<string, string> = { 1: '修改工单入库', 2: '删除工单入库' }
const outTypes: Record<string, string> = { 0: '车辆出库', 1: '库存手动出库', 3: '修改工单出库' }

function stockOf(records: OilStockRecord[]) {
  // Fuel and urea are kept apart; a record of another material counts for neither.
  const [fuel, urea] = [FUEL, UREA].map((kind) => records.filter((one) => is(one.material_type, kind)))
  // Takes the last record in the order given, so the list must run from oldest to newest. With no
  // records the result is undefined, and the fact is left out.
  const balanceOf = (booked: OilStockRecord[]) => booked[booked.length - 1]?.stock_balance
  return {
    balances: { fuelBalance: balanceOf(fuel), ureaBalance: balanceOf(urea) },
    // A corrected order has several records, and none of them holds its amount.
    amounts: {
      ...(fuel.length === 1 && { oil_amount: fuel[0].stock_cost }),
      ...(urea.length === 1 && { urea_amount: urea[0].stock_cost }),
    },
  }
}

/** Opened from the stock list, an order shows the amounts that were booked for it. */
export function orderRecord(order: FuelOrder, isFromStock: boolean): FuelRecord {
  const records = listOf(order.stock)
  // Without stock records there is no label or balance to add, so the order is returned itself,
  // not a copy.
  if (!records.length) return order
  const { balances, amounts } = stockOf(records)
  // The first record decides. A later correction with `out_type` 3 doesn't change how the order is
  // labelled.
  const delivery = is(records[0].out_type, 0) ? '车辆出库' : '补录出库'
  // Later spreads win: booked amounts replace the order's own only for a material with exactly one
  // record, and `false` spreads nothing.
  return { ...order, ...balances, ...(isFromStock && amounts), delivery }
}

export function stockRecord(record: OilStockRecord): FuelRecord {
  const { id, remarks, create_time, change_type, in_type, out_type } = record
  const { balances, amounts } = stockOf([record])
  // `change_type` picks the table and the other type code the label. For example, `change_type` 4
  // with `in_type` 0 isn't OUT and has no entry, which gives '库存手动入库'.
  const delivery = is(change_type, OUT)
    ? (outTypes[String(out_type)] ?? '补录出库')
    : (inTypes[String(in_type)] ?? '库存手动入库')
  return { id, remarks, create_time, ...balances, ...amounts, delivery, isStock: true }
}

/**
 * Labels for incoming stock must end in '入库'; any other label, or none, counts as outgoing.
 */
const directionOf = ({ delivery }: FuelRecord) => (delivery?.endsWith('入库') ? '入库' : '出库')

export const titleOf = (record?: FuelRecord) => (record?.isStock ? `${directionOf(record)}详情` : '工单详情')

export const hasPlate = (record: FuelRecord) => is(record.carnumber_type, 0)

export const vehicleOf = (record: FuelRecord) =>
  (hasPlate(record) ? record.oilcar_plate_number : record.oilcar_sn) ?? ''

/**
 * An empty value is itself returned in place of a fact, and whoever reads the list must skip it.
 */
const text = (label: string, value?: string | null, isLong = false) =>
  value && { label, value, lines: isLong ? 2 : undefined }
/**
 * Zero is a real balance and is shown as "0kg"; only null, undefined and the empty string hide it.
 */
const balance = (label: string, value: Id | null | undefined, unit: string) =>
  (value ?? '') !== '' && { label, value: `${value}${unit}` }
/**
 * Unlike a balance, an amount of zero is hidden, also when it comes as "0.00".
 */
const amount: typeof balance = (label, value, unit) => isOn(toNumber(value, 0)) && balance(label, value, unit)

export function factsOf(record: FuelRecord): Facts {
  // A missing reading becomes 0, so this is always a fact. A stock record has no `carnumber_type`,
  // and the check in the list below keeps "0小时" from appearing there.
  const usage = hasPlate(record)
    ? text('行驶里程', `${record.mileage || 0}km`)
    : text('运行时间', `${record.work_time || 0}小时`)
  return [
    text('油站名称', record.oilproject_title),
    is(record.status, -1) && { label: '工单状态', value: [{ text: '已删除', colour: 'bad' }] },
    text(`${directionOf(record)}类型`, record.delivery),
    text('管理员', record.manage_name),
    (record.carnumber_type ?? '') !== '' && usage,
    amount('加油数量', record.oil_amount, 'L'),
    amount('加油单价', record.oil_price, '元/L'),
    amount('加油合计', record.oil_total, '元'),
    balance('库存油量', record.fuelBalance, 'L'),
    amount('尿素数量', record.urea_amount, 'kg'),
    amount('尿素单价', record.urea_price, '元/kg'),
    amount('尿素合计', record.urea_total, '元'),
    balance('库存尿素量', record.ureaBalance, 'kg'),
    text('时间', record.create_time),
    !record.isStock && text('工单备注', record.remarks, true),
    text('补录原因', record.replenish_reason, true),
  ]
}
