/*
 * Lists the screens of the excavator driver as flat route records. `page` gets a path, a route
 * name, a Chinese label and a function that imports the component. Because the import sits inside
 * a function, a screen's code is fetched when that function is called, not when this list is
 * loaded.
 */
import { page } from '@/utils/route'

/**
 * Names must stay unique, since vue-router identifies a named route by its name alone, and they
 * are case-sensitive: 'digMachineHome' and 'ForLoading' have to be copied exactly when navigating.
 * A label can't serve as a key, as two order screens share 装车单详情. The '/common/' prefix says
 * nothing about the folder: those components lie beside the '/digMachine/' ones.
 */
export default [
  page('/digMachine/home', 'digMachineHome', '挖机司机首页', () => import('./home/DigMachineHomePage.vue')),
  page(
    '/digMachine/digMachineProjectView',
    'digMachineProjectView',
    '挖机项目',
    () => import('./workbench/DigMachineProjectViewPage.vue'),
  ),
  page(
    '/digMachine/digMachineLoadingConfig',
    'digMachineLoadingConfig',
    '装车单配置',
    () => import('./entry/DigMachineLoadingConfigPage.vue'),
  ),
  page(
    '/digMachine/statisticalData',
    'statisticalData',
    '我的统计数据',
    () => import('./statistics/StatisticalDataPage.vue'),
  ),
  page(
    '/digMachine/flowStatistic',
    'flowStatistic',
    '挖机流水统计',
    () => import('./statistics/FlowStatisticPage.vue'),
  ),
  page(
    '/digMachine/forLoading',
    'ForLoading',
    '待装土车辆列表',
    () => import('./waitingList/ForLoadingPage.vue'),
  ),
  page(
    '/digMachine/loadedSoil',
    'LoadedSoil',
    '已装土车辆列表',
    () => import('./waitingList/LoadedSoilPage.vue'),
  ),
  page(
    '/digMachine/digMachineWork',
    'DigMachineWork',
    '上班',
    () => import('./shift/DigMachineWorkPage.vue'),
  ),
  page(
    '/digMachine/digMachineScan',
    'DigMachineScan',
    '拍装车照',
    () => import('./olderEntry/DigMachineScanPage.vue'),
  ),
  page(
    '/digMachine/loadingListManagement',
    'LoadingListManagement',
    '装车单管理',
    () => import('./loadingOrders/LoadingListManagementPage.vue'),
  ),
  page(
    '/digMachine/refuelingDeclaration',
    'RefuelingDeclaration',
    '加油申报',
    () => import('./refuelling/RefuelingDeclarationPage.vue'),
  ),
  page(
    '/digMachine/refuelingDetails',
    'RefuelingDetails',
    '详情',
    () => import('./refuelling/RefuelingDetailsPage.vue'),
  ),

  page(
    '/common/digMachineOrderInfo',
    'digMachineOrderInfo',
    '装车单详情',
    () => import('./loadingOrders/DigMachineOrderInfoPage.vue'),
  ),
  page(
    '/common/digMachineMoreOrderInfo',
    'digMachineMoreOrderInfo',
    '装车单详情',
    () => import('./loadingOrders/DigMachineMoreOrderInfoPage.vue'),
  ),
  page(
    '/common/diggerWorkInfo',
    'diggerWorkInfo',
    '工作详情',
    () => import('./workRecord/DiggerWorkInfoPage.vue'),
  ),
  page(
    '/common/diggerWorkTimeInfo',
    'diggerWorkTimeInfo',
    '工时详情',
    () => import('./workRecord/DiggerWorkTimeInfoPage.vue'),
  ),
  page(
    '/common/digMachineEditOrderInfo',
    'DigMachineEditOrderInfo',
    '修改装车单',
    () => import('./loadingOrders/DigMachineEditOrderInfoPage.vue'),
  ),
  page(
    '/common/diggerStatisticsCustom',
    'diggerStatisticsCustom',
    '自定义统计',
    () => import('./statistics/DiggerStatisticsCustomPage.vue'),
  ),
]
