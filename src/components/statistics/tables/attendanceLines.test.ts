/*
 * Pairs up shift records and compares two lines of each pair, which is enough to show both kinds
 * of gaps.
 */
import { expect, test } from 'vitest'
import { attendancePairs } from './attendanceLines'

test('added shifts come first, two to a row, and tell their gaps apart', () => {
  const night = { start_time: '2026-03-12 20:00:00', end_time: '2026-03-13 06:00:00', work_type: 2 }
  const pairs = attendancePairs({ addList: [night, {}, night], list: [{}] })
  // Without driver lines, index 1 is clocking out and index 3 the shift; a lone record leaves
  // undefined on the right.
  expect(pairs.map((lines) => [lines[1], lines[3]].flat())).toEqual([
    ['下班打卡', '次日06:00', '-', '班次', '晚班', '-'],
    ['下班打卡', '次日06:00', undefined, '班次', '晚班', undefined],
    ['下班打卡', '', undefined, '班次', '加班', undefined],
  ])
})
