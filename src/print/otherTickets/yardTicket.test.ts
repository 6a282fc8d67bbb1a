/*
 * Checks the weighbridge ticket as pairs of height and text, which shows both what a row says and
 * whether rows before it were left out or added. Further tests measure long names against the
 * paper and follow a server reply that holds no order.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { simulate } from '../../../sim/testPlatform'
import type { YardServerOrder } from '@/api/endpoints/ware'
import { Role } from '@/utils/roles'
import { NORMAL_SIZE, PAPER_WIDTH, textWidth } from '@/print/paper'
import { buildYardTicketJob, printYardTicket } from './yardTicket'

afterEach(() => vi.unstubAllGlobals())

/**
 * Only the loading manager is given. An in ticket therefore names that person as releaser, while
 * the out ticket further down leaves the releaser blank.
 */
const order: YardServerOrder = {
  id: 1,
  sn: 'X',
  unit_id_FK: 1,
  weight_load: 30.5,
  weight_empty: 12.26,
  work_type: 4,
  create_time: '2026-03-09 21:00:00',
  manager_load: { username: '罗燕' },
}

function ticket(change: Partial<YardServerOrder>, type = 1) {
  simulate()
  return buildYardTicketJob({ ...order, ...change }, 1, type).data
}
const lines = (...given: Parameters<typeof ticket>) =>
  ticket(...given).map(({ y, printContent }) => `${y} ${printContent}`)

// Rows start at 195 and are 40 apart, so a missing row moves up what follows: with an empty weight
// of '0.00' there is no net row and the shift stands at 435 instead of 475. The reprint stamp's
// text stands at 485, 30 above the settlement row.
test.each<[Partial<YardServerOrder>, string[]]>([
  [{}, ['315 放行人：罗燕', '395 重车过磅：30.5吨', '435 净重：18.24', '475 班次：晚班(3月9日)']],
  [{ weight_empty: '0.00' }, ['395 空车过磅：-吨', '435 班次：晚班(3月9日)']],
  [{ unit_id_FK: 2, volume: 18 }, ['355 计量单位：方', '395 方数：18方', '475 结算方式：-']],
  [{ unit_id_FK: 3 }, ['355 计量单位：无计量', '435 结算方式：-']],
  [{ print_count: 1 }, ['485 第2次打印', '515 结算方式：-']],
  [{ project_related: { title: '料'.repeat(25) } }, [`50 ${'料'.repeat(20)}`]],
])('the ticket of an in order with %o', (change, expected) => {
  expect(lines(change)).toEqual(expect.arrayContaining(expected))
})

test('an out ticket names its direction, also in its code', () => {
  const expected = ['125 https://ticket.example.com/g?w=X&t&inout=2', '235 出料名称：-', '315 放行人：']
  expect(lines({}, 2)).toEqual(expect.arrayContaining(expected))
})

test('long names stay on the paper, and clear of what stands beside them', () => {
  const title = '名'.repeat(20)
  // The car type keeps 12 characters, which with its label reach 30 + 15 * 24 = 390. That is past
  // the second column at 330, so the unit must get a row of its own. The slice drops the four head
  // elements.
  const body = ticket({ client: { title }, car_type: { title: title.slice(8) } }).slice(4)
  const rightOf = ({ x = 0, printContent = '' }) => x + textWidth(printContent, NORMAL_SIZE)
  // An element with a neighbour at the same height must end before that neighbour, any other
  // before the paper's edge.
  for (const [i, element] of body.entries())
    expect(rightOf(element)).toBeLessThanOrEqual(body[i + 1]?.y === element.y ? body[i + 1].x! : PAPER_WIDTH)
})

test('the plate begins where its label ends', () => {
  const [, label, plate] = ticket({})
  expect(plate.x).toBeGreaterThanOrEqual(label.x! + textWidth(label.printContent!, NORMAL_SIZE))
})

test('nothing is printed of a reply without an order', async () => {
  const { on, calls } = simulate({ role: Role.wareAdmin })
  const alert = vi.fn<(text: string) => void>()
  vi.stubGlobal('alert', alert)
  // Status 0 passes the check for refused requests, so it is the missing order number that has to
  // stop the printing.
  on('/api/outOrder/print', () => ({ status: 0, data: null }))
  await printYardTicket({ id: 1, type: '2' })
  expect(alert).toHaveBeenCalledWith('打印数据解析错误')
  expect(calls('Print')).toEqual([])
})
