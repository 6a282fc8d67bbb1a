/*
 * Lists the pages for hired trucks, each loaded only when its route is opened. Both roles share
 * one list page under separate paths and names.
 */
import { page } from '@/utils/route'

/**
 * The second argument is the route's name, by which other code navigates: `useOrderActions` pushes
 * 'carHailingPlateChange'. Renaming a route means changing such calls too.
 */
export default [
  page(
    '/siteBoss/carHailingView',
    'siteBossCarHailingView',
    '用车订单',
    () => import('./lists/CarHailingViewPage.vue'),
  ),

  page(
    '/carBoss/carHailingView',
    'carBossCarHailingView',
    '用车订单',
    () => import('./lists/CarHailingViewPage.vue'),
  ),
  page(
    '/carBoss/carHailingPlateChange',
    'carHailingPlateChange',
    '网约车数据工单统计',
    () => import('./plates/CarHailingPlateChangePage.vue'),
  ),

  page(
    '/carHailing/createCarOrder',
    'createCarOrder',
    '发布用车订单',
    () => import('./order/CreateCarOrderPage.vue'),
  ),
  page(
    '/carHailing/carHailingInside',
    'carHailingInside',
    '已接单人员',
    () => import('./bosses/CarHailingInsidePage.vue'),
  ),
  page(
    '/carHailing/carHailingWhite',
    'carHailingWhite',
    '白名单',
    () => import('./bosses/CarHailingWhitePage.vue'),
  ),

  page(
    '/common/carHailingStatistics',
    'carHailingStatistics',
    '数据统计',
    () => import('./statistics/CarHailingStatisticsPage.vue'),
  ),
  page(
    '/common/carHailingOrderCount',
    'carHailingOrderCount',
    '网约车数据工单统计',
    () => import('./statistics/CarHailingOrderCountPage.vue'),
  ),
]
