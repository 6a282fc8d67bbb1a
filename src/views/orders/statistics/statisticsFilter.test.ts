/*
 * Checks how taps on choice labels turn into the query for statistics, and which custom periods
 * are refused. A row's taps are folded one by one from empty conditions, and the result is asked
 * for project 7.
 */
import { expect, test } from 'vitest'
import { noConditions, periodFault, withChoice } from '@/components/statistics/custom/conditions'
import { choiceGroups, statisticsFilter } from './statisticsFilter'

const groups = choiceGroups({
  managerList: [{ user_id_FK: 4, ManagerName: '王小敏' }],
  muckPlaceList: [{ id: 0, title: '自倒' }, { id: 8, title: '码头' }, { id: 9 }],
  carhopperList: [{ carhopper: '11.6' }],
})

/**
 * Finds the group by the label alone, so a label used here must not occur in an earlier group.
 */
function tap(conditions: ReturnType<typeof noConditions>, label: string) {
  const group = groups.find(({ options }) => options.some((option) => option.label === label))!
  return withChoice(
    conditions,
    group,
    group.options.find((option) => option.label === label)!,
  )
}

// A tap on another option of the group replaces the first, and a second tap on the same option
// takes it away.
test.each([
  [[], {}],
  [['晚班', '王小敏', '11.6'], { workType: 'night', managerId: '4', carhopper: '11.6' }],
  [['自倒'], { muckplaceId: '0', isAssign: 0 }],
  [['自倒', '码头'], { muckplaceId: '8' }],
  [['码头', '白班', '码头', '白班'], {}],
])('taps on %j ask for %j', (taps, asked) => {
  // `toEqual` ignores undefined fields, so an absent `muckplaceId` or `isAssign` needs no entry
  // here.
  const nothing = { workType: ' ', managerId: ' ', carTeamId: ' ', mucktypeId: ' ', carhopper: ' ' }
  expect(statisticsFilter(taps.reduce(tap, noConditions()), 7)).toEqual({
    startTime: '',
    endTime: '',
    projectId: 7,
    ...nothing,
    ...asked,
  })
})

// Both limits are inclusive: equal ends pass, and so do exactly two years, but not a minute more.
test.each([
  ['2025-01-01 08:00', undefined],
  ['2025-01-01 07:59', '开始时间不能大于结束时间'],
  ['2027-01-01 08:00', undefined],
  ['2027-01-01 08:01', '查询时间间隔不能超过两年'],
])('a period from 2025-01-01 08:00 to %s', (endTime, fault) => {
  expect(periodFault({ startTime: '2025-01-01 08:00', endTime })).toBe(fault)
})
