/*
 * Checks the driver's list of machines: which cards it shows and in what order, how a search
 * narrows it, where a tap leads, and what stays usable when the network or the phone fails. Each
 * test starts signed in as a digger driver on the start page.
 */
import { Role } from '../../src/utils/roles'
import { expect, test } from '../support'

test.beforeEach(async ({ page, sim }) => {
  await sim.signIn(Role.diggerDriver)
  await page.goto('/')
})

test('a driver finds his own machine first, searches another, and keeps them without a network', async ({
  page,
  sim,
}) => {
  const cards = page.locator('article.card')
  await expect(cards).toHaveText([/A01上班中.*工地项目：坪山/, /A02上班中/, /A03管理/, /B01/, /B02/])
  await expect(cards.first()).toContainText(/[1-9]\d+历史装车/)

  await page.getByPlaceholder('搜索').fill('B0')
  await page.keyboard.press('Enter')
  await expect(cards).toHaveCount(2)

  await cards.first().click()
  await expect(page).toHaveURL(/digMachineProjectView/)
  await expect(page.locator('.site-label')).toHaveText('前海湾地铁站基坑工程')

  // The network goes off only after the site's page has loaded, so the way back has to bring up
  // all five cards without it, no longer narrowed to the two that the search left.
  await sim.set({ network: 'off' })
  await page.goBack()
  await expect(page.getByText('网络信号差，请检查!').first()).toBeVisible()
  await expect(cards).toHaveCount(5)
})

test("a machine that never had a site opens at the phone's position, and a tap enlarges the map", async ({
  page,
}) => {
  await page.getByText('B02').click()
  await page.getByRole('button', { name: '查看地图' }).click({ position: { x: 20, y: 20 } })
  await expect(page).toHaveURL(/mapThinUnfold\?title=&lng=114.0579&lat=22.5431/)
})

test('a phone that is silent about his shift keeps no driver from his machines', async ({ page, sim }) => {
  // The page is already open when the phone falls silent, so only the reload makes it start under
  // that condition.
  await sim.set({ late: { 'getData dig.WorkingInfo': 'never' } })
  await page.reload()
  await expect(page.locator('article.card')).toHaveCount(5, { timeout: 6000 })
})
