/*
 * Takes an attendant through the card orders of one station: confirming with a photo, sending
 * back, refunding and reprinting. `beforeEach` signs in and opens the list, and the tests find an
 * order there by its litres. They return to the list to see the new state, and compare the
 * requests sent with what was tapped.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { button, tapUntil, toast } from '../steps'
import { expect, test } from '../support'
import { cardStation, openAt } from './atStation'

const LIST = '/oilapi/oilorder/getCardOrderLists'
const CONFIRM = '/oilapi/oilorder/updateCardOrder'
const row = (page: Page, litres: number) => page.getByRole('button', { name: `${litres}升` })

test.beforeEach(async ({ page, sim }) => {
  await sim.signIn(Role.oilAdmin)
  await openAt(page, cardStation, '/oilAdmin/oilAdminProjectView')
})

test('an attendant confirms a card order once, and prints it again', async ({ page, sim }) => {
  await expect(row(page, 160)).toContainText('待确认')
  await row(page, 160).click()
  await button(page, '添加现场照').click()
  // The delete button shows that the photo is in place; confirming earlier could leave it out.
  await expect(button(page, '删除现场照')).toBeVisible()
  await button(page, '确认并打印小票').dblclick()

  await expect(row(page, 160)).toContainText('已完成')
  await expect.poll(() => sim.calls('NewPrint')).toHaveLength(1)
  // `more` catches surplus calls, so the double click may cause one upload, one confirmation and
  // one print.
  const [upload, confirmation, print, ...more] = await sim.calls('uploadPic', CONFIRM, 'NewPrint')
  expect(more).toEqual([])
  // The confirmation must name the very picture that was uploaded.
  expect(JSON.stringify(confirmation.params)).toContain((upload.params as { path: string }).path)
  expect(JSON.stringify(print.params)).toMatch(/商户联.*吴丽华.*客户联/)
  // The list shows the finished order without having been requested again.
  await expect.poll(() => sim.calls(LIST)).toHaveLength(1)

  await row(page, 160).click()
  await tapUntil(page, '补打小票', row(page, 160))
  await expect.poll(async () => JSON.stringify(await sim.calls('NewPrint'))).toMatch(/补打联.*第1次补打/)
  await row(page, 160).click()
  await expect(page.getByText('补打1次')).toBeVisible()
})

test('a strange truck joins the fleet, and its order goes back to the driver', async ({ page, sim }) => {
  await row(page, 205).click()
  await expect(page.getByText('非车队车辆加油，请仔细核对车牌照！')).toBeVisible()
  await button(page, '添加至车队中').click()
  await expect(toast(page)).toHaveText('车牌添加成功')
  await button(page, '打回').click()
  await tapUntil(page, '确定', row(page, 160))
  await expect(row(page, 205)).toBeHidden()
  // Sending back goes through the refund address too, told apart by its status 3.
  await expect
    .poll(() => sim.calls('/oilapi/oilorder/refund'))
    .toMatchObject([{ params: { id: '5202', status: 3 } }])
})

test('a lost network leaves the order open; after a refund the list is new', async ({ page, sim }) => {
  await row(page, 160).click()
  // The order must be fully shown before the network goes, so that the confirmation is what fails.
  await button(page, '退款').waitFor()
  await sim.set({ network: 'off' })
  await button(page, '确认并打印小票').click()
  await expect(toast(page)).toHaveText('网络信号差，请检查!')
  await sim.set({ network: 'fine' })

  // A refund is still possible, which shows that the failed confirmation did not close the order.
  await button(page, '退款').click()
  await button(page, '确定').click()
  await expect(page.getByText('已退款')).toBeVisible()
  await button(page, '返回').click()
  await expect(row(page, 160)).toContainText('已退款')
})
