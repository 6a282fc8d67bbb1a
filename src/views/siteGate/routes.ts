import { page } from '@/utils/route'

export default [
  page('/siteAdmin/home', 'siteAdminHome', '工地管理员首页'),
  page('/siteAdmin/scan', 'scan', '签卡放行'),
  page('/siteAdmin/scanFullMap', 'scanFullMap', '签卡放行地图'),
  page('/siteAdmin/scanIn', 'scanIn', '进场放行'),
  page('/siteAdmin/scanOut', 'scanOut', '出场放行'),

  page('/siteCarDriver/scan', 'SiteCarDriverScan', '签卡放行'),
  page('/siteCarDriver/scanOut', 'SiteCarDriverScanOut', '出场放行'),

  page('/scanOut/signature', 'ScanOutSignature', '负责人签名'),
  page('/scanOut/ScanOutSignatureNew', 'ScanOutSignatureNew', '负责人签名'),
]
