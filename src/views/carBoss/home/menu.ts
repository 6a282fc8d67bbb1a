import { is, type Id } from '@/utils/loose'

/** The pages that a fleet boss opens from his home. Without photo clock-in there is no attendance. */
export function menuOf(withPhoto: Id, canHire: boolean) {
  return [
    ...(canHire ? [{ text: '用车订单', icon: 'orders-o', to: '/carBoss/carHailingView' }] : []),
    { text: '车组管理', icon: 'logistics', to: '/carBoss/carmanage?type=true' },
    { text: '人员管理', icon: 'friends-o', to: '/common/staffmanage' },
    { text: '工作配置', icon: 'setting-o', to: '/carBoss/workManagement' },
    ...(is(withPhoto, 1) ? [{ text: '考勤记录', icon: 'calendar-o', to: '/carBoss/recordExamination' }] : []),
    { text: '数据概览', icon: 'bar-chart-o', to: '/carBoss/vehicledetails' },
  ]
}
