/*
 * Follows a fleet boss's work configuration to the form in which his driver applies for an extra
 * trip. The first test changes settings and places as the boss, then signs in as the driver and
 * finds them there. The others cover long names, failed loads and saves, and the photo mode, which
 * may send drivers off work. The list of calls that the simulator keeps shows what was really
 * sent.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { button, choose, switchOf, toast } from '../steps'
import { expect, test } from '../support'

const SAVE = '/api/driver/updateCaptainWorkConfig'

async function openApplication(page: Page) {
  await page.goto('/?driver#/driver/home')
  await page.getByRole('heading', { name: '粤BD12345' }).click()
  await page.getByRole('link', { name: '补录' }).click()
}

test('a driver applies for a trip with the price and the places that his boss has set', async ({
  page,
  sim,
}) => {
  await sim.signIn(Role.carBoss)
  await page.goto('/#/carBoss/workManagement')
  await switchOf(page, '填写价格').click()
  await expect
    .poll(() => sim.calls(SAVE))
    .toMatchObject([{ params: { userId: '2', is_photo: '1', config: '{"price":"1","ml":"0"}' } }])

  await page.getByText('泥头管理').click()
  await button(page, '添加').click()
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('请输入泥头')
  // The spaces are trimmed before the comparison, so this counts as a name that exists, and the
  // field then shows the trimmed text.
  await page.getByRole('textbox').fill(' 滨江新城 ')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('该名称已存在')
  await expect(page.getByRole('textbox')).toHaveValue('滨江新城')
  await page.getByRole('textbox').fill('光明科学城')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('添加成功')

  const stop = page.getByRole('article').filter({ hasText: '前海湾' }).getByRole('button')
  await stop.click()
  await button(page, '取消').click()
  // The first dialog must be gone before the second tap, or the next steps could meet its closing
  // buttons.
  await expect(button(page, '取消')).toBeHidden()
  await stop.click()
  await expect(page.getByRole('dialog', { name: '停用泥头提示' })).toContainText('确认停用泥头前海湾基坑？')
  await button(page, '仍要停用').click()
  await expect(page.getByRole('article')).toHaveText([/滨江新城/, /光明科学城/])
  await page.getByRole('tab', { name: '停用' }).click()
  await expect(page.getByRole('article')).toHaveText([/前海湾基坑\s*启用/, /蛇口旧改/])
  await expect(button(page, '添加')).toBeHidden()
  // Exactly one call is expected, so the cancelled attempt has sent nothing.
  await expect
    .poll(() => sim.calls('/api/driver/changeLoadingType'))
    .toMatchObject([{ params: { id: 2, status: -1 } }])

  await sim.signIn(Role.driver)
  await openApplication(page)
  await expect(page.getByRole('radiogroup', { name: '泥头' }).getByRole('radio')).toHaveText([
    '滨江新城',
    '光明科学城',
  ])
  // The boss left the mileage switched off, so the driver isn't asked for it.
  await expect(page.getByLabel('行驶里程')).toBeHidden()
  await choose(page, '光明科学城')
  await choose(page, '盐田码头')
  await button(page, '提交审批').click()
  await expect(toast(page)).toHaveText('请填写价格，范围为0.01到99999.99元')
  // The form drops the leading zero and cuts the third decimal: 0350.567 is sent as 350.56, where
  // rounding would give 350.57.
  await page.getByLabel('价格').fill('0350.567')
  await button(page, '添加现场照片').click()
  await expect(button(page, '查看现场照片')).toBeVisible()

  await sim.set({ network: 'off' })
  await button(page, '提交审批').click()
  await expect(toast(page)).toHaveText('网络信号差，请检查!')
  await sim.set({ network: 'fine' })
  // The second tap sends the same form, so a failure must not have cleared the price, the places
  // or the photo.
  await button(page, '提交审批').click()
  await expect(page).toHaveURL(/projectView/)
  const [application, ...more] = await sim.calls('/api/driver/overLoading')
  // One tap too many must not make a second application.
  expect(more).toEqual([])
  expect(application.params).toMatchObject({
    userId: 3,
    captainUserId: 2,
    groupGlobalId: 1,
    carPlateNumber: '粤BD12345',
    driverEnd: '4',
    price: '350.56',
    loadingAddr: expect.stringContaining('深圳市'),
  })

  // Going forward returns to the form after a success; it must be empty, so that the same trip
  // isn't sent again.
  await page.goForward()
  await expect(page.getByLabel('价格')).toHaveValue('')
  await expect(button(page, '查看现场照片')).toBeHidden()
})

test('places whose long names differ only at the end can be told apart', async ({ page, sim }) => {
  await page.route('**/captainWorkConfig', async (route) => {
    const reply = await (await route.fetch()).json()
    const title = (number: number) => `坪山文化中心基坑工程东侧${number}号门`
    // Twelve titles share all but the number, so cutting them at the end would make them look
    // alike.
    reply.data.head.on = Array.from({ length: 12 }, (_, i) => ({ id: i + 1, title: title(i + 1) }))
    await route.fulfill({ json: reply })
  })
  await sim.signIn(Role.driver)
  await openApplication(page)
  const last = page.getByRole('radio', { name: '东侧12号门' })
  await expect(page.getByRole('radio', { name: '东侧1号门' })).toBeVisible()
  // The twelfth place is shown only after the list is opened in full.
  await expect(last).toBeHidden()
  await button(page, '全部 12 项').click()
  await last.click()
  await expect(last).toBeChecked()
  // A difference of 0 means that the chosen name fits its chip and no part of it is cut off.
  expect(await last.evaluate((chip) => chip.scrollWidth - chip.clientWidth)).toBe(0)
})

test('no tap saves the work configuration after a failed load, and a failed save goes back', async ({
  page,
  sim,
}) => {
  await sim.signIn(Role.carBoss)
  await page.goto('/#/carBoss/workManagement')
  await expect(switchOf(page, '拍照打卡')).toBeChecked()
  await page.getByText('泥尾管理').click()
  await expect(page.getByText('盐田码头')).toBeVisible()
  await sim.set({ network: 'off' })
  await button(page, '返回').click()
  await expect(button(page, '重试')).toBeVisible()

  await sim.set({ network: 'fine' })
  // With force, Playwright clicks without waiting for a switch to be enabled, as an impatient
  // finger would.
  for (const name of ['填写价格', '填写行驶里程', '拍照打卡'])
    await switchOf(page, name).click({ force: true })
  await button(page, '重试').click()
  await expect(switchOf(page, '填写价格')).toBeEnabled()
  // Neither a save nor the question about drivers at work may have gone out, since the page didn't
  // know the settings.
  expect(await sim.calls(SAVE, '/api/driver/workerNum')).toEqual([])

  await sim.set({ network: 'off' })
  await switchOf(page, '填写价格').click()
  await expect(toast(page)).toContainText('网络信号差')
  // The server still has the old value, so the switch must return to it.
  await expect(switchOf(page, '填写价格')).not.toBeChecked()
})

test('the photo mode changes only when the boss knows who is sent off work', async ({ page, sim }) => {
  await sim.signIn(Role.carBoss)
  await page.goto('/#/carBoss/workManagement')
  const photo = switchOf(page, '拍照打卡')
  // A made-up answer has to bring its own CORS header, or the browser could withhold it from the
  // page.
  const headers = { 'access-control-allow-origin': '*' }
  const json = { status: -1, errmsg: '系统繁忙' }
  // Only the first question fails, so the second tap gets the real number of drivers.
  await page.route('**/workerNum', (route) => route.fulfill({ headers, json }), { times: 1 })
  await photo.click()
  await expect(toast(page)).toHaveText('系统繁忙')

  await photo.click()
  await expect(page.getByRole('dialog').filter({ hasText: '拍照' })).toContainText(
    '关闭拍照打卡模式，会强制所有司机下班（当前上班：2人），请告知重新打卡上班',
  )
  await button(page, '取消').click()
  await expect(button(page, '取消')).toBeHidden()
  // Up to here the boss has met an error and has cancelled, and neither may change the mode.
  expect(await sim.calls(SAVE)).toEqual([])

  await photo.click()
  await button(page, '确定').click()
  await expect.poll(() => page.evaluate('window.show_work')).toBe('0')
  // Nobody is at work any more.
  await photo.click()
  await expect.poll(() => page.evaluate('window.show_work')).toBe('1')
  await expect(photo).toBeChecked()
})
