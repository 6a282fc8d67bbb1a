/*
 * Deletes two things one after the other while the server leaves the requests unanswered, once for
 * hailing orders and once for trucks. The route notes what each request asks for, and a test
 * passes when the second deletion goes out as well.
 */
import type { Page } from '@playwright/test'
import { Role } from '../src/utils/roles'
import { buttonWith, card, shownCard, swipeLeft, typeCode } from './steps'
import { expect, test } from './support'

const confirm = (page: Page) => page.getByRole('dialog').getByRole('button', { name: '确认' }).click()

/** Never answers. Gives what has been asked to go so far. */
async function leaveUnanswered(page: Page, path: string, field: string) {
  const asked: string[] = []
  // The handler notes the field and does nothing more, so the request stays open. Callers hold
  // this same array, which grows as requests come in.
  await page.route(`**${path}`, (route) => void asked.push(route.request().postDataJSON()[field]))
  return asked
}

test('a hailing order is deleted while the deletion of another one is unanswered', async ({ page, sim }) => {
  async function remove(title: string) {
    await page.getByText('用车订单').click()
    await shownCard(page, title).getByLabel('更多操作').click()
    await page.getByRole('menuitem', { name: '删除' }).click()
    await confirm(page)
  }
  await sim.set({ isOnlineCar: true })
  await sim.signIn(Role.siteBoss)
  await page.goto('/')
  await page.getByText('滨江新城一期土石方工程').first().click()
  const asked = await leaveUnanswered(page, '/project/orderstatus', 'taskSn')
  await remove('一期夜间外运')
  await expect.poll(() => asked).toHaveLength(1)
  await page.goBack()
  await remove('基坑土方外运')
  // Counts different orders, since the first one asked for twice would also give two entries.
  await expect.poll(() => new Set(asked).size).toBe(2)
})

test('a truck is removed while the removal of another one is unanswered', async ({ page, sim }) => {
  await sim.signIn(Role.driver)
  await page.goto('/')
  const asked = await leaveUnanswered(page, '/driver/unbindCar', 'plateNumber')
  const plates = ['粤B68R21', '粤BDK3072']
  for (const plate of plates) {
    await swipeLeft(card(page, plate), 60)
    await card(page, plate).getByRole('button', { name: '删除' }).click()
    await confirm(page)
    await buttonWith(page, /获取验证码/).click()
    await typeCode(page)
    await confirm(page)
    // The dialog has to close without waiting for the answer.
    await expect(page.getByRole('dialog')).toBeHidden()
  }
  await expect.poll(() => asked).toEqual(plates)
})
