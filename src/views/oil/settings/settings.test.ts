/*
 * Checks the rules of the station form and the upper limit of a price, without mounting a page.
 * The cases vary one loaded, complete station by a single field.
 */
import { expect, test } from 'vitest'
import { limitPrice } from './prices'
import { isUnchanged, problemOf, stationForm } from './stationForm'

const company = { id: 1, title: '深南石化' }
const loaded = stationForm(1, {
  id: 1,
  title: '南坪加油站',
  area: '南山区',
  address: '88号',
  manage_company: company,
})

// The unchanged form passes for an existing station but fails for a new one: it has a region, yet
// its `place` is empty because nothing was picked.
test.each([
  [{ title: '' }, false, '请输入油站名称'],
  [{ title: '南坪油站' }, false, '油站名称不少于5个汉字！'],
  [{ company: undefined }, false, '请选择公司名称'],
  [{ region: '' }, false, '请将油站地址补充完整！'],
  [{}, true, '请将油站地址补充完整！'],
  [{ address: '' }, false, '请将油站详细地址补充完整！'],
  [{}, false, undefined],
])('a station with %o, new: %s', (change, isNew, problem) => {
  expect(problemOf({ ...loaded, ...change }, isNew)).toBe(problem)
})

test('the price display and the company count as changes', () => {
  // Only the empty change may count as unchanged.
  const changes = [{}, { showPrice: 0 }, { company: { id: 2, title: '鹏程能源' } }]
  expect(changes.map((change) => isUnchanged({ ...loaded, ...change }, loaded))).toEqual([true, false, false])
})

test('a price above 1000 becomes 999.99', () => {
  expect(['', '1000', '1000.01', '2000'].map(limitPrice)).toEqual(['', '1000', '999.99', '999.99'])
})
