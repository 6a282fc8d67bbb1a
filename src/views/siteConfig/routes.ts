import { page } from '@/utils/route'

export default [
  page('/siteAdmin/siteConfig', 'siteConfig', '工地配置'),
  page('/siteAdmin/backReleaseConfig', 'backReleaseConfig', '后台放行配置'),
  page('/siteAdmin/configPrice', 'configPrice', '价格配置'),
  page('/siteAdmin/configDigger', 'ConfigDigger', '挖机管理'),
  page('/siteAdmin/configDigMachine', 'configDigMachine', '价格配置'),
  page('/siteAdmin/siteConfigInSource', 'siteConfigInSource', '进场来源管理'),
  page('/siteAdmin/orderDelet', 'orderDelet', '工单删除'),
  page('/siteAdmin/siteConfigPlace', 'siteConfigPlace', '渣土场配置'),
  page('/siteAdmin/siteConfigMuck', 'siteConfigMuck', '渣土类型配置'),
  page('/siteAdmin/diyContent', 'diyContent', '自定义内容'),
  page('/siteAdmin/siteConfigMetrology', 'siteConfigMetrology', '计量单位配置'),
  page('/siteAdmin/outConfigOption', 'outConfigOption', '放行配置'),

  page('/siteCarDriver/siteConfig', 'siteCarDriverSiteConfig', '工地配置'),
  page('/siteCarDriver/configMotorcade', 'siteCarDriverConfigMotorcade', '车队名称配置'),
  page('/siteCarDriver/configPrice', 'siteCarDriverConfigPrice', '价格配置'),
  page('/siteCarDriver/configDigger', 'siteCarDriverConfigDigger', '挖机管理'),
  page('/siteCarDriver/configDigMachine', 'siteCarDriverConfigDigMachine', '价格配置'),
  page('/siteCarDriver/siteConfigInSource', 'siteCarDriversiteConfigInSource', '进场来源管理'),
  page('/siteCarDriver/siteConfigPlace', 'siteCarDriverSiteConfigPlace', '渣土场配置'),
  page('/siteCarDriver/siteConfigMuck', 'siteCarDriverSiteConfigMuck', '渣土类型配置'),
  page('/siteCarDriver/diyContent', 'siteCarDriverDiyContent', '自定义内容'),
  page('/siteCarDriver/siteConfigMetrology', 'siteCarDriverSiteConfigMetrology', '计量单位配置'),

  page('/siteBoss/siteBossConfig', 'siteBossConfig', '工地配置'),
  page('/siteBoss/LimitModify', 'siteBossLimitModify', '选择配置'),
]
