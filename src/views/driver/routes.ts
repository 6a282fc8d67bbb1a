import { page } from '@/utils/route'

export default [
  page('/driver/home', 'driverHome', '泥头车司机首页'),
  page('/driver/carSticker', 'carSticker', '上传车贴照片'),
  page('/driver/driverMachineWork', 'driverMachineWork', '上班打卡'),
  page('/driver/driverWorkInfo', 'driverWorkInfo', '工单详情'),
  page('/driver/recordExamination', 'driverRecordExamination', '考勤记录'),
  page('/driver/carRecord', 'carRecord', '上传记录'),
  page('/driver/carDispatch', 'driverCarDispatch', '运输任务'),
  page('/driver/carDispatch/detail', 'driverCarDispatchDetail', '运输任务详情'),
  page('/driver/addMotorcade', 'addMotorcade', '添加车队'),
  page('/driver/projectView', 'driverProjectView', '车牌'),

  page('/common/repairOrderDetail', 'repairOrderDetail', '工单详情'),
]
