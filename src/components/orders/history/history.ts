import type { OrderOperation, SiteOrder } from '@/api/endpoints/order'
import { pathsIn } from '@/components/orders/pictures/pictures'
import { is, listOf } from '@/utils/loose'

export const Operation = {
  changed: 3,
  deleted: 7,
  deletedBySystem: 9,
  changedByAdmin: 12,
  madeNormal: 13,
  printed: 15,
} as const

type WithHistory = Pick<SiteOrder, 'operate_related'>

/** The entries of these types, newest first. */
export const operationsOf = ({ operate_related: all }: WithHistory, ...types: number[]) =>
  listOf(Array.isArray(all) ? all : []).filter((entry) =>
    types.some((type) => is(entry.operation_type, type)),
  )

/** `withoutPrints` drops what the phone has marked as a print. */
export const changesOf = (order: WithHistory, kept: { types: number[]; withoutPrints?: boolean }) =>
  operationsOf(order, ...kept.types).filter(({ type }) => !(kept.withoutPrints && is(type, 1)))

export const printsOf = ({ printFill }: SiteOrder) =>
  listOf(printFill).filter(({ content }) => typeof content === 'object' && Object.keys(content ?? {}).length)

/** Who deleted an order last, when and why; empty texts when nobody did. */
export function deletionOf(order: WithHistory) {
  const [entry = {}] = operationsOf(order, Operation.deleted, Operation.deletedBySystem)
  const bySystem = is(entry.operation_type, Operation.deletedBySystem)
  return {
    name: entry.operator?.username ?? '',
    time: entry.operation_time ?? '',
    reason: bySystem ? '系统自动删除 ' : (entry.operation_remark ?? ''),
  }
}

/** A remark is the photos' JSON, "||" and the reason; the reason may itself contain "||". */
export function reasonAndPhotos({ operation_remark }: OrderOperation) {
  const [, photos, reason] = /^(?:(\[.*?\]|)\|\|)?([^]*)$/.exec(operation_remark ?? '')!
  return { reason, photos: pathsIn(photos) }
}

export function changerOf({ operation_type: type, operator, operator_admin }: OrderOperation) {
  if (is(type, Operation.changedByAdmin)) return operator_admin?.username
  if (is(type, Operation.changed) || is(type, Operation.madeNormal)) return operator?.username
}
