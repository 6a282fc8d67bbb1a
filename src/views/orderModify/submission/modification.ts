import type { ApprovalRequest, ModifyOrderRequest } from '@/api/endpoints/admin'
import type { NativeSiteOrder } from '@/api/endpoints/order'
import type { ReleaseOrder } from '@/store/order/releaseOrder'
import type { SiteConfig } from '@/utils/config'
import { is, isOn, toNumber, type Id } from '@/utils/loose'
import { findChanges, type Changes, type Values } from './changes'

/** The form of a released order, and what its site asks of it. */
export interface Modification {
  form: ReleaseOrder
  order: NativeSiteOrder
  in_out: Pick<SiteConfig['in_out'], 'SelfDump' | 'show_weight'>
  /** Loads can be measured by weight too. */
  hasUnits: boolean
  needsPhoto: boolean
}

export interface NativeModifyRequest {
  order_sn: string
  after: Values
  update: Values
  /** In fen (0.01 yuan). */
  price?: string
  operationRemark: string
}

interface Check {
  message: string
  /** The field to show. */
  anchor?: string
  fails(modification: Modification): boolean
}

const isByWeight = ({ form, hasUnits }: Modification) => hasUnits && is(form.unitType, 2)

function isUnchanged({ form, order }: Modification) {
  const { apiChanges, recordChanges } = findChanges(form, order)
  return !Object.keys(is(order.type_system, 1) ? recordChanges : apiChanges).length
}

const checks: Check[] = [
  {
    message: '请先选择或输入有效的车斗大小',
    anchor: 'carhopperSize',
    fails: (given) => !isByWeight(given) && toNumber(given.form.carhopper, 0) <= 1,
  },
  {
    message: '请输入进出场车重',
    anchor: 'carhopperSize',
    fails: (given) =>
      isByWeight(given) && !toNumber(given.form.in_weight, 0) && !toNumber(given.form.out_weight, 0),
  },
  {
    message: '请选择倒土方式',
    anchor: 'place',
    fails: ({ form, in_out }) => isOn(in_out.SelfDump) && is(form.muckplaceId, 0),
  },
  { message: '未有修改项', fails: isUnchanged },
  { message: '请输入修改原因', anchor: 'reason', fails: ({ form }) => !form.modify_remark?.trim() },
  {
    message: '请上传现场照',
    anchor: 'photos',
    fails: ({ form, needsPhoto }) => needsPhoto && !form.modifyImgPath?.length,
  },
]

/** The first reason why it can't be sent. */
export const findObstacle = (modification: Modification) => checks.find(({ fails }) => fails(modification))

/** The measure of the unit that isn't used is sent as 0, changed or not. */
function changesToSend(modification: Modification): Changes {
  const { form, order, in_out, hasUnits } = modification
  const changes = findChanges(form, order)
  if (isByWeight(modification)) {
    changes.apiChanges.carhopper = '0'
    changes.recordChanges.carhopper = '0'
  } else if (hasUnits && !is(in_out.show_weight, 1)) {
    Object.assign(changes.apiChanges, { inWeight: '0', outWeight: '0' })
    Object.assign(changes.recordChanges, { in_weight: '0', out_weight: '0' })
  }
  return changes
}

const photoPaths = ({ form, needsPhoto }: Modification) =>
  needsPhoto ? JSON.stringify(form.modifyImgPath?.map(({ path }) => path)) : undefined

export function nativeRequest(modification: Modification): NativeModifyRequest {
  const { recordChanges } = changesToSend(modification)
  const { price } = recordChanges
  return {
    order_sn: modification.order.order_sn,
    after: recordChanges,
    update: recordChanges,
    ...(price && { price: (Number(price) * 100).toFixed(2) }),
    operationRemark: [photoPaths(modification), modification.form.modify_remark].filter(Boolean).join('||'),
  }
}

export function directRequest(modification: Modification, userId: Id): ModifyOrderRequest {
  const { form, order } = modification
  return {
    userId,
    orderId: order.id,
    remark: form.modify_remark,
    carCompanyId: form.carCompanyId,
    ...changesToSend(modification).apiChanges,
    operationImage: photoPaths(modification),
  }
}

export function approvalRequest(modification: Modification, userId: Id, roleId: Id): ApprovalRequest {
  const { beforeValues: before, apiChanges: after } = changesToSend(modification)
  const { order_sn } = modification.order
  return { ...directRequest(modification, userId), roleId, orderType: 1, type: 2, before, after, order_sn }
}
