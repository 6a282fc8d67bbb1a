/*
 * Checks a fleet boss's attendance list and the calendar of a single driver behind it. Each test
 * starts on the list, and many checks compare the recorded requests, since their number and
 * parameters show whether the page reloaded, kept its search or asked for the right month. The
 * last test holds back one answer to see that it can't land in another driver's calendar.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { pull } from '../pull'
import { buttonWith, card, toast } from '../steps'
import { expect, test } from '../support'

const LIST = '/api/driver/driverWorkAttendance'
const MONTH = '/api/driver/workAttendance'

/**
 * The distance is a share of the calendar's width. The path sinks by 10 pixels, as a thumb's does,
 * and goes in steps so that the page sees the movement.
 */
async function swipeRight(page: Page, widths: number) {
  await expect(page.getByText('打卡次数')).toBeVisible()
  const { x, y, width } = (await page.locator('.window').boundingBox())!
  await page.mouse.move(x + 20, y + 60)
  await page.mouse.down()
  await page.mouse.move(x + 20 + width * widths, y + 70, { steps: 3 })
  await page.mouse.up()
}

test.beforeEach(async ({ page, sim }) => {
  await sim.signIn(Role.carBoss)
  // An init script runs at each page load, so the mark is there before the app starts.
  await page.addInitScript(() => localStorage.setItem('show_work_day', '1'))
  await page.goto('/#/carBoss/recordExamination')
})

test('a fleet boss follows a driver from the list to a clock-in, and back without a reload', async ({
  page,
  sim,
}) => {
  await expect(card(page, '刘德福')).toContainText('本月出勤天数')
  await buttonWith(page, '选择日期').click()
  await buttonWith(page, '今天').click()
  await buttonWith(page, /确[认定]/).click()
  await expect(card(page, '刘德福')).not.toContainText('本月')
  await buttonWith(page, '搜索泥头车司机').click()
  await expect(page.getByRole('searchbox')).toBeFocused()
  await page.keyboard.type(' 国庆 ')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('article')).toHaveText([/马国庆/])
  // So far three requests have gone out: the month at the start, today after the choice of a date,
  // and the search.
  const [month, today, found] = (await sim.calls(LIST)).map(({ params }) => params as Record<string, string>)
  expect(month).toMatchObject({ userId: 2, startTime: expect.stringMatching(/-01$/), username: '' })
  // The dates are compared crosswise: if the search keeps the range, this holds only when today's
  // start and end are the same.
  expect(found).toMatchObject({ startTime: today.endTime, endTime: today.startTime, username: '国庆' })

  await buttonWith(page, '考勤日历').click()
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('马国庆')
  // A fifth of the width must leave the month in place, while half of it turns to the one before
  // and selects its first day.
  await swipeRight(page, 0.2)
  await swipeRight(page, 0.5)
  await expect(page.getByRole('button', { pressed: true })).toHaveText('1')
  await buttonWith(page, / 出勤$/)
    .first()
    .click()
  await buttonWith(page, '打卡详情').first().click()
  await expect(page.getByRole('definition')).toContainText(['粤B68R21', '马国庆', '深圳市'])
  await buttonWith(page, '查看照片').first().click()
  await expect(page.locator('.van-image-preview img')).toHaveCount(1)
  await page.locator('.van-image-preview__close-icon').click()

  await buttonWith(page, '返回').click()
  await expect(buttonWith(page, '打卡详情').first()).toBeVisible()
  await buttonWith(page, '返回').click()
  await expect(page.getByRole('article')).toHaveText([/马国庆/])
  // Still three requests: coming back from the calendar shows the list as it was, found name
  // included.
  await expect.poll(() => sim.calls(LIST)).toHaveLength(3)
  await buttonWith(page, '选择日期').click()
  await buttonWith(page, '确定').click()
  // Confirming the dates without choosing any brings back the very first request, with the whole
  // month and no name.
  await expect.poll(async () => (await sim.calls(LIST))[3]?.params).toEqual(month)
  await expect
    .poll(() => sim.calls(MONTH))
    .toMatchObject([
      { params: { userId: '22', bossId: 2, roleId: '3', month: expect.stringMatching(/^\d\d$/) } },
      { params: { userId: '22', month: expect.stringMatching(/^[1-9]/) } },
    ])
})

test('a pull keeps the searched name until the search is cancelled', async ({ page, sim }) => {
  const names = async () =>
    (await sim.calls(LIST)).map(({ params }) => (params as Record<string, string>).username)
  await expect(page.getByRole('article')).toHaveCount(3)
  await buttonWith(page, '搜索泥头车司机').click()
  await page.getByRole('searchbox').fill('国庆')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('article')).toHaveCount(1)
  await pull(page)
  // The three names stand for the first load, the search and the pull.
  await expect.poll(names).toEqual(['', '国庆', '国庆'])

  await buttonWith(page, '取消').click()
  await expect(page.getByRole('article')).toHaveCount(3)
  await pull(page)
  // Cancelling loads the full list at once, and the pull after it must not bring the old name
  // back.
  await expect.poll(names).toEqual(['', '国庆', '国庆', '', ''])
  await buttonWith(page, '搜索泥头车司机').click()
  await expect(page.getByRole('searchbox')).toHaveValue('')
})

test("another page's return mark doesn't keep an empty list", async ({ page }) => {
  await buttonWith(page, '搜索泥头车司机').click()
  await page.getByRole('searchbox').fill('无此人')
  await page.keyboard.press('Enter')
  await expect(page.getByText('暂无数据')).toBeVisible()
  await page.goto('/#/carBoss/workManagement')
  await expect(page.getByText('泥头管理')).toBeVisible()
  // The mark tells the list to stay as it was, but an empty result is not worth keeping, so all
  // three drivers must be loaded again.
  await page.evaluate(() => localStorage.setItem('GO_BACK_PRO_VIEW', '1'))
  await page.goBack()
  await expect(page.getByRole('article')).toHaveCount(3)
})

test('a fleet boss ends a shift, also at the second try', async ({ page, sim }) => {
  const sendOff = (name: string) => card(page, name).getByRole('button', { name: '强制下班' })
  await expect(sendOff('徐海涛')).toBeDisabled()
  await expect(card(page, '刘德福')).toContainText('上班中')

  await sim.set({ network: 'off' })
  await sendOff('刘德福').click()
  await expect(page.getByText(/司机已上班\d+小时，确定强制下班吗\?/)).toBeVisible()
  await buttonWith(page, '确定').click()
  await expect(toast(page)).toHaveText('强制下班失败')
  await sim.set({ network: 'fine' })
  // The dialog stays open after the failure, so the boss can confirm again without starting over.
  await buttonWith(page, '确定').click()
  await expect(toast(page)).toHaveText('强制下班成功')

  await expect(sendOff('刘德福')).toBeDisabled()
  await expect(card(page, '刘德福')).toContainText('工地项目：-')
  // Only the chosen driver's shift ends; another one at work can still be sent off.
  await expect(sendOff('马国庆')).toBeEnabled()
  await expect
    .poll(() => sim.calls('/api/driver/forceGoOffWork'))
    .toMatchObject([{ params: { userId: '3', roleId: '2' } }])
})

test("a calendar never shows another driver's month, and never waits for ever", async ({ page, sim }) => {
  const open = (name: string) => card(page, name).getByRole('button', { name: '考勤日历' }).click()
  let release = () => {}
  // The promise runs its function at once, so release is the real one before anything can call it.
  const released = new Promise<void>((resolve) => (release = resolve))
  // Only the first request for a month is held; the later ones pass.
  await page.route(`**${MONTH}`, (route) => released.then(() => route.continue()), { times: 1 })
  // Waiting begins before the tap, because a request sent earlier would be missed.
  const asked = page.waitForRequest(`**${MONTH}`)
  await open('刘德福')
  await asked
  await buttonWith(page, '返回').click()

  await sim.set({ network: 'off' })
  await open('徐海涛')
  await expect(toast(page)).toHaveText('网络信号差，请检查!')
  await sim.set({ network: 'fine' })
  release()
  // The first driver's late answer has fully arrived by now, while the second driver's calendar is
  // open and has failed to load; no day of the first may appear in it.
  await (await (await asked).response())!.finished()
  await expect(buttonWith(page, /出勤$/)).toHaveCount(0)

  await sim.set({ network: 'empty' })
  await buttonWith(page, '重试').click()
  // An empty answer must end the loading with zeros.
  await expect(page.getByRole('definition')).toHaveText(['0', '0.00'])
  await expect(page.getByText('加载中...')).toBeHidden()
})
