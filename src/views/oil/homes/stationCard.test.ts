/*
 * Checks what a station's card says under both order models and for both kinds of user, and which
 * stations an attendant may enter. Rows are built by `row`, whose configuration string decides the
 * model.
 */
import { expect, test } from 'vitest'
import { entryRefusal, stationCard } from './stationCard'

const row = (id: number, more = {}, config = '') => ({
  project_id_FK: id,
  oilproject: { id, title: `油站${id}`, create_user: { config } },
  ...more,
})
const old = '{"switch_new_old_oil":"1"}'

// Each expectation lists activity, status and start. With the old switch on, `project_status` is
// ignored, so 3 there leaves the card inactive; a configuration that can't be parsed falls back to
// the fields without `old_`.
test.each([
  ['an attendant on duty', row(1, { work_status: 3 }), true, [true, '上班中', '开工时间：未开工']],
  ['an attendant elsewhere', row(1, { project_status: 3 }), true, [false, '管理', '开工时间：未开工']],
  [
    'the old model',
    row(1, { old_project_status: 3, old_project_time: '07:00' }, old),
    false,
    [true, '管理', '开工时间：07:00'],
  ],
  [
    'card work at an old station',
    row(1, { project_status: 3 }, old),
    false,
    [false, '管理', '开工时间：未开工'],
  ],
  [
    'a damaged configuration',
    row(1, { project_status: 3, project_time: '08:00' }, '{'),
    false,
    [true, '管理', '开工时间：08:00'],
  ],
])('the card of %s', (_, station, isAttendant, expected) => {
  const { isActive, status, start } = stationCard(station, isAttendant)
  expect([isActive, status, start]).toEqual(expected)
})

test('an attendant on duty enters only that station, and never a stopped one', () => {
  const rows = [row(1, { work_status: 3 }), row(2), row(3, { status: 2 })]
  expect(rows.map((one) => entryRefusal(one, rows))).toEqual([
    undefined,
    '您正在油站上班，不能进入其它油站',
    '该油站工地已停工',
  ])
})
