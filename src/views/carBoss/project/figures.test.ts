/*
 * Checks the pure functions that turn the site's statistics into counts, names and table lines,
 * with emphasis on missing fields and on numbers that arrive as texts.
 */
import { expect, test } from 'vitest'
import { busiestFirst, destinationLines, driverName, dumpingLines, orderCounts, sumOfOrders } from './figures'

// The second and third cases differ on purpose: a `zd` of 0 leaves all 12 orders in the second
// figure, a missing one leaves 0.
test.each([
  [{ total: 12, zd: '5', delete: 1 }, [12, 7, 5, 1]],
  [{ total: 12, zd: 0 }, [12, 12, 0, 0]],
  [{ total: 12 }, [12, 0, 0, 0]],
  [undefined, [0, 0, 0, 0]],
])('the overview %j reads %j', (overview, counts) => {
  expect(orderCounts(overview).map(({ value }) => value)).toEqual(counts)
})

test('counts that come as texts are added and sorted as numbers', () => {
  expect(sumOfOrders([{ total: '2' }, { total: '3' }, {}])).toBe(5)
  const groups = ['3', '10', 5].map((count) => ({ count }))
  // Compared as texts, '10' would come last, because '1' sorts before '3' and '5'.
  expect(busiestFirst(groups).map(({ count }) => count)).toEqual(['10', 5, '3'])
})

test.each([
  [{ driver: { username: '曹伟' }, status: 1 }, '曹伟'],
  [{ driver: null, status: '-1' }, '-（已移除）'],
])('the driver %j is called %s', (driver, name) => expect(driverName(driver)).toBe(name))

test("a group's table names each driver and destination once", () => {
  const [{ name, lines }] = dumpingLines({
    A: { 曹伟: { 东湖: { 黄土: 2, 淤泥: 1 }, 自倒: { 黄土: 4 } }, 邓明: { 东湖: { 石渣: 3 } } },
  })
  expect(name).toBe('A')
  // The cells contain non-breaking spaces, which `\s` matches too. A blank cell stands for a name
  // already given above.
  expect(lines.map((cells) => cells.join('|').replace(/\s/g, ''))).toEqual([
    '曹伟|东湖|(2车)黄土',
    '||(1车)淤泥',
    '|自倒|(4车)黄土',
    '邓明|东湖|(3车)石渣',
  ])
})

test("a driver's card calls a trip without a dumping site 自倒", () => {
  const list = [{ total: 2, muckplace: { title: '东湖' } }, { total: 1 }]
  // The 3 is the plate's own `total`, not a sum of its trips.
  expect(destinationLines({ list: [{ car_plate_number: 'A', total: 3, list }] })[0].lines).toEqual([
    [3, [' (2车)东湖', ' (1车)自倒']],
  ])
})
