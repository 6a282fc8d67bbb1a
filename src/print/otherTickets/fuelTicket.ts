/*
 * Fetches a stored fuel order and sends it to the printer as one job holding a normal and a large
 * print. Both prints come from the same rows; only the set of positions passed to body differs.
 * Failures of the request, of the reply and of building the job end in the same message handler.
 */
import { showToast } from 'vant'
import { oilApi, type FuelOrder } from '@/api/endpoints/oil'
import { jsbridge } from '@/api/jsbridge'
import { tellFailure } from '@/api/tellFailure'
import { failureText } from '@/utils/failure'
import { is, type Id } from '@/utils/loose'
import {
  enlargedTitle,
  PrintElementType,
  qrElement,
  textElement,
  ticketQrBaseUrl,
  topRule,
  type PrintJob,
} from '@/print/elements'
import { NORMAL_SIZE, textWidth } from '@/print/paper'
import { timeText } from '@/utils/time'

const normalPrint = {
  code: { x: 30, y: 150 },
  number: { x: 180, y: 210 },
  left: 30,
  beside: 300,
  top: 300,
  step: 40,
}
const largePrint = {
  code: { x: 0, y: 425 },
  number: { x: 145, y: 370 },
  left: 0,
  beside: 250,
  top: 560,
  step: 80,
}

/**
 * Least distance in dots between a unit price and the total beside it.
 */
const LEAST_GAP = 7

/** A total stands in the row of its unit price. */
function rowsOf(order: FuelOrder) {
  // Vehicles of type 0 are named by plate and distance, the others by number and hours. An empty
  // distance or time prints as 0, because || also replaces an empty string.
  const [vehicle, use] = is(order.carnumber_type, 0)
    ? [`车牌号码：${order.oilcar_plate_number ?? ''}`, `行驶里程：${order.mileage || 0}公里`]
    : [`车辆编号：${order.oilcar_sn ?? ''}`, `运行时间：${order.work_time || 0}小时`]
  // The order here sets both the height and the id of each line, so a row put in between renumbers
  // those after it.
  return [
    [vehicle],
    [`管理人员：${order.manage_name ?? ''}`],
    [use],
    [`加油数量：${order.oil_amount ?? 0}L`],
    [`加油单价: ${order.oil_price ?? 0}(元/L)`, `加油合计: ${order.oil_total ?? 0}元`],
    [`尿素数量：${order.urea_amount ?? 0}kg`],
    [`尿素单价：${order.urea_price ?? 0}(元/kg)`, `尿素合计：${order.urea_total ?? 0}元`],
    [`加油时间：${order.create_time ?? ''}`],
    [`打印时间：${timeText()}`],
  ]
}

function body(order: FuelOrder, { code, number, left, beside, top, step }: typeof normalPrint) {
  const sn = order.order_sn ?? ''
  // Both texts of a pair share the row number and hence the height: in large print row 6 stands at
  // 560 + 80 * 6 = 1040.
  const lines = rowsOf(order).flatMap(([text, total], row) => {
    const y = top + step * row
    const line = textElement(text, { x: left, y })
    // A long price pushes its total aside.
    const x = Math.max(beside, left + textWidth(text, NORMAL_SIZE) + LEAST_GAP)
    return total ? [line, textElement(total, { x, y })] : [line]
  })
  // Numbering comes after the pairs are flattened, so the oil price is 9 and its total 10.
  return [
    { ...qrElement(`${ticketQrBaseUrl()}?orderSn=${sn}`), id: '2', ...code },
    textElement(`工单:${sn}`, { id: '4', ...number }),
    ...lines.map((line, i) => ({ ...line, id: String(5 + i) })),
  ]
}

export function buildFuelTicketJob(order: FuelOrder, copies: Id = 2): PrintJob {
  const title = textElement((order.oilproject_title ?? '').slice(0, 20), {
    id: '1',
    type: PrintElementType.title,
    txtSize: '7',
    lineWidth: 11,
    sizeVerticat: 1,
    x: 0,
    y: 70,
  })
  return {
    data: [topRule, title, ...body(order, normalPrint)],
    data2: [topRule, enlargedTitle(title, 120), ...body(order, largePrint)],
    printtype: copies,
  }
}

const lost = '网络信号差，小票未打印，请在工单详情补打'

/**
 * Prints an order as the server has stored it. Shows its own failures, and never rejects. `vehicle` names it
 * there, when another order may be in hand by then.
 */
export async function printFuelTicket({
  id,
  printNum,
  vehicle,
}: {
  id?: Id
  printNum?: Id
  vehicle?: string
}) {
  if (printNum === '0') return void showToast('APP配置不打印')
  try {
    const reply = await oilApi.getOilorderInfo({ id })
    // A refused or empty reply is thrown as it is, so that the catch below can take its message
    // from it.
    if (reply.status !== 0 || !reply.data) throw reply
    jsbridge.Print(buildFuelTicketJob(reply.data, printNum))
  } catch (failure) {
    const text = failureText(failure, { lost, fallback: '小票打印失败' })
    tellFailure({ errmsg: vehicle ? `${vehicle}：${text}` : text })
  }
}
