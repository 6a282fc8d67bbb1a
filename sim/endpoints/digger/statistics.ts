/*
 * Adds up the work of drivers and machines over a period. shiftsBegun and loadingsBetween cut the
 * world's lists down to that period, and the handlers then narrow them by driver, machine or
 * project. Shifts are placed by their start and loadings by their creation time, so the two sets
 * need not cover quite the same work.
 */
import { sameId, type Id } from '../../../src/utils/loose.ts'
import { total } from '../../amounts.ts'
import { attendanceOf, excavatorOf, excavatorsOf, hoursOf, validLoadings } from '../../data/excavators.ts'
import { serve } from '../../server/serve.ts'
import { isWithin } from '../../time.ts'
import type { World } from '../../world.ts'
import { effectiveHours } from './findShifts.ts'

/**
 * Only the start decides. A shift begun before the period is left out even if it runs into it, and
 * one begun inside is passed on whole, however late it ends.
 */
const shiftsBegun = (world: World, userId: Id, first?: string, last?: string) =>
  excavatorsOf(world).shifts.filter(
    ({ driver, start_time }) => sameId(driver.id, userId) && isWithin(start_time, first, last),
  )

const loadingsBetween = (world: World, first?: string, last?: string) =>
  validLoadings(world).filter(({ create_time }) => isWithin(create_time, first, last))

serve({
  '/diggerapi/digger/getCountByProject'(world, { userId, startTime, endTime }) {
    const own = loadingsBetween(world, startTime, endTime).filter((one) =>
      sameId(one.driver_related?.id, userId),
    )
    const shifts = shiftsBegun(world, userId, startTime, endTime)
    // Both sums cover the same shifts: allAtt adds hoursOf for each, while aliveAtt hands the
    // whole list to effectiveHours.
    return { allLoading: own.length, allAtt: total(shifts.map(hoursOf)), aliveAtt: effectiveHours(shifts) }
  },

  '/diggerapi/digger/getMyCount'(world, { userId, startDate }) {
    // The same day serves as first and last, which limits the list to shifts begun on that day.
    const shifts = shiftsBegun(world, userId, startDate, startDate).map((shift) => ({
      ...attendanceOf(world, shift),
      start_item: { work_items: '装车' },
      ext: { hours: effectiveHours([shift]) },
    }))
    // A machine with several shifts yields the same entry several times, and the later ones
    // overwrite equal content. Shifts on A, B and A end as two keys, with both shifts of A in its
    // list.
    return Object.fromEntries(
      shifts.map(({ digger: { number } }) => {
        const list = shifts.filter(({ digger }) => digger.number === number)
        return [number, { orderCount: total(list.map(({ orderCount }) => orderCount)), list }]
      }),
    )
  },

  '/api/report/getDiggerInfo'(world, { diggerId, userId, startDate, endDate }) {
    const machine = excavatorOf(world, diggerId)
    // Compares objects, not ids, so it relies on shifts holding the very machine object that
    // excavatorOf returns.
    const shifts = shiftsBegun(world, userId, startDate, endDate).filter((shift) => shift.machine === machine)
    // The is_manual flag follows from the id: 20 divides by five and gives 1, 21 gives 0. It
    // therefore stays the same from one request to the next.
    const orderList = loadingsBetween(world, startDate, endDate)
      .filter((one) => sameId(one.digger_related?.id, diggerId) && sameId(one.driver_related?.id, userId))
      .map(({ id, car_plate_number, create_time, img_url }) => ({
        car_plate_number,
        create_time,
        is_manual: Number(id) % 5 ? 0 : 1,
        image: [`entry/${car_plate_number}.png`, String(img_url)],
      }))
    const driver = {
      digger_info: { name: machine.number },
      work_time: total(shifts.map(hoursOf)),
      user: { username: shifts[0]?.driver.username },
    }
    return { orderNum: orderList.length, driver, orderList }
  },

  '/diggerapi/digger/getDiggerLoadingStat'(world, { project_id, diggerId, startTime, endTime }) {
    // Without a diggerId the loadings of all machines in the project count.
    const loadings = loadingsBetween(world, startTime, endTime).filter(
      (one) => sameId(one.project_id, project_id) && (!diggerId || sameId(one.digger_related?.id, diggerId)),
    )
    const list = excavatorsOf(world).machines.map(({ id, number }) => ({
      diggerId: id,
      diggerNumber: number,
      loadingCount: loadings.filter((one) => sameId(one.digger_related?.id, id)).length,
    }))
    // Machines with no loadings drop out of the list, while the total comes from the loadings
    // themselves and not from adding up the list.
    return { list: list.filter(({ loadingCount }) => loadingCount), totalLoadingCount: loadings.length }
  },
})
