/*
 * Lists the pages of the driver's section, each with its path, route name, Chinese title and a
 * dynamic import that fetches the page's code on demand.
 */
import { page } from '@/utils/route'

/**
 * Other code repeats these paths as plain strings, such as '/driver/addMotorcade' in the home menu
 * and '/driver/driverMachineWork' in the clock, so a changed path has to be changed there too.
 * Names stay distinct even where titles repeat: 工单详情 stands for two pages.
 */
export default [
  page('/driver/home', 'driverHome', '泥头车司机首页', () => import('./home/DriverHomePage.vue')),
  page('/driver/carSticker', 'carSticker', '上传车贴照片', () => import('./stickers/CarStickerPage.vue')),
  page(
    '/driver/driverMachineWork',
    'driverMachineWork',
    '上班打卡',
    () => import('./attendance/DriverMachineWorkPage.vue'),
  ),
  page(
    '/driver/driverWorkInfo',
    'driverWorkInfo',
    '工单详情',
    () => import('./attendance/DriverWorkInfoPage.vue'),
  ),
  page(
    '/driver/recordExamination',
    'driverRecordExamination',
    '考勤记录',
    () => import('./attendance/RecordExaminationPage.vue'),
  ),
  page('/driver/carRecord', 'carRecord', '上传记录', () => import('./stickers/CarRecordPage.vue')),
  page('/driver/carDispatch', 'driverCarDispatch', '运输任务', () => import('./tasks/CarDispatchPage.vue')),
  page(
    '/driver/carDispatch/detail',
    'driverCarDispatchDetail',
    '运输任务详情',
    () => import('./tasks/CarDispatchDetailPage.vue'),
  ),
  page('/driver/addMotorcade', 'addMotorcade', '添加车队', () => import('./fleets/AddMotorcadePage.vue')),
  page('/driver/projectView', 'driverProjectView', '车牌', () => import('./work/DriverProjectViewPage.vue')),

  page(
    '/common/repairOrderDetail',
    'repairOrderDetail',
    '工单详情',
    () => import('./trips/RepairOrderDetailPage.vue'),
  ),
]
