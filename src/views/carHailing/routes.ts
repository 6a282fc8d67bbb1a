import { page } from '@/utils/route'

export default [
  page('/siteBoss/carHailingView', 'siteBossCarHailingView', '用车订单'),

  page('/carBoss/carHailingView', 'carBossCarHailingView', '用车订单'),
  page('/carBoss/carHailingPlateChange', 'carHailingPlateChange', '网约车数据工单统计'),

  page('/carHailing/createCarOrder', 'createCarOrder', '发布用车订单'),
  page('/carHailing/carHailingInside', 'carHailingInside', '已接单人员'),
  page('/carHailing/carHailingWhite', 'carHailingWhite', '白名单'),

  page('/common/carHailingStatistics', 'carHailingStatistics', '数据统计'),
  page('/common/carHailingOrderCount', 'carHailingOrderCount', '网约车数据工单统计'),
]
