/*
 * Lists the pages of the gate as route records, each with its path, name, Chinese title and a
 * loader that imports the page only when it is called. The administrator's and the driver's paths
 * share the scan and exit pages.
 */
import { page } from '@/utils/route'

/**
 * The two signature paths load one component under different names, so a change to it shows at
 * both.
 */
export default [
  page('/siteAdmin/home', 'siteAdminHome', '工地管理员首页', () => import('./SiteAdminHomePage.vue')),
  page('/siteAdmin/scan', 'scan', '签卡放行', () => import('./scan/ScanPage.vue')),
  page('/siteAdmin/scanFullMap', 'scanFullMap', '签卡放行地图', () => import('./scan/ScanFullMapPage.vue')),
  page('/siteAdmin/scanIn', 'scanIn', '进场放行', () => import('./release/ScanInPage.vue')),
  page('/siteAdmin/scanOut', 'scanOut', '出场放行', () => import('./release/ScanOutPage.vue')),
  page(
    '/siteAdmin/diggerLoadingList',
    'diggerLoadingList',
    '挖机回收站',
    () => import('./release/DiggerLoadingListPage.vue'),
  ),

  page('/siteCarDriver/scan', 'SiteCarDriverScan', '签卡放行', () => import('./scan/ScanPage.vue')),
  page(
    '/siteCarDriver/scanOut',
    'SiteCarDriverScanOut',
    '出场放行',
    () => import('./release/ScanOutPage.vue'),
  ),

  page(
    '/scanOut/signature',
    'ScanOutSignature',
    '负责人签名',
    () => import('./release/ScanOutSignaturePage.vue'),
  ),
  page(
    '/scanOut/ScanOutSignatureNew',
    'ScanOutSignatureNew',
    '负责人签名',
    () => import('./release/ScanOutSignaturePage.vue'),
  ),
]
