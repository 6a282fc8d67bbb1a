/*
 * Tells the shared deletion list how to treat a site's orders: what a row shows, whether the order
 * can be deleted, how the user is asked and how it is removed. The same object serves the list of
 * live orders and that of deleted ones, switched by showsDeleted. Removal takes one of two ways,
 * at once or as a request to the boss, and question announces the one that remove will take.
 */
import type { SiteOrder } from '@/api/endpoints/order'
import {
  dateOf,
  hasLeft,
  isInReview,
  naming,
  needsApproval,
  stillInside,
  timeOf,
  type Deletion,
  type Line,
  type Summary,
} from '@/components/deletion/deletion'
import { Operation } from '@/components/orders/history/history'
import { useAdminStore } from '@/store/admin'
import { asker } from '@/store/asker'
import { is, listOf } from '@/utils/loose'
import { workTypeTxt } from '@/utils/shift'

/** This list gets the history with its newest entry last. */
function deletionOf({ operate_related }: SiteOrder) {
  const history = listOf(operate_related)
  const last = history[history.length - 1]
  const bySystem = is(last?.operation_type, Operation.deletedBySystem)
  let reason: string | undefined
  // Later entries overwrite earlier ones, so the reason is that of the latest deletion. The
  // deleter is taken from the very last entry, whatever its type.
  for (const { operation_type: type, operation_remark } of history) {
    if (is(type, Operation.deleted)) reason = operation_remark
    if (is(type, Operation.deletedBySystem)) reason = '系统自动删除 '
  }
  return { bySystem, deleter: bySystem ? undefined : last?.operator?.username, reason }
}

const isInside = ({ status }: SiteOrder) => is(status, 1)

function summaryOf(order: SiteOrder, isDeleted: boolean): Summary {
  const { bySystem, deleter, reason } = deletionOf(order)
  const shift = workTypeTxt(order.work_type)
  // Without a guard and a shift this reads "-"; the brackets appear only around a shift text that
  // is not empty.
  const guard = `${order.manage_out_name || '-'}${shift && `(${shift})`}`
  // A live order gets the mark for having left only in status 4. In other states the line is
  // false, which stands for no line.
  const outcome: Line = isDeleted ? ['删除原因', reason] : is(order.status, 4) && hasLeft
  return {
    plate: order.car_plate_number,
    left: [
      ['车队', order.car_company],
      ['出场管理员', isInside(order) ? '' : guard],
      isDeleted && ['删除人', deleter],
      isInside(order) ? stillInside : outcome,
    ],
    right: [
      ['进场', timeOf(order.create_time)],
      ['出场', isInside(order) || bySystem ? '' : timeOf(order.finish_time)],
      ['日期', dateOf(order.finish_time)],
    ],
  }
}

/** `showsDeleted`: the list holds those that are gone already. */
export const orderDeletion = (
  showsDeleted: boolean,
  askBoss: ReturnType<typeof useAdminStore>['AC_applyUpdateOrder'],
): Deletion<SiteOrder> => ({
  summary: (order) => summaryOf(order, showsDeleted),
  state(order) {
    if (showsDeleted) return 'deleted'
    return isInReview(order) ? 'inReview' : 'deletable'
  },
  // An order that lacks the settlement flags is treated as settled.
  refusal: ({ finance_done, finance_muckpalce_done }) =>
    is(finance_done, 0) && is(finance_muckpalce_done, 0) ? undefined : '已结算工单不可删除',
  // An order still inside has no exit to name, so it is identified by its entry time instead.
  question: (order) => [
    ...(isInside(order)
      ? naming('进', order.create_time, order.car_plate_number)
      : naming('出', order.finish_time, order.car_plate_number)),
    `的工单吗？${needsApproval() ? '确定后，工单将提交审核。' : ''}`,
  ],
  async remove(order, remark) {
    const admin = useAdminStore()
    const { userId, roleId } = asker()
    const { id: orderId } = order
    // The returned text is the success message. A failed request rejects before it is reached, so
    // the caller gets the failure instead.
    if (!needsApproval()) return admin.AC_deleteOrder({ orderId, userId, remark }).then(() => '删除成功')
    await askBoss({ orderId, userId, roleId, orderType: 1, remark, status: '-1' })
    return '删除申请成功'
  },
})
