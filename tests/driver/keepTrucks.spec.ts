/*
 * Covers how a driver keeps his trucks: typing a plate, scanning one, deleting one, and applying
 * to a boss for a truck without a fleet. Each test begins signed in at the start page, whose list
 * may still be loading. Plates are typed with type on the keyboard of the page, and scans are fed
 * by the plates in sim.set, one for each scan in their order.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { button, card, swipeLeft, toast, typeCode } from '../steps'
import { expect, test } from '../support'
import { answer } from './steps'

/**
 * Taps one key per character and waits for each tap, so the order of the plate holds. The exact
 * name keeps a key such as 1 from matching a longer label that contains it.
 */
async function type(page: Page, keys: string) {
  for (const name of keys)
    await page.getByLabel('车牌键盘').getByRole('button', { name, exact: true }).click()
}

test.beforeEach(async ({ page, sim }) => {
  await sim.signIn(Role.driver)
  await page.goto('/')
})

test('a driver adds a truck, once, and removes it with a code', async ({ page, sim }) => {
  // Gives the newest order to the phone about its tab bar: flag 0 while the keyboard is open, 1
  // once it has closed.
  const tabBar = async () => (await sim.calls('showTabBar')).at(-1)?.params
  await page.getByText('添加车牌').click()
  await button(page, '第3位').click()
  await expect.poll(tabBar).toEqual({ flag: '0' })
  // A message takes the driver away while the keyboard is open. The keyboard must go, but the tab
  // bar must not come back on the message page.
  await sim.callPage('notify', { name: 'order' })
  await expect(page).toHaveURL(/mymsg/)
  await expect(page.getByLabel('车牌键盘')).toHaveCount(0)
  expect(await tabBar()).toEqual({ flag: '0' })

  await page.goBack()
  await page.getByText('添加车牌').click()
  await button(page, '第3位').click()
  await type(page, 'D1234')
  await button(page, '确认').click()
  await expect(toast(page)).toHaveText('该车牌不在您加入的车队中')
  await expect.poll(tabBar).toEqual({ flag: '1' })
  // Tapping D puts the input back to the third place, and 2K956 overwrites D1234, so 粤BD1234
  // becomes 粤B2K956.
  await button(page, 'D').click()
  await type(page, '2K956')
  // Tapped twice on purpose: the list below has to hold exactly one bindCar call.
  await button(page, '确认').dblclick()
  await expect(toast(page)).toHaveText('添加成功')
  await expect
    .poll(() => sim.calls('/api/driver/bindCar'))
    .toMatchObject([{ params: { plateNumber: '粤B2K956', captainId: 2 } }])

  await swipeLeft(card(page, '粤B2K956'), 60)
  await card(page, '粤B2K956').getByRole('button', { name: '删除' }).click()
  await page.getByRole('dialog', { name: '删除提示' }).getByRole('button', { name: '确认' }).click()
  await button(page, '获取验证码').click()
  await typeCode(page)
  await page.getByRole('dialog', { name: '短信验证' }).getByRole('button', { name: '确认' }).click()
  await expect(toast(page)).toHaveText('删除成功')
  await expect(card(page, '粤B2K956')).toBeHidden()
})

test('a driver scans again, corrects the plate, and its truck opens', async ({ page, sim }) => {
  await sim.set({ plates: ['粤B68R22', '粤B68R27'] })
  await page.getByText('扫牌上班').click()
  await expect(page.getByText('车牌识别为：')).toContainText('粤B68R22')
  await button(page, '重扫').click()
  await expect(page.getByText('车牌识别为：')).toContainText('粤B68R27')
  await button(page, '修改').click()
  // Tapping the last character, 7, selects its place; the 1 typed next turns 粤B68R27 into 粤B68R21.
  await button(page, '7').click()
  await type(page, '1')
  await button(page, '确认').click()
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('粤B68R21')
})

test('a scanned truck opens although the list had failed to load', async ({ page, sim }) => {
  // The first list must have arrived, or the abort, which works only once, would hit its request
  // instead of the one after the reload.
  await card(page, '粤B68R21').waitFor()
  await page.route('**/driver/getCarList', (route) => route.abort(), { times: 1 })
  await sim.set({ plates: ['粤B68R21'] })
  await page.reload()
  await expect(page.getByText('网络信号差，请检查!')).toBeVisible()
  await page.getByText('扫牌上班').click()
  await button(page, '确认').click()
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('粤B68R21')
})

test('a truck without a fleet leads to an application, which is then shown as waiting', async ({
  page,
  sim,
}) => {
  await card(page, '粤B5G618').click()
  await answer(page)
  await button(page, '发送申请').click()
  await expect(toast(page)).toHaveText('请正确输入号码')
  await page.getByLabel('老板手机').fill('13800000024')
  await expect(page.getByText('冯军（13800000024）')).toBeVisible()
  // The emoji is dropped on the way: the server is sent 夜班 alone.
  await page.getByPlaceholder('备注').fill('夜班😀')
  await button(page, '发送申请').click()
  await expect(toast(page)).toHaveText('申请成功!')
  await expect.poll(() => sim.calls('/api/approval/apply')).toMatchObject([{ params: { remark: '夜班' } }])

  await page.getByText('添加车队').click()
  await page.getByLabel('老板手机').fill('13800000024')
  await expect(page.getByText('待审核')).toBeVisible()
  // A number that belongs to no boss must also clear the name found for the number before.
  await page.getByLabel('老板手机').fill('13800000001')
  await expect(toast(page)).toHaveText('该手机号不是泥头车老板')
  await expect(page.getByText('冯军')).toBeHidden()
})
