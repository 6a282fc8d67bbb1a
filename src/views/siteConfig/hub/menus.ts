/*
 * Builds the link lists of a site's configuration hub. basicLinks depends on the role's home and
 * the site's switches, while the order links and the other links have fixed paths.
 */
import type { SelectedSite } from '@/store/project/siteConfig'
import { is, listOf } from '@/utils/loose'

/** The site's lists; `home` is where the pages of the user's role are. */
export function basicLinks({ projectConfig: config, muckTypeList }: SelectedSite, home: string) {
  const link = (title: string, page: string) => ({ title, to: `${home}/${page}` })
  // Prices belong to muck types, so their link needs both a type on the site and the price switch.
  // A link that is not offered stays in the array as false, and whoever shows the list has to skip
  // it.
  const showPrice = listOf(muckTypeList).length > 0
  return [
    link('渣土场管理', 'siteConfigPlace'),
    link('土类型管理', 'siteConfigMuck'),
    link('计量单位', 'siteConfigMetrology'),
    showPrice && is(config.switch.price_type, 1) && link('价格管理', 'configPrice'),
    is(config.in_out.add_motorcade, 1) && link('车队管理', 'configMotorcade'),
    is(config.switch.digger_type, 1) && link('挖机管理', 'configDigger'),
    link('进场来源管理', 'siteConfigInSource'),
    link('自定义内容', 'diyContent'),
  ]
}

/**
 * The dates travel in the query, which hands the range chosen in the hub to the lists.
 */
export const orderLinks = ({ startDate, endDate }: Record<string, string>) => [
  { title: '工单删除', to: { path: '/siteAdmin/orderDelet', query: { startDate, endDate } } },
  { title: '工单修改', to: { path: '/siteAdmin/orderModifylist', query: { startDate, endDate } } },
]

export const otherLinks = [
  { title: '工地信息编辑', to: '/common/siteinformation' },
  { title: '工地人员管理', to: '/common/staffmanage' },
]
