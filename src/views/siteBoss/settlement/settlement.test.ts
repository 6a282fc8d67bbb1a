/*
 * Drives the settlement list as its user would, with the phone and the server simulated. Each page
 * test starts with openList, which mounts the page in the shell and hands back helpers that tap
 * buttons, move the fake clock and answer the scanner. The waits are chosen around two delays in
 * useTicketScan: the two seconds of its lock and the half second before the scanner opens again.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { dropQuestion } from '@/components/sheets/question'
import RootView from '@/shell/RootView.vue'
import { useSettlementStore } from '@/store/settlement'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { simulate } from '../../../../sim/testPlatform'
import AccountsOrderPage from './AccountsOrderPage.vue'
import { orderNumberOf } from '@/components/orders/link/ticketCode'

// The page is attached to the document, where tap searches, so one left mounted would offer its
// buttons to the next test.
enableAutoUnmount(afterEach)
afterEach(() => {
  dropQuestion()
  vi.useRealTimers()
})

// The parameter o wins over the given name wherever it stands, names match in any case, and a
// value stays percent-encoded. An empty o falls back to orderNum, and a text without a question
// mark gives an empty string.
test.each([
  ['https://t.example/g?o=A1&t=2', 'A1'],
  ['/g?orderNum=B2&O=A%201', 'A%201'],
  ['/g?no=1&ORDERNUM=B2', 'B2'],
  ['/g?o=&orderNum=B2', 'B2'],
  ['o=A1', ''],
])('%s names the order "%s"', (code, number) => expect(orderNumberOf(code, 'orderNum')).toBe(number))

async function openList() {
  const platform = simulate({ role: Role.siteBoss })
  const routes = [
    { path: '/', name: 'list', component: AccountsOrderPage },
    { path: '/other', name: 'other', component: { render: () => null } },
  ]
  const router = createRouter({ history: createMemoryHistory(), routes })
  await router.push('/')
  mount(RootView, { global: { plugins: [router] }, attachTo: document.body })
  await flushPromises()
  // The clock is faked only after the page has settled. From here on time stands still until wait
  // moves it, and even wait(0) lets pending promises go on.
  vi.useFakeTimers()

  const wait = (milliseconds = 0) => vi.advanceTimersByTimeAsync(milliseconds)
  // Searches the whole document, so that buttons of sheets outside the page's own element are
  // found too. The text must match exactly; without such a button the test fails here.
  async function tap(text: string) {
    const buttons = [...document.querySelectorAll('button')]
    buttons.find((button) => button.textContent.trim() === text)!.click()
    await wait()
  }
  /** The user needs that long for each ticket, and then closes the scanner. */
  function showTickets(milliseconds: number, ...orders: { order_sn: string }[]) {
    platform.on('ScanQrCode', async () => {
      const order = orders.shift()
      await new Promise((resolve) => setTimeout(resolve, milliseconds))
      return order ? { status: 0, data: { content: `/g?o=${order.order_sn}` } } : { status: -1 }
    })
  }
  // The store keeps ids as strings, while the simulated orders are compared by number.
  const collected = () => useSettlementStore().stadmin.accountslsitId.map(Number)
  return { ...platform, router, wait, tap, showTickets, collected }
}

// At 3000 ms the scanner reopens at 3500 ms, when the lock is over. At 1000 ms it would reopen at
// 1500 ms, still locked, so the second ticket waits for another tap.
test.each([
  [3000, 2],
  [1000, 1],
])('at %i ms a ticket, one tap collects %i of two', async (pace, count) => {
  const { world, showTickets, tap, wait, collected } = await openList()
  const [first, second] = world.orders
  showTickets(pace, first, second)
  await tap('扫码')
  await wait(20_000)
  expect(collected()).toEqual([first.id, second.id].slice(0, count))
})

// A zero in either status or code counts as success, as number or text, even when the other one
// says 1.
test.each([{ status: '0' }, { code: 0 }, { status: 1, code: 0 }])(
  'a ticket is collected when the phone answers %o',
  async (success) => {
    const { world, on, tap, wait, collected } = await openList()
    const [{ id, order_sn }] = world.orders
    on('ScanQrCode', () => ({ ...success, data: { content: `/g?o=${order_sn}` } }))
    await tap('扫码')
    await wait(400)
    expect(collected()).toEqual([id])
  },
)

test.each([
  [{ status: -1 }, '该工单已删除！'],
  [{ status: '-2' }, '该工单已取消！'],
  [{ finance_done: 1 }, '该工单已结算！'],
])('the ticket of an order with %o is refused: %s', async (state, text) => {
  const { world, showTickets, tap, wait, collected } = await openList()
  // The state is written into the simulated order itself, so the details fetched for its ticket
  // carry it.
  showTickets(0, Object.assign(world.orders[0], state))
  await tap('扫码')
  await wait(400)
  expect(document.body.textContent).toContain(text)
  expect(collected()).toEqual([])
})

// The ticket is read at 1900 ms, so the next scan is due at 2400 ms, when the lock would no longer
// stop it. Leaving at 1950 ms is what keeps the scanner shut.
test('the scanner never opens over another page, and works again on the return', async () => {
  const { world, router, showTickets, tap, wait, collected } = await openList()
  showTickets(1900, ...world.orders.slice(0, 2))
  await tap('扫码')
  await wait(1950)
  await router.push('/other')
  await wait(10_000)
  expect(collected()).toHaveLength(1)
  await router.push('/')
  await wait()
  await tap('扫码')
  await wait(1950)
  expect(collected()).toHaveLength(2)
})

test('the list is gone when its boss signs out', async () => {
  const { world, showTickets, tap, wait, collected } = await openList()
  useUserStore().info.id = 1
  showTickets(0, world.orders[0])
  await tap('扫码')
  await wait(3000)
  expect(collected()).toHaveLength(1)
  useUserStore().CLEAR_INFO()
  await wait()
  expect(collected()).toEqual([])
})

test('an order that is scanned during a settlement stays in the list', async () => {
  const { world, hold, calls, showTickets, tap, wait, collected } = await openList()
  const [first, second] = world.orders
  showTickets(0, first, second)
  await tap('扫码')
  // Outlasts the lock, or the second tap on the scan button would do nothing.
  await wait(3000)
  const answer = hold('/api/order/batchFinanceDone')
  await tap('批量结算')
  await tap('确认')
  await tap('扫码')
  await wait(3000)
  expect(collected()).toEqual([first.id, second.id])
  answer()
  await wait()
  // The request carries the ids as they were at the confirmation, and its success removes just
  // those.
  expect(calls('/api/order/batchFinanceDone')).toMatchObject([{ params: { ids: [`${first.id}`] } }])
  expect(collected()).toEqual([second.id])
})
