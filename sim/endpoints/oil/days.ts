/*
 * Narrows dated rows to a period and counts them by the first ten characters of their time; days
 * without rows get no mark.
 */
import { groupBy, isInPeriod, type Filter } from '../find.ts'

type Dated = { create_time?: string }

export const within = <Row extends Dated>(rows: Row[], period: Filter) =>
  rows.filter(({ create_time }) => isInPeriod(create_time, period))

/** The marks of a calendar. */
export const dayCounts = (rows: Dated[], period: Filter) =>
  Object.entries(groupBy(within(rows, period), ({ create_time }) => create_time?.slice(0, 10))).map(
    ([date, ofDay]) => ({ date, orderAmount: ofDay.length }),
  )
