/*
 * Follows attendance as the boss and the administrator see it: ending a driver's shift from the
 * list or from his own page, and opening his calendar. The tests act on the pages and then compare
 * the recorded requests, since the same calendar has to ask for different sites depending on who
 * opens it. The first test also switches the simulated network off and on to see that a failed
 * attempt can be repeated.
 */
import { Role } from '../../src/utils/roles'
import { buttonWith, card } from '../steps'
import { expect, test } from '../support'

const API = '/diggerapi/digger/'

test("the boss ends a driver's shift, and finds it in the calendar", async ({ page, sim }) => {
  await sim.signIn(Role.diggerBoss)
  // The wait is set up before the page is opened, or the answer could arrive unnoticed.
  const listed = page.waitForResponse('**/getAttListByManager*')
  await page.goto('/#/diggerBoss/attendanceRecords')
  const { workStartTime } = (await (await listed).json()).data[0]
  const sendOff = card(page, '李铁牛').getByRole('button', { name: '强制下班' })
  // Both buttons have the same caption; this one is sought inside the dialog, the other on the
  // driver's card.
  const confirm = page.getByRole('dialog').getByRole('button', { name: '强制下班' })

  await sendOff.click()
  await expect(page.getByRole('dialog')).toContainText('司机已上班 3小时')
  await sim.set({ network: 'off' })
  await confirm.click()
  await expect(page.getByText('强制下班失败')).toBeVisible()
  // A failure closes the dialog too, so the second attempt has to begin at the card again.
  await expect(confirm).toBeHidden()

  await sim.set({ network: 'fine' })
  await sendOff.click()
  await confirm.click()
  await expect(sendOff).toBeDisabled()
  // One entry only: the attempt without a network never reached the server.
  await expect
    .poll(() => sim.calls(`${API}downAttendance`))
    .toMatchObject([{ params: { userId: 10, autoOff: 5 } }])

  // The day on which the shift began.
  await page.clock.setSystemTime(`${workStartTime.slice(0, 10)}T12:00`)
  await page.reload()
  await card(page, '李铁牛').getByRole('button', { name: '考勤日历' }).click()
  await expect(page.getByRole('heading', { name: /^强制下班 \S*\d\d:\d\d/ })).toBeVisible()
  await page.getByRole('button', { name: '工作详情' }).last().click()
  await expect(page).toHaveURL(/diggerWorkInfo\?id=\d+$/)
  await page.goBack()
  await expect(page.getByText('打卡次数')).toBeVisible()
  await page.goBack()
  await expect(sendOff).toBeDisabled()
  // The calendar was left for the work details and entered again by the back key, but asked for
  // its data once.
  await expect.poll(() => sim.calls(`${API}workAttendance`)).toHaveLength(1)
  await expect.poll(() => sim.calls(`${API}getAttListByManager`)).toHaveLength(3)
})

test("a shift is ended from the driver's own page with the same question", async ({ page, sim }) => {
  await sim.signIn(Role.diggerBoss)
  await page.goto('/#/common/staffmanage')
  await page.getByText('李铁牛').click()
  await buttonWith(page, '强制下班').click()
  const answers = page.getByRole('dialog').getByRole('button')
  await expect(answers).toHaveText(['强制下班', '取消'])
  await answers.first().click()
  await expect(page.getByText('强制下班成功')).toBeVisible()
  await expect(buttonWith(page, '强制下班')).toHaveCount(0)
  // The id is text here, while the list sends the number 10; the comparison is strict about the
  // type.
  await expect
    .poll(() => sim.calls(`${API}downAttendance`))
    .toMatchObject([{ params: { userId: '10', autoOff: 5 } }])
})

test('an administrator searches in vain, chooses a week, and opens a calendar for his sites', async ({
  page,
  sim,
}) => {
  await sim.signIn(Role.diggerAdmin)
  await page.goto('/')
  await expect(page.getByText('坪山文化中心基坑工程')).toBeVisible()
  await buttonWith(page, '考勤记录').click()
  const field = page.getByPlaceholder('搜索挖机司机')
  await field.fill('无此人')
  await field.press('Enter')
  await expect(page.getByText('暂无数据')).toBeVisible()
  await expect(field).toBeHidden()

  await buttonWith(page, '选择日期').click()
  await page.getByText('本周').click()
  await page.getByRole('button', { name: /^确[定认]$/ }).click()
  await expect(field).toHaveValue('无此人')
  await page.getByText('周大力').click()
  await expect(page.getByText('打卡次数')).toBeVisible()
  // The sites are joined by commas. The pattern wants 105 first and at least one more after it, so
  // a calendar limited to a single site would fail.
  await expect
    .poll(() => sim.calls(`${API}workAttendance`))
    .toMatchObject([
      { params: { userId: '31', roleId: '14', projectId: expect.stringMatching(/^105(,\d+)+$/) } },
    ])
})

test("after a reload an administrator's calendar is still that of his sites", async ({ page, sim }) => {
  await sim.signIn(Role.diggerAdmin)
  // Opens the list by its address without passing through the home page, so the sites cannot have
  // been handed over from there.
  await page.goto('/#/diggerAdmin/attendance')
  await page.getByText('周大力').click()
  await expect(page.getByText('打卡次数')).toBeVisible()
  await expect
    .poll(() => sim.lastSent(`${API}workAttendance`))
    .toMatchObject({ projectId: expect.stringMatching(/^105(,\d+)+$/) })
})
