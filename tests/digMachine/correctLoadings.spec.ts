/*
 * Walks through correcting and withdrawing loading orders as a digger driver, from the list that
 * openLoadingOrders opens before each test. The first tests follow a change and two deletions to
 * their traces in the history and in the list of deleted orders. The others disturb single
 * requests by a lost, slow, missing or refusing answer, and check what the driver is told and
 * whether he can go on.
 */
import { Role } from '../../src/utils/roles'
import { button, tapUntil, toast } from '../steps'
import { expect, test } from '../support'
import { correctLoading, openLoadingOrders } from './steps'

test.beforeEach(async ({ page, sim }) => {
  await sim.signIn(Role.diggerDriver)
  await openLoadingOrders(page)
})

test('a driver corrects a loading, and its history tells it', async ({ page, sim }) => {
  await button(page, '修改').first().click()
  await button(page, '确认').click()
  await expect(toast(page)).toHaveText('请选择土类型')
  await correctLoading(page)
  // The double tap has to end in a single request, which the count of calls below confirms.
  await button(page, '确认').dblclick()
  await expect(toast(page)).toHaveText('修改成功')
  await expect.poll(() => sim.calls('/diggerapi/digger/updateOrderLoading')).toHaveLength(1)

  await page.getByRole('heading', { name: 'A01' }).first().click()
  await page.getByText('装车单修改记录').click()
  await expect(page.getByText('方数 18方 修改为 20方；')).toBeVisible()
  await expect(button(page, '修改装车单')).toBeVisible()
})

test('he withdraws one from its row and one from its page; a lost network keeps the reason', async ({
  page,
  sim,
}) => {
  const reason = page.getByPlaceholder('请输入删除原因')
  const badge = page.locator('.van-badge').last()
  await page.getByRole('tab', { name: '装车单删除' }).click()
  await button(page, '删除').first().click()
  await button(page, '确认').click()
  await expect(toast(page)).toHaveText('请输入删除原因')
  // The field drops blanks and emoji: what is filled in here with both is read back below as the
  // two plain characters, and it is still there after the failed attempt.
  await reason.fill('重 复😀')
  await sim.set({ network: 'off' })
  await button(page, '确认').click()
  await expect(toast(page)).toHaveText('网络信号差，请检查!')
  await expect(reason).toHaveValue('重复')
  await sim.set({ network: 'fine' })
  await button(page, '确认').click()
  // The badge counts the withdrawn orders: 1 after the deletion from the row, 2 after the one from
  // the order's own page.
  await expect(badge).toHaveText('1')

  await page.getByRole('heading', { name: 'A01' }).first().click()
  await button(page, '删除装车单').click()
  await reason.fill('空车')
  await button(page, '确认').click()
  await expect(badge).toHaveText('2')

  await button(page, '已删除').click()
  await page.getByText('空车').click()
  await expect(page.locator('.stamp')).toHaveText('已删除')
  await expect(page.getByText('审批人')).toBeHidden()
  await expect(button(page, '删除装车单')).toBeHidden()
})

test('after a lost answer neither a change nor a deletion goes out again unasked', async ({ page }) => {
  const again = button(page, '再次提交')
  // Each path answers 502 once, without passing the request on. The second attempt gets through,
  // but only after the driver has tapped the button that offers to submit again.
  for (const path of ['updateOrderLoading', 'delDiggerLoading'])
    await page.route(`**/digger/${path}`, (route) => route.fulfill({ status: 502 }), { times: 1 })
  await button(page, '修改').first().click()
  await correctLoading(page)
  await tapUntil(page, '确认', again)
  await again.click()
  await expect(toast(page)).toHaveText('修改成功')

  await page.getByRole('tab', { name: '装车单删除' }).click()
  await button(page, '删除').first().click()
  await page.getByPlaceholder('请输入删除原因').fill('重复')
  await tapUntil(page, '确认', again)
  await again.click()
  await expect(toast(page)).toHaveText('删除成功')
})

test('on a slow network he sees that his tap counts', async ({ page, sim }) => {
  await expect(button(page, '修改').first()).toBeVisible()
  // The list is awaited at full speed first, so that the slowness falls on the answer to the tap
  // and not on the loading of the list.
  await sim.set({ network: 'slow' })
  await button(page, '修改').first().click()
  await expect(toast(page)).toHaveText('加载中...', { timeout: 2000 })
  await expect(page.getByRole('heading', { name: '修改装车单' })).toBeVisible()
  await expect(toast(page)).toBeHidden()
})

test('who turns away from an answer that never comes can ask again', async ({ page }) => {
  // The handler neither answers nor passes the request on, so it stays pending. It applies once,
  // which lets the second tap on the same button reach the server.
  await page.route('**/updateOrderApplyStatus', () => {}, { times: 1 })
  await button(page, '修改').first().click()
  await expect(toast(page)).toHaveText('加载中...')
  await button(page, '返回').click({ timeout: 5000 })
  await page.getByText('装车单管理').click()
  await button(page, '修改').first().click()
  await expect(page.getByRole('heading', { name: '修改装车单' })).toBeVisible({ timeout: 5000 })
})

test('he can read why a deletion is refused', async ({ page }) => {
  // The request itself succeeds with HTTP 200; the refusal sits in the body, as a negative status
  // with its reason. That reason has to appear in the dialog.
  const refusal = { status: -1, errmsg: '工单已结算' }
  await page.route('**/digger/delDiggerLoading', (route) => route.fulfill({ json: refusal }))
  await page.getByRole('tab', { name: '装车单删除' }).click()
  await button(page, '删除').first().click()
  await page.getByPlaceholder('请输入删除原因').fill('重复')
  await button(page, '确认').click()
  await expect(page.getByRole('dialog', { name: '删除提示' }).filter({ hasText: '工单已结算' })).toBeVisible()
})
