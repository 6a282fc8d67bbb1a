/*
 * Checks the layout of the soil ticket under different print settings, and the timing and order in
 * which printControl sends a run of tickets. Layouts are compared as strings of id@y, so a
 * shifted, missing or extra element shows up at once. The runs use fake timers and read the print
 * calls that the simulated platform has recorded.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { simulate } from '../../../sim/testPlatform'
import type { PrintJob } from '@/print/elements'
import { buildSoilTicketJob, printControl } from './soilTicket'

const remark = 'abcdefghijklmnopqrstuvwxyz1234'
const ticket = { id: 1, serial_number: 'TP-1', print_remark: remark }
/**
 * Type 2 is the QR code; a sheet without one gives undefined.
 */
const codeOf = ({ data }: PrintJob) => data.find(({ type }) => type === 2)?.printContent
const on = (...names: string[]) => Object.fromEntries(names.map((name) => [`print_invoice_${name}`, '1']))

test.each([
  ['no setting', null, '9@240 10@280 11@320 11@360 11@400'],
  ['nothing on', { print_invoice_print_time: 0 }, '10@240 11@280 11@320 11@360'],
  ['an unknown flag', on('logo', 'time', 'batch'), '8@280 4@320 9@360 10@400 11@440 11@480 11@520'],
  [
    'every line',
    on('print_time', 'batch', 'buyer', 'seller', 'no', 'time'),
    '9@240 4@280 5@320 7@360 6@400 8@455 10@495 11@535',
  ],
])('the lines of a ticket with %s', (_, print_setting, places) => {
  const { data } = buildSoilTicketJob(ticket, { print_setting })
  expect(data.map(({ id, y }) => `${id}@${y}`).join(' ')).toBe(`2@75 3@170 ${places} 13@600 14@575 12@240`)
})

// The remark now ends at 575, so the box and its label move down by 40 and the code goes from 240
// to 740.
test('the box and the code make way for the large line and for blank ones', () => {
  const print_setting = on('no', 'batch', 'logo', 'buyer', 'seller', 'time')
  const { data } = buildSoilTicketJob(ticket, { print_setting })
  expect(data.map(({ id, y }) => `${id}@${y}`).join(' ')).toBe(
    '2@75 3@170 6@240 4@295 5@375 7@415 8@455 9@495 10@535 11@575 13@640 14@615 12@740',
  )
})

test.each([
  ['建筑垃圾', { type: 6, txtSize: '7' }],
  ['混合建筑垃圾', { type: 1, txtSize: '3', x: 143 }],
])('the soil type %s stays inside its box', (muck_type_name, look) => {
  const batch_fk = { batch_number: '1', muck_type_name, car_hopper: 18.5 }
  expect(buildSoilTicketJob({ id: 1, batch_fk }, {}).data.find(({ id }) => id === 13)).toMatchObject(look)
})

// The 30 characters are split 8, 8, 8 and 6 over four lines, or 17 and 13 over two when the number
// line is on. An absent remark still fills its four lines.
test.each([
  [on('batch', 'buyer'), remark, ['打印备注：abcdefgh', 'ijklmnop', 'qrstuvwx', 'yz1234']],
  [on('batch', 'buyer', 'no'), remark, ['打印备注：abcdefghijklmnopq', 'rstuvwxyz1234']],
  [{}, undefined, ['打印备注：-', '', '', '']],
])('with %o the remark %s is cut to the room that is left', (print_setting, print_remark, lines) => {
  const { data } = buildSoilTicketJob({ id: 1, print_remark }, { print_setting })
  expect(data.filter(({ id }) => id === 10 || id === 11).map((line) => line.printContent)).toEqual(lines)
})

function printer() {
  const { calls } = simulate()
  // Without fake time the runs would take real seconds; the real timers come back even when a test
  // fails.
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  return () => calls('Print').map(({ params }) => codeOf(params as PrintJob))
}

test('a run sends a sheet a second, each ticket before its copy without a code, and ends', async () => {
  const printed = printer()
  printControl([ticket, { id: 2, serial_number: 'TP-2' }], {}, true)
  await vi.advanceTimersByTimeAsync(999)
  expect(printed()).toEqual([])
  await vi.advanceTimersByTimeAsync(500)
  expect(printed()).toEqual(['TP-1'])
  await vi.advanceTimersByTimeAsync(60_000)
  expect(printed()).toEqual(['TP-1', undefined, 'TP-2', undefined])
  // No timer may be left once the last sheet is out.
  expect(vi.getTimerCount()).toBe(0)
})

test('a ticket comes out once when the rest of an interrupted run is printed again', async () => {
  const printed = printer()
  // Each call makes new objects, so repeated tickets can't be recognised by object identity.
  const tickets = () => ['TP-1', 'TP-2', 'TP-3', 'TP-4'].map((serial_number, id) => ({ id, serial_number }))

  printControl(tickets(), {}, false)
  await vi.advanceTimersByTimeAsync(1500)
  printControl(tickets().slice(1, 3), {}, false)
  await vi.advanceTimersByTimeAsync(60_000)
  // TP-2 and TP-3 were still waiting when they were sent again. They come out once, after TP-4,
  // which keeps its place from the first run.
  expect(printed()).toEqual(['TP-1', 'TP-4', 'TP-2', 'TP-3'])
})
