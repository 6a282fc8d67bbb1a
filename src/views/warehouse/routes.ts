import { page } from '@/utils/route'

export default [
  page('/warehouseAdmin/home', 'warehouseAdmin', '料场管理员首页'),
  page('/warehouseAdmin/warehouseConfig', 'warehouseConfig', '料场配置'),
  page('/warehouseAdmin/inOutBaseConfig', 'inOutBaseConfig', '出入料基本配置'),
  page('/warehouseAdmin/orderDelete', 'orderDelete', '工单删除'),
  page('/warehouseAdmin/orderModify', 'warehouseAdminOrderModify', '修改工单'),
  page('/warehouseAdmin/modifyInfo', 'modifyInfo', '出入料修改'),
  page('/warehouseAdmin/warehouseScan', 'warehouseScan1', '料场放行'),

  page('/warehouseBoss/home', 'warehouseBoss', '料场老板首页'),
  page('/warehouseBoss/stockBossList', 'stockBossList', '库存管理'),
  page('/warehouseBoss/recyclebin', 'warehouseBossRecyclebin', '回收站'),
  page('/warehouseBoss/BosswarehouseDetailsInfo', 'BosswarehouseDetailsInfo', '项目统计详情'),
  page('/warehouseBoss/warehouseBossprojectView', 'warehouseBossprojectView', '料场项目'),
  page('/warehouseBoss/wareOrderInfo', 'wareOrderInfo', '出入库详情'),

  page('/stockBossList/stockBoss', 'stockBoss', '库存管理'),
  page('/stockBossList/addStock', 'addStock', '添加材料'),

  page('/scanInOut/warehouseScanIn', 'warehouseScanIn', '入料登记'),
  page('/scanInOut/warehouseScanInReplenish', 'warehouseScanInReplenish', '入料重量补充'),
  page('/scanInOut/warehouseScanOut', 'warehouseScanOut', '出料登记'),
  page('/scanInOut/warehouseScanOutReplenish', 'warehouseScanOutReplenish', '出料重量补充'),

  page('/offlineOrder/offlineOrder', 'offlineOrder', '待上传离线单'),

  page('/common/wareOrderDetail', 'wareOrderDetail', '工单详情'),
  page('/common/warehouseOrderStatistics', 'warehouseOrderStatistics', '工单数据统计流水'),
  page('/common/warehouseinformation', 'warehouseinformation', '料场详细信息'),
]
