/*
 * Checks the helpers behind the entry of a loading: which recognised line counts as the weight,
 * what a typed weight keeps, and which plates and prefixes are suggested. Those are called
 * directly, with localStorage carrying the prefix from one call to the next. The last test instead
 * runs the store and `useBossConfig` against the simulated platform, where a request first fails
 * and then works.
 */
import { expect, test } from 'vitest'
import { useDigMachineStore } from '@/store/digMachine'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import { useBossConfig } from '../useBossConfig'
import { likelyPrefix, rememberPrefix, getPlateList } from './knownPlates'
import { filterData, isWeight, readWeight } from './weight'

// The last number above 0 and below 100 wins: 108.0 is out of range, so 12.5 is taken. Words
// without digits become NaN, which fails both comparisons.
test.each([
  [['35.62', '毛重'], '35.6'],
  [['12.5', '30'], '30.0'],
  [['净重12.5t', '108.0'], '12.5'],
  [['0.0'], ''],
  [[], ''],
])('the lines %j give the weight %j', (lines, weight) => {
  expect(readWeight(lines.map((words) => ({ words })))).toBe(weight)
})

// The range is checked on what is kept, so 0.05 is cut to 0.0 first and then falls below 0.1.
test.each([
  ['12.345', '12.3', true],
  ['1.2.3', '1.2', true],
  ['.5', '5', true],
  ['999.9t', '999.9', true],
  ['0.1', '0.1', true],
  ['0.05', '0.0', false],
  ['1000', '1000', false],
  ['', '', false],
])('a typed weight %j is kept as %j, and taken: %s', (typed, kept, isTaken) => {
  expect([filterData(typed), isWeight(kept)]).toEqual([kept, isTaken])
})

// Six characters are the longest tail, so D12345 suggests nothing although a known plate contains
// it.
test.each([
  ['12', ['粤B91234', '粤BD12345']],
  ['', []],
  ['D12345', []],
])('the tail %j suggests %j', (tail, plates) => {
  expect(getPlateList(tail, ['粤B91234', '粤BD12345', '粤B91234', '湘A55555'])).toEqual(plates)
})

// The remembered prefix wins over the city, so it has to be stored last.
test("the prefix is the last truck's, else the city's, else 粤B", () => {
  localStorage.setItem('DIG_DRIVER_GO_WORK_CITY', '某市')
  expect(likelyPrefix()).toBe('粤B')
  localStorage.setItem('DIG_DRIVER_GO_WORK_CITY', '武汉市')
  expect(likelyPrefix()).toBe('鄂A')
  rememberPrefix('湘C12345')
  expect(likelyPrefix()).toBe('湘C')
})

test('what could not be read at the start is there for the first loading', async () => {
  const sim = simulate({ role: Role.diggerDriver })
  const machines = useDigMachineStore()
  machines.MU_DIGGER_INFO({ id: 1, digger_id: 701, digger_boss_id: 13, buildingproject_related: { id: 105 } })
  const { load, merge } = useBossConfig()
  // The first load runs into the cut, and `merge` has to make up for it once the request works
  // again.
  sim.cut('/diggerapi/digger/getConfig')
  await load()
  sim.on('/diggerapi/digger/getConfig', (_, usual) => usual())
  await merge()
  const { siteSoil, car } = machines.loadingConfigList
  expect([siteSoil[0]?.title, car[0]?.title]).toEqual(['黄土', '后八轮'])
})
