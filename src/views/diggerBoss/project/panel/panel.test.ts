/*
 * Tests the window of photos around a tapped one and the grouping of loadings by plate. The photos
 * are their own indexes, so the ends of a window show its bounds.
 */
import { expect, test } from 'vitest'
import { photoWindow } from './photoWindow'
import { plateGroups } from './tables'

// From photo 10, group -1 would begin at -290 and is cut to 0–9, while group 3 begins at 910 and
// stops at the last photo.
test.each([
  [10, 0, [10, 309]],
  [10, -1, [0, 9]],
  [10, 3, [910, 999]],
  [10, -2, []],
  [10, 4, []],
  [0, -1, []],
])('of 1000 photos, from number %i, group %i', (tapped, group, ends) => {
  const shown = photoWindow([...Array(1000).keys()], tapped, group)
  expect([...shown.slice(0, 1), ...shown.slice(-1)]).toEqual(ends)
})

test('plates keep the order of their first row, and rows without one come together', () => {
  const data = [
    { car_plate_number: '粤B2', count: 2, mucktype: '好土' },
    { count: 1, mucktype: '好土' },
    { car_plate_number: '粤B2' },
    { car_plate_number: '', count: 4, mucktype: '石块' },
  ]
  // A missing plate and an empty one share a group.
  expect(plateGroups({ data })).toEqual([
    {
      name: '粤B2',
      isNameless: false,
      lines: [
        [2, '好土'],
        [0, ['-']],
      ],
    },
    {
      name: '无车牌',
      isNameless: true,
      lines: [
        [1, '好土'],
        [4, '石块'],
      ],
    },
  ])
})
