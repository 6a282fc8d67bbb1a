/*
 * Covers the task helpers, the merging of stops into markers and the hand-over to the map app. The
 * cases sit on borders: just after midnight, names of eight and nine characters, positions that
 * differ in the seventh decimal.
 */
import { afterEach, expect, test, vi } from 'vitest'
import type { RoutePoint } from '@/api/endpoints/driver'
import { simulate } from '../../../../sim/testPlatform'
import { openAmapNavigation } from './navigation'
import { buildMarkerRenderList, stopsOf } from './routeMap'
import { isRerouted, routeText, statusOf, tagOf } from './task'

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test.each([
  ['2025-03-05', '2025-03-05 00:00:01', '进行中', true],
  ['2025-03-05 23:00:00', '2025-03-04 23:59:59', '进行中', false],
  ['2025-03-05', undefined, '进行中', false],
  ['2025-03-06', '2025-03-05 00:00:01', '待出发', false],
  ['2025-03-04', '2025-03-04 08:00:00', '已完成', false],
])('on 5 March, a task of %s changed at %s', (task_date, create_time, ...shown) => {
  // Fixes only the date, as fake timers aren't switched on; afterEach brings the real clock back.
  vi.setSystemTime('2025-03-05 00:10')
  const task = { id: 1, task_date, histories: [{ create_time }] }
  expect([statusOf(task), isRerouted(task)]).toEqual(shown)
})

test('a route in one line', () => {
  const line = (...names: string[]) =>
    routeText({ id: 1, transport_route: names.map((point_name) => ({ point_name, name: '别名' })) })
  // Eight characters stay whole and the ninth causes the cut. The empty point_name is skipped,
  // although `name` is filled.
  expect(line('12345678', '', '123456789')).toBe('12345678 -> 12345678...')
  expect(line('', '')).toBe('-')
})

test('both ends are tagged as parking places', () => {
  const route = [{ point_type: 2 }, { point_type: 4 }, { point_type: null, type: '3' }, { point_type: 3 }]
  expect(route.map((_, i) => tagOf(route, i))).toEqual(['起点停车场', undefined, '卸土点', '终点停车场'])
})

/**
 * `more` is spread last, so a case can replace the default parking type.
 */
const at = (name: string, lat: number, more?: RoutePoint) => ({ name, lat, lng: 114, point_type: 1, ...more })

// An asterisk marks the active marker. In the round trip both A's round to 30.123456 and become
// one place that is start and end. In the last case the third stop shares id 2 with the second,
// which already shares its spot with the first, so all three merge under A.
test.each([
  ['a round trip', [at('A', 30.1234561), at('B', 31), at('A', 30.1234564)], ['*起/终：A', 'B']],
  [
    'one way',
    [at('A', 30), at('无', 0), at('B', 31), at('C', 32, { point_type: 4 })],
    ['起：A', 'B', '*终：C'],
  ],
  ['a loading point first', [at('A', 30, { point_type: 2 }), at('B', 31)], ['A', '终：B']],
  ['two ids at one spot', [at('A', 30, { id: 1 }), at('B', 30, { id: 2 }), at('C', 31)], ['起：A', '*终：C']],
  [
    'a merged id elsewhere',
    [at('A', 30, { id: 1 }), at('B', 30, { id: 2 }), at('B', 31, { id: 2 })],
    ['*起/终：A'],
  ],
])('the markers of %s, with the third stop picked', (_, route, labels) => {
  // Index 2 counts only stops with a position: 无 is dropped one way, which makes C the third. With
  // two stops nothing is active.
  const markers = buildMarkerRenderList(stopsOf(route), 2)
  expect(markers.map(({ label, isActive }) => (isActive ? '*' : '') + label)).toEqual(labels)
})

test('an iPhone without the map app is shown its store page', async () => {
  const { on, calls } = simulate()
  // This status counts as a failure, which triggers the second openurl call with the store page.
  on('openurl', () => ({ status: '1' }))
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Mozilla/5.0 (iPhone)')
  openAmapNavigation({ name: 'A&B', lat: '22.50', lng: 114 })
  await vi.waitFor(() => expect(calls('openurl')).toHaveLength(2))
  expect(calls('openurl').map(({ params }) => params)).toEqual([
    { url: 'iosamap://path?sourceApplication=trvo&dlat=22.5&dlon=114&dname=A%26B&dev=0&t=7' },
    { url: window.AppBaseConfig.iosMapAppUrl },
  ])
})
