/*
 * Exercises the day-by-day loading of a site's entries and the helpers that turn one entry into
 * card texts. The loading tests feed a simulated server a queue of replies and record the cursor
 * of each request, so they can check both where a request starts and when loading stops. The
 * helper tests pass small entries directly, with values as strings, numbers or missing, to pin
 * down the fallbacks.
 */
import { expect, test } from 'vitest'
import type { SiteInOrder } from '@/api/endpoints/project'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import { factsOf, lacksFleet, linkWayOf, photoOf } from './entryOrder'
import { useEntryDays } from './useEntryDays'

const entry = (fields: Partial<SiteInOrder>) => ({
  id: 1,
  order_sn: 'A',
  car_plate_number: '粤B1',
  ...fields,
})

const day = (date: string, list: unknown = []) => ({ date, list, nextDateTime: `${date} 00:00:00` })

/**
 * Each request takes the next reply from the queue, so the arguments stand in the order in which
 * the days are asked for.
 */
function serveDays(...replies: unknown[]) {
  const cursors: unknown[] = []
  simulate({ role: Role.siteAdmin }).on('/api/inOrder/getInCarCountList', (query) => {
    cursors.push((query as { date?: string }).date)
    return { status: 0, data: replies.shift() }
  })
  // Months count from 0 here: the period is 2 to 3 March 2026.
  return { cursors, days: useEntryDays({ days: [new Date(2026, 2, 2), new Date(2026, 2, 3)], plate: '' }) }
}

test.each([
  ['a day before the period', day('2026-03-01', [entry({})])],
  ['a day without a list', day('2026-03-02', null)],
  ['a day without a cursor', { date: '2026-03-02', list: [entry({})] }],
  ['nothing', null],
])('the days end at %s', async (_, last) => {
  const { cursors, days } = serveDays(day('2026-03-03'), last)
  await days.restart()
  await days.loadNext()
  // The first cursor is midnight after the period's last day, 3 March plus one; the second is the
  // `nextDateTime` of the first reply.
  expect(cursors).toEqual(['2026-03-04 00:00:00', '2026-03-03 00:00:00'])
  expect(days.rows.value).toEqual([{ date: '2026-03-03', entries: [] }])
  expect(days.state.value).toBe('finished')
})

test("a search begins with the server's latest day", async () => {
  // 9 March lies after the period and is still shown, since a reply is checked against the start
  // of the period but not against its end.
  const { cursors, days } = serveDays(day('2026-03-03'), day('2026-03-09'))
  await days.restart()
  await days.search()
  expect(cursors).toEqual(['2026-03-04 00:00:00', undefined])
  expect(days.rows.value).toMatchObject([{ date: '2026-03-09' }])
})

// Zeros count as "nothing to tell", even as the text "0.00". In the second case the hopper status
// comes from `ext_related`, because the entry has none of its own.
test.each([
  [{ is_out: '0', in_weight: '0.00', car_company: '', in_hopper_status: 0 }, { 工单状态: '未出场' }],
  [
    { is_out: 2, in_weight: 15.2, driver: { username: '刘' }, ext_related: { in_hopper_status: 2 } },
    { 工单状态: '已出场', 进场车重: '15.2吨', 司机: '刘', 进场车斗状态: '沾斗' },
  ],
])('the facts of %j', (fields, facts) => {
  const shown = factsOf(entry(fields)).filter((fact) => !!fact)
  expect(Object.fromEntries(shown.map(({ label, value }) => [label, value]))).toEqual(facts)
})

test('photo, link and fleet check fall back on what an entry has', () => {
  simulate()
  const { imgUrl, PRO_api } = window.AppBaseConfig
  expect(photoOf(entry({ img: '{"in":["a/1.png","a/2.png"]}' }))).toBe(`${imgUrl}a/1.png`)
  // Unreadable JSON falls back to an empty object, which leaves no path and so no address.
  expect(photoOf(entry({ img: '{' }))).toBeUndefined()
  expect(linkWayOf(entry({ digger_loading: {}, jsonstr: '{"bindType":2}' }))).toBe('出场手动关联')

  window.AppBaseConfig.fleetCheckSites = [
    { api: PRO_api, projectId: 7 },
    { api: 'https://other', projectId: 8 },
  ]
  // The text "7" matches the number 7. The second entry names a fleet, and the site of the third
  // is configured for another API, so neither is reported.
  const entries = [{ project_id_FK: '7' }, { project_id_FK: 7, car_company: '顺达' }, { project_id_FK: 8 }]
  expect(entries.map(entry).map(lacksFleet)).toEqual([true, false, false])
})
