import { page } from '@/utils/route'

export default [
  page('/siteBoss/home', 'siteBossHome', '工地老板首页'),
  page('/siteBoss/statistics', 'siteBossStatistics', '统计报表'),
  page('/siteBoss/projectStatInfo', 'projectStatInfo', '项目统计详情'),
  page('/siteBoss/projectDetail', 'projectDetail', '项目统计'),
  page('/siteBoss/projectView', 'siteBossProjectView', '工地项目'),
  page('/siteBoss/accountsOrder', 'accountsOrder', '结算列表'),
  page('/siteBoss/aiAnalyse', 'aiAnalyse', 'AI检测分析'),
  page('/siteBoss/aiAnalyseResult', 'aiAnalyseResult', 'AI检测分析'),
  page('/siteBoss/emplace', 'siteBossEmplace', '管理员权限分配'),
  page('/siteBoss/configPage', 'siteBossConfigPage', '选择配置'),
]
