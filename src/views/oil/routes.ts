import { page } from '@/utils/route'

export default [
  page('/oilBoss/home', 'oilBossHome', '油站老板首页'),
  page('/oilBoss/oilStock', 'oilStock', '库存管理'),
  page('/oilBoss/oldOilStock', 'oldOilStock', '库存管理'),
  page('/oilBoss/createOil', 'createOil', '油站信息详情'),
  page('/oilBoss/oilBossProjectView', 'oilBossProjectView', '油站项目'),
  page('/oilBoss/oilBossOldProjectView', 'oilBossOldProjectView', '油站项目'),
  page('/oilBoss/abnormalOrder', 'abnormalOrder', '修改油站工单'),
  page('/oilBoss/oilWorkConfig', 'oilWorkConfig', '工作配置'),

  page('/oilAdmin/home', 'oilAdminHome', '油站管理员首页'),
  page('/oilAdmin/OilConfig', 'OilConfig', '油站配置'),
  page('/oilAdmin/oldOilConfig', 'OldOilConfig', '油站配置'),
  page('/oilAdmin/OilJoinProject', 'OilJoinProject', '加入油站项目'),
  page('/oilAdmin/oilAdminProjectView', 'oilAdminProjectView', '油站项目'),
  page('/oilAdmin/oilAdminOldProjectView', 'oilAdminOldProjectView', '油站项目'),
  page('/oilAdmin/fuelScanOut', 'fuelScanOut', '录入油站工单'),
  page('/oilAdmin/modifyOrder', 'modifyOrder', '修改油站工单'),
  page('/oilAdmin/signature', 'signature', '司机签名'),

  page('/osmanager/QRcodeOrderDetais', 'QRcodeOrderDetais', '油站工单扫描详情'),

  page('/priceAdjustment/index', 'priceAdjustment', '油品调价'),

  page('/common/oilDetails', 'oilDetails', '工单详情'),
  page('/common/newOilDetail', 'newOilDetail', '订单详情'),
  page('/common/oilOrderModify', 'oilOrderModify', '油站工单扫描详情'),
]
