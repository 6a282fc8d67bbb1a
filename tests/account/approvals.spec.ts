/*
 * Plays the bosses who answer requests in a simulated world, where `sim` signs a role in, pushes
 * notices, cuts the network and records what the server was asked. A table of answers becomes one
 * test per boss, and each of the other tests follows one path: a push, a return from a detail
 * page, a choice of sites, a lost answer, the agreements for an order or a pull. They act on cards
 * found by their text, wait for a toast or a changed page, and in several cases compare the
 * recorded calls afterwards.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { pullAndRead } from '../pull'
import { shownCard, toast } from '../steps'
import { expect, test } from '../support'

/**
 * Narrowed by text, so that a toast with other words, left from an earlier step, can't satisfy the
 * check.
 */
const toastWith = (page: Page, hasText: string) => toast(page).filter({ hasText })

const openTab = (page: Page, title: string) => page.getByRole('tab', { name: title }).click()

/**
 * One click and its trace on the server. `tab` and `about` find the card, and `params` needs only
 * the members that matter, because it is compared with `toMatchObject`, which passes over
 * additional ones.
 */
interface Answer {
  tab: string
  about: string
  button: '同意' | '拒绝'
  path: string
  params: object
}

/** What waits for the bosses when a world begins, and how their answers reach the server. */
const answers: [role: number, who: string, ...Answer[]][] = [
  [
    Role.siteBoss,
    'a site boss',
    {
      tab: '角色审批',
      about: '赵一平',
      button: '同意',
      path: '/api/approval/audit',
      params: { approvalStatus: 2, roleId: Role.siteBoss },
    },
    {
      tab: '工地审批',
      about: '滨江新城一期土石方工程',
      button: '拒绝',
      path: '/api/project/auditModifyProject',
      params: { status: 3, projectId: 101, title: '滨江新城一期土石方工程（二标段）', dumperCompany: 52 },
    },
    {
      tab: '工单审批',
      about: '申请删除工单',
      button: '同意',
      path: '/api/order/auditUpdateOrder',
      params: { status: 2 },
    },
    {
      tab: '订单审批',
      about: '申请接单',
      button: '拒绝',
      path: '/truckapi/project/carbossstatus',
      params: { type: 1, bossIds: '2' },
    },
  ],
  [
    Role.carBoss,
    'a fleet boss',
    {
      tab: '角色审批',
      about: '马国庆',
      button: '同意',
      path: '/api/approval/audit',
      params: { approvalStatus: 2, roleId: Role.carBoss },
    },
  ],
  [
    Role.oilBoss,
    'a fuel station boss',
    {
      tab: '油站审批',
      about: '南坪加油站',
      button: '同意',
      path: '/oilapi/OilProject/auditModifyOilProject',
      params: { status: 2, projectId: 501, lon: 114.35, manageCompany: 53 },
    },
    {
      tab: '工单审批',
      about: '申请修改工单 JY2612250001',
      button: '拒绝',
      path: '/oilapi/Oilorder/updateConfirm',
      params: { isConfirm: 0 },
    },
    {
      tab: '工单审批',
      about: '申请删除工单',
      button: '同意',
      path: '/oilapi/Oilorder/cancelConfirm',
      params: { isConfirm: 1 },
    },
  ],
  [
    Role.placeBoss,
    'a dumping site boss',
    {
      tab: '渣土场审批',
      about: '坪山渣土场',
      button: '同意',
      path: '/api/muckplace/auditModifyMuckPlace',
      params: { status: 2, projectId: 701, lon: '114.35', manageCompany: '金龙土石方工程有限公司' },
    },
  ],
  [
    Role.diggerBoss,
    'an excavator boss',
    {
      tab: '角色审批',
      about: '李铁牛',
      button: '拒绝',
      path: '/api/approval/audit',
      params: { approvalStatus: 3, roleId: Role.diggerBoss },
    },
    {
      tab: '工作审批',
      about: '白班',
      button: '同意',
      path: '/diggerapi/digger/auditWork',
      params: { audit: 1, endItemId: 851, hours: 9.25 },
    },
  ],
]

// Trucks can be hired in this deployment.
test.beforeEach(({ sim }) => sim.set({ isOnlineCar: true }))

// The first two members of a row are the role and the words for the title; the rest are gathered
// in `all`. They are answered one after another in a single session, so a tab may come twice, as
// 工单审批 does for the fuel station boss.
for (const [role, who, ...all] of answers)
  test(`${who} answers all kinds of requests`, async ({ page, sim }) => {
    await sim.signIn(role)
    await page.goto('/#/common/mymsg')
    for (const { tab, about, button, path, params } of all) {
      await openTab(page, tab)
      const request = shownCard(page, about)
      // The number on the tab has to be there before it is read. Read too early, the text would be
      // the bare title, and the arrival of the number would later pass for a change made by the
      // answer.
      await expect(page.getByRole('tab', { name: tab })).toHaveText(/\d/)
      const wasWaiting = await page.getByRole('tab', { name: tab }).innerText()
      await request.getByRole('button', { name: button }).click()
      // The button decides the wording: 同意 must bring 已同意, and 拒绝 must bring 已拒绝.
      await expect(toastWith(page, { 同意: '已同意', 拒绝: '已拒绝' }[button])).toBeVisible()
      // A string is compared with the whole text of the tab, so any other number on it, or none,
      // ends the wait.
      await expect(page.getByRole('tab', { name: tab })).not.toHaveText(wasWaiting)
      // The expected array has one member, and lengths must agree, so a request sent twice fails
      // here. This works because no path occurs twice within a role. The poll gives the reply time
      // to be recorded.
      await expect.poll(() => sim.calls(path)).toMatchObject([{ params, reply: { status: 0 } }])
    }
  })

test('a push tells the boss of somebody who wants to join, and he agrees', async ({ page, sim }) => {
  await sim.signIn(Role.siteBoss)
  // Left behind by a detail page before the app was closed.
  await page.addInitScript(() => localStorage.setItem('detailBack', '1'))
  await page.goto('/#/common/systemmsg')
  await expect(page.getByText('系统消息')).toBeVisible()
  // The page is already open when the push comes, so the card must appear without a navigation.
  await sim.callPage('notify', { projectId: 102, roleId: Role.siteBoss })
  await shownCard(page, '赵一平').getByRole('button', { name: '同意' }).click()
  await expect(toastWith(page, '已同意')).toBeVisible()
  // The answered card has to leave the list, which happens only after the list has been read
  // again.
  await expect(shownCard(page, '赵一平')).toHaveCount(0)

  // Serves both as the filter for the calls and as their expected order. The list stands in it
  // twice: once for the push, and once more after the answer and the new count.
  const steps = [
    '/api/approval/list_new',
    '/api/approval/audit',
    '/api/approval/getPendingCountNew',
    '/api/approval/list_new',
  ]
  const calls = await sim.calls(...steps)
  expect(calls.map(({ name }) => name)).toEqual(steps)
  // The push carries the number 102, but the request sends the text '102', so the type matters in
  // this comparison.
  expect(calls[0].params).toMatchObject({ projectId: '102', roleId: Role.siteBoss })

  await sim.callPage('notify', { projectId: 103, roleId: Role.siteBoss })
  // Looks at the latest list request only, since the earlier ones name site 102. Without any call
  // `pop` gives undefined, and the poll simply tries again.
  const asked = async () => (await sim.calls('/api/approval/list_new')).pop()?.params
  await expect.poll(asked).toMatchObject({ projectId: '103' })
})

test('a boss looks at the changes of a site, comes back to his list, and agrees', async ({ page, sim }) => {
  await sim.signIn(Role.siteBoss)
  await page.goto('/#/common/mymsg')
  await openTab(page, '工地审批')
  await shownCard(page, '滨江新城').getByRole('button', { name: '查看工地修改详情>' }).click()
  await expect(page.getByRole('row', { name: '宏达土石方工程有限公司 顺通土石方工程有限公司' })).toBeVisible()

  // Keeps the names that contain "list" in either case, so both `list_new` and `getInfoList`
  // count.
  const listCalls = async () =>
    (await sim.calls()).map(({ name }) => name).filter((name) => /list/i.test(name))
  // Taken on the detail page, so that the comparison below shows just what the way back has asked
  // for.
  const before = await listCalls()
  await page.goBack()
  await expect(page.getByRole('tab', { name: '工地审批' })).toHaveAttribute('aria-selected', 'true')
  // Coming back may cost exactly one list request, that of the open tab. A request for another
  // tab's list would make the arrays differ.
  await expect.poll(listCalls).toEqual([...before, '/api/approval/getInfoList'])

  await shownCard(page, '滨江新城').getByRole('button', { name: '同意' }).click()
  await expect(toastWith(page, '已同意')).toBeVisible()
})

test('a boss chooses sites for somebody who named none', async ({ page, sim }) => {
  await sim.signIn(Role.siteBoss)
  await page.goto('/#/common/mymsg')
  // A locator is looked up anew at each use, so it still finds the card after the chosen sites
  // have changed it.
  const application = shownCard(page, '冯军')
  await application.getByRole('button', { name: '选择项目' }).click()
  await expect(page.getByText('前海湾地铁站基坑工程')).toHaveCount(1)
  await application.getByRole('button', { name: '选择项目' }).click()

  // The picker is sought in the whole page and not inside the card.
  const sites = page.locator('.van-popup')
  await sites.getByText('前海湾地铁站基坑工程').click()
  // The search takes the site chosen first out of sight. Both names are expected on the card
  // afterwards, so a choice must outlive the filter.
  await sites.getByPlaceholder('搜索').fill('龙华')
  await expect(sites.getByText('前海湾地铁站基坑工程')).toHaveCount(0)
  await sites.getByText('龙华科技园地块平整').click()
  await sites.getByRole('button', { name: '确定' }).click()

  await expect(application).toContainText('前海湾地铁站基坑工程')
  await expect(application).toContainText('龙华科技园地块平整')

  await application.getByRole('button', { name: '选择项目' }).click()
  // A second click on a chosen site takes it back, and the other one stays chosen.
  await sites.getByText('龙华科技园地块平整').click()
  await sites.getByRole('button', { name: '确定' }).click()
  await expect(application).not.toContainText('龙华科技园地块平整')
  await application.getByRole('button', { name: '同意' }).click()
  await expect(toastWith(page, '已同意')).toBeVisible()
})

test('a page that shows nothing but shifts makes room for the other requests of a push', async ({
  page,
  sim,
}) => {
  await sim.signIn(Role.diggerBoss)
  await page.goto('/#/common/mymsg?type=true')
  await expect(shownCard(page, '提交的工作审批')).toBeVisible()
  // The page was opened for shifts alone with `type=true`. The push names no type, and a request
  // to become a member of staff must now show as well.
  await sim.callPage('notify', { roleId: Role.diggerBoss })
  await expect(shownCard(page, '李铁牛 申请成为')).toBeVisible()
})

test('an answer that got lost can be given again', async ({ page, sim }) => {
  await sim.signIn(Role.siteBoss)
  await page.goto('/#/common/mymsg')
  const agree = shownCard(page, '赵一平').getByRole('button', { name: '同意' })
  // The card must have come before the network goes, or there would be nothing to click.
  await agree.waitFor()
  await sim.set({ network: 'off' })
  await agree.click()
  await expect(toastWith(page, '网络信号差，请检查!')).toBeVisible()
  await sim.set({ network: 'fine' })
  // The same button is used again without a reload: the failed answer must leave the card in place
  // and the button usable.
  await agree.click()
  await expect(toastWith(page, '已同意')).toBeVisible()
})

test('a fleet boss signs the agreements before he chooses trucks for an order', async ({ page, sim }) => {
  await sim.signIn(Role.carBoss)
  await page.goto('/#/common/mymsg')
  await openTab(page, '订单审批')
  await page.getByRole('button', { name: '选择车牌' }).click()
  const confirm = page.getByRole('button', { name: '确认' })
  // With only the first box ticked, the toast still asks for the 委托运输协议. The last box has to be
  // ticked too before the confirmation leads on to the trucks.
  await page.locator('.van-checkbox__icon').first().click()
  await confirm.click()
  await expect(toastWith(page, '请勾选《委托运输协议》')).toBeVisible()
  await page.locator('.van-checkbox__icon').last().click()
  await confirm.click()
  await expect(page).toHaveURL(/carHailingPlateChange\?taskSn=YC261225001&type=1/)
})

test('a pull reloads the notices, and says whether it could', async ({ page, sim }) => {
  await sim.signIn(Role.siteBoss)
  await page.goto('/#/common/mymsg')
  await expect(shownCard(page, '赵一平')).toBeVisible()
  await pullAndRead(page, '刷新成功')
  // Waits until the first notice is gone, so that the second pull starts from a quiet page.
  await expect(page.getByText('刷新成功')).toBeHidden()
  await sim.set({ network: 'off' })
  await pullAndRead(page, '刷新失败')
  // A failed reload must not empty the list that was already there.
  await expect(shownCard(page, '赵一平')).toBeVisible()
})
