/*
 * Lists the site boss's pages as routes, each built by page from a path, a route name, a title and
 * a loader. The loaders wrap dynamic imports, so the code of a page is fetched only when its
 * loader runs.
 */
import { page } from '@/utils/route'

/**
 * Paths are also written out where they are linked: permissions.ts sends its links to
 * /siteBoss/configPage, so a change here has to be made there too. Route names must stay unique,
 * because vue-router drops the earlier route of the same name.
 */
export default [
  page('/siteBoss/home', 'siteBossHome', '工地老板首页', () => import('./home/SiteBossHomePage.vue')),
  page(
    '/siteBoss/statistics',
    'siteBossStatistics',
    '统计报表',
    () => import('./statistics/SiteBossStatisticsPage.vue'),
  ),
  page(
    '/siteBoss/projectStatInfo',
    'projectStatInfo',
    '项目统计详情',
    () => import('./statistics/ProjectStatInfoPage.vue'),
  ),
  page(
    '/siteBoss/projectDetail',
    'projectDetail',
    '项目统计',
    () => import('./statistics/ProjectDetailPage.vue'),
  ),
  page(
    '/siteBoss/projectView',
    'siteBossProjectView',
    '工地项目',
    () => import('./project/SiteBossProjectViewPage.vue'),
  ),
  page(
    '/siteBoss/accountsOrder',
    'accountsOrder',
    '结算列表',
    () => import('./settlement/AccountsOrderPage.vue'),
  ),
  page('/siteBoss/aiAnalyse', 'aiAnalyse', 'AI检测分析', () => import('./ai/AiAnalysePage.vue')),
  page(
    '/siteBoss/aiAnalyseResult',
    'aiAnalyseResult',
    'AI检测分析',
    () => import('./ai/AiAnalyseResultPage.vue'),
  ),
  page(
    '/siteBoss/emplace',
    'siteBossEmplace',
    '管理员权限分配',
    () => import('./permissions/SiteBossEmplacePage.vue'),
  ),
  page(
    '/siteBoss/configPage',
    'siteBossConfigPage',
    '选择配置',
    () => import('./permissions/ConfigPage.vue'),
  ),
]
