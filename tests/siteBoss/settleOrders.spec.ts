/*
 * Scans the tickets of three unsettled orders, removes one and settles the rest in one go. The
 * orders come from the server's own list, and the same list tells at the end which were settled.
 * Each `scan` sets a QR code, taps until a new reading is recorded and waits for the message it
 * should bring.
 */
import type { SiteOrder } from '../../src/api/endpoints/order'
import { Role } from '../../src/utils/roles'
import { askServer, swipeLeft } from '../steps'
import { expect, test } from '../support'

test('the boss scans tickets and settles their orders together', async ({ page, sim }) => {
  const listed = (): Promise<SiteOrder[]> => askServer(page, '/api/car/carCountList', { projectId: 101 })
  const [first, second, third] = (await listed()).filter(({ finance_done }) => !finance_done)
  const tap = (name: string) => page.getByRole('button', { name }).last().click()
  const told = (text: string) => expect(page.getByText(text).last()).toBeVisible()
  const rows = page.getByRole('article')

  async function scan({ order_sn }: Pick<SiteOrder, 'order_sn'>, outcome: string) {
    // Counts only the scans whose reply held a ticket address. `JSON.stringify` gives undefined
    // for a missing reply, so the optional call skips calls not yet answered.
    const read = async () =>
      (await sim.calls('ScanQrCode')).filter(({ reply }) => JSON.stringify(reply)?.includes('?o='))
    // Taken before the tap, so that the loop ends on a new reading and not on one left from an
    // earlier scan.
    const { length } = await read()
    await sim.set({ qrCode: `https://tickets.example/g?o=${order_sn}&t=1` })
    // The button ignores taps for a moment after a scan.
    await expect(async () => {
      await page.getByRole('button', { name: '扫码' }).dispatchEvent('click')
      expect((await read()).length).toBeGreaterThan(length)
    }).toPass({ intervals: [300] })
    await told(outcome)
  }

  await sim.signIn(Role.siteBoss)
  await page.goto('/#/siteBoss/accountsOrder')
  await tap('批量结算')
  await told('请先扫码添加！')
  // The total must grow with each ticket: 1, 2, 3. The duplicate after it is refused.
  for (const [i, order] of [first, second, third].entries()) await scan(order, `工单数合计：${i + 1}条`)
  await scan(first, '请勿重复添加！')
  await tap('确认')
  await scan({ order_sn: '' }, '未找到该工单')

  // Row index 1 is the second order. Once it is deleted the rows are numbered afresh, so the third
  // order moves up to 2.
  await swipeLeft(rows.nth(1), 40)
  await page.getByRole('button', { name: '删除' }).nth(1).click()
  await told('确定从列表中删除该工单?')
  await tap('确认')
  await expect(rows).toContainText([`1 ${first.car_plate_number}`, `2 ${third.car_plate_number}`])

  await page.route('**/api/order/batchFinanceDone', (route) => route.abort(), { times: 1 })
  // The first round fails because its request is aborted, and both rows must still be there for
  // the second round, which settles them.
  for (const outcome of ['网络信号差', '结算成功']) {
    await expect(rows).toHaveCount(2)
    await tap('批量结算')
    await tap('确认')
    await told(outcome)
  }
  await told('工单数合计：0条')
  const settled = (await listed()).filter(({ finance_done }) => finance_done).map(({ id }) => id)
  // The deleted order must still be unsettled, which gives `[true, false, true]`. Scanning the
  // first again is then refused as already settled.
  expect([first, second, third].map(({ id }) => settled.includes(id))).toEqual([true, false, true])
  await scan(first, '该工单已结算！')
})
