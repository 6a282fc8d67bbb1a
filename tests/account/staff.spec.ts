/*
 * Manages the staff of four kinds of bosses: removing a driver, adding administrators and giving
 * one his sites. Two tests put replies of their own in place of the server's, to tell apart which
 * parts of a reply the page takes over and to see how it reports a refusal.
 */
import { Role } from '../../src/utils/roles'
import { tap, toast } from '../steps'
import { expect, test } from '../support'

test('a fleet boss removes a driver who is at the wheel', async ({ page, sim }) => {
  await sim.signIn(Role.carBoss)
  await page.goto('/#/common/staffmanage')
  await page.getByText('刘德福').click()
  await expect(page.getByText('工地项目')).toBeVisible()

  // Each tap brings up the next question. The driver is at the wheel, so the second one isn't the
  // last, and only 强制删除 removes him.
  await tap(page, '移除')
  await tap(page, '仍要移除')
  await expect(page.getByText('泥头车司机刘德福正在驾驶粤BD12345')).toBeVisible()
  await tap(page, '强制删除')
  await expect(page.getByText('移除成功')).toBeVisible()
  await expect(page.getByText('合计：2人')).toBeVisible()
  await expect(page.getByText('刘德福')).toBeHidden()

  const steps = [
    '/api/driver/driverWorkStatus',
    '/truckapi/truck/driverWorkStatus',
    '/truckapi/truck/deletedDriverNew',
  ]
  // Both work states are asked for before the removal, one at each service; the poll waits for the
  // full sequence.
  await expect.poll(async () => (await sim.calls(...steps)).map(({ name }) => name)).toEqual(steps)
})

test('a site boss adds an administrator from the contacts', async ({ page, sim }) => {
  await sim.signIn(Role.siteBoss)
  await page.goto('/#/common/staffmanage')
  // Other sections may contain the same words, so the first match is taken.
  const administrators = page.locator('section', { hasText: '工地管理员' }).first()
  await expect(administrators.getByText('赵一平')).toBeVisible()
  await administrators.getByRole('button', { name: '添加人员' }).click()
  await tap(page, '林小雨')
  await expect(toast(page)).toHaveText('添加成功')
  // The list is folded, and the new name is looked for once all of it shows.
  await administrators.getByRole('button', { name: '全部展开' }).click()
  // The opening bracket is half-width and the closing one full-width, and the text must match
  // exactly so.
  await expect(administrators.getByText('林小雨 (未注册）')).toBeVisible()

  const [{ params }] = await sim.calls('/api/user/addUserToProject')
  expect(params).toMatchObject({ mobile: '13900001111', name: '林小雨', roleId: `${Role.siteAdmin}` })
})

test('an excavator boss chooses the sites of an administrator', async ({ page, sim }) => {
  await sim.signIn(Role.diggerBoss)
  await page.goto('/#/common/staffmanage')
  await page.getByText('梁文斌').click()
  await tap(page, '分配')
  await expect(page.getByRole('checkbox', { name: '滨江新城一期土石方工程' })).toBeChecked()
  // Confirming the sites he already has changes nothing, and is answered with a notice to that
  // effect.
  await tap(page, '确定')
  await expect(page.getByText('未重新分配')).toBeVisible()

  // The search leaves a single box, which makes the next click unambiguous. The site hidden by it
  // must stay assigned, as the last check shows.
  await page.getByPlaceholder('请输入工地名称').fill('前海湾')
  await expect(page.getByRole('checkbox')).toHaveCount(1)
  await page.getByRole('checkbox').click()
  await tap(page, '确定')
  await expect(page.getByText('分配成功')).toBeVisible()
  await expect(page.getByText('工地项目：滨江新城一期土石方工程;前海湾地铁站基坑工程')).toBeVisible()
})

test("a fleet boss's filter replaces only the list, his search the counts too", async ({ page, sim }) => {
  await sim.signIn(Role.carBoss)
  await page.goto('/#/common/staffmanage')
  await expect(page.getByText('合计：3人')).toBeVisible()
  // The total of 1 differs from the 3 on the page, so the number shown tells whether the page has
  // used it.
  const json = { status: 0, data: [{ id: 1, username: '周大勇' }], count: { total: 1, working: 1 } }
  await page.route('**/api/driver/captainDriverList', (route) => route.fulfill({ json }))

  await page.getByText('全部司机').click()
  await page.locator('.van-dropdown-item').getByText('上班中').click()
  await expect(page.getByText('周大勇')).toBeVisible()
  // The filter's reply says 1 as well, but the count must stay at 3.
  await expect(page.getByText('合计：3人')).toBeVisible()

  // Enter without a word is already a search, and this time the count is taken over.
  await page.getByPlaceholder('请输入司机姓名或手机号').press('Enter')
  await expect(page.getByText('合计：1人')).toBeVisible()
})

test('a refused fuel administrator is told, and the next one can be added', async ({ page, sim }) => {
  await sim.signIn(Role.oilBoss)
  // Only the first request is refused; the second goes through to the simulated server.
  await page.route('**/addUserToOilProject', (route) => route.fulfill({ json: { status: -1 } }), { times: 1 })
  await page.goto('/#/common/staffmanage')
  for (const outcome of ['已经存在，不需要重复添加', '添加成功']) {
    await tap(page, '添加人员')
    await tap(page, '林小雨')
    await expect(toast(page)).toHaveText(outcome)
  }
})
