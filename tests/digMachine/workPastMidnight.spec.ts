/*
 * Lets a shift run over midnight and checks to which day and which shift the work is booked.
 * Before each test the browser's clock is set to 23:57 and the driver opens his workbench with a
 * shift under way; the tests then move that clock forward and compare the requests with the date
 * of the next day.
 */
import dayjs from 'dayjs'
import { Role } from '../../src/utils/roles'
import { fact, toast } from '../steps'
import { expect, test } from '../support'
import { button, chooseAll, openWorkbench, photograph, press } from './steps'

const plate = '粤B68R21'
const nextDay = dayjs().add(1, 'day')
/**
 * Only the date letters are replaced; 00:0 stays as it is and so accepts any time from 00:00 to
 * 00:09.
 */
const afterMidnight = nextDay.format('YYYY-MM-DD 00:0')

test.skip(dayjs().hour() < 6, 'by midnight the shift would be over 22 hours long')

test.beforeEach(async ({ page, sim }) => {
  // Must come before the first page is opened, so that the app never sees the real time.
  await page.clock.install({ time: dayjs().hour(23).minute(57).toDate() })
  // The servers' clock can't be moved, and a phone that disagrees with it ends no shift.
  await page.route('**/api/order/latestTime', (route) => route.fulfill({ json: { status: 0 } }))
  await sim.signIn(Role.diggerDriver)
  await sim.set({ plates: [plate] })
  await page.goto('/#/digMachine/home')
  await openWorkbench(page)
})

test('a truck that is recorded just after midnight counts for the shift under way', async ({ page, sim }) => {
  const [{ reply }] = await sim.answered('/diggerapi/digger/getUserAttendanceStatus')
  const { data: shift } = reply as { data: { id: number; orderCount: number } }
  await photograph(page, plate)
  await chooseAll(page)
  // Five minutes, written as minutes and seconds: 23:57 becomes 00:02.
  await page.clock.fastForward('05:00')
  await press(page, '确认装车')
  await expect
    .poll(() => sim.lastSent('/native/loading'))
    .toMatchObject({
      car_plate_number: plate,
      attendanceId: shift.id,
      create_time: expect.stringContaining(afterMidnight),
    })
  await expect(page.getByText(nextDay.format('YYYY.MM.DD'))).toBeVisible()

  await press(page, '下班')
  // The count was read before the truck was recorded, so the shift must now show exactly one more.
  await expect(fact(page, '装车单')).toHaveText(String(shift.orderCount + 1))
})

test('the first truck of the next morning is not recorded for a forgotten shift', async ({ page, sim }) => {
  // The workbench asks as well, and then the phone sleeps.
  await expect.poll(() => sim.calls('/diggerapi/digger/getUserAttendanceStatus')).toHaveLength(2)
  // These are hours: the clock reaches 22:57 on the next day, more than 22 hours after a shift
  // that began before 23:57.
  await page.clock.fastForward('23:00:00')
  await press(page, '装车拍照')
  await expect(page.getByText('上班时间已超过22小时，将强制下班。')).toBeVisible()
  await press(page, '确认')
  await expect(button(page, '上班')).toBeVisible()
  expect(await sim.calls('pickPhoto')).toEqual([])
})

test('a shift whose last form is open at midnight ends on the next day', async ({ page, sim }) => {
  await press(page, '下班', '装车', '土方开挖', '添加现场照片')
  await expect(button(page, '查看现场照片')).toBeVisible()
  await page.getByLabel('下班码表时间').fill('9000')
  await page.clock.fastForward('05:00')
  // The first tap sends nothing final: it finds the end time outdated and renews it. Only the
  // second tap ends the shift.
  await press(page, '下班打卡')
  await expect(toast(page)).toHaveText('已刷新最后阶段的工作时间')
  await expect(page.getByText('次日00:0')).toBeVisible()
  await press(page, '下班打卡')
  await expect(button(page, '上班')).toBeVisible()

  const sent = await sim.lastSent('/diggerapi/digger/downAttendance')
  expect(sent?.endTime).toContain(afterMidnight)
  const [stage] = JSON.parse(sent!.form_before)
  expect(stage).toMatchObject({
    end_time: expect.stringContaining(afterMidnight),
    hours: dayjs(stage.end_time).diff(stage.start_time, 'hour', true).toFixed(2),
  })
})
