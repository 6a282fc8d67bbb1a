import { page } from '@/utils/route'

export default [
  page('/siteAdmin/configMotorcade', 'configMotorcade', '车队名称配置'),
  page('/siteAdmin/orderModify', 'orderModify', '修改工单'),
  page('/siteAdmin/orderModifylist', 'orderModifylist', '工单修改'),
  page('/siteAdmin/releaseMode', 'releaseMode', '放行模式'),

  page('/siteCarDriver/orderModify', 'siteCarDriverOrderModify', '修改工单'),

  page('/siteBoss/recyclebin', 'recyclebin', '回收站'),
  page('/siteBoss/yesterdayReport', 'yesterdayReport', '昨日报表'),
]
