/*
 * Plays a driver and his boss through shifts, overtime and approvals, and checks both what the
 * pages show and what was sent. A test that needs both people uses one page: openWorkbench signs
 * the driver in, he submits, and becomeBoss then swaps the account so that the boss finds the
 * entry among his messages. What joins the two halves is the state behind sim, whose record of
 * calls also supplies the request parameters and print jobs to compare. Lost answers and failed
 * loads come from page.route, which has to be in place before the tap that sends the request.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { askServer, button, loseAnswer, tapUntil, toast } from '../steps'
import { expect, test, type Surroundings } from '../support'

const API = '/diggerapi/digger/'
/**
 * The cast hides that this is undefined until such a call has been made, so callers poll it or
 * first wait for a sign on the screen.
 */
const lastSent = async (sim: Surroundings, name: string) =>
  (await sim.calls(API + name)).pop()?.params as Record<string, string>

/**
 * Taps in the given order. Each click waits for its button to appear, so a name may belong to a
 * sheet that the tap before it opens.
 */
async function tap(page: Page, ...names: string[]) {
  for (const name of names) await button(page, name).click()
}

/**
 * The changed caption is the sign that the photo has been attached; without the wait a form could
 * be submitted before its picture is there.
 */
async function takePhoto(page: Page) {
  await tap(page, '添加现场照片')
  await expect(button(page, '查看现场照片')).toBeVisible()
}

/**
 * Waiting for 下班 means that the driver must already have a shift under way. Tests that begin a new
 * one have to end this one first.
 */
async function openWorkbench(page: Page, sim: Surroundings) {
  await sim.signIn(Role.diggerDriver)
  await page.goto('/#/digMachine/home')
  await page.getByText('A01').click()
  await expect(button(page, '下班')).toBeVisible()
}

/**
 * The order matters. The storage can be cleared only while the app's own page is open, and the
 * blank page then throws the running app away: a move between two addresses that differ only after
 * the # would keep the document, and with it the former user's state in memory.
 */
async function become(page: Page, sim: Surroundings, role: number, path: string) {
  await page.evaluate(() => localStorage.clear())
  await page.goto('about:blank')
  await sim.signIn(role)
  await page.goto(`/#${path}`)
}

const becomeBoss = (page: Page, sim: Surroundings) =>
  become(page, sim, Role.diggerBoss, '/common/mymsg?type=true')

test('a driver works a shift in stages; his boss approves and prints it; its hours agree on every page', async ({
  page,
  sim,
}) => {
  test.slow()
  // The servers' clock can't be moved, and a phone that disagrees with it ends no shift.
  await page.route('**/api/order/latestTime', (route) => route.fulfill({ json: { status: 0 } }))
  await openWorkbench(page, sim)
  // Ends the shift that openWorkbench found by asking the server directly. The page knows nothing
  // of it, hence the reload.
  await askServer(page, API + 'downAttendance', { userId: 10, autoOff: 5 })
  await page.reload()

  // The pattern is tied to the end of the name, so it does not match 上班打卡, the button that submits
  // the form.
  const goToWork = page.getByRole('button', { name: /上班$/ })
  await goToWork.click()
  await tap(page, '白班', '装车', '土方开挖')
  // The third decimal is cut off, not rounded: 100.509 has to arrive as 100.50, where rounding
  // would give 100.51.
  await page.getByLabel('上班码表时间').fill('100.509')
  await takePhoto(page)
  // The double tap must start one shift only. The list compared below has a single entry, and a
  // second call would make the lengths differ.
  await button(page, '上班打卡').dblclick()
  await expect(toast(page)).toHaveText('保存工作阶段成功')
  await expect
    .poll(() => sim.calls(API + 'upAttendance'))
    .toMatchObject([
      { params: { workType: 1, diggerId: 701, projectId: 105, upScheduleTime: '100.50', version: 4.2 } },
    ])

  // Date.now() is the clock of the test process, which stays where it is. The later jump of 3.5
  // hours is therefore counted from the present too, not added to these 2, and leaves about 1.5
  // hours for the second stage.
  await page.clock.setSystemTime(Date.now() + 2 * 3600_000)
  await tap(page, '工作阶段', '台班', '修边坡')
  await takePhoto(page)
  await page.getByRole('button', { name: '保存 剩余4次' }).dblclick()
  await expect.poll(() => sim.calls(API + 'setAttendanceBefore')).toHaveLength(2)
  // The simulated phone lives in the page: a reload would cut its writing short.
  const written = async () => (await sim.calls('saveData')).filter(({ reply }) => reply)
  // Only writes that have been answered count here. \W+ bridges the quotes, colon and backslashes
  // that stand between key and number once JSON is nested in JSON.
  await expect.poll(async () => JSON.stringify(await written())).toMatch(/selectWorkTypeId\W+842/)

  await page.clock.setSystemTime(Date.now() + 3.5 * 3600_000)
  await page.reload()
  await tap(page, '工作阶段')
  // The number goes on from the two stages worked before the reload, so it shows that they
  // outlived it.
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('工作阶段3')
  await tap(page, '下班')
  await takePhoto(page)
  // One hundredth below the 100.50 sent at the start, which is just enough to be refused.
  await page.getByLabel('下班码表时间').fill('100.49')
  await tap(page, '下班打卡')
  await expect(toast(page)).toHaveText('小于上班时填写的码表值，请重新输入')
  await page.getByLabel('下班码表时间').fill('104')
  await tap(page, '下班打卡')
  await expect(goToWork).toBeVisible()
  // The stages travel as a JSON string inside the parameters. The wait for the 上班 button above
  // ensures that the call has been made.
  const stages: { hours: string; start_time: string }[] = JSON.parse(
    (await lastSent(sim, 'downAttendance')).form_before,
  )
  expect(stages).toMatchObject([{ start_item_id: 841 }, { start_item_id: 842, end_item_id: '853' }])
  // Adding two decimals can leave a tail in the binary sum, which toFixed removes; Number then
  // drops closing zeros, so 3.50 becomes 3.5, the form that the ticket and the lists use.
  const hours = Number((Number(stages[0].hours) + Number(stages[1].hours)).toFixed(2))
  // One digit of precision allows a difference of less than 0.05 hours, or 3 minutes, for the time
  // the test itself takes.
  expect(hours).toBeCloseTo(3.5, 1)
  await expect.poll(() => sim.calls('removeData')).toHaveLength(2)

  await becomeBoss(page, sim)
  await button(page, '点击查看详情').first().click()
  await expect(page.getByRole('region', { name: '工作阶段2' })).toBeVisible()
  await tap(page, '同意并打印')
  await expect(page.getByRole('article').first()).toContainText('已同意')
  // The closing quote pins the end of the number, so that 3.5 would not pass for 3.55.
  await expect.poll(async () => JSON.stringify(await sim.calls('Print'))).toContain(`有效工时：${hours}"`)
  // Printing on approval must not be counted as a reprint, which is what calls printAttendance in
  // the double tap test below.
  expect(await sim.calls(API + 'printAttendance')).toEqual([])

  // A shift belongs to the day on which it began. No other shift of that day is approved.
  await page.clock.setSystemTime(`${stages[0].start_time.slice(0, 10)}T12:00`)
  // Finds the value beside its label: the term with this text, then the dd under the same parent.
  // Demanding the role keeps out other places with the same words, such as the row header of the
  // statistics table.
  const effective = page.getByText('有效工时').and(page.getByRole('term')).locator('xpath=../dd')
  await page.goto('/#/diggerBoss/attendanceRecords')
  const row = page.getByRole('article').filter({ hasText: '李铁牛' }).filter({ hasText: '出勤天数' })
  await expect(row.locator(effective)).toHaveText(String(hours))
  await row.getByRole('button', { name: '考勤日历' }).click()
  // The calendar always writes two decimals, so 3.5 hours appear here as 3.50.
  await expect(page.getByText(`有效工时：${hours.toFixed(2)}小时`)).toBeVisible()
  await page.getByRole('button', { name: '工作详情' }).last().click()
  await expect(page.getByRole('article').filter({ hasText: '有效时长' })).toContainText(
    stages.map((stage) => `有效时长${stage.hours}`),
  )

  await become(page, sim, Role.diggerDriver, '/digMachine/statisticalData')
  await expect(effective).toHaveText(String(hours))
  await expect(page.getByRole('row', { name: /有效工时/ })).toContainText(String(hours))
})

test('a shift that began without an answer is worked in stages all the same', async ({ page, sim }) => {
  await openWorkbench(page, sim)
  await askServer(page, API + 'downAttendance', { userId: 10, autoOff: 5 })
  await page.reload()
  await page.route(`**${API}upAttendance`, loseAnswer)
  await page.getByRole('button', { name: /上班$/ }).click()
  await tap(page, '白班', '装车', '土方开挖')
  await page.getByLabel('上班码表时间').fill('100.5')
  await takePhoto(page)
  await tap(page, '上班打卡')
  // The driver is told of a failure, yet the workbench offers 工作阶段 after he goes back: the shift
  // counts as begun.
  await expect(toast(page)).toHaveText('网络信号差，请检查!')
  await tap(page, '返回')
  await expect(button(page, '工作阶段')).toBeVisible()
})

/**
 * Columns count from 0; 3 holds the hours and 4 the minutes. The event is dispatched because an
 * ordinary click needs an entry that is visible and uncovered, which one further down the wheel is
 * not. The text may match in part, so 9时 would also find 19时.
 */
const turnTo = (page: Page, column: number, text: string) =>
  page.locator('.van-picker-column').nth(column).getByText(text).dispatchEvent('click')

/**
 * Does not wait for the picker to close, since a refused time leaves it open. After a time that
 * should be accepted, call isPicked.
 */
async function pick(page: Page, field: string, hour: string) {
  await page.getByLabel(field).click()
  await turnTo(page, 3, hour)
  await turnTo(page, 4, '00分')
  await tap(page, '确认')
}

const isPicked = (page: Page) => expect(page.getByRole('dialog', { name: '选择时间' })).toBeHidden()

/** From 19 to 22 o'clock. */
async function fillInOvertime(page: Page, sim: Surroundings) {
  await openWorkbench(page, sim)
  await page.goto('/#/digMachine/digMachineWork?type=3')
  await takePhoto(page)
  await pick(page, '开始时间', '19时')
  await isPicked(page)
  // An end before the start is refused and the picker stays open with its minutes at 00, so
  // turning the hour alone is enough to correct it.
  await pick(page, '结束时间', '18时')
  await expect(toast(page)).toHaveText('开始时间不能大于结束时间')
  await turnTo(page, 3, '22时')
  await tap(page, '确认')
  await isPicked(page)
  await page.getByLabel('加班原因').fill('赶 工期')
}

test('overtime is applied for, corrected by the boss, and printed as corrected', async ({ page, sim }) => {
  await fillInOvertime(page, sim)
  await tap(page, '下班打卡')
  await expect(toast(page)).toHaveText('加班申请成功')
  // From 19 to 22 o'clock makes 3.00 hours, and the space typed into the reason has been removed.
  await expect
    .poll(() => lastSent(sim, 'applyWorkOvertime'))
    .toMatchObject({ duration: '3.00', remark: '赶工期' })

  await becomeBoss(page, sim)
  await button(page, '点击查看详情').first().click()
  await pick(page, '结束时间', '21时')
  await isPicked(page)
  await tap(page, '平整场地', '同意并打印')
  // 19 to 21 o'clock: the ticket has to carry the boss's 2.00 hours, not the 3.00 applied for.
  await expect
    .poll(async () => JSON.stringify(await sim.calls('Print')))
    .toMatch(/有效工时：2.00.*工作内容：平整场地/)
})

test('after a lost answer corrected hours are sent, and an approval that has arrived is shown', async ({
  page,
  sim,
}) => {
  await fillInOvertime(page, sim)
  // Only the first request loses its answer, so the second submission can succeed.
  await page.route(`**${API}applyWorkOvertime`, loseAnswer, { times: 1 })
  await tap(page, '下班打卡')
  await expect(toast(page)).toHaveText('网络信号差，请检查!')
  await pick(page, '结束时间', '21时')
  await isPicked(page)
  await tapUntil(page, '下班打卡', page.getByText('上次提交没有收到答复，可能已经成功。'))
  await tap(page, '再次提交')
  await expect(toast(page)).toHaveText('加班申请成功')
  // 2.00 proves that the second submission was built from the corrected form and did not repeat
  // the first one's 3.00.
  expect(await lastSent(sim, 'applyWorkOvertime')).toMatchObject({ duration: '2.00' })

  await becomeBoss(page, sim)
  await button(page, '点击查看详情').first().click()
  await page.route(`**${API}auditWork`, loseAnswer, { times: 1 })
  await tap(page, '同意并打印')
  await expect(toast(page)).toHaveText('网络信号差，请检查!')
  await expect(page.getByText('高志远审批后')).toBeVisible()
  // Without an answer nothing is printed by itself, even though the page already shows the
  // approval; the boss has to tap 打印.
  expect(await sim.calls('Print')).toEqual([])
  await tap(page, '打印')
  await expect.poll(async () => JSON.stringify(await sim.calls('Print'))).toContain('有效工时：2"')
})

test('a record that fails to load offers no approval of the one before', async ({ page, sim }) => {
  await sim.signIn(Role.diggerBoss)
  await page.goto('/#/common/mymsg?type=true')
  await button(page, '点击查看详情').first().click()
  await expect(page.getByText('智能硬件')).toBeVisible()
  await page.goBack()
  // Set only after the first record has loaded, so that there is an earlier record whose details
  // and buttons could wrongly stay on the page.
  await page.route('**/getWorkInfo', (route) => route.abort())
  await button(page, '点击查看详情').nth(1).click()
  await expect(page.getByRole('status')).toContainText('网络信号差，请检查!')
  await expect(button(page, '同意并打印')).toBeHidden()
})

test('a double tap reprints a ticket once', async ({ page, sim }) => {
  await sim.signIn(Role.diggerBoss)
  await page.goto('/#/common/mymsg?type=true')
  const open = () => button(page, '点击查看详情').nth(4).click()
  await open()
  await button(page, '打印').dblclick()
  // One reprint is a print job and a printAttendance call, two in all; a second reprint would
  // raise the number.
  await expect.poll(() => sim.calls('Print', API + 'printAttendance')).toHaveLength(2)
  await open()
  await expect(page.getByText('补打2次')).toBeVisible()
})

test('a boss corrects the end of an application and agrees', async ({ page, sim }) => {
  const data = {
    id: 900_010,
    status: 0,
    start_time: '2026-03-02 08:00:00',
    end_time: '2026-03-02 17:10:40',
    hours: 9,
  }
  await sim.signIn(Role.diggerBoss)
  await page.goto('/#/common/mymsg?type=true')
  // Once the app has loaded, the visits below change only the part after the #. The document lives
  // on, which is the case where old times could remain.
  await button(page, '点击查看详情').first().waitFor()
  // The times of the application before must not stay.
  for (const one of [{ ...data, id: 900_011, start_time: '2026-03-02 06:00:00' }, data]) {
    await page.goto(`/#/diggerBoss/workApprovalDetails?data=${encodeURIComponent(JSON.stringify(one))}`)
    await expect(page.getByLabel('开始时间')).toHaveValue(one.start_time)
  }
  await page.getByLabel('结束时间').click()
  await page.getByText('30分', { exact: true }).dispatchEvent('click')
  await tap(page, '确认', '同意')
  await expect(toast(page)).toHaveText('已同意')
  // Choosing 30 minutes also clears the 40 seconds: 17:10:40 becomes 17:30:00, and from 08:00 that
  // makes 9.50 hours instead of the 9 applied for.
  const agreed = { audit: 2, endTime: '2026-03-02 17:30:00', hours: '9.50' }
  await expect.poll(() => lastSent(sim, 'auditWorkOvertime')).toMatchObject(agreed)
})
