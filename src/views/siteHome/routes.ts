/*
 * Lists the driver's two pages, whose components are imported by functions and so load on demand.
 */
import { page } from '@/utils/route'

export default [
  page(
    '/siteCarDriver/projectDetail',
    'SiteCarDriverProjectDetail',
    '我的统计',
    () => import('./SiteCarDriverProjectDetailPage.vue'),
  ),

  page(
    '/SiteCarDriver/home',
    'SiteCarDriverHome',
    '泥头车司机工地首页',
    () => import('./SiteCarDriverHomePage.vue'),
  ),
]
