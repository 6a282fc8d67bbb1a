/*
 * Checks for several stock pages that a booking retried after network failures counts once, while
 * an earlier one with the same amount and remark stays separate. Each entry of stocks gives the
 * role, the request's path and the way to the form, and the loop makes a test of it.
 */
import type { Page } from '@playwright/test'
import { Role } from '../src/utils/roles'
import { cardStation, oldStation, openAt } from './oil/atStation'
import { button, loseAnswer, toast } from './steps'
import { expect, test } from './support'

async function openYardStock(page: Page) {
  await page.goto('/')
  for (const link of ['石岩砂石料场', '库存管理']) await page.getByText(link).click()
  await page.getByText('添加库存类型').waitFor()
  await page.getByText('碎石').click()
}

const stocks = [
  {
    role: Role.oilBoss,
    path: '/oilapi/oilorder/setStock',
    open: (page: Page) => openAt(page, cardStation, '/oilBoss/oilStock'),
  },
  {
    role: Role.oilBoss,
    path: '/oilapi/OilStock/changeStock',
    open: (page: Page) => openAt(page, oldStation, '/oilBoss/oldOilStock'),
  },
  { role: Role.wareBoss, path: '/api/material/setStock', open: openYardStock },
]

for (const { role, path, open } of stocks) {
  test(`a retry books once, also after an equal booking: ${path}`, async ({ page, sim }) => {
    const amount = page.getByPlaceholder('请输入本次入库')
    const records = page.getByText('备注：夜间配送')
    async function fill() {
      await amount.fill('50')
      await page.getByPlaceholder('入库备注').fill('夜间配送')
    }

    await sim.signIn(role)
    await open(page)
    await fill()
    await button(page, '确定').click()
    await expect(records).toHaveCount(1)

    // Playwright asks the newest matching route first, so loseAnswer, registered later for the
    // same pattern, takes over from this one.
    await page.route(`**${path}`, (route) => route.abort())
    await fill()
    // The button ignores taps for a moment after each try.
    await expect(async () => {
      await button(page, '确定').click()
      await expect(toast(page)).toHaveText(/网络/, { timeout: 500 })
    }).toPass()

    // The next try arrives, but its answer doesn't, nor would that of any other.
    await page.route(`**${path}`, loseAnswer)
    await expect(async () => {
      // An emptied amount means the page took the booking as made; another tap would then send an
      // empty form.
      if (await amount.inputValue()) await button(page, '确定').click()
      await expect(amount).toHaveValue('', { timeout: 500 })
    }).toPass()
    await expect(records).toHaveCount(2)
    // Aborted tries never leave the browser, so the two calls are the first booking and the retry
    // whose answer got lost.
    await expect.poll(() => sim.calls(path)).toHaveLength(2)
  })
}
