/*
 * Follows orders for hired trucks between the site boss who publishes them and the fleet boss who
 * applies for them. startAs changes the role within one page while the simulated server keeps the
 * orders, so one role can check what the other has done. Publishing takes two steps: the button
 * opens an agreement, and the requests go out once sign has confirmed it. Checks on sim.calls show
 * what was sent and how often.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { shownCard, toast } from '../steps'
import { expect, test, type Surroundings } from '../support'
import { holdBack } from '../warehouse/atScale'

const SAVE = '/truckapi/project/ordersave'
const SAVE_PRICES = '/api/price/batchAddPrice'

const told = (page: Page, text: string) => expect(toast(page).filter({ hasText: text })).toBeVisible()
/**
 * The name must fill the whole label apart from outer spaces, so 确认 doesn't match a longer label
 * that contains it. It is used as a pattern, so a caller would have to escape characters such as
 * parentheses.
 */
const button = (page: Page, name: string) =>
  page.getByRole('button').filter({ hasText: new RegExp(`^\\s*${name}\\s*$`) })
const field = (page: Page, name: string) => page.getByRole('textbox', { name })
/**
 * Takes the last one in the document, because a page and the dialog above it can both have such a
 * button.
 */
const confirm = (page: Page) => button(page, '确认').last().click()

async function startAs(page: Page, sim: Surroundings, role: Role) {
  // Leaving for an empty page ends the previous role's running app, so nothing it holds in memory
  // reaches the next role.
  await page.goto('about:blank')
  await sim.signIn(role)
  await page.goto('/')
  // A site boss reaches the orders through one of his sites, a fleet boss straight from his home.
  if (role === Role.siteBoss) await page.getByText('滨江新城一期土石方工程').first().click()
  await page.getByText('用车订单').click()
  await expect(page).toHaveURL(/carHailingView/)
}

async function choose(page: Page, title: string, action: string) {
  await shownCard(page, title).getByLabel('更多操作').click()
  await page.getByRole('menuitem', { name: action }).click()
}

async function fillIn(page: Page) {
  // The space and the emoji are there on purpose: the order is saved and listed as 东区外运.
  await field(page, '标题').fill('东区 外运🚚')
  await field(page, '结束日期').click()
  await confirm(page)
  await field(page, '运输方量').fill('8000')
}

/**
 * Ticks the first and the last box. If the dialog had a single box, the second click would undo
 * the first.
 */
async function sign(page: Page) {
  const boxes = page.getByRole('dialog').locator('.van-checkbox__icon')
  await boxes.first().click()
  await boxes.last().click()
  await confirm(page)
}

test.beforeEach(({ sim }) => sim.set({ isOnlineCar: true }))

test('an order goes from the site boss to a fleet boss, and into their statistics', async ({ page, sim }) => {
  await startAs(page, sim, Role.siteBoss)
  await button(page, '发布用车订单').click()
  await fillIn(page)
  await field(page, '倒土点').click()
  // More than the form accepts: the request checked below carries 999.99.
  await field(page, '运输距离').fill('1000')
  await page.getByPlaceholder('0', { exact: true }).first().fill('333')
  await button(page, '立即发布').click()
  await sign(page)
  await told(page, '发布成功')
  await expect(shownCard(page, '东区外运')).toContainText('红荔路38号')
  // Asks for at least one row with the price 333, wherever it stands among the others.
  const typeArr = expect.arrayContaining([expect.objectContaining({ price: 333 })])
  await expect
    .poll(() => sim.calls(SAVE_PRICES))
    .toMatchObject([{ params: { projectId: 101, isAssign: 0, typeArr } }])
  await expect
    .poll(() => sim.calls(SAVE))
    .toMatchObject([
      { params: { projectId: 101, title: '东区外运', distance: '999.99', volume: '8000', public: '1' } },
    ])

  await startAs(page, sim, Role.carBoss)
  await page.evaluate(() => localStorage.setItem('detailBack', '1'))
  await expect(shownCard(page, '东区外运')).toContainText('未读')
  await shownCard(page, '东区外运').getByText('运输方量').click()
  await expect(page.getByText('333', { exact: true })).toBeVisible()
  await button(page, '接单并选择车牌').click()
  await sign(page)
  // Tapped before a plate is chosen, to show that the application is refused. The two plates
  // picked next are sent in one text, joined by a comma.
  await button(page, '保存并提交申请').click()
  await told(page, '请先选择车牌')
  for (const plate of ['粤B68R21', '粤BD12345']) await page.getByText(plate).click()
  await button(page, '保存并提交申请').click()
  await told(page, '申请成功')
  await expect(page).toHaveURL(/carBoss\/home/)
  await expect
    .poll(() => sim.calls('/truckapi/truck/applyTask'))
    .toMatchObject([{ params: { car_plate_number: '粤B68R21,粤BD12345', boss_id_FK: 2, role_id: 2 } }])
  const keys = (await sim.calls('saveData')).map(({ params }) => (params as { key: string }).key)
  expect(keys).toContain('1-1-carhailingAgreement')

  // The fleet boss finds the order under 作业中 after the site boss has agreed to his application, so
  // the roles have to alternate in this order.
  await startAs(page, sim, Role.siteBoss)
  await page.goto('/#/common/mymsg')
  await page.getByRole('tab', { name: '订单审批' }).click()
  await shownCard(page, '东区外运').getByRole('button', { name: '同意' }).click()
  await told(page, '已同意')
  await page.goto('/#/siteBoss/carHailingView')
  await shownCard(page, '东区外运').getByText('展开').click()
  await page.getByRole('link', { name: '黄志强' }).click()
  // The numbers stand before their labels: one person, and the two plates of the application.
  await expect(page.locator('dl')).toContainText('1车头人数2车牌总数')

  await startAs(page, sim, Role.carBoss)
  await page.getByRole('tab', { name: '作业中' }).click()
  await expect(shownCard(page, '东区外运')).toBeVisible()
  await button(page, '数据统计').click()
  await expect(page.getByRole('link', { name: '东区外运' })).toBeVisible()
})

test('an order that is published slowly is published once', async ({ page, sim }) => {
  await startAs(page, sim, Role.siteBoss)
  await button(page, '发布用车订单').click()
  await fillIn(page)
  await button(page, '立即发布').click()
  // Keeps the answer back until answer() is called. It has to be in place before sign, which sends
  // the request.
  const answer = await holdBack(page, SAVE)
  // Waiting starts before the tap, as a request sent earlier would be missed. It is awaited before
  // goBack, so the page is left while the order is really under way.
  const asked = page.waitForRequest(`**${SAVE}`)
  await sign(page)
  await asked
  await page.goBack()
  await told(page, '提交中，请稍候（最多20秒）')
  await answer()
  await expect(shownCard(page, '东区外运')).toBeVisible()

  // The new form is empty, so the order that has just been published can't be sent again by
  // mistake; one request in all confirms it.
  await button(page, '发布用车订单').click()
  await expect(field(page, '标题')).toHaveValue('')
  await expect.poll(() => sim.calls(SAVE)).toHaveLength(1)
})

test("one order's form is never saved under another's number", async ({ page, sim }) => {
  await startAs(page, sim, Role.siteBoss)
  await choose(page, '基坑土方外运', '编辑')
  // An unsaved change survives a look at the site's details. Its value, 111, must not turn up in
  // the order saved at the end.
  await field(page, '运输方量').fill('111')
  await page.getByText('工地基本信息').click()
  await expect(page).toHaveURL(/siteinformation/)
  await page.goBack()
  await expect(field(page, '运输方量')).toHaveValue('111')

  await page.getByText('工地基本信息').click()
  await expect(page).toHaveURL(/siteinformation/)
  await page.goto('/#/carHailing/createCarOrder?type=2&taskSn=YC261225000')
  await expect(field(page, '标题')).toHaveValue('一期夜间外运')
  await page.goto('/#/carHailing/createCarOrder?type=2&taskSn=YC261225006')
  await expect(field(page, '标题')).toHaveValue('地库二层开挖')
  await field(page, '备注').fill('改期')
  await page.getByText('工地基本信息').click()
  await expect(page).toHaveURL(/siteinformation/)
  await page.goBack()
  // Waits for the prices, since the form may not be ready to save before they are shown.
  await expect(page.getByPlaceholder('车斗方')).toBeVisible()
  await button(page, '保存').click()
  await told(page, '编辑成功')
  // Both addresses together have one call: the order was saved with its own volume, 36000, and the
  // unchanged prices were not sent.
  await expect
    .poll(() => sim.calls(SAVE, SAVE_PRICES))
    .toMatchObject([
      { params: { taskSn: 'YC261225006', title: '地库二层开挖', volume: '36000', remark: '改期' } },
    ])
})

test("nothing is published while the site's prices are missing, and their failed save is told", async ({
  page,
  sim,
}) => {
  await startAs(page, sim, Role.siteBoss)
  // The first request for prices fails and later ones pass, while the route below refuses each
  // attempt to save them.
  await page.route('**/getPriceList', (route) => route.abort(), { times: 1 })
  await page.route('**/batchAddPrice', (route) =>
    route.fulfill({ json: { status: -1, errmsg: '价格已锁定' } }),
  )
  await button(page, '发布用车订单').click()
  await expect(button(page, '重试')).toBeVisible()
  await expect(page.getByPlaceholder('车斗方')).toBeHidden()
  await fillIn(page)
  await button(page, '立即发布').click()
  await told(page, '价格尚未加载')
  expect(await sim.calls(SAVE)).toEqual([])

  // The field is there without a tap on 重试, so the prices have been loaded again by now.
  await page.getByPlaceholder('车斗方').fill('18.50')
  await page.getByPlaceholder('车斗方').blur()
  await button(page, '立即发布').click()
  const prices = page.waitForRequest('**/batchAddPrice')
  await sign(page)
  const sizes = (await prices).postDataJSON().typeArr.map((row: { carhopper: number }) => row.carhopper)
  // The typed 18.50 goes out as the number 18.5, next to the existing 18. A set is compared
  // because several rows can share a size and their order doesn't matter.
  expect(new Set(sizes)).toEqual(new Set([18, 18.5]))
  await told(page, '价格已锁定')
})

test('a site boss leaves a draft, finishes an order early and deletes it', async ({ page, sim }) => {
  await startAs(page, sim, Role.siteBoss)
  await button(page, '发布用车订单').click()
  await field(page, '标题').fill('草稿')
  await button(page, '取消').click()
  await button(page, '发布用车订单').click()
  await expect(field(page, '标题')).toHaveValue('草稿')
  await page.goBack()
  await expect(shownCard(page, '地库二层开挖')).toBeVisible()
  // The form was opened and left twice, yet the list of orders was loaded once.
  await expect.poll(() => sim.calls('/truckapi/project/orderlist')).toHaveLength(1)

  await choose(page, '地库二层开挖', '编辑')
  await button(page, '提前完成').click()
  await confirm(page)
  const finished = page.getByRole('tab', { name: '已完成' })
  await expect(finished).toContainText('2')
  await finished.click()
  await choose(page, '地库二层开挖', '详情')
  await expect(field(page, '当前状态')).toHaveValue('已完成')
  await page.goBack()
  await expect(finished).toContainText('1')
  await choose(page, '地库二层开挖', '删除')
  await confirm(page)
  await told(page, '删除成功')
  await expect(shownCard(page, '地库二层开挖')).toBeHidden()
})

test('a site boss keeps his white list, and changes who works on an order', async ({ page, sim }) => {
  // Typing the number is enough to start the search for its owner; the callers wait for a name or
  // a message before they go on.
  async function pick(opener: string, mobile: string) {
    await button(page, opener).click()
    await field(page, '老板手机').fill(mobile)
  }
  await startAs(page, sim, Role.siteBoss)
  await button(page, '白名单').click()
  await pick('添加', '13800000003')
  await told(page, '该手机用户无泥头车老板角色')
  await confirm(page)
  await page.getByRole('dialog').filter({ hasText: '是否邀请至Terravo' }).getByText('取消').click()
  await expect(field(page, '老板手机')).toBeHidden()
  await pick('添加', '13800000024')
  await expect(field(page, '老板姓名')).toHaveValue('冯军')
  await confirm(page)
  await page.locator('.van-cell', { hasText: '13800000024' }).getByText('删除').click()
  await page.getByRole('dialog').filter({ hasText: '是否将 冯军 从白名单删除？' }).getByText('确认').click()
  await told(page, '删除成功')
  await expect(page.getByText('13800000024')).toBeHidden()

  await page.goto('/#/carHailing/carHailingInside?taskSn=YC261225003')
  await button(page, '移出').click()
  await confirm(page)
  await expect(page.getByText('暂无数据')).toBeVisible()
  // confirm takes the last button on the page, so a dialog that is still closing must be gone
  // before the next one opens.
  await expect(page.locator('.van-dialog:visible')).toHaveCount(0)
  await pick('邀请', '13800000024')
  await expect(field(page, '老板姓名')).toHaveValue('冯军')
  await confirm(page)
  await told(page, '邀请成功')
  await expect(page.locator('.van-dialog:visible')).toHaveCount(0)
  await pick('邀请', '13900001111')
  await told(page, '该手机用户不存在')
  await confirm(page)
  await page.getByRole('dialog').filter({ hasText: '是否邀请至Terravo' }).getByText('确认').click()
  // Accepting the invitation clears the number and opens the share menu, where the site boss is
  // named as the one who invites.
  await expect(field(page, '老板手机')).toHaveValue('')
  await expect
    .poll(() => sim.calls('showShareMenu'))
    .toMatchObject([{ params: { title: '陈建国邀请您加入用车订单' } }])
})

test('a fleet boss narrows his releases down to one plate, and finds them again after a look at one', async ({
  page,
  sim,
}) => {
  await startAs(page, sim, Role.carBoss)
  await button(page, '数据统计').click()
  await page.getByRole('link', { name: '基坑土方外运' }).click()
  await button(page, '筛选').click()
  // Part of a plate in small letters is enough to find 粤B68R21.
  await page.getByPlaceholder('请输入搜索关键词').fill('68r')
  await page.getByRole('group', { name: '车牌' }).getByRole('button', { name: '粤' }).click()
  await button(page, '白班一组').click()
  await button(page, '确定').click()
  await expect(page.getByText('工单总数:')).toHaveCount(1)
  await page.getByRole('button', { name: '粤B68R21 工单总数' }).click()
  await shownCard(page, '车组：白班一组').click()
  await expect(page).toHaveURL(/orderDetails\?sn=/)
  await page.goBack()
  await expect(shownCard(page, '车组：白班一组')).toBeVisible()
  // One request in all: after the look at a release, the narrowed list is shown again without
  // loading it anew.
  await expect.poll(() => sim.calls('/truckapi/truck/orderListStatistics')).toHaveLength(1)
})
