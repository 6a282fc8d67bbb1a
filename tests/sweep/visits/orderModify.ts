/*
 * Lists visits to pages for changed, deleted and reported orders.
 */
import { fullOrderSn } from '../../../sim/data/orderStories'
import { Role } from '../../../src/utils/roles'
import type { Visits } from '../plan'

/**
 * Derives site and order number from one value, so they can't disagree: of(102) selects site 102
 * and passes fullOrderSn(102).
 */
const of = (site: number) => ({ site, query: { sn: fullOrderSn(site) } })

export default {
  orderModify: [of(101), of(102), of(104)],
  siteCarDriverOrderModify: of(101),
  recyclebin: [{}, { role: Role.oilBoss }],
  yesterdayReport: { isLocal: true },
} satisfies Visits
