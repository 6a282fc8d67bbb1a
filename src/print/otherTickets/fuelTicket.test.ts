/*
 * Checks the layout of the fuel ticket in both print sizes, and that printFuelTicket shows a
 * message instead of printing when it can't go on. Elements are looked up by id, so the ids are
 * part of what is fixed here.
 */
import { expect, test, vi } from 'vitest'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import type { PrintElement } from '@/print/elements'
import { buildFuelTicketJob, printFuelTicket } from './fuelTicket'

const order = {
  id: 1,
  order_sn: 'A1',
  carnumber_type: '0',
  oilcar_plate_number: '粤B12345',
  oil_total: '55.13',
}
const placed = (elements: PrintElement[] = []) =>
  Object.fromEntries(elements.map(({ id, printContent, x, y }) => [id, [printContent, x, y]]))

test('both prints hold the same lines in their own places', () => {
  simulate()
  const { data, data2, printtype } = buildFuelTicketJob({ ...order, oilproject_title: '站'.repeat(24) })
  // The 15 elements are the rule, title, code and order number, then nine rows, two of which hold
  // a total as well.
  expect([data.length, data2?.length, printtype]).toEqual([15, 15, 2])
  expect(placed(data)).toMatchObject({
    1: ['站'.repeat(20), 0, 70],
    2: [`${window.AppBaseConfig.infoUrl}/g?orderSn=A1`, 30, 150],
    5: ['车牌号码：粤B12345', 30, 300],
    7: ['行驶里程：0公里', 30, 380],
    10: ['加油合计: 55.13元', 300, 460],
    14: ['加油时间：', 30, 580],
  })
  expect(placed(data2)).toMatchObject({
    1: ['站'.repeat(10), 0, 120],
    4: ['工单:A1', 145, 370],
    13: ['尿素合计：0元', 250, 1040],
  })
})

// The longer price is 254 dots wide, and with the gap of 7 its total starts at 261. The shorter
// one fits before the usual column at 250.
test.each([
  ['3.20', 250],
  ['12.50', 261],
])('in large print, the total beside the urea price %s begins at %i', (urea_price, x) => {
  simulate()
  expect(placed(buildFuelTicketJob({ ...order, urea_price }).data2)[13]).toEqual(['尿素合计：0元', x, 1040])
})

test('a machine is named by its number and its hours', () => {
  simulate()
  const { data } = buildFuelTicketJob({ ...order, carnumber_type: 1, oilcar_sn: 'T08', work_time: 3.5 })
  expect([data[4].printContent, data[6].printContent]).toEqual(['车辆编号：T08', '运行时间：3.5小时'])
})

test.each([
  ['0', 5101, 'fine', 'APP配置不打印'],
  ['2', 1, 'fine', '工单不存在'],
  ['2', 5101, 'off', '小票未打印'],
] as const)(
  'copies %s of order %i, network %s: no print but "%s"',
  async (printNum, id, network, message) => {
    const { calls } = simulate({ role: Role.oilAdmin, network })
    await printFuelTicket({ id, printNum })
    await vi.waitFor(() => expect(document.querySelector('.van-toast')?.textContent).toContain(message))
    // Looked at only after the message has appeared, when the attempt has run its course.
    expect(calls('Print')).toEqual([])
  },
)
