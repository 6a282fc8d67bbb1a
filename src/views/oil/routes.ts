/*
 * Maps the addresses of the fuel station pages to route names, titles and lazily loaded
 * components. Views are given as functions with a dynamic import, so a page's code is fetched when
 * its route is first opened. Several names share one component, which has to tell its variants
 * apart by the route. Other modules refer to these entries by text: `startOrder` returns
 * `/oilAdmin/fuelScanOut`, and `stationViews` holds both paths and route names, so a rename has to
 * be made there too.
 */
import { page } from '@/utils/route'

/**
 * Serves four routes, for boss and attendant under each of the two order models. Their names are
 * the keys of `stationViews`, which supplies what differs.
 */
const stationView = () => import('./station/StationViewPage.vue')
/**
 * One page for both order models: `oilStock` and `oldOilStock` differ in name and path, not in
 * component.
 */
const stockPage = () => import('./stock/OilStockPage.vue')

export default [
  page('/oilBoss/home', 'oilBossHome', '油站老板首页', () => import('./homes/OilBossHomePage.vue')),
  page('/oilBoss/oilStock', 'oilStock', '库存管理', stockPage),
  page('/oilBoss/oldOilStock', 'oldOilStock', '库存管理', stockPage),
  page('/oilBoss/createOil', 'createOil', '油站信息详情', () => import('./settings/CreateOilPage.vue')),
  page('/oilBoss/oilBossProjectView', 'oilBossProjectView', '油站项目', stationView),
  page('/oilBoss/oilBossOldProjectView', 'oilBossOldProjectView', '油站项目', stationView),
  page(
    '/oilBoss/abnormalOrder',
    'abnormalOrder',
    '修改油站工单',
    () => import('./station/AbnormalOrderPage.vue'),
  ),
  page(
    '/oilBoss/oilWorkConfig',
    'oilWorkConfig',
    '工作配置',
    () => import('./settings/OilWorkConfigPage.vue'),
  ),

  page('/oilAdmin/home', 'oilAdminHome', '油站管理员首页', () => import('./homes/OilAdminHomePage.vue')),
  page('/oilAdmin/OilConfig', 'OilConfig', '油站配置', () => import('./settings/OilConfigPage.vue')),
  page('/oilAdmin/oldOilConfig', 'OldOilConfig', '油站配置', () => import('./settings/OilConfigPage.vue')),
  page(
    '/oilAdmin/OilJoinProject',
    'OilJoinProject',
    '加入油站项目',
    () => import('./settings/OilJoinProjectPage.vue'),
  ),
  page('/oilAdmin/oilAdminProjectView', 'oilAdminProjectView', '油站项目', stationView),
  page('/oilAdmin/oilAdminOldProjectView', 'oilAdminOldProjectView', '油站项目', stationView),
  page('/oilAdmin/fuelScanOut', 'fuelScanOut', '录入油站工单', () => import('./entry/FuelScanOutPage.vue')),
  page('/oilAdmin/modifyOrder', 'modifyOrder', '修改油站工单', () => import('./modify/ModifyOrderPage.vue')),
  page('/oilAdmin/signature', 'signature', '司机签名', () => import('./entry/SignaturePage.vue')),

  page(
    '/osmanager/QRcodeOrderDetais',
    'QRcodeOrderDetais',
    '油站工单扫描详情',
    () => import('./details/QRcodeOrderDetaisPage.vue'),
  ),

  page(
    '/priceAdjustment/index',
    'priceAdjustment',
    '油品调价',
    () => import('./settings/PriceAdjustmentPage.vue'),
  ),

  page('/common/oilDetails', 'oilDetails', '工单详情', () => import('./details/OilDetailsPage.vue')),
  page('/common/newOilDetail', 'newOilDetail', '订单详情', () => import('./cardOrder/NewOilDetailPage.vue')),
  page(
    '/common/oilOrderModify',
    'oilOrderModify',
    '油站工单扫描详情',
    () => import('./modify/OilOrderModifyPage.vue'),
  ),
]
