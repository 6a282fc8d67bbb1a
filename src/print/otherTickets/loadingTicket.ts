/*
 * Builds and prints the ticket for one loading, as a single copy in normal print. Any field of the
 * order may be absent, so each text has a fallback. The plate is measured first, because the
 * squares beside it must give way to a long one.
 */
import type { ListedLoading } from '@/api/endpoints/digMachine'
import { jsbridge } from '@/api/jsbridge'
import { textElement, wrappedTitle, type PrintJob } from '@/print/elements'
import { LARGE_SIZE, textWidth } from '@/print/paper'
import { timeText } from '@/utils/time'

type Loading = Partial<ListedLoading>

/** The plate starts where its label ends. */
const PLATE_LEFT = 102

function squaresText({ project_hopper, hopper, hopper_title, digger_hopper }: Loading) {
  // The first value that isn't empty or 0 wins. The digger's hopper comes last and is printed in
  // brackets to set it apart.
  const squares = project_hopper || hopper || hopper_title
  if (squares) return `${squares}方`
  return digger_hopper ? `(${digger_hopper.hopper ?? '-'}方)` : ''
}

export function buildLoadingTicket(order: Loading): PrintJob {
  const site = order.project_related
  const plate = order.car_plate_number || '-'
  const plateRight = PLATE_LEFT + textWidth(plate, LARGE_SIZE)
  // The keys are the printed labels, and their order gives the rows: the first line has id 6 at y
  // 180, the fifth id 10 at y 340.
  const lines = Object.entries({
    土方单位: site?.dumper_company?.title,
    装车单号: order.digger_loading_number,
    挖机编号: order.digger_related?.number,
    挖机司机: order.driver_related?.username,
    土类型: order.project_mucktype_related?.title,
    车型: order.digger_cartype?.title || order.cartype_title,
    装车时间: order.create_time,
    打印时间: timeText(),
  })
  return {
    data: [
      { ...wrappedTitle(site?.title ?? '******'), id: '1', x: 0, y: 45 },
      textElement('车牌：', { id: '3', x: 30, y: 140 }),
      textElement(plate, { id: '4', txtSize: '7', sizeVertical: 3, x: PLATE_LEFT, y: 125 }),
      textElement(squaresText(order), { id: '5', x: Math.max(320, plateRight), y: 140 }),
      ...lines.map(([label, value], row) =>
        textElement(`${label}：${value || '-'}`, { id: String(6 + row), x: 30, y: 180 + 40 * row }),
      ),
    ],
    printtype: 1,
  }
}

export const printLoadingTicket = (order: Loading) => jsbridge.Print(buildLoadingTicket(order))
