/*
 * Lists the routes for configuring a site, grouped by the role in the path: siteAdmin,
 * siteCarDriver and siteBoss. Each entry gives page a path, a name, a title and a function that
 * imports the component, so a view's code is fetched when a route first needs it. The admin and
 * driver groups share ten views under different paths and names; the boss group has two views of
 * its own.
 */
import { page } from '@/utils/route'

/**
 * These nine loaders are constants because an admin route and a driver route both use each of
 * them; changing one moves both routes.
 */
const configMotorcade = () => import('./lists/ConfigMotorcadePage.vue')
const configDigger = () => import('./lists/ConfigDiggerPage.vue')
const siteConfigInSource = () => import('./lists/SiteConfigInSourcePage.vue')
const siteConfigPlace = () => import('./lists/SiteConfigPlacePage.vue')
const siteConfigMuck = () => import('./lists/SiteConfigMuckPage.vue')
const diyContent = () => import('./lists/DiyContentPage.vue')
const configPrice = () => import('./prices/ConfigPricePage.vue')
const siteConfigMetrology = () => import('./prices/SiteConfigMetrologyPage.vue')
/**
 * Its routes carry the same title 价格配置 as those of configPrice, so only path and name tell the two
 * apart.
 */
const configDigMachine = () => import('./machines/ConfigDigMachinePage.vue')

/**
 * Names have to be unique, as vue-router drops a route when another of the same name is added; the
 * siteCarDriver prefix keeps the shared views apart. Names are matched by exact spelling, so a
 * link needs ConfigDigger with its capital and siteCarDriversiteConfigInSource with its small s.
 * Order deletion and the two release pages are listed only under siteAdmin.
 */
export default [
  page('/siteAdmin/siteConfig', 'siteConfig', '工地配置', () => import('./hub/SiteConfigPage.vue')),
  page(
    '/siteAdmin/backReleaseConfig',
    'backReleaseConfig',
    '后台放行配置',
    () => import('./release/BackReleaseConfigPage.vue'),
  ),
  page('/siteAdmin/configMotorcade', 'configMotorcade', '车队名称配置', configMotorcade),
  page('/siteAdmin/configPrice', 'configPrice', '价格配置', configPrice),
  page('/siteAdmin/configDigger', 'ConfigDigger', '挖机管理', configDigger),
  page('/siteAdmin/configDigMachine', 'configDigMachine', '价格配置', configDigMachine),
  page('/siteAdmin/siteConfigInSource', 'siteConfigInSource', '进场来源管理', siteConfigInSource),
  page('/siteAdmin/orderDelet', 'orderDelet', '工单删除', () => import('./deletion/OrderDeletPage.vue')),
  page('/siteAdmin/siteConfigPlace', 'siteConfigPlace', '渣土场配置', siteConfigPlace),
  page('/siteAdmin/siteConfigMuck', 'siteConfigMuck', '渣土类型配置', siteConfigMuck),
  page('/siteAdmin/diyContent', 'diyContent', '自定义内容', diyContent),
  page('/siteAdmin/siteConfigMetrology', 'siteConfigMetrology', '计量单位配置', siteConfigMetrology),
  page(
    '/siteAdmin/outConfigOption',
    'outConfigOption',
    '放行配置',
    () => import('./release/OutConfigOptionPage.vue'),
  ),

  page(
    '/siteCarDriver/siteConfig',
    'siteCarDriverSiteConfig',
    '工地配置',
    () => import('./hub/SiteConfigPage.vue'),
  ),
  page('/siteCarDriver/configMotorcade', 'siteCarDriverConfigMotorcade', '车队名称配置', configMotorcade),
  page('/siteCarDriver/configPrice', 'siteCarDriverConfigPrice', '价格配置', configPrice),
  page('/siteCarDriver/configDigger', 'siteCarDriverConfigDigger', '挖机管理', configDigger),
  page('/siteCarDriver/configDigMachine', 'siteCarDriverConfigDigMachine', '价格配置', configDigMachine),
  page(
    '/siteCarDriver/siteConfigInSource',
    'siteCarDriversiteConfigInSource',
    '进场来源管理',
    siteConfigInSource,
  ),
  page('/siteCarDriver/siteConfigPlace', 'siteCarDriverSiteConfigPlace', '渣土场配置', siteConfigPlace),
  page('/siteCarDriver/siteConfigMuck', 'siteCarDriverSiteConfigMuck', '渣土类型配置', siteConfigMuck),
  page('/siteCarDriver/diyContent', 'siteCarDriverDiyContent', '自定义内容', diyContent),
  page(
    '/siteCarDriver/siteConfigMetrology',
    'siteCarDriverSiteConfigMetrology',
    '计量单位配置',
    siteConfigMetrology,
  ),

  page(
    '/siteBoss/siteBossConfig',
    'siteBossConfig',
    '工地配置',
    () => import('./boss/SiteBossConfigPage.vue'),
  ),
  page(
    '/siteBoss/LimitModify',
    'siteBossLimitModify',
    '选择配置',
    () => import('./boss/SiteBossLimitModifyPage.vue'),
  ),
]
