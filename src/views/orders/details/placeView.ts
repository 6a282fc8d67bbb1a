/*
 * Turns an order into what a dumping site sees: a transit note, a list of facts and the steps of
 * the journey. The shared card helpers supply most of the content, and this code adds its own
 * titles, pictures and conditions. Entries that don't apply are left as falsy values in the
 * arrays; `placeSteps` removes them itself, while `placeFacts` passes them on.
 */
import type { NativeSiteOrder } from '@/api/endpoints/order'
import type { Facts } from '@/components/orders/card/fact'
import { driverFacts, hasShift, heldStatus, isPriced, priceFact } from '@/components/orders/card/orderFacts'
import { diggerOf, entryStep, exitStep, loadingStep, placeAddress } from '@/components/orders/card/orderSteps'
import type { Step } from '@/components/orders/card/step'
import { secondsBetween, transitTime } from '@/components/orders/card/transitTime'
import { pathsOf } from '@/components/orders/pictures/pictures'
import { dumpWay, loadingInfoOf, netWeight } from '@/components/orders/siteOrder'
import { toNumber, type Id } from '@/utils/loose'
import { hostedUrl } from '@/utils/page'
import { workTypeTxt } from '@/utils/shift'

// What a dumping site's people see of the building site's order.

export function transitNote({ finish_time, ext_related }: NativeSiteOrder) {
  const arrival = ext_related?.muckplace_order_related?.finish_time
  // Without an arrival the absent value itself is returned, so there is no note at all.
  return arrival && `（运输时间：${transitTime(secondsBetween(finish_time, arrival))}）`
}

export function placeFacts(order: NativeSiteOrder): Facts {
  const { project_title, car_company, captain, captain_name, is_assign } = order
  return [
    { label: '工单编号', value: order.order_sn },
    project_title && { label: '工地名称', value: project_title },
    { label: '工单状态', value: heldStatus(order) },
    car_company && { label: '车队名称', value: car_company },
    (captain?.username || captain_name) && {
      label: '泥头车老板',
      value: captain ? captain.username : captain_name,
    },
    ...driverFacts(order),
    hasShift(order) && { label: '班次', value: workTypeTxt(order.work_type) },
    priceFact(order),
    isPriced(order) && toNumber(is_assign, -1) >= 0 && { label: '倒土方式', value: dumpWay(order) },
  ]
}

/**
 * Zero, negative and missing weights give no text, so a title doesn't end in an empty pair of
 * brackets.
 */
const inTons = (weight?: Id) => (toNumber(weight, 0) > 0 ? `（${weight}吨）` : '')

export function placeSteps(order: NativeSiteOrder) {
  const [info, linked] = [loadingInfoOf(order), order.digger_loading]
  // Any one of three signs of loading will do: loading info with at least one key, a linked
  // loading record, even an empty one, or an excavator's name.
  const isLoaded = Object.keys(info ?? {}).length || linked || order.ext_related?.digger_list?.digger_name
  const steps = [
    order.in_img_path && { ...entryStep(order), resolve: hostedUrl },
    isLoaded && {
      ...loadingStep(order),
      title: `挖机装车（${diggerOf(order) || '-'}）`,
      pictures: pathsOf(info?.img_url || linked?.img_url),
      resolve: hostedUrl,
      placeholder: { text: '暂无数据' },
    },
    { ...exitStep(order, order.extra_img_paths), title: `出场放行${inTons(order.out_weight)}` },
    {
      badge: '卸',
      title: `倒土地址${order.out_img_path ? inTons(netWeight(order)) : ''}`,
      lines: [dumpWay(order)],
      place: placeAddress(order),
    },
  ]
  // Drops the entry and loading steps that don't apply. The exit and dumping steps are plain
  // objects, so they remain in every case.
  return steps.filter((step): step is Step => !!step)
}
