/*
 * Checks the sums of the truck trips, with counts given as numbers and as texts.
 */
import { expect, test } from 'vitest'
import { loadingsByPlate, releaseFigures, releasesByPlate } from './trips'

// The second case keeps the difference at 0, where 0 less 2 would be negative.
test.each([
  [{ total: 10, zd: '3', car_count: 4 }, [10, 7, 3, 4]],
  [{ total: 0, zd: 2 }, [0, 0, 2, 0]],
  [{}, [0, 0, 0, 0]],
])('the figures of %o', (releases, figures) => {
  expect(releaseFigures(releases).map(({ value }) => value)).toEqual(figures)
})

test('releases are summed for each driver and each plate, also when counts are texts', () => {
  const trips = { 粤B12345: { 刘: { 东湖: { 黄土: 2, 淤泥: '3' } }, 马: { 自倒: { 黄土: 1 } } } }
  const [{ total, lines }] = releasesByPlate(trips)
  // Drivers only: 5 and 1. Adding every line would count each trip twice and give 12.
  expect(total).toBe(6)
  expect(lines.map(({ name, count }) => `${name}${count}`)).toEqual([
    '刘5',
    '东湖(黄土) 2',
    '东湖(淤泥) 3',
    '马1',
    '自倒(黄土) 1',
  ])
})

test('a supplementary trip counts once, though it is listed at both of its ends', () => {
  // 4 at one end and '4' at the other make 8, which is halved.
  expect(loadingsByPlate({ 粤B12345: { 滨江: { count: 4 }, 东湖: { count: '4' } } })[0].total).toBe(4)
})
