import { fullOrderSn } from '../../../sim/data/orderStories'
import type { Visits } from '../plan'

const of = (site: number) => ({ site, query: { sn: fullOrderSn(site) } })

export default {
  orderModify: [of(101), of(102), of(104)],
  siteCarDriverOrderModify: of(101),
} satisfies Visits
