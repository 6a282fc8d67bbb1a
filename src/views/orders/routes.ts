/*
 * Declares the routes of the order pages, from lists and details to statistics, entry records and
 * export. Each entry gives a path, a name, a Chinese title and a function that imports the
 * component, so a page's code is loaded when that function is called. Other code navigates by
 * these paths, for example to the entry details and the export records, so a changed path must be
 * changed there too.
 */
import { page } from '@/utils/route'

/**
 * The first two routes share one component and differ in path and name. Names must stay unique,
 * since Vue Router lets a later route replace an earlier one of the same name.
 */
export default [
  page('/common/orderList', 'orderList', '工单详情', () => import('./list/OrderListPage.vue')),
  page('/common/driverOrderList', 'DriverOrderList', '工单详情', () => import('./list/OrderListPage.vue')),
  page(
    '/common/PlaceOrderList',
    'PlaceOrderList',
    '工单详情',
    () => import('./details/PlaceOrderListPage.vue'),
  ),
  page('/common/statistics', 'statistics', '工地统计', () => import('./report/StatisticsPage.vue')),
  page('/common/mapThinUnfold', 'mapThinUnfold', '地图', () => import('./siteMap/MapThinUnfoldPage.vue')),
  page('/common/statSearch', 'statSearch', '统计搜索', () => import('./report/StatSearchPage.vue')),
  page(
    '/common/statOrderList',
    'statOrderList',
    '工单统计流水',
    () => import('./stream/StatOrderListPage.vue'),
  ),
  page('/common/scanInList', 'scanInList', '进场记录', () => import('./entries/ScanInListPage.vue')),
  page(
    '/common/orderInManage',
    'orderInManage',
    '进场单管理',
    () => import('./entries/OrderInManagePage.vue'),
  ),
  page('/common/scanInDetail', 'scanInDetail', '工单详情', () => import('./entries/ScanInDetailPage.vue')),
  page('/common/orderDetails', 'orderDetails', '工单详情', () => import('./details/OrderDetailsPage.vue')),
  page('/common/chatShare', 'chatShare', '聊天分享', () => import('./ChatSharePage.vue')),
  page(
    '/common/scanQrcodeDetails',
    'scanQrcodeDetails',
    '扫码详情',
    () => import('@/components/orders/scanned/ScanQrcodeDetails.vue'),
  ),
  page('/common/exportData', 'exportData', '工地数据导出', () => import('./export/ExportDataPage.vue')),
  page('/common/exportRecord', 'exportRecord', '导出记录', () => import('./export/ExportRecordPage.vue')),
  page(
    '/common/statisticsCustom',
    'statisticsCustom',
    '自定义统计',
    () => import('./statistics/StatisticsCustomPage.vue'),
  ),
]
