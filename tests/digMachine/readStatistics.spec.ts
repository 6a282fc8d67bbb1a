/*
 * Reads the statistics pages as a boss and as a driver. The tests choose a period, a machine or a
 * day on the page, then compare what is shown with the parameters that the simulated server
 * received. Dates are reckoned from the current day, so the tests hold whenever they run.
 */
import { Role } from '../../src/utils/roles'
import { buttonWith } from '../steps'
import { expect, test } from '../support'

const COUNT = '/diggerapi/digger/getDiggerLoadingStat'

test('an excavator boss counts the loadings of a period, and finds them again after the details', async ({
  page,
  sim,
}) => {
  await sim.signIn(Role.diggerBoss)
  // An init script runs before the page's own scripts, so the page already finds project 105
  // selected when it starts.
  await page.addInitScript(() => localStorage.setItem('selected.DiggerProjectInfo', '{"id":105}'))
  // The Swedish locale writes a date as year-month-day, such as 2024-03-05, which is the form that
  // the address of the details carries. The page's clock is then set to 20:00 of that day.
  const yesterday = new Date(Date.now() - 86_400_000).toLocaleDateString('sv')
  await page.clock.setSystemTime(new Date(`${yesterday}T20:00`))
  await page.goto('/#/common/diggerStatisticsCustom')
  await buttonWith(page, '筛选').click()
  await buttonWith(page, '开始时间').click()
  await buttonWith(page, '确认').click()
  await expect(buttonWith(page, '结束时间')).toHaveAttribute('aria-pressed', 'true')
  await buttonWith(page, '确认').click()
  await buttonWith(page, '确定').click()
  await expect(page.getByText('挖机：2（台）')).toBeVisible()
  await expect(page.getByRole('dialog')).toBeHidden()

  await buttonWith(page, '筛选').click()
  await page.getByRole('dialog').getByRole('button', { name: 'A02' }).click()
  await buttonWith(page, '确定').click()
  await expect(page.getByText('挖机：1（台）')).toBeVisible()
  await expect(page.getByRole('dialog')).toBeHidden()

  await buttonWith(page, 'A02').click()
  await expect(page).toHaveURL(new RegExp(`digMachineMoreOrderInfo\\?diggerId=702&startTime=${yesterday}`))
  await expect(page.getByText('车序').first()).toBeVisible()
  await page.goBack()
  await expect(page.locator('dl')).toContainText('挖机A02')
  // Lists are compared in length too: one count for all machines, one for machine 702, and no
  // third one for the return from the details.
  await expect
    .poll(() => sim.calls(COUNT))
    .toMatchObject([{ params: { diggerId: '' } }, { params: { diggerId: '702' } }])
})

test("a shift's stream is the user's own unless the link names a driver, and its photos have captions", async ({
  page,
  sim,
}) => {
  await sim.signIn(Role.diggerDriver)
  // The link gives a machine and a span of time but no driver, so the stream has to fall back on
  // the signed-in user.
  await page.goto(
    '/#/digMachine/flowStatistic?digId=701&startDate=2020-01-01 00:00:00&endDate=2099-01-01 00:00:00',
  )
  await page.locator('dl').getByText('李铁牛').waitFor()
  await buttonWith(page, '查看照片').first().click()
  await expect(page.getByText(/^\s*第1页 粤\S+ - 进场照片/)).toBeVisible()
})

test("a driver chooses a day, and both his figures and his shifts are that day's", async ({ page, sim }) => {
  await sim.signIn(Role.diggerDriver)
  const moment = new Date(Date.now() - 2 * 86_400_000)
  const day = moment.toLocaleDateString('sv')
  // Number drops the leading zeros: 2024-03-05 yields 2024, 3 and 5, and the calendar's heading is
  // then sought with 3 as the month, not 03.
  const [year, month, date] = day.split('-').map(Number)
  await page.goto('/#/digMachine/statisticalData')
  await page.getByRole('button', { name: /\d{4}\.\d\d\.\d\d/ }).click()
  const days = page.locator('.van-calendar__month', { hasText: `${year}年${month}月` })
  await days.scrollIntoViewIfNeeded()
  // The cells count from zero, so the 5th of the month is cell 4.
  await days
    .getByRole('gridcell')
    .nth(date - 1)
    .click()
  await buttonWith(page, '确定').click()
  await expect(page.getByRole('row', { name: /上班打卡/ })).toContainText('07:30')
  await expect(page.getByText('挖机编号：A01')).toBeVisible()
  // Only the last call matters, since the page may have asked for another day before this one was
  // chosen.
  await expect
    .poll(async () => (await sim.calls('/diggerapi/digger/getCountByProject')).pop())
    .toMatchObject({
      params: { startTime: day, endTime: day },
    })
})
