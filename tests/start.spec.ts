/*
 * Follows the app from its start to the first page of work: with a valid, expired or missing
 * login, with and without the native app, and with servers, files or stored records that fail.
 * State is prepared through `sim` or init scripts before `goto`, because the app reads it while
 * starting. What the user sees is checked on the page, and what the app asked of phone and servers
 * in the simulator's log.
 */
import { Role } from '../src/utils/roles'
import { isForLater } from './builtFiles'
import { expect, test } from './support'

const home = '工地项目列表'

test('a site administrator starts work', async ({ page, sim }) => {
  await sim.signIn(Role.siteAdmin)
  await page.goto('/')
  await expect(page).toHaveURL(/#\/siteAdmin\/home$/)
  await expect(page.getByText(home)).toBeVisible()

  const steps = ['getVersion', 'showTabBar', 'GetApplyTokenInfo', 'UMStatistics']
  // Comparing the whole list checks the order and also that none of these calls is made twice.
  await expect.poll(async () => (await sim.calls(...steps)).map(({ name }) => name)).toEqual(steps)
  const [pageView] = await sim.calls('UMStatistics')
  expect(pageView.params).toMatchObject({
    eventID: 'Um_event_siteAdmin',
    map: { page_name: '工地管理员首页' },
  })

  await page.goto('/#/siteAdmin/scan')
  // The log goes back to the start of the test, so these counts include the requests of the home
  // page. Opening the gate may bring the user's record to two requests, but config and attendance
  // stay at one.
  await expect.poll(() => sim.calls('/api/user/getInfoByMobile')).toHaveLength(2)
  await expect.poll(() => sim.calls('/api/app/config')).toHaveLength(1)
  await expect.poll(() => sim.calls('/diggerapi/digger/getUserAttendanceStatus')).toHaveLength(1)
})

test('an expired login leads to a new one, and back to work', async ({ page, sim }) => {
  await sim.signIn(Role.siteAdmin)
  // Comes after `signIn`, so that the expired token replaces the one given there.
  await sim.set({ user: { id: 4, mobile: '13800000004', token: 'expired' } })
  await page.goto('/')
  // Exactly one notice, however many requests the expired token has spoiled.
  await expect(page.getByText('身份信息已过期，请重新登录')).toHaveCount(1)
  await page.getByRole('button', { name: '确认' }).click()

  await page.getByRole('button', { name: '王小敏' }).click()
  await expect(page.getByText(home)).toBeVisible()
  const steps = ['loginout', 'needLogin', 'GetApplyTokenInfo']
  // The token is asked for before the logout and again after the new login, so the full order is
  // GetApplyTokenInfo, loginout, needLogin, GetApplyTokenInfo.
  await expect
    .poll(async () => (await sim.calls(...steps)).map(({ name }) => name))
    .toEqual(['GetApplyTokenInfo', ...steps])
})

test('a browser with an expired login gets a new one', async ({ page, sim }) => {
  await sim.set({ native: false })
  // Without the native app, the login is put in the browser's store, before any script of the page
  // runs.
  await page.addInitScript(() =>
    localStorage.setItem('userinfo', '{"id":4,"mobile":"13800000004","token":"expired"}'),
  )
  await page.goto('/#/occupation')
  await page.getByRole('button', { name: '确认' }).click()
  await page.getByPlaceholder('用户名').fill('13800000004')
  await page.getByPlaceholder('密码').fill('123456')
  await page.getByRole('button', { name: '登 录' }).click()
  await expect(page.getByText('工作选择')).toBeVisible()
})

test('without a login on the phone, the page that was asked for opens after it', async ({ page, sim }) => {
  // Sets the role alone: nobody is signed in, so the login has to come before the page in the
  // address.
  await sim.set({ role: Role.siteAdmin })
  await page.goto('/#/questionNew/index')
  await page.getByRole('button', { name: '王小敏' }).click()
  await expect(page.getByText('工地管理员常见问题')).toBeVisible()
})

test('a browser without the native app shows its own login', async ({ page, sim }) => {
  await sim.set({ native: false })
  await page.goto('/')
  await expect(page.getByRole('button', { name: '登 录' })).toBeVisible()
})

// `as const` keeps the two words as literal types, which `sim.set` needs for `network`.
for (const network of ['off', 'failing'] as const)
  test(`the gate opens while the servers are out of reach: ${network}`, async ({ page, sim }) => {
    await sim.signIn(Role.siteAdmin)
    await sim.set({ network })
    await page.goto('/')
    await expect(page.getByText(home)).toBeVisible()
  })

test('unreadable records in the browser store do not stop the app', async ({ page, sim }) => {
  await sim.signIn(Role.siteAdmin)
  await page.addInitScript(() => {
    // The text breaks off after the colon, so `JSON.parse` throws on each of these records.
    for (const key of ['userinfo', 'USER_CONFIG', 'work4', 'projectList']) localStorage.setItem(key, '{"id":')
  })
  await page.goto('/')
  await expect(page.getByText(home)).toBeVisible()
})

test('a page out of reach leaves the current one as it is, and offers another try', async ({ page, sim }) => {
  await sim.signIn(Role.siteAdmin)
  await page.route(isForLater, (route) => route.abort())
  await page.goto('/')
  await page.getByText('常见问题').click()
  await page.getByRole('button', { name: '重试' }).click()
  // The server is there, but the file isn't: perhaps a deployment has removed it.
  await expect(page.getByText('此页面仍无法加载')).toBeVisible()
  const reopen = page.getByRole('button', { name: '重新打开' })
  // The offer to reopen stands beside the old page, which must still be there after two failed
  // tries.
  await expect(page.getByText(home)).toBeVisible()
  // Lifted before the tap, so that reopening can get the file. It must end at the page that was
  // asked for, not at home.
  await page.unroute(isForLater)
  await reopen.click()
  await expect(page.getByText('工地管理员常见问题')).toBeVisible()
})

test('the next user of a phone is not at work for the one before', async ({ page, sim }) => {
  await sim.signIn(Role.siteAdmin)
  await page.goto('/')
  await page.getByRole('heading', { name: '滨江新城一期土石方工程' }).click()
  await page.getByRole('button', { name: '白班' }).click()
  // The first user is now at the gate with a shift chosen, which is the state that must not pass
  // to the next one.
  await expect(page).toHaveURL(/siteAdmin\/scan$/)

  await sim.callPage('logoutSuccess')
  // The phone has to hold the new user before `loginSuccess` tells the page about the login.
  await sim.set({
    user: { id: 21, mobile: '13800000021', token: 'token-21', username: '赵一平', roles: [Role.siteAdmin] },
  })
  await sim.callPage('loginSuccess')
  await expect(page).toHaveURL(/siteAdmin\/home$/)
  await expect(page.getByText(home)).toBeVisible()
  // A count of zero is true at once on a page that is still empty, so the home page is awaited
  // first.
  await expect(page.getByText('上班中')).toHaveCount(0)
})
