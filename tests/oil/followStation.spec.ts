/*
 * Plays three browser stories on a station's own page: growing a list over a chosen span of days,
 * leaving that page and coming back with or without the span, and an attendant's refresh and end
 * of duty. The first two share the date button found by bar and the steps of chooseMarkedDays.
 * Each story signs in before it opens a station, then checks what the page shows or how many
 * requests the simulated server has recorded.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { pull } from '../pull'
import { button, toast } from '../steps'
import { expect, test } from '../support'
import { cardStation, oldStation, openAt } from './atStation'

/**
 * The label changes with the chosen days, so the button is found by the shape of a date such as
 * 2024.05.01 and not by a fixed text.
 */
const bar = (page: Page) => page.getByRole('button', { name: /\d{4}\.\d\d\.\d\d/ })

/** From the first day with a dot until today. */
async function chooseMarkedDays(page: Page) {
  await bar(page).click()
  await page.getByRole('gridcell', { name: '●' }).first().click()
  await page.getByRole('gridcell', { name: '今天' }).click()
  await button(page, '确定').click()
  // The tilde stands in the label once a span is chosen. Waiting for it keeps a caller from going
  // on while the old day still applies.
  await expect(bar(page)).toContainText('~')
}

test('a week of card orders grows to its end, and a fresh visit begins with today', async ({ page, sim }) => {
  await sim.signIn(Role.oilBoss)
  await openAt(page, cardStation, '/oilBoss/oilBossProjectView')
  const rows = page.getByRole('button', { name: /\d升/ })
  await expect(rows).toHaveCount(6)
  await chooseMarkedDays(page)
  // The page gets taller as rows are added, so one jump to the bottom may not reach the end. The
  // short inner timeout lets the next scroll follow soon.
  await expect(async () => {
    await page.evaluate(() => scrollTo(0, document.body.scrollHeight))
    await expect(rows).toHaveCount(36, { timeout: 500 })
  }).toPass()
  await expect(page.getByText('没有更多了')).toBeVisible()

  await page.getByText('库存管理').click()
  await page.getByText('库存油量(L)').waitFor()
  await button(page, '返回').click()
  // Six rows and no tilde, as at the start: the span must not outlive the visit to the stock page.
  await expect(rows).toHaveCount(6)
  await expect(bar(page)).not.toContainText('~')
})

test('the old model keeps its days, and loads again only after a change', async ({ page, sim }) => {
  const lists = () => sim.calls('/oilapi/Oilorder/list')
  await sim.signIn(Role.oilBoss)
  await openAt(page, oldStation, '/oilBoss/oilBossOldProjectView')
  await chooseMarkedDays(page)
  // This count is the baseline for the later check that looking at other pages asks for no further
  // list.
  await expect.poll(lists).toHaveLength(2)

  await page.getByText('人员管理').click()
  await expect(bar(page)).toBeHidden()
  await page.goBack()
  await page.getByText('库存管理').click()
  await page.getByPlaceholder('请输入本次入库油量（L）').fill('100000')
  await page.getByPlaceholder('入库备注（必填）').fill('配送')
  await button(page, '确定').click()
  await expect(toast(page)).toHaveText('入库成功')
  await expect.poll(lists).toHaveLength(2)

  await button(page, '返回').click()
  // The pattern accepts 100000 to 199999, so the 100000 litres just booked must be part of the
  // figure.
  await expect(page.getByRole('region', { name: '油站数据统计' })).toContainText(/1\d{5}库存油量/)
  await expect(bar(page)).toContainText('~')
})

test('an attendant refreshes his station and goes off duty', async ({ page, sim }) => {
  await sim.signIn(Role.oilAdmin)
  await page.goto('/#/oilAdmin/home')
  await page.getByText(oldStation.title).click()
  await expect(page.getByText('油站管理员：吴丽华；')).toBeVisible()
  await pull(page)
  // Opening the station asks for the staff once, and the pull asks a second time.
  await expect.poll(() => sim.calls('/oilapi/OilProject/getRoleListByProjectId')).toHaveLength(2)
  await button(page, '下班').click()
  await button(page, '确认').click()
  await expect(page).toHaveURL(/oilAdmin\/home/)
  await expect
    .poll(() => sim.calls('/oilapi/OilProject/managerGoOffWork'))
    .toMatchObject([{ params: { projectId: 501 } }])
})
