import { page } from '@/utils/route'

export default [
  page('/placeBoss/home', 'placeBossHome', '渣土场老板首页'),
  page('/placeBoss/placeBossProjectView', 'placeBossProjectView', '渣土场项目'),
  page('/placeBoss/useRecord', 'useRecord', '使用记录'),
  page('/placeBoss/printRecord', 'printRecord', '打印记录'),
  page('/placeBoss/generateTicket', 'generateTicket', '生成土票'),
  page('/placeBoss/recyclebin', 'placeRecyclebin', '回收站'),
  page('/placeBoss/bossPlaceConfig', 'bossPlaceConfig', '工作配置'),
  page('/placeBoss/uploadMuck', 'uploadMuck', '卸土区域管理'),

  page('/placeAdmin/home', 'placeAdminHome', '渣土场管理员首页'),
  page('/placeAdmin/placeAdminProjectView', 'placeAdminProjectView', '渣土场项目'),
  page('/placeAdmin/ticketInfo', 'ticketInfo', '输入土票信息'),
  page('/placeAdmin/placeConfig', 'placeConfig', '项目配置'),
  page('/placeAdmin/ticketCheck', 'ticketCheck', '土票扫描确认'),
  page('/placeAdmin/orderSn', 'orderSn', '输入工单编号'),
  page('/placeAdmin/carDetail', 'carDetail', '车牌流水详情'),
  page('/placeAdmin/plateCheck', 'plateCheck', '入场放行'),

  page('/place/createProject', 'createProject', '渣土场详细信息'),
  page('/place/ticketManage', 'ticketManage', '土票管理'),

  page('/common/ticketDetail', 'ticketDetail', '土票流水详情'),
  page('/common/xpDetail', 'xpDetail', '小票流水详情'),
]
