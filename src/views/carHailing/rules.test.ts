/*
 * Tests the rules behind truck orders: the form and its request, the unfinished form in the store,
 * the lookup by phone number, freight prices and the statistics filter. Plain functions are called
 * directly, while the lookup and freight tests use a simulated platform whose recorded calls show
 * what was really sent.
 */
import { afterEach, expect, test, vi } from 'vitest'
import type { UserSearch } from '@/api/endpoints/carHailing'
import { itemsOf, tripPricesOf } from '@/components/prices/tripPrices'
import { noConditions, periodFault, withChoice } from '@/components/statistics/custom/conditions'
import { useCarHailingStore } from '@/store/carHailing'
import { Role } from '@/utils/roles'
import { simulate } from '../../../sim/testPlatform'
import { formOf, problemOf, requestOf } from './order/orderForm'
import { useFreight } from './order/useFreight'
import { filterOf, settlement } from './statistics/plateFilter'

// One test below sets the clock, which must not leak into the others.
afterEach(() => vi.useRealTimers())

const filled = { title: '夜间外运', endTime: '2026-03-10', volume: '500', public: true }

// Rows with two faults show which one is named first. An end on the 9th is too early for a new
// order, which starts today, but fits a loaded one that started on the 1st.
test.each([
  [{}, undefined],
  [{ title: '', endTime: '' }, '请输入标题'],
  [{ endTime: '', volume: '' }, '请选择结束日期'],
  [{ endTime: '2026-03-09', volume: '' }, '开始日期不能大于结束日期'],
  [{ endTime: '2026-03-09', task: { task_sn: 'A', start_time: '2026-03-01 00:00:00' } }, undefined],
  [{ volume: '' }, '请输入运输方量'],
])('on the 10th of March a form with %o: %s', (changes, problem) => {
  vi.setSystemTime('2026-03-10T23:00')
  expect(problemOf({ ...filled, ...changes })).toBe(problem)
})

test('an edit sends the number, site and start of the order that was loaded', () => {
  const times = { start_time: '2026-03-01 00:00:00', end_time: '2026-03-20 23:59:59' }
  // The order's own site 102 must win over the asker's 101. The volume 500 turns into text, and
  // the missing `public` is sent as '0'.
  const form = formOf({ task_sn: 'A', ...times, title: '外运', volume: 500, project_data: { id: 102 } })
  expect(requestOf(form, { roleId: 1, projectId: 101 })).toEqual({
    roleId: 1,
    projectId: 102,
    taskSn: 'A',
    title: '外运',
    startTime: times.start_time,
    endTime: times.end_time,
    volume: '500',
    public: '0',
  })
})

test('the unfinished form stays with its site', () => {
  const hailing = useCarHailingStore()
  hailing.MU_set_carHailing_projectId(101)
  hailing.MU_set_carHailing_orderInfo(filled)
  // The same site as text instead of a number must not clear the form.
  hailing.MU_set_carHailing_projectId('101')
  expect(hailing.orderInfo).toEqual(filled)
  hailing.MU_set_carHailing_projectId(102)
  expect(hailing.orderInfo).toEqual({ public: true })
})

test('a cancelled lookup fails with its reason, and the next one is answered', async () => {
  simulate({ role: Role.siteBoss })
  const that: UserSearch['that'] = {}
  const find = (mobile: string) =>
    useCarHailingStore().AC_carHailing_getInfoByMobile({ data: { mobile, roleId: Role.carBoss }, that })
  // Not awaited, so that it can be cancelled on its way. The call has put `cancel` into `that` by
  // the time it returns.
  const first = find('13800000002')
  that.cancel!('更换了手机号')
  await expect(first).rejects.toThrow('更换了手机号')
  await expect(find('13800000024')).resolves.toMatchObject({ data: { userId: 24 } })
})

test('freight is saved only when loaded and changed, and to the site that it was read from', async () => {
  const { calls } = simulate({ role: Role.siteBoss })
  let site = 101
  const freight = useFreight(() => site)
  // Not awaited: the save on the next line must be refused while the prices are still loading.
  const loading = freight.getPriceData()
  await expect(freight.listconfirm()).rejects.toBeDefined()
  await loading
  await freight.listconfirm()
  expect(calls('/api/price/batchAddPrice')).toEqual([])

  // The rows on hand were read for 101, so the save must go there although the site is now 102.
  site = 102
  freight.table.data.value!.cells[0].price = 1
  await freight.listconfirm()
  // The second save finds nothing changed, so there is one request in all.
  await freight.listconfirm()
  expect(calls('/api/price/batchAddPrice')).toMatchObject([{ params: { projectId: 101, isAssign: 0 } }])

  freight.table.data.value!.cells = []
  expect(freight.check).toThrow(expect.objectContaining({ errmsg: '请配置运费' }))
})

test('a price that is put back while its change is on the way is saved too', async () => {
  const { calls, hold } = simulate({ role: Role.siteBoss })
  const freight = useFreight(() => 101)
  await freight.getPriceData()
  const [row] = freight.table.data.value!.cells
  const { price } = row
  row.price = 1
  const answer = hold('/api/price/batchAddPrice')
  const first = freight.listconfirm()
  // The first read came from `getPriceData`. A second one shows that the save is under way, with
  // its write still held.
  await vi.waitUntil(() => calls('/api/price/getPriceList').length > 1)
  row.price = price
  answer()
  // The old price equals what was first loaded, yet it differs from the 1 just sent, so it needs a
  // write of its own.
  await Promise.all([first, freight.listconfirm()])
  expect(calls('/api/price/batchAddPrice')).toHaveLength(2)
})

test('a price without a muck type goes back with the others', () => {
  const rows = [
    { mucktype: { id: 1, title: '好土' }, carhopper: 18, price: 240 },
    { carhopper: '20.00', price: 300 },
  ]
  // The row without a type keeps its place and simply has no `id`; '20.00' comes back as the
  // number 20.
  expect(itemsOf(tripPricesOf(rows, 'mucktype'), 'mucktype')).toEqual([
    { id: 1, carhopper: 18, price: 240 },
    { carhopper: 20, price: 300 },
  ])
})

test.each([
  ['', '', undefined],
  ['2020-05-01 08:00', '2024-05-01 20:00', undefined],
  ['2024-05-02 08:00', '', '请选择结束时间'],
  ['', '2024-05-01 20:00', '请选择开始时间'],
  ['2024-05-02 08:00', '2024-05-01 20:00', '开始时间不能大于结束时间'],
])('releases from "%s" to "%s": %s', (startTime, endTime, fault) => {
  // With `anyLength` even four years pass, but one end without the other does not.
  expect(periodFault({ startTime, endTime }, { anyLength: true })).toBe(fault)
})

test('a choice that was taken back is sent as a blank, an untouched one not at all', () => {
  const once = withChoice(noConditions(), settlement, settlement.options[1])
  // Choosing the same option again takes the choice back.
  const twice = withChoice(once, settlement, settlement.options[1])
  const sent = [noConditions(), once, twice].map((conditions) => filterOf(conditions, []).finance_status)
  expect(sent).toEqual([undefined, '1', ' '])
})
