/*
 * Builds the table of order correction pages from paths, names and titles; the components are
 * imported dynamically, so their code isn't fetched with this table.
 */
import { page } from '@/utils/route'

/**
 * Used for two paths, so a change to this component reaches both.
 */
const modifyPage = () => import('./OrderModifyPage.vue')

export default [
  page('/siteAdmin/orderModify', 'orderModify', '修改工单', modifyPage),
  page(
    '/siteAdmin/orderModifylist',
    'orderModifylist',
    '工单修改',
    () => import('./OrderModifylistPage.vue'),
  ),
  page('/siteAdmin/releaseMode', 'releaseMode', '放行模式', () => import('./ReleaseModePage.vue')),

  page('/siteCarDriver/orderModify', 'siteCarDriverOrderModify', '修改工单', modifyPage),

  page('/siteBoss/recyclebin', 'recyclebin', '回收站', () => import('./RecyclebinPage.vue')),
  page(
    '/siteBoss/yesterdayReport',
    'yesterdayReport',
    '昨日报表',
    () => import('./yesterday/YesterdayReportPage.vue'),
  ),
]
