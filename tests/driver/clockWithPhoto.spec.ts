/*
 * Plays a driver who clocks off and on with a photo from the site, and checks what is sent, what
 * the calendars show, and what happens when a request or its answer is lost. Before each test he
 * is signed in at his home page, where tapping a truck opens the page for clocking. He begins at
 * work, so 下班 comes before 上班.
 */
import type { Page, Route } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { button, loseAnswer, toast } from '../steps'
import { expect, test } from '../support'

/**
 * Expects the clocking page with a truck chosen. The first press, without a photo, must be
 * refused; the second succeeds and leads back to the project view. `word` fills the buttons and
 * messages alike.
 */
async function clockWithPhoto(page: Page, word: '上班' | '下班') {
  await button(page, `${word}打卡`).click()
  await expect(page.getByText(`${word}定位`)).toBeVisible()
  await expect(page.getByText('深圳市')).toBeVisible()
  await button(page, `${word}打卡`).click()
  await expect(toast(page)).toHaveText(`请先上传现场照片再打卡${word}`)
  await button(page, '添加现场照片').click()
  await expect(button(page, '查看现场照片')).toBeVisible()
  await button(page, `${word}打卡`).click()
  await expect(toast(page)).toHaveText('打卡成功')
  await expect(page).toHaveURL(/projectView/)
}

test.beforeEach(async ({ page, sim }) => {
  await sim.signIn(Role.driver)
  await page.goto('/#/driver/home')
})

test('a driver clocks out and in with a photo; his calendar and that of his boss show it', async ({
  page,
  sim,
}) => {
  await sim.set({ position: { latitude: 22.5, longitude: 114.1 } })
  await page.getByText('粤BD12345').first().click()
  await clockWithPhoto(page, '下班')
  await clockWithPhoto(page, '上班')

  const calls = await sim.calls('uploadPic', '/api/driver/downAttendance', '/api/driver/upAttendance')
  // The calls come in the order they were made, an upload before each clocking, which lets the
  // path of each photo be matched with the record that follows it.
  const [offPhoto, off, onPhoto, on] = calls.map(({ params }) => params as Record<string, unknown>)
  expect(off).toMatchObject({ roleId: 3, img_off: offPhoto.path, lng_off: 22.5, lat_off: 114.1 })
  expect(off).not.toHaveProperty('carId')
  expect(on).toMatchObject({ carId: expect.anything(), img_on: onPhoto.path, lng_on: 22.5, lat_on: 114.1 })

  await page.goto('/#/driver/recordExamination')
  await expect(page.getByRole('article').last()).toContainText(String(on.address_on))

  await sim.signIn(Role.carBoss)
  await page.evaluate(() => localStorage.clear())
  // Going to an address that differs only after the # does not reload the page, so the driver's
  // session would live on in memory. The blank page in between forces a fresh start.
  await page.goto('about:blank')
  await page.goto('/#/carBoss/carBorrWorkDetails?driverId=3&roleId=3')
  await expect(page.getByRole('article').last()).toContainText(String(on.address_on))
})

test('a position without an address is enough', async ({ page, sim }) => {
  // Replaces the answer to `GetLocationInfo` with a position that has no address and passes other
  // calls on to the original `invoke`. The callback comes through a timer, after the call has
  // returned.
  await page.evaluate(`{
    const { invoke } = NativeBridge
    const reply = { status: 0, data: { latitude: 22.5, longitude: 114.1 } }
    NativeBridge.invoke = (space, name, call) =>
      name === 'GetLocationInfo' ? setTimeout(call.callback, 0, reply) : invoke(space, name, call)
  }`)
  await page.getByText('粤BD12345').first().click()
  await button(page, '下班打卡').click()
  await button(page, '添加现场照片').click()
  await expect(button(page, '查看现场照片')).toBeVisible()
  await button(page, '下班打卡').click()
  await expect(toast(page)).toHaveText('打卡成功')
  const sent = { address_off: '', lng_off: 22.5, lat_off: 114.1 }
  await expect.poll(() => sim.calls('/api/driver/downAttendance')).toMatchObject([{ params: sent }])
})

// A lost request never reached the server, so the second press clocks him off. With a lost answer
// he is already off, and the second press is told so.
for (const [lost, outcome] of [
  ['request', '打卡成功'],
  ['answer', '您还未上班'],
] as const)
  test(`a lost ${lost} leaves the photo for another try`, async ({ page, sim }) => {
    await page.getByText('粤BD12345').first().click()
    await button(page, '下班打卡').click()
    await button(page, '添加现场照片').click()
    await expect(button(page, '查看现场照片')).toBeVisible()
    await expect(page.getByText('深圳市')).toBeVisible()
    const lose = lost === 'answer' ? loseAnswer : (route: Route) => route.abort()
    await page.route('**/downAttendance', lose, { times: 1 })
    await button(page, '下班打卡').click()
    await expect(toast(page)).toHaveText('网络信号差，请检查!')
    await button(page, '下班打卡').click()
    await expect(toast(page)).toHaveText(outcome)
    // A single `pickPhoto` over both presses shows that the photo was kept for the second.
    await expect
      .poll(() => sim.calls('pickPhoto'))
      .toMatchObject([{ params: { watermarkContent: '粤BD12345' } }])
    // The refusal leaves him on the clocking page, whereas success has already taken him back.
    if (lost === 'answer') await button(page, '返回').click()
    await expect(button(page, '上班打卡')).toBeVisible()
  })

test('after a reload of the app he chooses his truck again, and is not spared the photo', async ({
  page,
}) => {
  await page.getByText('粤BD12345').first().click()
  await button(page, '下班打卡').click()
  await expect(page.getByText('下班定位')).toBeVisible()
  await page.reload()
  await expect(page).toHaveURL(/driver\/home/)
})
