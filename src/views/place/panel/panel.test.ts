/*
 * Checks the place panel from the grouping of tickets and the texts of their rows up to the tabs,
 * which load from a simulated server. The tab tests select a site first, then open tabs and
 * compare the header's count with what was answered, also when an answer is late or refused.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { today } from '@/components/calendar/ranges'
import type { Facts } from '@/components/orders/card/fact'
import { usePlaceStore } from '@/store/place'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import { groupTickets, ticketFacts, unloadingFacts } from './rows'
import { usePlaceData } from './usePlaceData'

/**
 * A fact can be false where a row leaves it out, so such entries are passed on as they are.
 */
const lines = (facts: Facts) => facts.map((fact) => fact && fact.label + (fact.value as string))

function atSite() {
  const platform = simulate({ role: Role.placeBoss })
  usePlaceStore().MU_Place_setSelectedProject({ id: 701 })
  return { ...platform, ...usePlaceData(today) }
}

// The ids are the positions in the table. "03" isn't taken for a number because of its leading
// zero, so it stays behind "乙" and "-", in order of occurrence. Within "乙" the ticket without a
// time comes last.
test('groups begin with the names that are numbers, and hold their newest ticket first', () => {
  const tickets = [
    ['乙', ''],
    [undefined, '1'],
    ['12', '1'],
    ['03', '1'],
    ['乙', '1'],
    ['3', '1'],
    ['乙', '2'],
  ].map(([purchaser_name, used_time], id) => ({
    id,
    used_time,
    batch_fk: { batch_number: '1', purchaser_name },
  }))
  const groups = groupTickets(tickets, 'purchaser_name')
  expect(groups.map(({ name, list }) => `${name}:${list.map(({ id }) => id).join()}`)).toEqual([
    '3:5',
    '12:2',
    '乙:6,4,0',
    '-:1',
    '03:3',
  ])
})

test('rows show what there is of their records', () => {
  atSite()
  expect(lines(ticketFacts({ id: 1, ticket_number: 7 }, 'bill', false))).toContain('票码：7/-')
  const muckorder = {
    id: 1,
    order_sn: '1',
    car_plate_number: '粤B12345',
    carhopper: 0,
    out_weight: 25.3,
    in_weight: 12.15,
  }
  // A hopper of 0 means that the load is given by weight: 25.3 - 12.15 = 13.15.
  expect(lines(unloadingFacts({ muckorder }))).toContain('吨数：13.15吨')
  expect(unloadingFacts({})).toEqual([])
})

test('the header counts what the open tab lists', async () => {
  const { changeTab, count, keyword } = atSite()
  const counts = []
  for (const tab of ['bill', 'xp', 'car', 'cards', 'buyer', 'nitou'] as const) {
    expect(await changeTab(tab)).toBe(true)
    counts.push(count.value)
  }
  // The two tabs that load day by day set no total, hence their dashes.
  expect(counts).toEqual(['12', '4', '-', '-', '12', '12'])
  // The building sites' tab is still open from the loop. Its search filters the loaded groups, so
  // the count falls without another request.
  keyword.value = ' 滨江 '
  expect(count.value).toBe('6')
})

test('the key without a tab counts the captured plates', async () => {
  const { on, changeTab, count } = atSite()
  on('/api/placeorder/placeCarLogList', () => ({ status: 0, data: { list: [], sum: 7 } }))
  await changeTab('other')
  expect(count.value).toBe('7')
})

test('a late page of another site joins neither the list nor the count', async () => {
  const { hold, on, changeTab, lists, count } = atSite()
  const release = hold('/api/placeorder/ticketOrderList')
  const late = changeTab()
  // Lets the first request reach the held endpoint before the handler and the site are changed;
  // otherwise it could get the answer meant for the second.
  await flushPromises()
  on('/api/placeorder/ticketOrderList', (_, usual) => usual())
  usePlaceStore().MU_Place_setSelectedProject({ id: 703 })
  await changeTab()
  release()
  await late
  expect([lists.bill.isEmpty.value, count.value]).toEqual([true, '0'])
})

test.each([
  ['xp', '/api/muckplace/getPlaceUnLoadingList'],
  ['cards', '/api/unmanned/muckplaceorder-group'],
] as const)('a refusal fails the tab %s', async (tab, path) => {
  const { on, changeTab } = atSite()
  on(path, () => ({ status: -1, errmsg: '无权限', data: [] }))
  expect(await changeTab(tab)).toBe(false)
})
