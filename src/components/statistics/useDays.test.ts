/*
 * Runs `useDays` against a small in-memory server to check which days stand in the list after
 * loads and reloads. Tests change the server between calls, and the next fetch sees the change.
 */
import { expect, test } from 'vitest'
import { useDays } from './useDays'

/** A server that gives one day at a time, from the newest on. */
function openDays(given: string[]) {
  // `emptied` names a day that is still served, but without records.
  const server = { days: given, emptied: '' }
  const list = useDays({
    async fetch(next = server.days[0]) {
      // The last day has nothing after it, so `next` is undefined and the list ends.
      const after = server.days.indexOf(next) + 1
      return { day: { date: next }, isEmpty: next === server.emptied, next: server.days[after] }
    },
  })
  return { server, list, shown: () => list.rows.value.map(({ date }) => date).join() }
}

test('days stand in the order in which they came, whatever their labels', async () => {
  const { list, shown } = openDays(['1月1日', '12月31日', '9月30日'])
  await list.reload()
  await list.loadNext()
  await list.loadNext()
  expect(shown()).toBe('1月1日,12月31日,9月30日')
})

test('days that stay during a reload make room for those that come', async () => {
  const { server, list, shown } = openDays(['5日', '4日', '3日', '2日'])
  await list.reload()
  for (let day = 0; day < 3; day++) await list.loadNext()

  // 4日 is gone, yet it stays until 3日 comes again: the old rows 4日, 3日, 2日 are then cut up to and
  // including 3日, which leaves 2日 below the fresh ones.
  server.days = ['6日', '5日', '3日', '2日']
  await list.reload({ keep: true })
  expect(shown()).toBe('6日,5日,4日,3日,2日')
  await list.loadNext()
  await list.loadNext()
  expect(shown()).toBe('6日,5日,3日,2日')
})

test('a day whose records have all been deleted goes with the reload', async () => {
  const { server, list, shown } = openDays(['5日', '4日'])
  await list.reload()
  await list.loadNext()
  server.emptied = '5日'
  await list.reload({ keep: true })
  expect(shown()).toBe('4日')
})

test('a day that names itself as the next one appears once, and ends the list', async () => {
  // The second load asks for 5日 and is sent to 5日 again, so `next` is dropped and the row is
  // replaced, not added.
  const list = useDays({ fetch: async () => ({ day: { date: '5日' }, next: '5日' }) })
  await list.reload()
  await list.loadNext()
  expect([list.rows.value.length, list.state.value]).toEqual([1, 'finished'])
})

test('days that are gone leave with the end of the list', async () => {
  const { server, list, shown } = openDays(['5日', '4日'])
  await list.reload()
  await list.loadNext()
  // Nothing follows 5日 now, so the reload itself reaches the end and only fresh rows remain.
  server.days = ['5日']
  await list.reload({ keep: true })
  expect(shown()).toBe('5日')
})
