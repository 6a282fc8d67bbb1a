/*
 * Lists the routes of the fleet boss's pages, each made by `page` from a path, a name, a Chinese
 * title and a loader. The loader is a function around a dynamic import, so a page's component is
 * not imported when this list is read.
 */
import { page } from '@/utils/route'

/**
 * The home menu opens several of these pages by their literal path, such as `/carBoss/carmanage`
 * and `/carBoss/vehicledetails`, so a path changed here must be changed in `menuOf` too. Odd
 * spellings and capitals belong to the paths and names and must be kept. The last two entries lie
 * outside `/carBoss`.
 */
export default [
  page('/carBoss/home', 'carBossHome', '泥头车老板首页', () => import('./home/CarBossHomePage.vue')),
  page(
    '/carBoss/workManagement',
    'workManagement',
    '工作管理',
    () => import('./work/WorkManagementPage.vue'),
  ),
  page(
    '/carBoss/recordExamination',
    'recordExamination',
    '考勤记录',
    () => import('./attendance/RecordExaminationPage.vue'),
  ),
  page(
    '/carBoss/carBorrWorkDetails',
    'carBorrWorkDetails',
    '考勤管理',
    () => import('./attendance/CarBorrWorkDetailsPage.vue'),
  ),
  page(
    '/carBoss/carBorrdriverWorkInfo',
    'carBorrdriverWorkInfo',
    '打卡详情',
    () => import('./attendance/CarBorrdriverWorkInfoPage.vue'),
  ),
  page(
    '/carBoss/carBossProjectView',
    'carBossProjectView',
    '工地项目',
    () => import('./project/CarBossProjectViewPage.vue'),
  ),
  page('/carBoss/carmanage', 'carmanage', '车组管理', () => import('./cars/CarmanagePage.vue')),
  page(
    '/carBoss/companydetails',
    'companydetails',
    '公司详情',
    () => import('./cars/CompanydetailsPage.vue'),
  ),
  page(
    '/carBoss/CarBossstatistics',
    'CarBossstatistics',
    '报表统计',
    () => import('./statistics/CarBossstatisticsPage.vue'),
  ),
  page(
    '/carBoss/statisticalWater',
    'statisticalWater',
    '统计流水',
    () => import('./statistics/StatisticalWaterPage.vue'),
  ),
  page(
    '/carBoss/vehicledetails',
    'vehicledetails',
    '车辆数据详情',
    () => import('./vehicles/VehicledetailsPage.vue'),
  ),
  page(
    '/carBoss/searchInfo',
    'searchInfo',
    '车辆数据详情--搜索结果',
    () => import('./vehicles/SearchInfoPage.vue'),
  ),

  page(
    '/muckManage/index',
    'muckManage',
    '泥头车老板流水补录设置',
    () => import('./work/MuckManagePage.vue'),
  ),

  page('/repairApply/index', 'repairApply', '泥头车司机补录申请', () => import('./work/RepairApplyPage.vue')),
]
