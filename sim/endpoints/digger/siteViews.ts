/*
 * Summarises shifts and loadings by site, driver, machine, plate and muck type. Some handlers pick
 * shifts with shiftsOf and take their loadings through loadingsOf; the others start from loadedAt,
 * which goes straight to the valid loadings of a site. Most of the grouping runs through groupsOf,
 * whose pairs of key and rows are then mapped to counts. The handlers build their answers afresh
 * from the world and store nothing themselves.
 */
import { sameId, type Id } from '../../../src/utils/loose.ts'
import { excavatorsOf, hoursOf, openShift, validLoadings, type Loading } from '../../data/excavators.ts'
import { placeOf } from '../../data/telematics.ts'
import { serve } from '../../server/serve.ts'
import { timeText } from '../../time.ts'
import type { World } from '../../world.ts'
import { groupBy, isInPeriod } from '../find.ts'
import { effectiveHours, loadingsOf, shiftsOf } from './findShifts.ts'

/**
 * A loading without a machine gets the empty key, so all such loadings fall into one group instead
 * of breaking the grouping.
 */
const machineOf = ({ digger_related }: Loading) => digger_related?.number ?? ''
const muckOf = ({ project_mucktype_related }: Loading) => project_mucktype_related?.title ?? ''
const dayOf = ({ create_time }: Loading) => create_time.slice(0, 10)

/**
 * Object.entries gives the keys as text, so callers that need an original value, such as a plate
 * or a user name, read it from the first row of the group.
 */
const groupsOf = <Row>(rows: Row[], key: (row: Row) => unknown) => Object.entries(groupBy(rows, key))

/**
 * Goes by the project stored on the loading itself, not by the site where its machine stands.
 */
const loadedAt = (world: World, projectId?: Id) =>
  validLoadings(world).filter(({ project_id }) => sameId(project_id, projectId))

/** What the card of a site shows to those who manage excavators. */
export function machineCountsOf(world: World, projectId: Id) {
  // Machines count where they stand now, loadings where they were made, so a machine that has
  // moved away still leaves its loadings in this site's figures.
  const machines = excavatorsOf(world).machines.filter(({ site }) => sameId(site?.id, projectId))
  // A machine without an open shift counts as off. With 5 machines and 2 open shifts the card
  // shows 2 on and 3 off, and the two always add up to the machines at the site.
  const onDigger = machines.filter(({ id }) => openShift(world, { diggerId: id })).length
  const loadings = loadedAt(world, projectId)
  const today = loadings.filter((one) => timeText().startsWith(dayOf(one))).length
  return { onDigger, offDigger: machines.length - onDigger, today, all: loadings.length }
}

/**
 * A truck that took two muck types from one machine counts once in plateCount but has two rows in
 * data. Two loads of clay and one of sand for the same plate give plateCount 1, orderCount 3 and
 * rows with counts 2 and 1.
 */
const platesByMachine = (loadings: Loading[]) =>
  groupsOf(loadings, machineOf).map(([number, own]) => ({
    digger: { number },
    count: { plateCount: groupsOf(own, (one) => one.car_plate_number).length, orderCount: own.length },
    data: groupsOf(own, (one) => [one.car_plate_number, muckOf(one)]).map(([, same]) => ({
      car_plate_number: same[0].car_plate_number,
      mucktype: muckOf(same[0]),
      count: same.length,
    })),
  }))

/**
 * The outer key appears twice in the answer, as the key of the entry and again as the only key
 * inside its list. Swapping the two key functions turns the view from machines per muck type into
 * muck types per machine.
 */
const countsBy = (loadings: Loading[], outer: typeof muckOf, inner: typeof muckOf) =>
  Object.fromEntries(
    groupsOf(loadings, outer).map(([title, own]) => {
      const records = groupsOf(own, inner).map(([, same]) => {
        // Rows of one inner group share both machine number and muck title, so the first row can
        // speak for the group.
        const { digger_related, project_mucktype_related } = same[0]
        return { digger_related, project_mucktype_related, count: same.length }
      })
      return [title, { count: own.length, list: { [title]: records } }]
    }),
  )

serve({
  '/diggerapi/digger/getMapDataByWorkUser': (world, { projectId }) =>
    shiftsOf(world, { projectId })
      .filter(({ end_time }) => !end_time)
      .map((shift) => {
        // Far enough apart for their labels on the small map.
        const { longitude: lng, latitude: lat } = placeOf(shift.machine, 480)
        const names = { digger: { number: shift.machine.number }, user: { username: shift.driver.username } }
        return { lng, lat, ...names, hours: hoursOf(shift), orderCount: loadingsOf(world, [shift]).length }
      }),

  '/diggerapi/digger/getCountByDate'(world, { projectId, workType, startTime, endTime }) {
    const shifts = shiftsOf(world, { projectId, workType, startDate: startTime, endDate: endTime })
    // Drivers are grouped by id, so two of the same name stay apart; machines are grouped by their
    // number, which then serves as the label.
    const drivers = groupsOf(shifts, ({ driver }) => driver.id).map(([, own]) => ({
      username: own[0].driver.username,
      hours: effectiveHours(own),
      count: loadingsOf(world, own).length,
    }))
    const diggers = groupsOf(shifts, ({ machine }) => machine.number).map(([number, own]) => ({
      number,
      count: loadingsOf(world, own).length,
    }))
    const [driverCount, diggerCount, orderCount] = [drivers, diggers, loadingsOf(world, shifts)].map(
      ({ length }) => length,
    )
    // The answer has two shapes. With a project it carries the lists and the count of deleted
    // loadings; without one it gives bare totals under other field names.
    if (projectId) {
      const delOrderCount = loadingsOf(world, shifts, { deleted: true }).length
      return { driverCount, diggerCount, orderCount, delOrderCount, drivers, diggers }
    }
    const project = new Set(shifts.map(({ site }) => site?.id)).size
    return { project, driver: driverCount, digger: diggerCount, loading: orderCount }
  },

  '/api/report/getDiggerStatistics'(world, { projectId, ...days }) {
    const loadings = loadedAt(world, projectId).filter(({ create_time }) => isInPeriod(create_time, days))
    const diggerList = groupsOf(loadings, machineOf).map(([name, own]) => ({
      digger_info: { name },
      total: own.length,
    }))
    return { diggerTotal: diggerList.length, orderTotal: loadings.length, diggerList }
  },

  '/diggerapi/digger/orderLoadingImgList'(world, { projectId, startTime }) {
    const loadings = loadedAt(world, projectId)
    // Takes the first earlier day in list order, which is the nearest one only while loadings run
    // from newest to oldest. With loadings on the 12th, 12th and 10th and the 12th asked for, it
    // finds the 10th. If there is none, nextData stays undefined.
    const queryDate = loadings.map(dayOf).find((day) => day < startTime)
    // One loading may hold several pictures separated by commas; a loading without img_url adds
    // none.
    const totalImgList = loadings
      .filter((one) => dayOf(one) === startTime)
      .flatMap(({ img_url }) => img_url?.split(',') ?? [])
    return { nowData: startTime, totalImgList, nextData: queryDate ? { queryDate } : undefined }
  },

  '/diggerapi/digger/getGroupByDiggerPlate'(world, { type, ...filter }) {
    const loadings = loadingsOf(world, shiftsOf(world, filter))
    // No type gives the list by machine and plate. The value 'type' puts muck types outside, and
    // any other value puts machines outside.
    if (!type) return platesByMachine(loadings)
    return type === 'type' ? countsBy(loadings, muckOf, machineOf) : countsBy(loadings, machineOf, muckOf)
  },
})
