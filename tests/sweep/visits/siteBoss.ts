/*
 * Lists visits to the site boss's pages, by taps, by site or by query.
 */
import { fullOrderSn } from '../../../sim/data/orderStories'
import { Role } from '../../../src/utils/roles'
import type { Visits } from '../plan'

/**
 * The order number is written into the address, since the walker adds no query to a `via`. Both
 * analysis pages are opened from this order.
 */
const checkedOrder = `/common/orderDetails?sn=${fullOrderSn(101)}`

export default {
  aiAnalyse: { via: [checkedOrder, 'AI检测分析'] },
  aiAnalyseResult: { via: [checkedOrder, '检测结果'] },
  projectStatInfo: { via: ['/siteBoss/home', '详情'] },
  projectDetail: { role: Role.siteAdmin, via: ['/siteAdmin/home', '详情'] },
  accountsOrder: { isLocal: true },
  siteBossProjectView: [{ via: ['/siteBoss/home', '滨江新城'] }, { site: 102 }, { site: 104 }],
  siteBossConfigPage: [{ query: { type: 1 } }, { query: { type: 2 } }, { query: { type: 3, switchType: 7 } }],
} satisfies Visits
