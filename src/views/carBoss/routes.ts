import { page } from '@/utils/route'

export default [
  page('/carBoss/home', 'carBossHome', '泥头车老板首页'),
  page('/carBoss/workManagement', 'workManagement', '工作管理'),
  page('/carBoss/recordExamination', 'recordExamination', '考勤记录'),
  page('/carBoss/carBorrWorkDetails', 'carBorrWorkDetails', '考勤管理'),
  page('/carBoss/carBorrdriverWorkInfo', 'carBorrdriverWorkInfo', '打卡详情'),
  page('/carBoss/carBossProjectView', 'carBossProjectView', '工地项目'),
  page('/carBoss/carmanage', 'carmanage', '车组管理'),
  page('/carBoss/companydetails', 'companydetails', '公司详情'),
  page('/carBoss/CarBossstatistics', 'CarBossstatistics', '报表统计'),
  page('/carBoss/statisticalWater', 'statisticalWater', '统计流水'),
  page('/carBoss/vehicledetails', 'vehicledetails', '车辆数据详情'),
  page('/carBoss/searchInfo', 'searchInfo', '车辆数据详情--搜索结果'),

  page('/muckManage/index', 'muckManage', '泥头车老板流水补录设置'),

  page('/repairApply/index', 'repairApply', '泥头车司机补录申请'),
]
