import type { FuelCardOrder } from '@/api/endpoints/oil'
import { jsbridge } from '@/api/jsbridge'
import { is, toNumber, type Id } from '@/utils/loose'
import { PrintElementType, textElement, type CustomPrintJob, type PrintElement } from '@/print/elements'
import { framedStamp } from '@/print/stamps'
import { timeText } from '@/utils/time'

const payTypeList = ['主卡支付', '子卡支付', '现金支付', '微信支付', '支付宝支付', '其他支付']

/** The names of the copies, by the setting for their number. */
const copyNames: Record<string, string[]> = { 1: ['商户联'], 2: ['商户联', '客户联'], 3: ['客户联'] }

export const printsCopies = (copies: Id) => Number(copies) in copyNames

/** Paid with a fleet's fuel card. */
export const isInternal = ({ pay_type }: FuelCardOrder) => toNumber(pay_type, NaN) <= 2

export const payTypeText = ({ pay_type }: FuelCardOrder) => payTypeList[Number(pay_type) - 1] ?? '-'

export const unitPriceText = ({ unit_price }: FuelCardOrder) => `${String(unit_price ?? '') || '-'}元/L`

export const momentText = (moment?: string | Date) => (moment ? timeText(moment) : '-')

const maskedMobile = (mobile?: string) => (mobile ? `${mobile.slice(0, 3)}****${mobile.slice(7)}` : '-')

const lineY = (row: number) => 130 + 40 * row

function ticketLines(order: FuelCardOrder, withPrices: boolean): PrintElement[] {
  const { fee_hike, volume, machine_number } = order
  const texts = {
    order_sn: `订 单 号：${order.order_sn ?? '-'}`,
    create_time: `支付时间：${momentText(order.create_time)}`,
    ...(withPrices && { price: `支付金额：${order.price ?? 0}元` }),
    pay_for_the_goods: `支付商品：${fee_hike?.title ?? ''}(${volume ? `${volume}升` : ''})`,
    ...(withPrices && { unit_price: `加油单价：${unitPriceText(order)}` }),
    manager_username: `加 油 员：${order.manager?.username || '-'}`,
    dividing_line: '-'.repeat(41),
    mobile: `手 机 号：${maskedMobile(order.we_chat?.mobile)}`,
    payment_methods: `支付方式：${payTypeText(order)}`,
    ...(isInternal(order) && { card_title: `油卡名称：${order.card?.title || '-'}` }),
    car_plate_number: machine_number
      ? `机械编号：${machine_number}`
      : `拍摄车牌：${order.car_plate_number || '-'}`,
    kilogram: `行驶里程：${toNumber(order.kilogram, 0)}km`,
    print_time: `打印时间：${momentText(new Date())}`,
  }
  const lines = Object.entries(texts).map(([id, text], row) =>
    textElement(text, { id, x: 40, y: lineY(row) }),
  )
  // The card's name is printed in the middle of the ticket, but comes last in the job.
  const isCard = ({ id }: PrintElement) => id === 'card_title'
  return [...lines.filter((line) => !isCard(line)), ...lines.filter(isCard)]
}

/** A `reprint` above 0 is its number: it gives one stamped copy, whatever `copies` says. */
export function buildCardTicketJob(
  order: FuelCardOrder,
  copies: Id = 2,
  showPrice: Id = 1,
  reprint = 0,
): CustomPrintJob {
  const lines = ticketLines(order, is(showPrice, 1))
  // The stamp goes under the last line: at the side, a long value would run into it.
  const stamp = reprint > 0 ? framedStamp(`第${reprint}次补打`, lineY(lines.length) + 55) : []
  const names = reprint > 0 ? ['补打联'] : (copyNames[Number(copies)] ?? [])
  const title = (name: string) =>
    textElement(`${order.project?.title ?? '******'}(${name})`, {
      id: 'projecttitle',
      type: PrintElementType.wrappedTitle,
      txtSize: '7',
      x: 0,
      y: 55,
      lineWidth: 13,
    })
  return { data: names.map((name) => ({ newdata: [title(name), ...lines, ...stamp] })) }
}

export const printCardTicket = (...ticket: Parameters<typeof buildCardTicketJob>) =>
  jsbridge.NewPrint(buildCardTicketJob(...ticket), () => {})
