import type { Page } from '@playwright/test'
import dayjs from 'dayjs'
import { expect, type Surroundings } from '../support'

/** An icon counts as a character of the button's accessible name. */
export const button = (page: Page, name: string) =>
  page.getByRole('button', { name: new RegExp(`^[\ue000-\uf8ff ]*${name}$`) })
export const plateShown = (page: Page) => page.getByRole('status').filter({ hasText: '车牌识别' })

export async function press(page: Page, ...names: string[]) {
  for (const name of names) await button(page, name).click()
}

export async function photograph(page: Page, plate: string) {
  await press(page, '装车拍照')
  await expect(plateShown(page)).toContainText(plate)
}

export async function chooseAll(page: Page) {
  for (const row of ['土类型', '车型', '方数'])
    await page.getByRole('radiogroup', { name: row }).getByRole('radio').first().click()
}

/** From the home of a driver who is on duty to the workbench of his machine. */
export async function openWorkbench(page: Page) {
  await page.waitForFunction(() => localStorage.getItem('diggerWorking')?.includes('diggerId'))
  await page.getByText('A01').click()
  await expect(button(page, '下一单')).toBeVisible()
}

export async function openLoadingOrders(page: Page) {
  // Yesterday has a whole shift, whatever the hour.
  await page.clock.setSystemTime(dayjs().subtract(1, 'day').toDate())
  await page.goto('/#/digMachine/home')
  await page.getByText('装车单管理').click()
}

/** In the form that changes a loading order. */
export async function correctLoading(page: Page) {
  await page.getByRole('radiogroup').first().getByRole('radio').last().click()
  await page.getByRole('radiogroup').nth(1).getByRole('radio').last().click()
  await page.getByRole('radio', { name: '20', exact: true }).click()
  await page.getByPlaceholder('请输入', { exact: true }).fill('选错了')
}

export async function fillInRefuelling(page: Page, sim: Surroundings, litres: string) {
  await expect.poll(() => sim.calls('/diggerapi/digger/getCompanyList')).not.toEqual([])
  for (const [field, option] of [
    ['挖机编号', 'A02'],
    ['加油公司', '粤海油品配送'],
    ['添加附件', '从手机相册选择'],
  ]) {
    await page.getByRole('main').getByLabel(field).click()
    await page.getByRole('dialog').getByText(option).click()
    await expect(page.getByRole('dialog').getByText(option)).toBeHidden()
  }
  await page.getByLabel('加油量(L)').fill(litres)
}
