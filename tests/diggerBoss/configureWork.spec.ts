/*
 * Changes the boss's work settings and checks that the right whole is saved. Most settings share
 * one config object that is sent in full by setConfig, while the administrators' rights go
 * separately through setPermissions. The tests therefore move through several pages, return with
 * back, and inspect the last request or the number of requests. Delayed and aborted requests show
 * what happens to a change while an answer is late or fails to come.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { button, checkbox, switchOf } from '../steps'
import { expect, test } from '../support'

const SET_CONFIG = '/diggerapi/digger/setConfig'
const SET_PERMISSIONS = '/diggerapi/digger/setPermissions'

/**
 * Exact, because one caption may be part of another and a click needs a single match.
 */
const open = (page: Page, text: string) => page.getByText(text, { exact: true }).click()

/**
 * Waits for the heading of the settings page, so that the next step does not act on the page being
 * left.
 */
async function back(page: Page) {
  await button(page, '返回').click()
  await expect(page.getByRole('heading', { name: '工作配置' })).toBeVisible()
}

test.beforeEach(({ sim }) => sim.signIn(Role.diggerBoss))

test('a boss grants one right, and his administrator sees only that', async ({ page, sim }) => {
  await page.goto('/')
  await open(page, '工作配置')
  await open(page, '管理员权限分配')
  await expect(checkbox(page, '梁文斌')).toBeChecked()
  // Clears the administrator and three rights, one after another. 工作类型 is the right that remains,
  // sent as 5.
  for (const name of ['梁文斌', '人员管理', '填写装车信息', '工作内容']) await checkbox(page, name).click()
  await expect.poll(() => sim.lastSent(SET_PERMISSIONS)).toMatchObject({ permissions: '5', ids: [] })
  // Ticked again only after the empty list has been sent, so that the next request shows him being
  // added back with the rights already reduced.
  await checkbox(page, '梁文斌').click()
  await expect
    .poll(() => sim.lastSent(SET_PERMISSIONS))
    .toMatchObject({ permissions: '5', ids: [3014], userId: 13 })
  await expect(page.getByText('设置成功')).toBeVisible()

  // Leaves the app completely, so that the administrator's visit starts with nothing of the boss
  // in memory.
  await page.goto('about:blank')
  await sim.signIn(Role.diggerAdmin)
  await page.goto('/')
  await expect(page.getByRole('navigation')).toHaveText(/加入老板\s*挖机管理\s*工作配置/)
  await open(page, '工作配置')
  await expect(page.locator('.van-cell')).toHaveText(['工作类型'])
  // The administrator reads the settings under userId 13, the same under which the boss saved the
  // rights above.
  await expect
    .poll(() => sim.sent('/diggerapi/digger/getConfig'))
    .toContainEqual(expect.objectContaining({ userId: 13, roleId: 13 }))

  await open(page, '工作类型')
  await button(page, '添加').click()
  await page.getByPlaceholder('请输入').fill('破碎')
  await checkbox(page, '统计装车数').click()
  await button(page, '保存').click()
  // The whole text is compared: without the tick for counting trucks, only 统计工时 may stand between
  // the name and the button.
  await expect(page.locator('article', { hasText: '破碎' })).toHaveText('破碎统计工时停用')
  await expect
    .poll(() => sim.sent('/diggerapi/digger/addDiggerItems'))
    .toMatchObject([{ userId: 13, roleId: '13', type: '1', hours: true, count: false }])
})

test('seven pages save while the first answer is still on its way, and all of it is kept', async ({
  page,
  sim,
}) => {
  let letThrough = () => {}
  // The function given to a Promise runs at once, so letThrough is already the real release when
  // the route is set up.
  const held = new Promise<void>((resolve) => (letThrough = resolve))
  // Every save waits for the same promise. After the release, later requests pass without delay.
  await page.route(`**${SET_CONFIG}`, (route) => held.then(() => route.continue()))

  await page.goto('/#/diggerBoss/configurationWorking')
  await open(page, '有效工时统计方式')
  await open(page, '智能感应计算')
  await back(page)
  await switchOf(page, '频繁装车异常提示').click()
  await open(page, '请配置异常装车时间')
  await page.getByRole('button', { name: '7', exact: true }).click()
  await page.locator('footer').getByRole('button').click()
  await back(page)
  await open(page, '有效工时显示格式')
  await switchOf(page, '有效工时精确至分钟').click()
  await back(page)
  await open(page, '待关联放行单刷新时间')
  await open(page, '30分钟')
  await back(page)
  await open(page, '请选择生效的项目')
  // Released in the middle of the work: the changes above were made without any answer, those
  // below while the answers come in. A late answer must not overwrite a newer choice.
  letThrough()
  await checkbox(page, '滨江新城一期土石方工程').click()
  await back(page)
  await expect(page.locator('.van-badge')).toHaveText('2')
  await open(page, '管理员挖机分配')
  await checkbox(page, 'A02').click()
  await back(page)
  await switchOf(page, '拍摄称重照片').click()

  // The last request has to carry all the changes together. A02 is 702, which drops out of the
  // machines 701, 702 and 703; fill was not touched and has to survive.
  await expect
    .poll(() => sim.lastSent(SET_CONFIG))
    .toMatchObject({
      config: {
        workHourType: '2',
        oftenLoading: true,
        abNormalLoadingTime: 7,
        effectiveTime: true,
        refreshTime: '3',
        projectIds: ['105', '101'],
        assignedMachines: { 14: [701, 703] },
        weight: false,
        fill: true,
      },
    })
})

test('whoever only looks at the assignment of machines saves nothing', async ({ page, sim }) => {
  await page.goto('/#/diggerBoss/configurationWorking')
  await open(page, '管理员挖机分配')
  await expect(checkbox(page, 'A02')).toBeChecked()
  await back(page)
  // An absent request can't be waited for, so a real change follows. If the visit had saved
  // something, there would be two calls.
  await switchOf(page, '拍摄称重照片').click()
  await expect.poll(() => sim.calls(SET_CONFIG)).toHaveLength(1)
})

test('without a network a switch goes back, and what has not loaded is not saved', async ({ page, sim }) => {
  await page.goto('/#/diggerBoss/configurationWorking')
  await expect(switchOf(page, '拍摄称重照片')).toBeChecked()
  await page.route(/setConfig|getUserByRoleList/, (route) => route.abort())
  await switchOf(page, '拍摄称重照片').click()
  await expect(page.getByText('网络信号差，请检查!')).toBeVisible()
  await expect(switchOf(page, '拍摄称重照片')).toBeChecked()

  // Saving works again from here; only the list of staff still fails to load.
  await page.unrouteAll()
  await page.route(/getUserByRoleList/, (route) => route.abort())
  await open(page, '管理员权限分配')
  await expect(button(page, '重试')).toBeVisible()
  // The tick changes on the screen, but without the list of staff it must not be sent: the calls
  // compared at the end hold no setPermissions.
  await checkbox(page, '工作类型').click()
  await expect(checkbox(page, '工作类型')).not.toBeChecked()
  await back(page)
  await open(page, '管理员挖机分配')
  await expect(button(page, '重试')).toBeVisible()
  await back(page)
  await switchOf(page, '司机删除装车单需审批').click()
  // The single save has weight still true, so the failed change was really taken back, and the
  // machines that could not be shown keep their full assignment.
  await expect
    .poll(() => sim.calls(SET_CONFIG, SET_PERMISSIONS))
    .toMatchObject([
      {
        params: { config: { delIsApprove: false, weight: true, assignedMachines: { 14: [701, 702, 703] } } },
      },
    ])
})

test('a volume is added within its limits, and taken out of use', async ({ page }) => {
  await page.goto('/#/diggerBoss/diggerBossContentOrType?type=5')
  await button(page, '添加').click()
  await button(page, '保存').click()
  await expect(page.getByText('方数不能为空')).toBeVisible()
  // One hundredth above the limit of 100.
  await page.getByPlaceholder('请输入方数').fill('100.01')
  await button(page, '保存').click()
  await expect(page.getByText('方数大小需在1~100之间')).toBeVisible()
  // Accepted, but the third decimal is cut off: the list shows 12.34.
  await page.getByPlaceholder('请输入方数').fill('12.345')
  await button(page, '保存').click()

  await page.locator('article', { hasText: '12.34方' }).getByRole('button').click()
  await button(page, '仍要停用').click()
  await expect(page.getByText('停用方数成功')).toBeVisible()
  await page.getByRole('tab', { name: '停用' }).click()
  await expect(page.locator('article')).toHaveText(['12.34方启用'])
})

test('work matters are added, and deleted to the last one', async ({ page }) => {
  await page.goto('/#/diggerBoss/workMatters')
  await button(page, '新增').click()
  // The quotation mark is dropped on saving, and the matter is listed as 回填基坑.
  await page.getByPlaceholder('请输入').fill('回填"基坑')
  await button(page, '确认').click()
  await expect(page.getByRole('listitem')).toHaveCount(4)

  await button(page, '编辑').click()
  await expect(button(page, '新增')).toBeDisabled()
  // The new matter and the three that were there before. Each must have vanished before the next
  // is tapped.
  for (const name of ['回填基坑', '清理路面', '破碎石方', '挖排水沟']) {
    await page.getByRole('listitem').filter({ hasText: name }).click()
    await page.getByRole('dialog', { name: '删除提示' }).getByRole('button', { name: '确认' }).click()
    await expect(page.getByText(name)).toHaveCount(0)
  }
  await page.locator('header').getByRole('button', { name: '取消' }).click()
  await button(page, '编辑').click()
  await expect(page.getByText('暂无工作事项，请添加')).toBeVisible()
})
