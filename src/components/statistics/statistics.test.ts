/*
 * Feeds small hand-made rows to the helpers behind the statistics pages and compares what they
 * return, then mounts two tables and reads their text. The helper checks need no server, since
 * orders and counts go in as plain objects. The table checks depend on the order of the cells and
 * on their exact wording. Several truck cases spread the shared row `out` and override single
 * fields, so it must stay unchanged.
 */
import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import type { SiteOrder } from '@/api/endpoints/order'
import { carRows, destinationOf, lastExit, pictureOf } from './trucks/carRows'
import DaotuStatNew from './totals/DaotuStatNew.vue'
import DiggerCardTable from './tables/DiggerCardTable.vue'
import { heldWindow } from './trucks/heldWindow'
import { hourlyLoads } from './charts/hourlyLoads'

// Night shifts run past midnight, so "night" and "all" end at 06:00 on the day after the last
// chosen one.
test.each([
  ['24', '2024-05-01 00:00:00', '2024-05-02 23:59:59'],
  ['day', '2024-05-01 06:00:00', '2024-05-02 18:00:00'],
  ['night', '2024-05-01 18:00:00', '2024-05-03 06:00:00'],
  ['all', '2024-05-01 06:00:00', '2024-05-03 06:00:00'],
])('the phone counts shift "%s" from %s to %s', (shift, startTime, endTime) => {
  // Months count from 0 here, so 4 is May.
  const days = [new Date(2024, 4, 1), new Date(2024, 4, 2)]
  expect(heldWindow(shift, days)).toEqual({ startTime, endTime })
})

test('trucks of a day stand where their first orders do, and lack an excavator if one order does', () => {
  // An empty object counts as an excavator because it is truthy; leaving the argument out makes it
  // missing.
  const order = (car_plate_number: string, digger_loading?: object) =>
    ({ car_plate_number, digger_loading, status: 4 }) as SiteOrder
  // B starts without the tag, and its second order sets it for good through `||=`. The map keeps B
  // before A, although B's last order comes after A's.
  const rows = carRows([order('B', {}), order('A', {}), order('B')])
  expect(rows).toMatchObject([
    { car_plate_number: 'B', total: 2, showDefaultDiggerTag: true },
    { car_plate_number: 'A', total: 1, showDefaultDiggerTag: false },
  ])
})

const out = { car_plate_number: 'A', status: 4, out_img_path: 'a.png', finish_time: '2024-05-01 08:30:00' }
// Status 1 hides both values, even though `out` has an exit picture and a finish time.
test.each([
  ['on the site', { ...out, status: '1' }, ['-', '-']],
  ['at a dumping place', { ...out, is_assign: 1, muckplace: '西山' }, ['西山', '08:30:00']],
  ['elsewhere', { ...out, is_assign: 0 }, ['自倒', '08:30:00']],
])('a truck %s', (_, row, told) => {
  expect([destinationOf(row), lastExit(row)]).toEqual(told)
})

test('pictures come from the phone only for orders that it holds', () => {
  vi.stubGlobal('AppBaseConfig', { imgUrl: 'https://img/' })
  const img = JSON.stringify({ out: ['first.png', 'second.png'] })
  // An `isupload` of 0 already marks a held order; without the field the number falls back to -1.
  expect(pictureOf({ ...out, isupload: '0' }, { 'a.png': 'data:' })).toBe('data:')
  expect(pictureOf(out, {})).toBe('https://img/a.png')
  expect(pictureOf({ car_plate_number: 'A', img })).toBe('https://img/first.png')
})

test('the chart of several days runs from the first to the last one, in the order of time', () => {
  const loads = hourlyLoads(
    {
      assignCount: [
        { finish_time: '2024-05-01 08', total: 2 },
        { finish_time: '2024-05-02 07', total: '3' },
      ],
      noAssignCount: [{ finish_time: '2024-05-01 09', total: 1 }],
    },
    { workType: '24', startDate: '2024-05-01', endDate: '2024-05-03' },
  )
  // 1 May is known from its 08 hour and gets no extra start, while 3 May has no counts, so its
  // hour 23 is added with zeros.
  expect(loads).toEqual({
    hours: ['2024-05-01 08', '2024-05-01 09', '2024-05-02 07', '2024-05-03 23'],
    渣土场: [2, 0, 3, 0],
    自倒: [0, 1, 0, 0],
  })
})

test('the chart of a shift runs from 6 to 5 o’clock', () => {
  const { hours, 自倒: elsewhere } = hourlyLoads(
    { noAssignCount: [{ finish_time: '2024-05-02 05', total: 4 }] },
    { workType: 'night', startDate: '2024-05-01', endDate: '2024-05-01' },
  )
  // Hour 05 is the last slot: (23 + 6) % 24 = 5.
  expect([hours.length, hours[0], hours[23], elsewhere[23]]).toEqual([24, '06:00', '05:00', 4])
})

test('the chart of a shift over several days counts them all', () => {
  const assignCount = [1, 2].map((day) => ({ finish_time: `2024-05-0${day} 08`, total: day + 1 }))
  const period = { workType: 'day', startDate: '2024-05-01', endDate: '2024-05-02' }
  // Slot 2 is 08:00, where both days add up: 2 + 3 = 5.
  expect(hourlyLoads({ assignCount }, period).渣土场[2]).toBe(5)
})

test('a muck type is told by truck or by dumping place', async () => {
  const child = [
    {
      car_plate_number: 'A',
      child: [
        { muckplace: 'P1', total: 1 },
        { muckplace: 'P2', total: 2 },
      ],
    },
    { car_plate_number: 'B', child: [{ muckplace: 'P2', total: 3 }] },
  ]
  const table = mount(DaotuStatNew, { props: { data: { mucktype: '黄土', child } } })
  const rows = () => table.findAll('.row').map((row) => row.text())
  expect(rows()).toEqual(['车牌号码倒土方式工单', 'AP11车P22车', 'BP23车'])
  // Vue renders again asynchronously, so the rows are read only after this wait.
  await table.setProps({ statMode: 'place' })
  expect(rows()).toEqual(['倒土方式车牌号码工单', 'P1A1车', 'P2A2车B3车'])
})

test('times on duty tell when they end on the next day, or not yet', () => {
  const periods = [
    { start_time: '2024-05-01 22:10:00', end_time: '2024-05-02 02:30:00', count: 5 },
    { start_time: '2024-05-02 08:00:00' },
  ]
  const table = mount(DiggerCardTable, { props: { data: { 李铁牛: { '1号': periods } } } })
  expect(table.text()).toContain('22:10(上) 次日 02:30(下)5')
  expect(table.text()).toContain('08:00(上)  - (下)0')
})
