/*
 * Checks the statistics blocks against small replies: how volumes are rounded, which words name
 * fleets and excavators, and what remains of an empty reply. The builders are plain functions, so
 * no page or store is needed.
 */
import { expect, test } from 'vitest'
import { dataOverview, digMachineStat, placeStat, workTypeStat } from './blocks'

test.each([
  [12.5, '12.50'],
  ['7', '7.00'],
  [0, 0],
  [-3, 0],
  [undefined, 0],
])('a volume of %j reads %j', (carHopperSum, value) => {
  expect(dataOverview({ carHopperSum })).toContainEqual({ label: '总土方量(方)', value })
})

// Both shifts get the same loads, so just the fallback name can differ. The night total reads 0车
// above a line of 3 trucks because it is taken from nightCount, which is absent, and not summed
// from the lines.
test('each shift has its own word for a fleet without a name', () => {
  const types = [{ mucktype: '黄土', count: 3, car_company_count_arr: [{ car_company: '', count: 3 }] }]
  const { sections } = workTypeStat({ dayCount: 3, dayMucktypeCount: types, nightMucktyptCount: types })
  expect(sections).toMatchObject([
    { head: { count: '合计 3车' }, lines: [{ name: '黄土', parts: [{ name: '临时车队', count: '3车' }] }] },
    { head: { count: '合计 0车' }, lines: [{ parts: [{ name: '临时车' }] }] },
  ])
})

test.each([
  ['own', { name: '挖机名称：1', count: '工单：7' }, '大黄'],
  ['ofBosses', { name: '挖机编号：1', count: '装车单：7' }, 'A01'],
] as const)('excavators: %s', (kind, head, name) => {
  const diggerList = [{ digger_info: { digger_name: '大黄', name: 'A01' }, total: 7 }]
  const { sections } = digMachineStat({ diggerTotal: 1, orderTotal: 7, diggerList }, kind)
  expect(sections).toEqual([{ head, lines: [{ name, count: '7车' }] }])
})

// The sections themselves remain, without lines, which is what makes the page say that there is no
// data.
test('an empty reply gives zeros and no lines', () => {
  const blocks = [placeStat({}), workTypeStat({}), digMachineStat({})]
  expect(blocks.flatMap(({ sections }) => sections.flatMap(({ lines }) => lines))).toEqual([])
  expect(JSON.stringify(blocks)).not.toMatch(/undefined|NaN/)
})
