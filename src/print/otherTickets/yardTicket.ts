/*
 * Prints the ticket of a yard order, coming in or going out. An order held by the phone is first
 * brought under the server's names; otherwise the server is asked for it. The order then becomes
 * rows of one or two cells, long rows are broken up, and only after that do rows get their
 * heights, below a fixed head with title, plate and QR code.
 */
import dayjs from 'dayjs'
import type { YardServerOrder } from '@/api/endpoints/ware'
import { wareAdminApi } from '@/api/endpoints/wareAdmin'
import { jsbridge } from '@/api/jsbridge'
import { tellFailure } from '@/api/tellFailure'
import { is, toNumber, type Id } from '@/utils/loose'
import { workTypeTxt } from '@/utils/shift'
import {
  directionCodes,
  directionNames,
  directionOf,
  netWeight,
  Unit,
  unitNames,
  type Direction,
} from '@/utils/yard'
import { PrintElementType, qrElement, textElement, ticketQrBaseUrl, type PrintJob } from '@/print/elements'
import { NORMAL_SIZE, textWidth, wrappedLines } from '@/print/paper'
import { framedStamp } from '@/print/stamps'
import { timeText } from '@/utils/time'
import { yardRecordToServerOrder, type HeldYardOrder } from './yardRecord'

type Order = YardServerOrder & { in_out?: Id; createTime?: string }

const [LEFT, BESIDE, TOP, STEP] = [30, 330, 195, 40]
/** The plate starts where its label ends. */
const PLATE_LEFT = 102
const SETTLEMENT = '14'

type Cell = [id: string, text: string]
type Row = [Cell, Cell?]

/**
 * Zero, negative and missing amounts print as a dash. Others print as they were given, so the text
 * '7.50' keeps its last digit.
 */
const measure = (amount?: Id | null) => (toNumber(amount, 0) > 0 ? amount : '-')

/**
 * Volume and weight exclude each other. An order in any other unit gets no measure row, and the
 * rows after it move up.
 */
function measureRows({ unit_id_FK: unit, weight_load, weight_empty, volume }: Order): Row[] {
  if (is(unit, Unit.cubicMetres)) return [[['10', `方数：${measure(volume)}方`]]]
  if (!is(unit, Unit.tonnes)) return []
  const weighings: Row = [
    ['10', `空车过磅：${measure(weight_empty)}吨`],
    ['11', `重车过磅：${measure(weight_load)}吨`],
  ]
  // The net row is dropped when there is no net weight: 30.5 and 12.26 give 18.24, but an empty
  // weight of '0.00' gives no row.
  const net = netWeight(weight_load, weight_empty)
  return net ? [weighings, [['12', `净重：${net}`]]] : [weighings]
}

function rowsOf(order: Order, direction: Direction): Row[] {
  const word = directionNames[direction]
  // Records of the phone carry `createTime`, orders of the server `create_time`.
  const time = order.create_time || order.createTime
  const weigher = direction === 'in' ? order.manager_load : order.manager_empty
  // The manager who let the car out comes first, then the one who weighed it for this direction. A
  // weigher without a name prints a dash; no weigher at all leaves the place blank.
  const releaser = order.manager_out?.username || (weigher ? weigher.username || '-' : '')
  return [
    [['5', `工单号：${order.sn ?? ''}`]],
    [['6', `${word}名称：${order.material?.material || '-'}`]],
    [['7', `${word}客户：${order.client?.title || '-'}`]],
    [['7', `放行人：${releaser}`]],
    [
      ['8', `车型：${order.car_type?.title || '-'}`],
      ['9', `计量单位：${unitNames[order.unit_id_FK ?? ''] ?? '-'}`],
    ],
    ...measureRows(order),
    [['13', `班次：${workTypeTxt(order.work_type)}(${time ? dayjs(time).format('M月D日') : '-'})`]],
    [[SETTLEMENT, `结算方式：${order.settlement || '-'}`]],
    [['16', `${word}时间：${time || '-'}`]],
    [['17', `打印时间：${timeText()}`]],
  ]
}

/** A long name goes on below, and pushes what would stand beside it to a row of its own. */
function fitted(row: Row): Row[] {
  const [[id, text], beside] = row
  // There are 300 dots up to the second column, enough for 12 Chinese characters: 30 + 12 * 24 =
  // 318 fits, 13 end at 342 and don't.
  if (LEFT + textWidth(text, NORMAL_SIZE) <= BESIDE) return [row]
  const lines = wrappedLines(textElement(text, { x: LEFT })).map((line): Row => [[id, line]])
  return beside ? [...lines, [beside]] : lines
}

function buildYardReprintStamp(order: Order, y: number) {
  // The count is of earlier prints, so 1 gives 第2次打印 and 0 or nothing gives no stamp.
  const earlier = toNumber(order.print_count, 0)
  return earlier > 0 ? framedStamp(`第${earlier + 1}次打印`, y) : []
}

/** `type`: 1 in, 2 out */
export function buildYardTicketJob(order: Order, copies: Id, type?: Id): PrintJob {
  // An `in_out` of 1 on the order decides for "in" whatever `type` says; otherwise `type` decides.
  const direction = is(order.in_out, 1) ? 'in' : directionOf(type)
  const title = (order.project_related?.title || '-').slice(0, 20)
  const link = `${ticketQrBaseUrl()}?w=${order.sn ?? ''}&t&inout=${directionCodes[direction]}`
  const head = [
    textElement(title, { id: '1', type: PrintElementType.title, txtSize: '7', sizeVerticat: 1, x: 0, y: 50 }),
    textElement('车牌：', { id: '2', x: 30, y: 145 }),
    textElement(order.car_plate_number ?? '', {
      id: '3',
      txtSize: '7',
      sizeVertical: 3,
      x: PLATE_LEFT,
      y: 125,
    }),
    { ...qrElement(link), id: '4', x: 400, y: 125 },
  ]
  // Rows are numbered after the long ones have been broken up, so that a continuation line pushes
  // down everything below it.
  const body = rowsOf(order, direction)
    .flatMap(fitted)
    .flatMap(([[id, text], beside], row) => {
      const y = TOP + STEP * row
      return [
        ...(id === SETTLEMENT ? buildYardReprintStamp(order, y) : []),
        textElement(text, { id, x: LEFT, y }),
        ...(beside ? [textElement(beside[1], { id: beside[0], x: BESIDE, y })] : []),
      ]
    })
  return { data: [...head, ...body], printtype: copies }
}

interface Printing {
  /** A record of the phone; without one the server is asked for the order `id` of the direction `type`. */
  orderInfo?: HeldYardOrder & { in_out: Id }
  id?: Id
  type?: Id
  printNum?: Id
}

async function serverOrder({ id, type }: Printing) {
  // The direction picks the endpoint by name: type 2 calls `outOrderPrint`. A status other than 0
  // is thrown, so that the caller's catch reports it like a failed request.
  const reply = await wareAdminApi[`${directionOf(type)}OrderPrint`]({ id })
  if (reply.status !== 0) throw reply
  return reply.data
}

/** Shows its own failures, and never rejects. */
export async function printYardTicket(printing: Printing) {
  const { orderInfo, type, printNum = 1 } = printing
  try {
    const order = orderInfo ? yardRecordToServerOrder(orderInfo) : await serverOrder(printing)
    // A successful reply can still hold no order. Without an order number nothing goes to the
    // printer.
    if (!order?.sn) return alert('打印数据解析错误')
    jsbridge.Print(buildYardTicketJob(order, printNum, orderInfo?.in_out ?? type))
  } catch (failure) {
    tellFailure(failure, '小票打印失败')
  }
}
