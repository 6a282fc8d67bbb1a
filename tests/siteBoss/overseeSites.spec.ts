/*
 * Follows a site boss from his home through statistics, reports, finishing a site and restoring
 * it, and compares the figures with those at the gate. `figure` and `valueOf` read numbers from
 * the page, while `expectCall` looks at the latest request or native message of a given name.
 * Several tests pass values from one screen or role to another, so the order of their steps
 * matters: a figure has to be read before the truck is released or the network is cut. Sites are
 * found by title, mainly the one in `SITE`.
 */
import type { Locator, Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { goToWork, namesOf, releaseTruck } from '../gate/steps'
import { buttonWith, listItem, swipeLeft, toast, typeCode } from '../steps'
import { expect, test, type Surroundings } from '../support'

const SITE = '滨江新城一期土石方工程'

/**
 * Finds the `dd` whose `dt` has exactly this label, so `完成工单` does not match `完成工单数`. It accepts
 * the page or one card, which matters where both show the same label; `first()` takes the first in
 * page order.
 */
const figure = (within: Pick<Page, 'locator'>, label: string) =>
  within.locator(`dl > div:has(dt:text-is("${label}")) dd`).first()

/** Waits until it is known. */
async function valueOf(one: Locator) {
  // `innerText` reads whatever is there at that moment, so the wait for a leading digit keeps a
  // placeholder from being taken as the value.
  await expect(one).toHaveText(/^\d/)
  return one.innerText()
}

/**
 * Only the latest call of that name counts, and parameters not listed in `params` are ignored.
 */
const expectCall = (sim: Surroundings, name: string, params: Record<string, unknown>) =>
  expect.poll(() => sim.lastSent(name)).toMatchObject(params)

async function openHome(page: Page, sim: Surroundings) {
  await sim.signIn(Role.siteBoss)
  await page.goto('/')
  // Waiting for a total that starts with 1 to 9 means the site's counts have loaded, so the tests
  // don't begin with an empty or zero figure.
  await expect(figure(listItem(page, SITE), '历史总工单(车)')).toHaveText(/^[1-9]/)
}

async function askToFinish(page: Page, title: string) {
  // A hover waits until the cards have found their order.
  await swipeLeft(listItem(page, title), 60)
  await listItem(page, title).getByRole('button', { name: '完工' }).click()
  const question = page.getByRole('dialog', { name: '完工提示' })
  await expect(question).toContainText(`您确认工地${title} 已完工？`)
  await question.getByRole('button', { name: '确认' }).click()
  return page.getByRole('dialog', { name: '短信验证' })
}

test('a site boss reads his home, chooses its period and opens a site', async ({ page, sim }) => {
  await openHome(page, sim)
  const start = ['/api/count/bossOrderCount', '/api/project/list', '/api/count/getCountByProject']
  // The requests may go out in any order, hence the sorting on both sides. Equal arrays also mean
  // that each of the three was sent once.
  await expect.poll(async () => namesOf(await sim.calls(...start)).sort()).toEqual([...start].sort())
  await expect(page.getByRole('heading', { level: 2 })).toHaveText(['数据概览', '工地项目列表'])

  await buttonWith(page, '日期选择').click()
  await expectCall(sim, 'showTabBar', { flag: '0' })
  await page.getByText('晚班', { exact: true }).click()
  await page.getByText('昨天', { exact: true }).click()
  await buttonWith(page, '确定').click()
  await expectCall(sim, '/api/count/bossOrderCount', { workType: 'night', roleId: Role.siteBoss })
  await expectCall(sim, 'showTabBar', { flag: '1' })
  await expect(figure(page, '开工项目(个)')).toHaveText('5')

  await page.getByText('前海湾地铁站基坑工程').click()
  await expect(page).toHaveURL(/siteBoss\/projectView/)
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('前海湾地铁站基坑工程')
  await page.goBack()
  // Three counts: one on opening the home, one after choosing the period and one on coming back.
  // The last one must still carry the night shift.
  await expect.poll(() => sim.calls('/api/count/bossOrderCount')).toHaveLength(3)
  await expectCall(sim, '/api/count/bossOrderCount', { workType: 'night' })
})

test('a site is finished with a code by SMS, and comes back from the recycle bin', async ({ page, sim }) => {
  await openHome(page, sim)
  let dialog = await askToFinish(page, SITE)
  await expectCall(sim, 'showTabBar', { flag: '0' })
  await dialog.getByRole('button', { name: '取消' }).click()
  await expectCall(sim, 'showTabBar', { flag: '1' })

  dialog = await askToFinish(page, SITE)
  const confirm = dialog.getByRole('button', { name: '确认' })
  // Confirming without a code must stop at the page: the list of calls at the end of the test has
  // no `verify` for it.
  await confirm.click()
  await expect(toast(page)).toHaveText('请输入验证码')
  await buttonWith(page, '获取验证码').click()
  await expect(dialog).toContainText(/验证码已发送，\d+ S后重新获取/)
  await typeCode(page, '12345')
  await confirm.click()
  await expect(toast(page)).toHaveText('验证码错误')
  // Typing goes on after the refused code, so the field now holds 123456, as the second `verify`
  // shows.
  await typeCode(page, '6')
  // A double click must not finish the site twice; the calls below allow one successful `verify`
  // and one `delete`.
  await confirm.dblclick()
  await expect(toast(page)).toHaveText('操作成功')
  await expect(listItem(page, SITE)).toHaveCount(0)
  await expectCall(sim, 'showTabBar', { flag: '1' })
  // The length of the array counts as well as its order: one SMS, two tries with a code, one
  // deletion. The dialog that was cancelled first leaves no trace here.
  await expect
    .poll(() => sim.calls('/api/sms/send', '/api/sms/verify', '/api/project/delete'))
    .toMatchObject([
      { params: { mobile: '13800000001', type: 'deleteProject' } },
      { params: { code: '12345' } },
      { params: { code: '123456' } },
      { params: { userId: 1, projectId: 101 } },
    ])
  // The home has counted twice: when it opened and again after the site was finished.
  await expect.poll(() => sim.calls('/api/count/bossOrderCount')).toHaveLength(2)

  await page.getByRole('link', { name: '回收站' }).click()
  await page.getByRole('article').filter({ hasText: SITE }).getByRole('button', { name: '恢复' }).click()
  await buttonWith(page, '确认').click()
  await expect(listItem(page, SITE)).toBeVisible()
})

test('the boss sees the truck that the gate has released, and counts as the gate does', async ({
  page,
  sim,
}) => {
  await openHome(page, sim)
  // A locator is looked up again at each use, so this one also works after the page has been left
  // and reloaded. Only the number read from it on the next line is fixed: if it shows 12,
  // `released` is 13.
  const finished = figure(listItem(page, SITE), '已完成(车)')
  const released = String(Number(await valueOf(finished)) + 1)

  await page.goto('about:blank')
  await goToWork(page, sim, 101)
  await releaseTruck(page)
  // The release has to be answered before the statistics are opened, or they could still show the
  // count from before it.
  await sim.answered('/native/order')
  await page.goto('/#/siteBoss/projectDetail')
  await expectCall(sim, '/api/report/getProjectStatistics', { projectId: 101, roleId: Role.siteAdmin })
  await buttonWith(page, '项目统计').click()
  await expect(figure(page, '完成工单')).toHaveText(released)
  // The same statistics are asked for in two ways: with the administrator's role on opening, and
  // without any role once `项目统计` is pressed.
  expect(await sim.lastSent('/api/report/getProjectStatistics')).not.toHaveProperty('roleId')
  // Takes the figures in page order. Later, index 1 is compared with the self-dumped orders and
  // index 2 with those for the dump sites, so a new `dd` in front would shift both.
  const atGate = await page.locator('dd').allInnerTexts()

  await page.goto('about:blank')
  await openHome(page, sim)
  await expect(finished).toHaveText(released)
  await expect(figure(listItem(page, SITE), '渣土场(车)')).toHaveText(atGate[2])
  const atAllSites = await valueOf(figure(page, '已完成(车)'))
  await buttonWith(page, '详情').click()
  await expect(figure(page, '完成工单数')).toHaveText(atAllSites)
  await page.getByRole('tab', { name: SITE }).click()
  await expect(figure(page, '完成工单')).toHaveText(released)
  await expect(figure(page, '自倒工单')).toHaveText(atGate[1])
  await expect(page.getByRole('region', { name: '指定渣土场' })).toContainText('盐田码头')
  await page.getByRole('tab', { name: '光明湖' }).click()
  await expectCall(sim, '/api/count/getDiggerStatisticsByManager', { projectId: 104, isDiggerAll: 1 })
  await expectCall(sim, '/api/report/getDiggerStatistics', { projectId: 104, roleId: Role.siteBoss })
  await expect(page.getByRole('region', { name: '挖机编号' })).toContainText('挖机老板创建的挖机')
  // Switching between the sites' tabs must not ask for the total of all sites again.
  await expect.poll(() => sim.calls('/api/report/bossAllCount')).toHaveLength(1)

  await page.goto('/#/siteBoss/statistics')
  await expect(figure(page, '工单数')).toHaveText(atAllSites)
  // The chart pushes the list down when it comes.
  await expect(page.locator('.card > section svg').first()).toBeVisible()
  await page.getByRole('article').first().click()
  await expect(page).toHaveURL(/orderDetails\?sn=/)
  await expect(page.getByText('盐田码头').first()).toBeVisible()
})

test('the report grows for the whole day, and shows ten orders of a shift', async ({ page, sim }) => {
  // Yesterday is a whole day, whenever this runs.
  await page.clock.setSystemTime(Date.now() - 24 * 3600_000)
  await sim.signIn(Role.siteBoss)
  await page.goto('/#/siteBoss/statistics')
  const orders = page.getByRole('article')
  // Index 9 is the tenth order and index 19 the twentieth, so reaching the end of the first ten
  // must load the next ones. For a single shift the count stays at exactly ten.
  await orders.nth(9).scrollIntoViewIfNeeded()
  await page.mouse.wheel(0, 500)
  await expect(orders.nth(19)).toBeAttached()

  await page.getByText('(24小时)').click()
  await page.getByText('白班', { exact: true }).click()
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /确[定认]/ })
    .click()
  await expect(page.getByRole('tab').nth(3)).toHaveText('白班')
  await expect(orders).toHaveCount(10)
  await expectCall(sim, '/api/report/orderList', { workType: 'day', page: 1, pageSize: 10 })

  await page.getByRole('tab', { name: '车队工单流水' }).click()
  await expect(page.getByText('(白班)')).toBeVisible()
  await page.getByText('车数：100').first().click()
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('车队1')
})

test('a site whose finishing is answered late leaves the home, and hidden statistics ask nothing', async ({
  page,
  sim,
}) => {
  await openHome(page, sim)
  await buttonWith(page, '详情').click()
  await page.getByRole('tab', { name: SITE }).click()
  await expectCall(sim, '/api/report/getProjectStatistics', { projectId: 101 })
  await page.goBack()

  // The promise runs its callback at once, so `answer` is set before anyone can call it; the `!`
  // tells TypeScript so.
  let answer!: () => void
  const held = new Promise<void>((resolve) => (answer = resolve))
  // Holds the deletion back until `answer()` is called, leaving time to move to the recycle bin
  // and back while it is pending.
  await page.route('**/api/project/delete', (route) => held.then(() => route.continue()))
  const dialog = await askToFinish(page, SITE)
  await buttonWith(page, '获取验证码').click()
  await expect(dialog).toContainText('验证码已发送')
  await typeCode(page, '123456')
  await dialog.getByRole('button', { name: '确认' }).click()
  await page.getByRole('link', { name: '回收站' }).click()
  await expect(page).toHaveURL(/recyclebin/)
  // The wait must be set up before going back; otherwise a quick reply could pass unseen and the
  // test would hang.
  const listed = page.waitForResponse('**/api/project/list')
  await page.goBack()
  await listed
  // The server has not received the deletion yet, so the freshly loaded list still contains the
  // site. It is the late answer that has to remove it.
  await expect(listItem(page, SITE)).toBeVisible()

  // The statistics were opened for this very site earlier and are now out of view. The count is
  // taken before the answer so that any request they make in response would show.
  const asked = (await sim.calls('/api/report/getProjectStatistics')).length
  answer()
  await expect(listItem(page, SITE)).toHaveCount(0)
  await expect(toast(page)).toBeHidden()
  await expect.poll(() => sim.calls('/api/report/getProjectStatistics')).toHaveLength(asked)
})

test('without a network the figures of the same days stay, and never those of another site', async ({
  page,
  sim,
}) => {
  await openHome(page, sim)
  await buttonWith(page, '详情').click()
  const released = await valueOf(figure(page, '完成工单'))
  await page.goBack()
  // A single `*` does not cross a slash, so this cuts the requests directly below `/api/report/`
  // and leaves the others alone.
  await page.route('**/api/report/*', (route) => route.abort())
  await buttonWith(page, '详情').click()
  await expect(page.getByText('网络信号差，请稍后再试')).toHaveCount(3)
  // The figure read before the cut stays beside the error messages, because site and days are
  // unchanged. The next tab is another site, so there the figure must be missing rather than
  // carried over.
  await expect(figure(page, '完成工单')).toHaveText(released)
  await page.getByRole('tab').nth(1).click()
  await expect(figure(page, '完成工单')).toHaveCount(0)
})

test('only a home in view reacts to the connection', async ({ page, sim }) => {
  // Only fires the browser's event; the connection itself stays as it is. What changes on the page
  // therefore comes from its listeners.
  const tell = (event: string) => page.evaluate((name) => dispatchEvent(new Event(name)), event)
  // Just the first list is lost, so the reload set off by `online` can succeed without a retry by
  // hand.
  await page.route('**/api/project/list', (route) => route.abort(), { times: 1 })
  await sim.signIn(Role.siteBoss)
  await page.goto('/')
  await expect(page.getByRole('status')).toContainText('网络信号差，请检查!')
  await tell('offline')
  await expect(page.getByRole('status')).toHaveText('无法连接网络请检查WIFI或移动网络是否正常')
  await tell('online')
  await expect(listItem(page, SITE)).toBeVisible()

  await page.getByRole('link', { name: '工地老板' }).click()
  await page.getByText('工地管理员').click()
  await expect(page).toHaveURL(/siteAdmin\/home/)
  await expect(figure(listItem(page, SITE), '累计完成(车)')).toHaveText(/^[1-9]/)
  // From here the administrator's home is in view. The same two events must not make the boss's
  // home, left behind, ask for its counts again.
  const asked = (await sim.calls('/api/count/bossOrderCount')).length
  await tell('offline')
  await tell('online')
  await expect(listItem(page, SITE)).toBeVisible()
  await expect.poll(() => sim.calls('/api/count/bossOrderCount')).toHaveLength(asked)
})
