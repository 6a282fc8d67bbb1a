/*
 * Drives the deletion of orders and of truck entries through the browser against a simulated site.
 * A test signs in, opens a list and calls beginDeletion, which opens the dialog of a card and
 * returns its plate. Then giveReason fills in that open dialog and confirms it, so the two must
 * run in this order. The plate and the reason are what later find the same order under the tab
 * 已删除. Lost networks, lost answers and a boss's consent are set up before the confirmation they
 * are meant to disturb.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { goToWork } from '../gate/steps'
import { askServer, button, loseAnswer, tabWith, toast } from '../steps'
import { expect, test } from '../support'

const cards = (page: Page) => page.locator('article:visible')
/**
 * 864e5 is the number of milliseconds in a day, and the locale 'sv' prints dates as 2026-03-31,
 * the form used in the addresses below. day(1) is yesterday and day(-1) tomorrow, so the period
 * has today in its middle.
 */
const day = (daysAgo: number) => new Date(Date.now() - daysAgo * 864e5).toLocaleDateString('sv')

/** Resolves with the plate of an order that can be deleted. */
async function beginDeletion(page: Page, index = 0) {
  // The index counts only cards that have a 删除 button: index 1 is the second deletable order,
  // wherever it stands in the list.
  const card = cards(page)
    .filter({ has: button(page, '删除') })
    .nth(index)
  const plate = await card.getByRole('heading').innerText()
  // The locator is strict, so this also demands that the card has exactly one button.
  await card.getByRole('button').click()
  // The dialog has to name the plate read from the card before the click, which proves that it
  // belongs to this order.
  await expect(page.getByRole('dialog', { name: '删除提示' })).toContainText(`车牌号为${plate}`)
  return plate
}

async function giveReason(page: Page, reason: string) {
  await page.getByPlaceholder('请输入删除原因').fill(reason)
  await button(page, '确认').click()
}

test('an order is deleted with a reason, which a lost network does not take away', async ({ page, sim }) => {
  await goToWork(page, sim, 101)
  await page.goto(`/#/siteAdmin/orderDelet?startDate=${day(1)}&endDate=${day(-1)}`)
  const plate = await beginDeletion(page)
  // Two blanks count as no reason. The dialog stays open after the message, because the next
  // giveReason needs the same field.
  await giveReason(page, '  ')
  await expect(toast(page)).toHaveText('请输入删除原因')

  await sim.set({ network: 'off' })
  // The blank inside the reason gets dropped: below, the deleted order shows 车牌扫错 without it.
  await giveReason(page, '车牌 扫错')
  await expect(toast(page)).toHaveText('网络信号差，请检查!')
  await sim.set({ network: 'fine' })
  // Confirms without filling the field again, so the reason must have outlived the failed attempt.
  await button(page, '确认').click()
  await expect(page.getByText('删除成功')).toBeVisible()

  await tabWith(page, '已删除').click()
  const deleted = cards(page).filter({ hasText: '删除原因：车牌扫错' })
  await expect(deleted).toContainText(plate)
  await expect(deleted).toContainText('删除人：王小敏')
})

test('after a lost answer another order is deleted for its own reason', async ({ page, sim }) => {
  await goToWork(page, sim, 101)
  await page.goto(`/#/siteAdmin/orderDelet?startDate=${day(1)}&endDate=${day(-1)}`)
  // Only the first deletion request goes to loseAnswer; with times: 1 the second one reaches the
  // server undisturbed.
  await page.route('**/api/order/deleteOrder', loseAnswer, { times: 1 })
  const plates = [await beginDeletion(page)]
  await giveReason(page, '重复放行')
  await expect(toast(page)).toHaveText('网络信号差，请检查!')
  await button(page, '取消').click()
  // Takes the second deletable card, so that the order of the first attempt, if it is still
  // listed, is not chosen again.
  plates.push(await beginDeletion(page, 1))
  await giveReason(page, '车牌扫错')
  await expect(toast(page)).toHaveText('删除成功')

  await tabWith(page, '已删除').click()
  // Pairs each reason with the plate at the same index: 重复放行 belongs to plates[0], 车牌扫错 to
  // plates[1]. The first pair also shows that the server had carried out the deletion whose answer
  // was lost.
  for (const [index, reason] of ['重复放行', '车牌扫错'].entries())
    await expect(cards(page).filter({ hasText: `删除原因：${reason}` })).toContainText(plates[index])
})

test('where the boss has to agree, a deletion waits for him', async ({ page, sim }) => {
  const config = await askServer(page, '/api/projectConfig/get', { projectId: 101 })
  // One setting is changed in the configuration just read, and the whole is written back, so the
  // other settings keep their values.
  config.work.applyForDeletion = 1
  await askServer(page, '/api/projectConfig/set', { projectId: 101, config: JSON.stringify(config) })
  await goToWork(page, sim, 101)
  await page.goto(`/#/siteAdmin/orderDelet?startDate=${day(1)}&endDate=${day(-1)}`)
  const plate = await beginDeletion(page)
  await expect(page.getByRole('dialog')).toContainText('确定后，工单将提交审核。')
  await giveReason(page, '重复放行')

  await expect(page.getByText('删除申请成功')).toBeVisible()
  await expect(cards(page).filter({ hasText: plate }).first()).toContainText('删除审核中')
  const calls = await sim.calls()
  // The list must match in length too, so a direct deleteOrder beside the application, or a second
  // application, would fail here.
  expect(calls.filter(({ name }) => /order\/(deleteOrder|applyUpdateOrder *)$/.test(name))).toMatchObject([
    { params: { roleId: Role.siteAdmin, orderType: 1, remark: '重复放行', status: '-1' } },
  ])
})

test('an entry is found, looked at, deleted and restored', async ({ page, sim }) => {
  // The simulated trucks of the last hours may all be yesterday's.
  const entered = { index: 0, orderSn: 'IN1', projectId: 102, plateNumber: '粤B7K777', muckplace: '梅林隧道' }
  await goToWork(page, sim, 102)
  // Taken from the browser, so the entry carries the page's own clock and time zone.
  const createTime = await page.evaluate(() => new Date().toLocaleString('sv'))
  await askServer(page, '/native/order', { ...entered, createTime, inImg: 'uploader/in.png' })
  await page.getByText('进场记录').click()
  // Until this page is there, the search box is the gate's.
  await expect(page.getByRole('tab', { name: '进场车辆' })).toBeVisible()
  const search = page.locator('input[type=search]:visible')
  // The blank is dropped from the search: after the way back the field holds 7K777.
  await search.fill('7K 777')
  await expect(page.getByText('进场车数：1', { exact: true })).toBeVisible()

  await page.getByRole('button', { name: '粤B7K777' }).click()
  await expect(cards(page)).toContainText('进场来源：梅林隧道')
  // The number of the load is missing when the entry is opened from 进场车辆; opened from 进场来源, the
  // same entry reads 第1车.
  await expect(cards(page)).not.toContainText('车序')
  await page.goBack()
  await expect(search).toHaveValue('7K777')

  await tabWith(page, '进场来源').click()
  await page.getByRole('button', { name: '粤B7K777' }).click()
  await expect(cards(page)).toContainText('第1车')
  await page.goBack()
  await expect(page.getByRole('tab', { name: '进场来源' })).toHaveAttribute('aria-selected', 'true')

  await tabWith(page, '进场车辆').click()
  await page.getByRole('link', { name: '进场单管理' }).click()
  expect(await beginDeletion(page)).toBe('粤B7K777')
  await giveReason(page, '走错工地')
  await expect(page.getByText('删除成功')).toBeVisible()
  await page.goBack()
  await expect(page.getByText('暂无数据')).toBeVisible()

  await tabWith(page, '已删除').click()
  await page.getByText('删除原因：走错工地').click()
  await button(page, '恢复进场单').click()
  await button(page, '确认').click()
  // The deletion and the restoration make two records. The pattern allows white space between the
  // label and the count.
  await page.getByRole('button', { name: /操作记录\s*2次/ }).click()
  await expect(cards(page)).toContainText('恢复人：王小敏')
  await button(page, '返回').click()
  // The list returned to must be empty again, since the restored entry is no longer a deleted one.
  await expect(page.getByText('暂无数据')).toBeVisible()
})
