import { page } from '@/utils/route'

export default [
  page('/common/orderList', 'orderList', '工单详情'),
  page('/common/driverOrderList', 'DriverOrderList', '工单详情'),
  page('/common/PlaceOrderList', 'PlaceOrderList', '工单详情'),
  page('/common/statistics', 'statistics', '工地统计'),
  page('/common/mapThinUnfold', 'mapThinUnfold', '地图'),
  page('/common/statSearch', 'statSearch', '统计搜索'),
  page('/common/statOrderList', 'statOrderList', '工单统计流水'),
  page('/common/scanInList', 'scanInList', '进场记录'),
  page('/common/orderInManage', 'orderInManage', '进场单管理'),
  page('/common/scanInDetail', 'scanInDetail', '工单详情'),
  page('/common/orderDetails', 'orderDetails', '工单详情'),
  page('/common/chatShare', 'chatShare', '聊天分享'),
  page('/common/scanQrcodeDetails', 'scanQrcodeDetails', '扫码详情'),
  page('/common/exportData', 'exportData', '工地数据导出'),
  page('/common/exportRecord', 'exportRecord', '导出记录'),
  page('/common/statisticsCustom', 'statisticsCustom', '自定义统计'),
]
