/*
 * Follows people who join a site or a boss: by an invitation link from the browser into the app,
 * out of a chat app, and by an application from within the app. `sim` decides whether the page
 * runs in the app or in a plain browser, and the recorded application shows what was finally sent.
 */
import { Role } from '../../src/utils/roles'
import { askServer } from '../steps'
import { expect, test } from '../support'

const invitation = {
  title: '工地管理员',
  roleId: Role.siteAdmin,
  inviteName: '陈建国',
  mobile: '13800000001',
  projectId: 101,
  proTitle: '滨江新城一期土石方工程',
}
/**
 * `escape` writes characters beyond Latin-1 as %u and four digits, so 工 becomes %u5DE5.
 * `decodeURIComponent` throws on that form, so the page needs a reading that knows it.
 */
const fields = Object.entries(invitation).map(([name, value]) => `${name}=${escape(String(value))}`)
const link = `/#/common/share?${fields.join('&')}`

const toApp = /^trv:\/\/jionProject\?url=http/

test('an invited person comes from the browser into the app, and applies', async ({ page, sim }) => {
  await sim.set({ native: false })
  // The wait begins before the navigation and is awaited after it; begun later, it could miss the
  // request.
  const opensApp = page.waitForRequest(toApp)
  // The way into the app may begin before the page has loaded.
  await page.goto(link, { waitUntil: 'commit' })
  await opensApp
  await expect(
    page.getByText('陈建国 正在邀请您加入滨江新城一期土石方工程 的工地管理员 ，请您确认。'),
  ).toBeVisible()
  await expect(page.getByRole('button', { name: '安卓下载' })).toBeVisible()
  // A new wait is needed, since the first one is already settled by the earlier request.
  const triesAgain = page.waitForRequest(toApp)
  await page.getByRole('button', { name: '刷新' }).click()
  await triesAgain

  // The app has nobody signed in yet.
  await sim.set({ native: true })
  // The page starts anew, now inside the app.
  await page.reload()
  // The button stays locked until the newcomer's choice is made, and locks again after success, so
  // the same application can't be sent twice.
  await expect(page.getByRole('button', { name: '确 认' })).toBeDisabled()
  await page.getByRole('button', { name: '新用户' }).click()
  await page.getByRole('button', { name: '确 认' }).click()
  await expect(page.getByText('申请成功!')).toBeVisible()
  await expect(page.getByRole('button', { name: '确 认' })).toBeDisabled()

  const [application] = await sim.calls('/api/approval/apply')
  // The site and the role come out of the link as text, while the user's id is a number.
  // `approvalSource` is 2 here and 1 for an application made without an invitation.
  expect(application.params).toMatchObject({
    mobile: '13800000001',
    userId: 99,
    projectId: '101',
    approvalSource: 2,
    roleId: `${Role.siteAdmin}`,
  })
})

test('a chat app shows how to leave it for the browser', async ({ page, sim }) => {
  await sim.set({ native: false })
  // Must be in place before the page's own scripts read the user agent.
  await page.addInitScript(() =>
    Object.defineProperty(navigator, 'userAgent', { value: 'iPhone MicroMessenger/8.0' }),
  )
  await page.goto('/#/apply/downLoad?useless=1', { waitUntil: 'commit' })
  const hint = page.getByAltText('在浏览器中打开')
  // A click puts the hint away, and asking for the download brings it back.
  await hint.click()
  await expect(hint).toBeHidden()
  await page.getByRole('button', { name: 'ios下载' }).click()
  await expect(hint).toBeVisible()
})

test('a site administrator asks a boss to join two of his sites', async ({ page, sim }) => {
  await sim.signIn(Role.siteAdmin)
  await page.goto('/#/userCenter')
  // The user's page must be drawn before he leaves it; it is also where he ends up after applying.
  await page.getByText('设置').waitFor()
  await page.goto('/#/common/joinProject')
  await page.getByPlaceholder('请输入手机号').fill('13800000001')
  // The order of the clicks is the order of the ids: first 102, then 101, hence '102,101' below.
  await page.getByText('前海湾地铁站基坑工程').click()
  await page.getByText('滨江新城一期土石方工程').click()
  await page.getByRole('button', { name: '发送申请' }).click()
  await expect(page.getByText('申请成功!')).toBeVisible()
  const [application] = await sim.calls('/api/approval/apply')
  expect(application.params).toMatchObject({ mobile: '13800000001', projectId: '102,101', approvalSource: 1 })
  await expect(page).toHaveURL(/userCenter$/)
})

test('an excavator driver leaves his boss before he joins another one', async ({ page, sim }) => {
  await sim.signIn(Role.diggerDriver)
  await page.goto('/#/common/joinProject')
  await page.getByPlaceholder('请输入手机号').fill('13800000013')
  await expect(page.getByText('老板姓名')).toBeVisible()
  await page.getByRole('button', { name: '发送申请' }).click()
  await expect(page.getByText('已有挖机老板，请勿重新申请')).toBeVisible()

  await page.getByRole('button', { name: '退出' }).click()
  await expect(page.getByText('请先下班')).toBeVisible()
  // Ends the shift directly on the server, so the open page can try again without being left.
  // Until then leaving the boss is refused.
  await askServer(page, '/diggerapi/digger/downAttendance', { userId: 10 })
  await page.getByRole('button', { name: '退出' }).click()
  await page.getByRole('button', { name: '仍要退出' }).click()
  await expect(page.getByText('退出成功')).toBeVisible()
  await page.getByRole('button', { name: '发送申请' }).click()
  await expect(page.getByText('申请成功!')).toBeVisible()
})
