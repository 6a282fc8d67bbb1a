/*
 * Lists loadings and shifts for calendars, machines and sites, and links slips to release orders.
 * belongsTo narrows loadings by machine and site, loadingDays reduces them to days, and
 * shiftsByDay groups shifts under the day they began. The lists made for linking leave out
 * whatever is already linked, and orderRelatedLoading checks both sides again before it hands over
 * to relink. Loadings must stay stored newest first, since the days take their order from that.
 */
import { is, sameId, type Id } from '../../../src/utils/loose.ts'
import { totalOf } from '../../amounts.ts'
import { attendanceOf, excavatorsOf, validLoadings, type Loading } from '../../data/excavators.ts'
import { pageOf, refuse } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { isWithin } from '../../time.ts'
import type { World } from '../../world.ts'
import { groupBy } from '../find.ts'
import { relink } from '../site/loadings.ts'
import { effectiveHours, shiftsOf, type ShiftFilter } from './findShifts.ts'

const dayOf = ({ create_time }: Loading) => create_time.slice(0, 10)
const isDeleted = ({ status }: Loading) => is(status, -1)
/**
 * The photos are stored as one text: 'a.png,b.png' becomes ['a.png', 'b.png'], and a loading
 * without img_url gets an empty list.
 */
const listed = (loading: Loading) => ({ ...loading, img_url: loading.img_url?.split(',') ?? [] })

/**
 * A filter field that is not set lets every loading pass, so an empty filter matches them all.
 */
const belongsTo =
  ({ diggerId, projectId }: { diggerId?: Id; projectId?: Id }) =>
  ({ digger_related, project_id }: Loading) =>
    (!diggerId || sameId(digger_related?.id, diggerId)) && (!projectId || sameId(project_id, projectId))

/** The days with loadings, newest first. */
function loadingDays(world: World, whose: { diggerId?: Id; projectId?: Id }) {
  // A Set keeps the order of first insertion, so the days come out in the order of the store
  // without sorting.
  return [...new Set(validLoadings(world).filter(belongsTo(whose)).map(dayOf))]
}

/** The shifts of a machine or a site, by day. */
export function shiftsByDay(world: World, filter: ShiftFilter) {
  const shifts = shiftsOf(world, filter).map((shift) => ({
    ...attendanceOf(world, shift),
    driver: { username: shift.driver.username },
    start_item: { work_items: '装车' },
    ext: { hours: effectiveHours([shift]) },
  }))
  // A night shift from 22:00 on 12 May to 06:00 on 13 May stands under 12 May as a whole. Two
  // shifts of that day with 3 and 2 loadings give orderCount 5.
  const days = Object.entries(groupBy(shifts, ({ start_time }) => start_time.slice(0, 10)))
  return Object.fromEntries(
    days.map(([day, list]) => [day, { orderCount: totalOf(list, 'orderCount'), list }]),
  )
}

const marks = (world: World, whose: { diggerId?: Id; projectId?: Id }) =>
  loadingDays(world, whose).map((date) => ({ date }))

serve({
  '/diggerapi/digger/diggerDateTag': marks,
  '/diggerapi/digger/diggerDateTagNew': marks,
  '/api/digger/calendarOrderCount': marks,
  '/diggerapi/digger/getAttendanceByShift': (world, { startTime, endTime, ...filter }) =>
    shiftsByDay(world, { ...filter, startDate: startTime, endDate: endTime }),
  '/api/report/getDiggerStatisticsByDate': (world, filter) => ({ list: shiftsByDay(world, filter) }),
  '/diggerapi/digger/orderLoadingList'(world, fields) {
    // Shows one day per request. If the filter leaves 05-12, 05-10 and 05-07, then 05-12 is shown
    // and 05-10 goes out as queryDate; with only one day left, nextData is undefined.
    const [nowData, queryDate] = loadingDays(world, fields).filter((day) =>
      isWithin(day, '', fields.startTime),
    )
    if (!nowData) return null
    const loadings = validLoadings(world).filter((one) => belongsTo(fields)(one) && dayOf(one) === nowData)
    const nextData = queryDate ? { queryDate } : undefined
    return { nowData, data: loadings.map(listed), totalLoading: loadings.length, nextData }
  },
  '/diggerapi/digger/orderLoadingListNew'(world, fields) {
    const { userId, startDate, endDate, diggerNumber = '', status } = fields
    const own = excavatorsOf(world).loadings.filter(
      ({ driver_related, digger_related, create_time }) =>
        sameId(driver_related?.id, userId) &&
        isWithin(create_time, startDate, endDate) &&
        digger_related?.number?.includes(diggerNumber.toUpperCase()),
    )
    // Both parts are counted whichever is asked for: with 3 deleted and 12 kept, status -1 pages
    // through the 3, yet the answer carries both counts.
    const [deleted, kept] = [own.filter(isDeleted), own.filter((one) => !isDeleted(one))]
    return {
      ...pageOf(is(status, -1) ? deleted : kept, fields),
      delNum: deleted.length,
      unDelNum: kept.length,
    }
  },
  '/diggerapi/digger/getDiggerLoadingList'(world, { diggerId, project_id, startTime, endTime, ...paging }) {
    // Reads the whole store, so deleted loadings appear here as well.
    const loadings = excavatorsOf(world)
      .loadings.filter(belongsTo({ diggerId, projectId: project_id }))
      .filter(({ create_time }) => isWithin(create_time, startTime, endTime))
    return pageOf(loadings.map(listed), paging)
  },

  '/diggerapi/digger/loadingList': (world, fields) =>
    pageOf(
      validLoadings(world)
        .filter(belongsTo(fields))
        .filter(({ muckorder_id }) => !muckorder_id),
      fields,
    ),
  '/diggerapi/digger/getLoadingNotRelated': (world, fields) =>
    pageOf(
      validLoadings(world).filter((one) => belongsTo(fields)(one) && !one.muckorder_id),
      fields,
    ),
  '/diggerapi/digger/getOrderNotRelated'(world, { projectId, page }) {
    const releases = world.orders
      .filter(
        (order) => sameId(order.project_id_FK, projectId) && is(order.status, 4) && !order.digger_loading,
      )
      .map(({ id, car_plate_number, finish_time, out_img_path }) => ({
        id,
        car_plate_number,
        finish_time,
        out_img_path,
      }))
    return pageOf(releases, { page })
  },
  '/diggerapi/digger/getNewOrderMess': (world, { projectId, id = 0 }) =>
    world.orders.filter((order) => sameId(order.project_id_FK, projectId) && Number(order.id) > Number(id)),
  '/diggerapi/digger/orderRelatedLoading'(world, { orderId, loadingId }) {
    const order = world.orders.find(({ id }) => sameId(id, orderId))
    const loading = validLoadings(world).find(({ id }) => sameId(id, loadingId))
    if (!order || !loading) throw refuse('单据不存在')
    // Keeps the link one to one: neither side may already have a partner.
    if (order.digger_loading || loading.muckorder_id) throw refuse('该单据已被关联')
    relink(world, order, loading.digger_loading_number!)
  },
})
