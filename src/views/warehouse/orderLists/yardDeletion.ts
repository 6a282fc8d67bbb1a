/*
 * Adapts yard orders to the shared deletion list: its tabs, the texts of a row, whether the row
 * can be deleted, and the request that deletes it. The row's tab drives all of this. Its direction
 * selects wording, weighings and store action, and its status filter tells whether the row counts
 * as deleted.
 */
import { isInReview, naming, needsApproval, timeOf, type Deletion } from '@/components/deletion/deletion'
import { Operation } from '@/components/orders/history/history'
import { useWareAdminStore } from '@/store/wareAdmin'
import { is, listOf } from '@/utils/loose'
import { workTypeTxt } from '@/utils/shift'
import { directionNames } from '@/utils/yard'
import { lastWeighed, weighingsOf } from '../orders/yardOrder'
import { directionTabs, type OrderTab } from './orderFilter'
import type { ListedOrder } from './useOrderList'

export const deletionTabs: OrderTab[] = [
  ...directionTabs,
  { name: 'feedingD', title: '入料删除', direction: 'in', only: { status: '-1' } },
  { name: 'dischargeD', title: '出料删除', direction: 'out', only: { status: '-1' } },
]

const actions = { in: 'AC_Ware_deleteInOrder', out: 'AC_Ware_deleteOutOrder' } as const

/**
 * Looks at the tab's filter and not at order.status, so `is` has to match the text '-1' with the
 * number -1.
 */
const isDeleted = ({ tab }: ListedOrder) => is(tab.only?.status, -1)

function deleterOf({ operate_related }: ListedOrder) {
  // The last entry decides. If it is a deletion by the system, no name is given, even when that
  // entry carries an operator.
  const last = listOf(operate_related).pop()
  return is(last?.operation_type, Operation.deletedBySystem) ? undefined : last?.operator?.username
}

export const yardDeletion: Deletion<ListedOrder> = {
  summary(order) {
    const { direction } = order.tab
    const [{ manager }] = weighingsOf(order, direction)
    const shift = workTypeTxt(order.work_type)
    return {
      plate: order.car_plate_number ?? '',
      left: [
        ['放行管理员', shift ? `${manager}(${shift})` : manager],
        isDeleted(order) && ['删除人', deleterOf(order)],
      ],
      right: [
        [`${directionNames[direction]}进场`, timeOf(order.create_time)],
        ['车辆出场', timeOf(lastWeighed(order, direction))],
      ],
      below: [isDeleted(order) && !is(order.status, 1) && ['删除原因', order.update_remark ?? '']],
    }
  },
  // Deletion is tested first, so a row of a deleted tab stays 'deleted' whatever its review says.
  state(order) {
    if (isDeleted(order)) return 'deleted'
    return isInReview(order) ? 'inReview' : 'deletable'
  },
  question: ({ create_time, car_plate_number }) => [
    ...naming('进', create_time, car_plate_number ?? ''),
    `的工单么？${needsApproval() ? '确定后，工单将进行提交审核。' : ''}`,
  ],
  // An id alone doesn't tell an in order from an out order, so the tab's direction picks the
  // action. The success text is returned after the request has resolved.
  async remove({ id, tab }, remark) {
    await useWareAdminStore()[actions[tab.direction]]({ id, remark })
    return '删除成功'
  },
  dialog: { maxlength: 200, placeholder: '请填写删除原因（不超过200字），必填', operator: '操作人' },
}
