/*
 * Signs users in and out, and changes their roles and passwords. Most tests run outside the app
 * with `native: false`, where the login form is used, and the others start from a role that `sim`
 * has signed in. The form is filled by one helper, and the tests judge the outcome by the page
 * that follows and by the order of the recorded calls.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { expect, test } from '../support'

/**
 * Returns after the click without waiting for an answer, so the caller checks what came of it.
 * `fill` replaces what a field held, which allows a second try in the same form.
 */
async function logIn(page: Page, mobile: string, password: string) {
  await page.getByPlaceholder('用户名').fill(mobile)
  await page.getByPlaceholder('密码').fill(password)
  await page.getByRole('button', { name: '登 录' }).click()
}

test('a newcomer signs in with a browser, chooses a role and gets to its home', async ({ page, sim }) => {
  await sim.set({ native: false })
  await page.goto('/#/login?from=needLogin')
  await page.getByRole('button', { name: '登 录' }).click()
  await expect(page.getByText('请填写密码')).toBeVisible()

  await logIn(page, '13800000099', 'wrong')
  await expect(page.getByText('手机号或密码错误')).toBeVisible()
  await logIn(page, '13800000099', '123456')
  await expect(page.getByText('工作选择')).toBeVisible()
  // A newcomer has no role to go back to, so he gets no way to cancel.
  await expect(page.getByRole('button', { name: '取消' })).toHaveCount(0)

  await page.getByRole('button', { name: '工地管理员' }).click()
  await expect(page).toHaveURL(/#\/siteAdmin\/home$/)
  const steps = ['/api/user/login', '/api/user/getInfoByMobile', '/api/approval/getPendingCountNew']
  const names = (await sim.calls(...steps)).map(({ name }) => name)
  // Two logins are expected, the wrong one and the right one, so the click on the empty form has
  // sent none. The home may add calls of its own, which the slice leaves out.
  expect(names.slice(0, 4)).toEqual([steps[0], ...steps])

  // The next user finds no password in the form.
  await page.goto('/#/login')
  await expect(page.getByPlaceholder('密码')).toHaveValue('')
})

test('after a login the page that was left shows again', async ({ page, sim }) => {
  await sim.set({ native: false })
  await page.goto('/#/userCenter')
  // The user's page opens without a login; this entry is what asks for one.
  await page.getByText('我的发布').click()
  await logIn(page, '13800000004', '123456')
  await expect(page.getByText('王小敏')).toBeVisible()
})

test('a user changes his role', async ({ page, sim }) => {
  await sim.signIn(Role.diggerBoss)
  await page.goto('/#/occupation')
  const excavatorBoss = page.getByRole('button', { name: '挖机老板' })
  await expect(excavatorBoss).toHaveAttribute('aria-pressed', 'true')
  await page.getByRole('button', { name: '取消' }).click()
  await expect(page).toHaveURL(/#\/diggerBoss\/home$/)
  // Cancelling must not load the settings of a fleet boss. The home is already open, so one look
  // is enough.
  expect(await sim.calls('/api/driver/captainWorkConfig')).toEqual([])

  await page.goBack()
  await page.getByRole('button', { name: '泥头车老板' }).click()
  await expect.poll(() => page.evaluate(() => localStorage.getItem('show_work_day'))).toBe('1')
  await expect(page).toHaveURL(/#\/carBoss\/home$/)
  // The choice has read it, before the home was there to do so.
  const steps = await sim.calls('/api/driver/captainWorkConfig', 'UMStatistics')
  // The home he cancelled to may have reported itself earlier, so the comparison starts at the
  // settings. If they were never read, the index is -1 and the slice has fewer than two members,
  // which fails.
  const reading = steps.findIndex(({ name }) => name.endsWith('captainWorkConfig'))
  expect(steps.slice(reading, reading + 2)).toMatchObject([
    { params: { userId: '13' } },
    { params: { map: { page_name: '泥头车老板首页' } } },
  ])
})

test('a user changes his password, and signs in with the new one', async ({ page, sim }) => {
  await sim.set({ native: false })
  await page.goto('/#/login')
  await logIn(page, '13800000004', '123456')
  await expect(page.getByText('工作选择')).toBeVisible()

  await page.goto('/#/resetPassword')
  const confirm = page.getByRole('button', { name: '确认' })
  await page.getByPlaceholder('请输入原密码').fill('654321')
  // Without `exact` the text would also match the placeholder of the repeated password, and
  // Playwright refuses to fill two fields at once.
  await page.getByPlaceholder('输入新密码', { exact: true }).fill('Terravo2024')
  await page.getByPlaceholder('再次输入新密码').fill('Terravo2024')
  await confirm.click()
  await expect(page.getByText('原密码错误')).toBeVisible()
  // Only the old password is typed again; the new one must still be in its fields after the
  // refusal.
  await page.getByPlaceholder('请输入原密码').fill('123456')
  await confirm.click()
  await expect(page.getByText('密码修改成功')).toBeVisible()

  await page.goto('/#/login')
  await logIn(page, '13800000004', 'Terravo2024')
  await expect(page).not.toHaveURL(/login/)
})

test('a user signs out', async ({ page, sim }) => {
  await sim.signIn(Role.siteAdmin)
  await page.goto('/#/userCenter')
  await page.getByText('设置').click()
  await page.getByRole('button', { name: '退出登录' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('请登录')).toBeVisible()
  // The sign-out has to outlive the page, not just change what it shows.
  await page.reload()
  await expect(page.getByText('请登录')).toBeVisible()
})
