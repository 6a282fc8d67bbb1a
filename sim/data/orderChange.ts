import type { SiteOrder } from '@/api/endpoints/order'
import type { Id } from '../../src/utils/loose.ts'

/** Values under the field names of an order. */
export type Changes = Record<string, unknown>

const inFen = ({ price, ...others }: Changes): Changes =>
  price === undefined ? others : { ...others, price: Math.round(Number(price) * 100) }

/** A change in the form of an order's history. */
export function historyOf(old: Changes, changes: Changes) {
  const before = Object.fromEntries(Object.keys(changes).map((key) => [key, old[key] ?? '']))
  return { before: inFen(before), update: inFen(changes) }
}

interface Extras {
  order_remark?: string
  customizedId?: Id
  customizedTitle?: string
  digger_id_FK?: Id
  digger_name?: string
}

/** Changes an order of the server, which keeps some fields among its extras. Gives the history of that. */
export function changeOrder(order: SiteOrder, changes: Changes) {
  const more = order.ext_related
  const old: Extras = {
    order_remark: more?.order_remark,
    customizedId: more?.customized_id,
    customizedTitle: more?.customized_related?.title,
    digger_id_FK: more?.digger_list?.id,
    digger_name: more?.digger_list?.digger_name,
  }
  const history = historyOf({ ...order, ...old }, changes)
  const { order_remark, customizedId, customizedTitle, digger_id_FK, digger_name, ...own } = {
    ...old,
    ...changes,
  }
  Object.assign(order, own)
  order.ext_related = {
    ...more,
    order_remark,
    customized_id: customizedId,
    customized_related: customizedTitle ? { title: customizedTitle } : undefined,
    digger_list: digger_id_FK ? { id: digger_id_FK, digger_name } : undefined,
  }
  if ('driver_name' in changes) order.driver = { username: order.driver_name }
  return history
}
