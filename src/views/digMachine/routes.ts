import { page } from '@/utils/route'

export default [
  page('/digMachine/home', 'digMachineHome', '挖机司机首页'),
  page('/digMachine/digMachineProjectView', 'digMachineProjectView', '挖机项目'),
  page('/digMachine/digMachineLoadingConfig', 'digMachineLoadingConfig', '装车单配置'),
  page('/digMachine/statisticalData', 'statisticalData', '我的统计数据'),
  page('/digMachine/flowStatistic', 'flowStatistic', '挖机流水统计'),
  page('/digMachine/forLoading', 'ForLoading', '待装土车辆列表'),
  page('/digMachine/loadedSoil', 'LoadedSoil', '已装土车辆列表'),
  page('/digMachine/digMachineWork', 'DigMachineWork', '上班'),
  page('/digMachine/digMachineScan', 'DigMachineScan', '拍装车照'),
  page('/digMachine/loadingListManagement', 'LoadingListManagement', '装车单管理'),
  page('/digMachine/refuelingDeclaration', 'RefuelingDeclaration', '加油申报'),
  page('/digMachine/refuelingDetails', 'RefuelingDetails', '详情'),

  page('/common/digMachineOrderInfo', 'digMachineOrderInfo', '装车单详情'),
  page('/common/digMachineMoreOrderInfo', 'digMachineMoreOrderInfo', '装车单详情'),
  page('/common/diggerWorkInfo', 'diggerWorkInfo', '工作详情'),
  page('/common/diggerWorkTimeInfo', 'diggerWorkTimeInfo', '工时详情'),
  page('/common/digMachineEditOrderInfo', 'DigMachineEditOrderInfo', '修改装车单'),
  page('/common/diggerStatisticsCustom', 'diggerStatisticsCustom', '自定义统计'),
]
