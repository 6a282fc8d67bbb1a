/*
 * Follows a digger from its own page to the map, its track, its fuel and its work times, and
 * checks that each page speaks of the right machine and day. Every test starts on the page of A01.
 * From there the tests go deeper and come back, because the risk lies in what is carried along:
 * the machine chosen on the map, the days chosen in the calendar, or a chart whose page is gone.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { buttonWith, enlargeLetters } from '../steps'
import { expect, test } from '../support'
import { chooseDaysAgo } from './calendar'

const more = (page: Page, card: string) =>
  page.getByRole('region', { name: card }).getByRole('button').first().click()

test.beforeEach(async ({ page, sim }) => {
  await sim.signIn(Role.diggerBoss)
  await page.goto('/#/diggerBoss/diggerManage')
  await page.getByText('A01').click()
})

test('from the live map the work times are those of the machine chosen there', async ({ page, sim }) => {
  await page.locator('.site-label-address').click()
  await expect(page.getByRole('definition').getByText('正常')).toBeVisible()
  await buttonWith(page, '上一台').click()
  // A01 is the first machine, so going back is refused and the next step leads to A02.
  await expect(page.getByText('已经是第一个了')).toBeVisible()
  await buttonWith(page, '下一台').click()
  await buttonWith(page, '工时详情').click()
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('A02')

  await page.locator('article.card').click()
  await expect(page.getByRole('button', { name: '后一天' })).toBeDisabled()
  await buttonWith(page, '前一天').click()
  await expect(page.getByText('开始时间：07:40:00')).toBeVisible()
  // 702 belongs to A02, so the times were requested for the machine chosen on the map.
  await expect
    .poll(async () => JSON.stringify(await sim.calls('/api/diggerDeviceWork/getWorkTimeMachinesManyList')))
    .toContain('702')

  // The phone's own back key leaves the mark of the map behind.
  for (const address of [/machineWorkTime/, /diggerMapLocat/, /diggerGetOne/]) {
    await page.goBack()
    await expect(page).toHaveURL(address)
  }
  // The page underneath still belongs to A01; the choice made on the map must not follow the boss
  // back to it.
  await more(page, '今日工时')
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('A01')
})

test("yesterday's track and fuel curve are drawn, and no chart stays behind a page", async ({ page }) => {
  // Keeps hold of this very element, where a locator would look for a chart anew. Once its page is
  // removed, it no longer has a .page above it.
  const chart = await page.locator('figure svg').elementHandle()
  await buttonWith(page, '行驶轨迹').click()
  await buttonWith(page, '前一天').click()
  await expect(page.getByText('起点：07:30:00')).toBeVisible()
  await expect(page.locator('path.line')).toHaveCount(1)
  expect(await chart!.evaluate((svg) => svg.closest('.page'))).toBeNull()

  await buttonWith(page, '返回').click()
  await more(page, '今日油耗')
  await buttonWith(page, '前一天').click()
  await expect(page.locator('figure svg')).toContainText('07:30')

  await enlargeLetters(page)
  const link = page.getByRole('link', { name: '更多' })
  const { x, width } = (await link.boundingBox())!
  // With larger letters the right edge of the link must still lie within the screen.
  expect(x + width).toBeLessThan(page.viewportSize()!.width)
  await link.click()
  await expect(page.locator('article.card').first()).toContainText(/A01\s*采集值 [\d.]+L/)
})

test('the work times of several days are added up, and stay after a look at one of them', async ({
  page,
}) => {
  await more(page, '今日工时')
  await page.getByText(/^\d{4}\.\d\d\.\d\d$/).click()
  // Yesterday and today: a range that includes today is refused, and the calendar stays open for
  // the next choice.
  await chooseDaysAgo(page, 1, 0)
  await expect(page.getByText('跨天筛选不能包含当天')).toBeVisible()
  // Both ends count: 4, 3 and 2 days ago make three cards.
  await chooseDaysAgo(page, 4, 2)
  await expect(page.locator('article.card')).toHaveCount(3)
  await expect(page.locator('dl > div', { hasText: '运行天数' })).toContainText('3')

  await page.locator('article.card').first().click()
  await expect(page.getByText('开始时间：07:30:00')).toBeVisible()
  await page.locator('nav .day').click()
  // Twenty days ago is as far back as one can go, hence the disabled button.
  await chooseDaysAgo(page, 20)
  await expect(page.getByRole('button', { name: '前一天' })).toBeDisabled()
  await expect(page.getByText('开始时间：08:00:00')).toBeVisible()
  await buttonWith(page, '返回').click()
  // Looking at another single day must not replace the chosen range.
  await expect(page.locator('article.card')).toHaveCount(3)
})
