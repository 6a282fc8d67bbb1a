/*
 * Turns yard and site orders into labelled rows for a card, and words a truck's place in a period.
 * A row that doesn't apply is left in the array as false, so readers of the result must skip such
 * entries. In a yard order the unit decides which measures stand in the middle: the volume, both
 * weighings with the net weight, or none.
 */
import dayjs from 'dayjs'
import type { SiteOrder } from '@/api/endpoints/order'
import type { YardServerOrder } from '@/api/endpoints/ware'
import type { Facts } from '@/components/orders/card/fact'
import { orderStatus } from '@/utils/format'
import { is, type Id } from '@/utils/loose'
import { workTypeTxt } from '@/utils/shift'
import { dottedDay } from '@/utils/time'
import { directionNames, netWeight, Unit, unitNames, type Direction } from '@/utils/yard'
import { weighingsOf } from './yardOrder'

/**
 * Object keys are strings, so a checkout of 1 and of '1' both find 已检验. An unknown or absent code
 * gives undefined.
 */
const checkoutType: Record<Id, string> = { 0: '未检验', 1: '已检验', 2: '检验不过' }

/** "今日 第3车" */
export function placeInPeriod(start: string, end: string, place: number) {
  const [first, last] = [start, end].map(dottedDay)
  // Used when both days are equal. A period that begins today and ends later still shows its two
  // dates, as in 2025.03.02~2025.03.04.
  const oneDay = dayjs().isSame(start, 'day') ? '今日' : first
  return `${first === last ? oneDay : `${first}~${last}`} 第${place}车`
}

function measureFacts(order: YardServerOrder, direction: Direction): Facts {
  if (is(order.unit_id_FK, Unit.cubicMetres)) return [{ label: '方数', value: `${order.volume || 0}方` }]
  if (!is(order.unit_id_FK, Unit.tonnes)) return []
  // 35.5 loaded and 15.25 empty give 20.25吨. For a load of 0 there is no net weight and the row
  // has no value, while the weighing itself still reads 0吨, because ?? replaces only null and
  // undefined.
  const net = netWeight(order.weight_load, order.weight_empty)
  return [
    ...weighingsOf(order, direction).map(({ label, weight }) => ({ label, value: `${weight ?? '-'}吨` })),
    { label: '净重', value: net && `${net}吨` },
  ]
}

/**
 * The order of the rows matters to the tests, which cut out the measures between 计量单位 and the last
 * two rows.
 */
export const yardOrderFacts = (order: YardServerOrder, direction: Direction): Facts => [
  !!order.sn && { label: '工单编号', value: order.sn },
  { label: '料场名', value: order.project_related?.title },
  { label: '日期', value: order.update_time },
  { label: '班次', value: workTypeTxt(order.work_type) },
  { label: '车型', value: order.car_type?.title },
  { label: `${directionNames[direction]}客户`, value: order.client?.title },
  { label: `${directionNames[direction]}名称`, value: order.material?.material },
  { label: '计量单位', value: unitNames[order.unit_id_FK ?? ''] },
  ...measureFacts(order, direction),
  direction === 'in' && { label: '检验情况', value: checkoutType[order.checkout ?? ''] },
  { label: '结算方式', value: order.settlement },
  { label: '备注', value: order.remark },
]

/**
 * An is_assign of 0 shows 自倒 in place of muckplace. A missing price reads 0元/车, a missing
 * carhopper -m³.
 */
export const siteOrderFacts = (order: SiteOrder): Facts => [
  !!order.order_sn && { label: '工单编号', value: order.order_sn },
  { label: '泥头名', value: order.project_title },
  { label: '工单状态', value: orderStatus(order.status ?? '') },
  { label: '车队名称', value: order.car_company },
  { label: '司机姓名', value: order.driver_name || order.driver?.username },
  { label: '司机电话', value: order.driver?.mobile },
  { label: '班次', value: workTypeTxt(order.work_type) },
  { label: '价格', value: `${order.price || 0}元/车` },
  { label: '渣土类型', value: order.mucktype },
  { label: '倒土方式', value: is(order.is_assign, 0) ? '自倒' : order.muckplace },
  { label: '车斗大小', value: `${order.carhopper ?? '-'}m³` },
]
