/*
 * Checks that permissions set by the site boss take effect for an administrator, and that failed
 * loads don't overwrite what is stored. The first test switches roles in one browser page: the
 * boss grants and limits through `choose`, then the administrator goes to work and sees the
 * outcome. The second seeds a configuration directly on the server, cuts single requests and
 * counts the saves, then compares the stored result.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { goToWork } from '../gate/steps'
import { askServer, switchOf } from '../steps'
import { expect, test, type Surroundings } from '../support'

const stored = (page: Page) => askServer(page, '/api/user/getConfig', { userId: 1, type: 'muck' })

async function openPermissions(page: Page, sim: Surroundings) {
  // Leaving for a blank page first makes the next `goto` a full load. The app keeps its routes
  // behind `#`, and moving between those alone would keep the previous role's state in memory.
  await page.goto('about:blank')
  await sim.signIn(Role.siteBoss)
  await page.goto('/')
  await page.getByText('权限分配').click()
}

/** Follows a link below a switch, taps one row there, and comes back once that is saved. */
async function choose(page: Page, permission: string, link: string, row: string) {
  await page
    .locator('section', { has: switchOf(page, permission) })
    .getByText(link)
    .click()
  await expect(page.getByRole('heading', { name: link })).toBeVisible()
  await page.getByText(row, { exact: true }).click()
  await page.goBack()
  await expect(switchOf(page, permission)).toBeEnabled()
}

test('what the boss grants and limits binds the administrator at his next visit', async ({ page, sim }) => {
  await openPermissions(page, sim)
  for (const permission of ['允许导出数据', '限制查看数据']) {
    await switchOf(page, permission).click()
    await choose(page, permission, '请选择生效的管理员', '王小敏')
  }
  await choose(page, '限制查看数据', '请选择限制时间', '1天')

  await page.goto('about:blank')
  await goToWork(page, sim, 101)
  await expect(page.getByRole('link', { name: '导出数据' })).toBeVisible()
  await page.reload()
  await expect(page.getByRole('link', { name: '导出数据' })).toBeVisible()
  // Each scroll may load another part of the list, so the jump is repeated until the end mark
  // shows. Only then is the number of day totals final: two, under a limit of one day.
  await expect(async () => {
    await page.evaluate('scrollTo(0, 1e6)')
    await expect(page.getByText('没有更多了')).toBeVisible({ timeout: 200 })
  }).toPass({ intervals: [100] })
  await expect(page.getByText('出场车数')).toHaveCount(2)

  await openPermissions(page, sim)
  // Forbidding all data is stored as `not_data: -1` beside the earlier `limitTime: 1`, which stays
  // as it was.
  await choose(page, '限制查看数据', '请选择限制时间', '不允许查看任何数据')
  expect((await stored(page)).authority).toMatchObject({
    limitTime: 1,
    not_data: -1,
    allowReleaseConfig: true,
  })
  await page.goto('about:blank')
  await goToWork(page, sim, 101, Role.siteAdmin, '')
  await expect(page).toHaveURL(/scanFullMap/)
})

test('no tap after a failed load erases a permission', async ({ page, sim }) => {
  // Includes keys that the steps below never touch, such as `other`, so that a save which rebuilt
  // the object from the page's own fields would be noticed.
  const muck = { other: { kept: 1 }, authority: { limitSeeData: true, limitTime: 7, modifyNeedImg: true } }
  await askServer(page, '/api/user/setConfig', { userId: 1, muck })
  const saves = async () => (await sim.calls('/api/user/setConfig', '/api/user/setSpecialUser')).length
  const before = await saves()
  const retry = page.getByRole('button', { name: '重试' })
  // Aborts just the next request to that path; the retry after it gets through.
  const cut = (path: string) => page.route(`**/api/user/${path}`, (route) => route.abort(), { times: 1 })

  await sim.signIn(Role.siteBoss)
  await cut('getConfig')
  await page.goto('/#/siteBoss/emplace')
  await expect(retry).toBeVisible()
  await expect(page.getByRole('switch')).toHaveCount(0)
  await retry.click()

  await cut('getSpecialUser')
  await page.getByText('请选择生效的管理员').last().click()
  await expect(page).toHaveURL(/configPage\?type=3&switchType=7/)
  await expect(retry).toBeVisible()
  await expect(page.getByRole('checkbox')).toHaveCount(0)

  // Meanwhile he has granted something on another phone.
  await askServer(page, '/api/user/setConfig', { userId: 1, muck: { ...muck, more: 2 } })
  await cut('getConfig')
  await page.goBack()
  await expect(switchOf(page, '允许导出数据')).toBeDisabled()
  // A normal click would wait for the switch to become enabled. Dispatching the event delivers the
  // tap at once, while the switch is still disabled.
  await switchOf(page, '允许导出数据').dispatchEvent('click')
  await retry.click()
  await expect(switchOf(page, '允许导出数据')).toBeEnabled()
  // The one extra save is the test's own `setConfig` call made for the other phone, so none of the
  // taps and retries has saved anything.
  await expect.poll(saves).toBe(before + 1)

  await switchOf(page, '允许创建新工地').click()
  await expect(page.getByText('设置成功')).toBeVisible()
  // The save must build on the freshly loaded configuration: `more: 2` from the other phone
  // survives together with the seeded values, and `createProject` is added.
  expect(await stored(page)).toMatchObject({
    ...muck,
    more: 2,
    authority: { ...muck.authority, createProject: true, limitExportData: false },
  })
})
