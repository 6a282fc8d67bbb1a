/*
 * Checks the rules of the oil store that are easy to break: the order of the stations for each
 * role, the model read from a configuration, the default for prices, and where stock balances are
 * stored. The tests that need a server set up a simulated platform with a signed-in role and
 * station 501, then replace single answers.
 */
import { expect, test } from 'vitest'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import { useUserStore } from '@/store/user'
import { useOilStore } from '.'
import { inDisplayOrder, stationModel } from './stations'

async function atStation(role: Role) {
  const platform = simulate({ role })
  await useUserStore().GetInfo()
  await useUserStore().SetSelectRole(role)
  const oil = useOilStore()
  oil.MU_selectedOilpro({ id: 501, title: '南坪加油站' })
  return { ...platform, oil }
}

// An oilAdmin sees d first because he is on duty there, then c before b as the newer of those at
// work, then a and e as listed. For an oilBoss duty doesn't count, so d stays between a and e.
test.each([
  [Role.oilAdmin, 'dcbae'],
  [Role.oilBoss, 'cbade'],
  [Role.driver, ''],
])('role %i sees its stations in the order %j', (role, order) => {
  const rows = [
    { project_id_FK: 'a' },
    { project_id_FK: 'b', project_status: 3, project_time: '2026-01-01 08:00:00' },
    { project_id_FK: 'c', project_status: '3', project_time: '2026-01-02 08:00:00' },
    { project_id_FK: 'd', work_status: 3 },
    { project_id_FK: 'e' },
  ]
  expect(
    inDisplayOrder(rows, role)
      .map((row) => row.project_id_FK)
      .join(''),
  ).toBe(order)
})

// The text "1" counts like the number 1; another number or damaged JSON falls back to 0.
test.each([
  ['{"switch_new_old_oil":"1"}', 1],
  ['{"switch_new_old_oil":2}', 0],
  ['{damaged', 0],
  ['', 0],
])('the configuration %j means model %i', (config, model) => {
  expect(stationModel({ oilproject: { id: 1, title: '', create_user: { config } } })).toBe(model)
})

test('a station without a price setting hides prices, which are shown before any is chosen', () => {
  const oil = useOilStore()
  expect(oil.showPrice).toBe(1)
  oil.MU_selectedOilpro({ id: 1, create_user: { config: '{"switch_oil_inventory":1}' } })
  expect([oil.showPrice, localStorage.getItem('showPrice')]).toEqual([0, '0'])
  expect(JSON.parse(localStorage.getItem('selectedOil')!).create_user.configObj).toEqual({
    switch_oil_inventory: 1,
  })
})

test('a station without any delivery has a stock of 0, so that the first can be booked', async () => {
  const { oil, on } = await atStation(Role.oilBoss)
  on('/oilapi/OilStock/inList', () => ({ status: 0, data: { stock_number: null, total_in: null, data: [] } }))
  await oil.AC_getInOilStocktList({ material_type: 0, startDate: '', endDate: '', page: 1, inType: [0] })
  expect(oil.reperOil).toEqual({ stock_balance: 0, total_balance: 0 })
})

test('a balance goes to its own material and its own station', async () => {
  const { oil, on } = await atStation(Role.oilBoss)
  on('/oilapi/OilStock/list', () => ({
    status: 0,
    data: { stock_number: 9, urea_stock: 3, urea_total_in: 4 },
  }))
  const query = { material_type: 1, startDate: '', endDate: '', page: 1, inType: [0] }
  await oil.AC_getStocktList(query)
  // Material 1 fills the urea balance with 3 and 4. The oil balance stays empty although the same
  // answer carries a stock of 9.
  expect([oil.reperOil.stock_balance, oil.reperUrea]).toEqual(['', { stock_balance: 3, total_balance: 4 }])

  // Not awaited yet, so that station 502 is opened while the request for 501 is still under way.
  const late = oil.AC_getStocktList(query)
  oil.MU_selectedOilpro({ id: 502 })
  await late
  expect(oil.reperUrea.stock_balance).toBe('')
})
