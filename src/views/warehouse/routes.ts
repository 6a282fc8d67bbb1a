/*
 * Lists the routes of the yard pages, each built by page from a path, a name, a title and a
 * loader. The loaders wrap import() in a function, so the code of a page is requested when its
 * loader runs and not when this list is read. The first part of a path groups the pages: those of
 * the yard's administrator, those of its boss, the stock pages, the weighings, the orders waiting
 * for upload, and the common ones.
 */
import { page } from '@/utils/route'

/**
 * The four /scanInOut entries load the same WeighingPage and differ in path, name and title alone.
 * Names don't follow from paths: /warehouseAdmin/warehouseScan is warehouseScan1, and
 * /warehouseAdmin/orderModify is warehouseAdminOrderModify. Titles can repeat, as 库存管理 does for
 * stockBossList and stockBoss. The path /common/wareOrderDetail is also written out as DETAIL_PAGE
 * in yardOrder.ts, so the two have to change together.
 */
export default [
  page(
    '/warehouseAdmin/home',
    'warehouseAdmin',
    '料场管理员首页',
    () => import('./homes/WarehouseAdminHomePage.vue'),
  ),
  page(
    '/warehouseAdmin/warehouseConfig',
    'warehouseConfig',
    '料场配置',
    () => import('./config/WarehouseConfigPage.vue'),
  ),
  page(
    '/warehouseAdmin/inOutBaseConfig',
    'inOutBaseConfig',
    '出入料基本配置',
    () => import('./config/InOutBaseConfigPage.vue'),
  ),
  page(
    '/warehouseAdmin/orderDelete',
    'orderDelete',
    '工单删除',
    () => import('./orderLists/OrderDeletePage.vue'),
  ),
  page(
    '/warehouseAdmin/orderModify',
    'warehouseAdminOrderModify',
    '修改工单',
    () => import('./orderLists/WarehouseAdminOrderModifyPage.vue'),
  ),
  page(
    '/warehouseAdmin/modifyInfo',
    'modifyInfo',
    '出入料修改',
    () => import('./modification/ModifyInfoPage.vue'),
  ),
  page(
    '/warehouseAdmin/warehouseScan',
    'warehouseScan1',
    '料场放行',
    () => import('./station/WarehouseScanPage.vue'),
  ),

  page(
    '/warehouseBoss/home',
    'warehouseBoss',
    '料场老板首页',
    () => import('./homes/WarehouseBossHomePage.vue'),
  ),
  page(
    '/warehouseBoss/stockBossList',
    'stockBossList',
    '库存管理',
    () => import('./stock/StockBossListPage.vue'),
  ),
  page(
    '/warehouseBoss/recyclebin',
    'warehouseBossRecyclebin',
    '回收站',
    () => import('./boss/WarehouseBossRecyclebinPage.vue'),
  ),
  page(
    '/warehouseBoss/BosswarehouseDetailsInfo',
    'BosswarehouseDetailsInfo',
    '项目统计详情',
    () => import('./reports/BosswarehouseDetailsInfoPage.vue'),
  ),
  page(
    '/warehouseBoss/warehouseBossprojectView',
    'warehouseBossprojectView',
    '料场项目',
    () => import('./boss/WarehouseBossprojectViewPage.vue'),
  ),
  page(
    '/warehouseBoss/wareOrderInfo',
    'wareOrderInfo',
    '出入库详情',
    () => import('./stock/WareOrderInfoPage.vue'),
  ),

  page('/stockBossList/stockBoss', 'stockBoss', '库存管理', () => import('./stock/StockBossPage.vue')),
  page('/stockBossList/addStock', 'addStock', '添加材料', () => import('./stock/AddStockPage.vue')),

  page(
    '/scanInOut/warehouseScanIn',
    'warehouseScanIn',
    '入料登记',
    () => import('./weighing/WeighingPage.vue'),
  ),
  page(
    '/scanInOut/warehouseScanInReplenish',
    'warehouseScanInReplenish',
    '入料重量补充',
    () => import('./weighing/WeighingPage.vue'),
  ),
  page(
    '/scanInOut/warehouseScanOut',
    'warehouseScanOut',
    '出料登记',
    () => import('./weighing/WeighingPage.vue'),
  ),
  page(
    '/scanInOut/warehouseScanOutReplenish',
    'warehouseScanOutReplenish',
    '出料重量补充',
    () => import('./weighing/WeighingPage.vue'),
  ),

  page(
    '/offlineOrder/offlineOrder',
    'offlineOrder',
    '待上传离线单',
    () => import('./orders/OfflineOrderPage.vue'),
  ),

  page(
    '/common/wareOrderDetail',
    'wareOrderDetail',
    '工单详情',
    () => import('./orders/WareOrderDetailPage.vue'),
  ),
  page(
    '/common/warehouseOrderStatistics',
    'warehouseOrderStatistics',
    '工单数据统计流水',
    () => import('./orderLists/WarehouseOrderStatisticsPage.vue'),
  ),
  page(
    '/common/warehouseinformation',
    'warehouseinformation',
    '料场详细信息',
    () => import('./homes/WarehouseInformationPage.vue'),
  ),
]
