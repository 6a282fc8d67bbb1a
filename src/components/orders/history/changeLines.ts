/*
 * Turns the recorded change of an order into lines of text, with the old and new values in red.
 * `calcAmendcon` takes the two sides out of the record and hands them to `fuelLines` or
 * `siteLines`, which choose the fields, their order and how values are shown. Both build their
 * lines from `labels`, so a field without a label there yields no line.
 */
import type { OrderOperation } from '@/api/endpoints/order'
import type { Segment } from '@/components/sheets/colouredText'
import { is, toNumber, type Id } from '@/utils/loose'
import { workTypeTxt } from '@/utils/shift'

type Value = Id | null | undefined
type Values = Record<string, Value>
type Line = Segment[]

const fuelAmounts: Record<string, string> = {
  oil_amount: '加油数量',
  oil_price: '加油单价',
  oil_total: '加油合计',
  urea_amount: '尿素数量',
  urea_price: '尿素单价',
  urea_total: '尿素合计',
  mileage: '行驶里程',
  work_time: '运行时间',
}

/**
 * These fields come after all other fuel lines, whatever their place in the update.
 */
const lastOfFuel: Record<string, string> = { oilcar_plate_number: '车牌号', remarks: '备注' }

const labels: Record<string, string> = {
  work_type: '班次',
  car_plate_number: '车牌号',
  car_company: '车队名称',
  mucktype: '出场土类型',
  in_mucktype: '进场土类型',
  is_assign: '倒土方式',
  muckplace: '倒土方式',
  carhopper: '车斗大小',
  in_weight: '进场车重',
  out_weight: '出场车重',
  project_title: '工地名称',
  order_remark: '备注',
  driver_name: '司机',
  normal: '异常',
  digger_name: '挖机名称',
  price: '价格',
  loadingSn: '装车单',
  customized_title: '自定义内容',
  customizedTitle: '自定义内容',
  manage_out_name: '出场放行人',
  captain_name: '泥头车老板',
  oilcar_sn: '车辆编号',
  replenish_reason: '补单原因',
  ...fuelAmounts,
  ...lastOfFuel,
}

const red = (text: Value): Segment => ({ text: String(text), colour: 'bad' })

const textOf = (value: Value) => String(value ?? '')

/**
 * The fallback is applied to the text, not the value: null and '' become "-", while the number 0
 * stays "0".
 */
export function changeLine(label: string, old: Value, now: Value, end = '；'): Line {
  return [`${label} `, red(textOf(old) || '-'), ' 修改为 ', red(textOf(now) || '-'), end]
}

const line = (key: string, old: Value, now: Value, end?: string) => changeLine(labels[key], old, now, end)

/** 4, "4" and "4.00" are the same; two texts only when they read the same. */
function differs(old: Value, now: Value) {
  // Against a number an empty text counts as 0, so going from 0 to '' is no change. Between two
  // texts "4" and "4.00" do differ, and null equals ''.
  if (typeof old === 'number') return !is(now === '' ? 0 : now, old)
  if (typeof now === 'number') return !is(old === '' ? 0 : old, now)
  return textOf(old) !== textOf(now)
}

/**
 * Prices are kept in hundredths: 1250 is shown as 12.5. Negative or unreadable ones become 0.
 */
const yuan = (fen: Value) => Math.max(toNumber(fen, 0), 0) / 100

const place = (side: Values) => (is(side.muckplace_id_FK, 0) ? '自倒' : side.muckplace)

function siteLines(before: Values, update: Values, abnormalRemark: string) {
  const main: Line[] = []
  let dumpWay: Line[] = []
  let remark: Line[] = []

  for (const [key, now] of Object.entries(update)) {
    const old = before[key]
    if (key === 'normal') {
      main.push(['取消异常', red(abnormalRemark)])
      // Fields that follow `normal` in the update get no line; what was collected before it is
      // still returned.
      break
    }
    if (key === 'work_type') main.push(line(key, workTypeTxt(old), workTypeTxt(now), ' ；'))
    else if (key === 'muckplace' || key === 'is_assign') {
      // Both keys fill the same variable, so an update that holds both gives one line. The text
      // comes from the whole side, not from this key: a `muckplace_id_FK` of 0 reads 自倒 whatever
      // `muckplace` says.
      dumpWay = old === '自倒' && now === '自倒' ? [] : [line(key, place(before), place(update))]
    } else if (key === 'order_remark') {
      if (old || now) remark = [line(key, old, now)]
    } else if (key === 'price') {
      // Compared before the conversion, as 1250 and "1250" are the same price.
      if (differs(old, now)) main.push(line(key, yuan(old), yuan(now)))
    } else if (labels[key] && (update.project_title || differs(old, now))) main.push(line(key, old, now))
  }
  return [...main, ...dumpWay, ...remark]
}

function fuelLines(before: Values, update: Values) {
  const keys = Object.keys(update).filter(
    (key) => labels[key] && key in before && differs(before[key], update[key]),
  )
  // An amount that was null reads 0, whereas an empty plate or remark is left to become "-".
  const shown = (side: Values, key: string) => (fuelAmounts[key] ? side[key] || 0 : side[key])
  return [...keys.filter((key) => !lastOfFuel[key]), ...keys.filter((key) => lastOfFuel[key])].map((key) =>
    line(key, shown(before, key), shown(update, key)),
  )
}

/** A line for each field of a change: its old value, "修改为", its new one. */
export function calcAmendcon({ content }: OrderOperation, { isFuel = false, abnormalRemark = '' } = {}) {
  const [before, update] = [content?.before, content?.update].map((side) => (side ?? {}) as Values)
  return isFuel ? fuelLines(before, update) : siteLines(before, update, abnormalRemark)
}
