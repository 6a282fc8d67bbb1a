/*
 * Lists the pages for dumping sites, those of the boss, those of the administrator and those under
 * shared paths, for the app's router. Each entry gives a path, a name, a Chinese title and a
 * loader. The loader is a function around a dynamic import, so a page's code is fetched when the
 * loader is called and not along with this table.
 */
import { page } from '@/utils/route'

/**
 * The name can't be derived from the path: "/placeBoss/recyclebin" is named "placeRecyclebin", and
 * the two home pages carry their role in the name to stay distinct. Titles don't identify a page
 * either, as "渣土场项目" stands for both the boss's and the administrator's project view. Folders
 * follow the task rather than the path's prefix.
 */
export default [
  page('/placeBoss/home', 'placeBossHome', '渣土场老板首页', () => import('./homes/PlaceBossHomePage.vue')),
  page(
    '/placeBoss/placeBossProjectView',
    'placeBossProjectView',
    '渣土场项目',
    () => import('./panel/PlaceBossProjectViewPage.vue'),
  ),
  page('/placeBoss/useRecord', 'useRecord', '使用记录', () => import('./tickets/UseRecordPage.vue')),
  page('/placeBoss/printRecord', 'printRecord', '打印记录', () => import('./tickets/PrintRecordPage.vue')),
  page(
    '/placeBoss/generateTicket',
    'generateTicket',
    '生成土票',
    () => import('./tickets/GenerateTicketPage.vue'),
  ),
  page('/placeBoss/recyclebin', 'placeRecyclebin', '回收站', () => import('./homes/PlaceRecyclebinPage.vue')),
  page(
    '/placeBoss/bossPlaceConfig',
    'bossPlaceConfig',
    '工作配置',
    () => import('./settings/BossPlaceConfigPage.vue'),
  ),
  page('/placeBoss/uploadMuck', 'uploadMuck', '卸土区域管理', () => import('./settings/UploadMuckPage.vue')),

  page(
    '/placeAdmin/home',
    'placeAdminHome',
    '渣土场管理员首页',
    () => import('./homes/PlaceAdminHomePage.vue'),
  ),
  page(
    '/placeAdmin/placeAdminProjectView',
    'placeAdminProjectView',
    '渣土场项目',
    () => import('./gate/PlaceAdminProjectViewPage.vue'),
  ),
  page('/placeAdmin/ticketInfo', 'ticketInfo', '输入土票信息', () => import('./gate/TicketInfoPage.vue')),
  page('/placeAdmin/placeConfig', 'placeConfig', '项目配置', () => import('./gate/PlaceConfigPage.vue')),
  page('/placeAdmin/ticketCheck', 'ticketCheck', '土票扫描确认', () => import('./check/TicketCheckPage.vue')),
  page('/placeAdmin/orderSn', 'orderSn', '输入工单编号', () => import('./gate/OrderSnPage.vue')),
  page('/placeAdmin/carDetail', 'carDetail', '车牌流水详情', () => import('./details/CarDetailPage.vue')),
  page('/placeAdmin/plateCheck', 'plateCheck', '入场放行', () => import('./check/PlateCheckPage.vue')),

  page(
    '/place/createProject',
    'createProject',
    '渣土场详细信息',
    () => import('./settings/CreateProjectPage.vue'),
  ),
  page('/place/ticketManage', 'ticketManage', '土票管理', () => import('./tickets/TicketManagePage.vue')),

  page(
    '/common/ticketDetail',
    'ticketDetail',
    '土票流水详情',
    () => import('./details/TicketDetailPage.vue'),
  ),
  page('/common/xpDetail', 'xpDetail', '小票流水详情', () => import('./details/XpDetailPage.vue')),
]
