/*
 * Checks how raw position rows become map points, how long a way is, where a truck stood, and
 * which period is asked for. Small helpers build the input: `row` a raw position, `way` a track of
 * lettered places, `at` a time on one fixed day.
 */
import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import {
  arrivalTrackWindow,
  liveWindow,
  orderTrackWindow,
  standingMarks,
  timeConversion,
  toMapPoints,
  trackLength,
} from './track'

/**
 * Raw rows carry degrees multiplied by 600000.
 */
const row = (lon: number, lat: number) => ({ lon: lon * 600000, lat: lat * 600000 })
/** Each letter is a place, 1.11 km north of the letter before it. */
const way = (letters: string) =>
  letters.split('').map((letter) => ({ longitude: 114, latitude: 22 + letter.charCodeAt(0) / 100 }))
const at = (time: string) => `2024-05-01 ${time}`

test('rows without a fix are no part of a track, nor of its length', () => {
  // Only the two rows with both coordinates remain; a zero in either one, or an empty row, drops
  // out.
  const rows = [row(0, 0), row(116.404, 39.915), row(116.404, 0), {}, row(116.404, 39.925), row(0, 0)]
  const points = toMapPoints(rows)
  expect(points).toHaveLength(2)
  expect(points[0].longitude).toBeCloseTo(116.410244, 6)
  expect(points[0].latitude).toBeCloseTo(39.916404, 6)
  expect(trackLength(points, 0)).toBe('1.11')
})

test.each([
  ['AAA', 0, '0.00'],
  ['ABBA', 0, '2.22'],
  ['AB', 12.3456, '12.3456'],
])('the way %s with the distance %s is %s km long', (letters, distance, length) => {
  // A distance of 0 makes the length come from the points, so the way there and back, ABBA, counts
  // twice 1.11 km. Another distance is taken as it is, unrounded.
  expect(trackLength(way(letters), distance)).toBe(length)
})

test.each([
  ['ABC', []],
  ['AAAAA', [[0, 5]]],
  ['ABBBCD', [[2, 2]]],
  ['ABBBC', [[2, 3]]],
  ['ABB', [[1, 2]]],
])('on the way %s the truck stood at [start, width] %j', (letters, marks) => {
  // Marks are fractions of the whole track; times its number of points they become counts, so 0.4
  // of the five points in ABBBC is 2.
  const inPoints = (part: number) => Math.round(part * letters.length)
  expect(standingMarks(way(letters)).map(({ left, width }) => [left, width].map(inPoints))).toEqual(marks)
})

test('the time of a point is read whatever parts its day from its hour', () => {
  for (const between of '/ T-') expect(timeConversion(`20240501${between}093007`)).toBe(at('09:30:07'))
  expect(timeConversion()).toBe('')
})

test.each([
  ['a fresh order', orderTrackWindow(at('10:00:00'), dayjs(at('11:00:37'))), '09:59:00', '10:59:37'],
  ['an older order', orderTrackWindow(at('10:00:00'), dayjs(at('13:05:00'))), '09:59:00', '11:59:00'],
  ['an arrival', arrivalTrackWindow(at('10:00:00'), at('15:00:00')), '10:00:00', '14:59:00'],
  [
    'a late arrival',
    arrivalTrackWindow('2024-04-20 10:00:00', '2024-05-02 00:00:30'),
    '00:00:30',
    '23:59:30',
  ],
  ['the live position', liveWindow(dayjs(at('13:05:00'))), '12:54:00', '13:04:00'],
])('the window of %s', (_name, period, start, end) => {
  // No window ends later than a minute before the later time given. An order's starts a minute
  // early and lasts two hours at most: 09:59 to 11:59. The late arrival keeps only the day before
  // it, not the eleven days since the start.
  expect(period).toEqual({ qryBtm: at(start), qryEtm: at(end) })
})
