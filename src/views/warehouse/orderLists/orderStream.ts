/*
 * Supplies the tabs of an order list and turns one row into the texts of its card. A row carries
 * the tab that requested it: the tab's direction picks the weighings and the wording, its filter
 * decides on extra lines. streamSummary builds the card and puts what storyOf returns below the
 * order number.
 */
import { timeOf, type Summary } from '@/components/deletion/deletion'
import { deletionOf } from '@/components/orders/history/history'
import { is, listOf } from '@/utils/loose'
import { directionNames, Unit } from '@/utils/yard'
import { weighingsOf } from '../orders/yardOrder'
import type { OrderTab } from './orderFilter'
import type { ListedOrder } from './useOrderList'

const all = { status: '', normal: '' }
const abnormal = { ...all, normal: '0,2,3' }
const deleted = { ...all, status: -1 }

export const streamTabs: OrderTab[] = [
  { name: 'feeding', title: '入料工单', direction: 'in', only: all },
  { name: 'feedingA', title: '入料异常', direction: 'in', only: abnormal },
  { name: 'feedingD', title: '入料删除', direction: 'in', only: deleted },
  { name: 'discharge', title: '出料工单', direction: 'out', only: all },
  { name: 'dischargeA', title: '出料异常', direction: 'out', only: abnormal },
  { name: 'dischargeD', title: '出料删除', direction: 'out', only: deleted },
]

function storyOf({ tab, abnormal_remark, operate_related, update_remark }: ListedOrder) {
  // The tab's filter decides here, not the order's own status. The remark may be one text or a
  // list: ['甲', '乙'] reads 甲,乙, and a missing remark leaves nothing after the colon.
  if (tab.only?.normal) return [`异常原因： ${[abnormal_remark].flat().join(',')}`]
  if (!tab.only?.status) return []
  // Reversed, because a yard's history begins with its oldest entry.
  const { name, time } = deletionOf({ operate_related: listOf(operate_related).reverse() })
  return [`删除人： ${name}`, `删除时间： ${time}`, `删除原因： ${update_remark ?? ''}`]
}

export function streamSummary(order: ListedOrder): Summary {
  const { direction } = order.tab
  // The manager is taken from the first weighing and the leaving time from the second, the latter
  // for orders in tonnes alone.
  const [first, second] = weighingsOf(order, direction)
  return {
    plate: order.car_plate_number ?? '',
    left: [order.client?.title ?? '', ['放行管理员', first.manager]],
    right: [
      [`${directionNames[direction]}时间`, timeOf(order.create_time)],
      ['车辆出场', is(order.unit_id_FK, Unit.tonnes) ? timeOf(second.time) : undefined],
    ],
    below: [`工单号:${order.sn ?? ''}`, ...storyOf(order)],
  }
}
