/*
 * Serves the orders that attendants recorded at a station: a page with totals, those waiting for
 * their deletion to be decided, and the calendar. Deleted orders are already left out by
 * fuelOrdersOf.
 */
import { is, sameId, toNumber } from '../../../src/utils/loose.ts'
import { totalOf } from '../../amounts.ts'
import { pageOf } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { dayCounts, within } from './days.ts'
import { fuelOrdersOf, stationOf } from './world.ts'

serve({
  '/oilapi/Oilorder/list': (world, { oilproject_id_FK, carnumber_type, start_date, end_date, ...paging }) => {
    const all = fuelOrdersOf(world, oilproject_id_FK)
    // The today figures cover whatever period was asked for and both kinds of car number; the all
    // figures ignore the period. Only the page itself is narrowed by carnumber_type.
    const asked = within(all, { startDate: start_date, endDate: end_date })
    const ofTab = asked.filter((order) => sameId(order.carnumber_type, carnumber_type))
    // The order of the tanks is fixed: fuel first, urea second.
    const [fuel, urea] = stationOf(world, oilproject_id_FK).tanks
    return {
      ...pageOf(ofTab, paging),
      today_oil_count: totalOf(asked, 'oil_amount'),
      oilCarCount: asked.filter(({ oil_amount }) => toNumber(oil_amount, 0)).length,
      oil_stock: fuel.balance,
      all_oil_count: totalOf(all, 'oil_amount'),
      today_urea_count: totalOf(asked, 'urea_amount'),
      ureaCarCount: asked.filter(({ urea_amount }) => toNumber(urea_amount, 0)).length,
      urea_stock: urea.balance,
      all_urea_count: totalOf(all, 'urea_amount'),
    }
  },
  '/oilapi/Oilorder/cancelList': (world, { OilProjectId }) =>
    fuelOrdersOf(world, OilProjectId).filter(({ status }) => is(status, 2)),
  '/oilapi/OilCount/calendarOrderCount': (world, { oilId, ...period }) =>
    dayCounts(fuelOrdersOf(world, oilId), period),
})
