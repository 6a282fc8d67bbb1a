/*
 * Drives the settings pages in a browser and compares what the screen shows with the requests the
 * simulated server has recorded and with the project's stored record. Several tests write the
 * record of project 101 first, open the app and then change settings by tapping. Requests are held
 * or aborted at chosen moments, so that the app can be watched between a tap and its answer. Such
 * a route must be in place before the tap that causes its request.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { goToWork } from '../gate/steps'
import { askServer, button, choose, switchOf } from '../steps'
import { expect, test } from '../support'

/**
 * Takes the last match, so a name that occurs more than once causes no strict-mode error. The name
 * matches as a substring here, while tapText wants the whole text.
 */
const tap = (page: Page, name: string) => page.getByRole('button', { name }).last().click()
const tapText = (page: Page, text: string) => page.getByText(text, { exact: true }).last().click()
const goBack = (page: Page) => page.locator('.frame > header').getByRole('button', { name: '返回' }).click()
const storedConfig = (page: Page) => askServer(page, '/api/projectConfig/get', { projectId: 101 })

/**
 * Sends a whole record, with the caller's object as its in_out part. The simulated server records
 * this call too, so a test that counts saves must add one for it.
 */
function configure(page: Page, in_out: object) {
  const config = { in_out, camera: { extra_picture_setting: 0 }, work: { showWorkType: 1 } }
  return askServer(page, '/api/projectConfig/set', { projectId: 101, config: JSON.stringify(config) })
}

/** Keeps the next request to a path from the server until it is let go. */
async function holdNext(page: Page, path: string) {
  // The promise's executor runs at once, so letGo has its real value before the function returns.
  // With times: 1, later requests to the path pass even while the first is held.
  let letGo = () => {}
  const held = new Promise<void>((resolve) => (letGo = resolve))
  await page.route(`**${path}`, (route) => held.then(() => route.continue()), { times: 1 })
  return letGo
}

/** As the form's notice about missing lists does. */
async function leaveFormForSettings(page: Page) {
  await tap(page, '扫描车牌')
  await expect(page.getByRole('button', { name: '打印并放行' })).toBeVisible()
  // Vue keeps the app on the element it was mounted on. Pushing through its router loads no new
  // document, so the open order form can keep its state.
  const router = "document.querySelector('#app').__vue_app__.config.globalProperties.$router"
  await page.evaluate(`${router}.push('/siteAdmin/siteConfig?type=sacnOut')`)
}

test('switches reach the server in their order, and the truck whose form was open', async ({ page, sim }) => {
  await configure(page, {})
  await sim.set({ plates: ['粤B2K956'] })
  await goToWork(page, sim, 101)
  await leaveFormForSettings(page)
  await tapText(page, '打印联数')
  await tapText(page, '一联')

  // Up to letGo() everything is seen without an answer to the first switch's save. 工单签名 must still
  // be usable then, as click() waits until its target is enabled.
  const letGo = await holdNext(page, '/api/projectConfig/set')
  await switchOf(page, '关联车队信息').click()
  await expect(switchOf(page, '关联挖机系统')).toBeDisabled()
  await switchOf(page, '工单签名').click()
  await goBack(page)
  await expect(page).toHaveURL(/siteAdmin\/scanOut$/)
  await expect(page.getByText(/签名/).first()).toBeVisible()
  await expect(page.getByText('一联')).toBeVisible()

  letGo()
  // One call comes from configure and one from each of the two switches. Had the second save been
  // built without the first, or been overtaken by it, one of the two values would be missing from
  // the stored record.
  await expect.poll(() => sim.calls('/api/projectConfig/set')).toHaveLength(3)
  const config = await storedConfig(page)
  expect(config).toMatchObject({
    in_out: { auto_related_captain: 1, orderSignature: true },
    camera: { extra_picture_setting: 0 },
  })
  // The copies were chosen for this phone only.
  expect(config).not.toHaveProperty('print')
})

test('a switch goes back when it is forced or not saved; those of the phone need no network', async ({
  page,
  sim,
}) => {
  await configure(page, { plateConsistent: 1 })
  await goToWork(page, sim, 101)
  await tap(page, '配置')
  await switchOf(page, '关联挖机系统').click()
  await expect(page.getByText('老板强制开启，无法关闭')).toBeVisible()
  await expect(switchOf(page, '关联挖机系统')).toBeChecked()

  await sim.set({ network: 'off' })
  await switchOf(page, '工单签名').click()
  await expect(page.getByText('网络信号差，请检查!')).toBeVisible()
  await expect(switchOf(page, '工单签名')).not.toBeChecked()

  await expect(switchOf(page, '车牌识别辅助提醒')).toBeChecked()
  // The network is still off here. Leaving the page and opening it again shows that the value is
  // kept outside the page; it goes to saveData under a key that ends in the project's number.
  await switchOf(page, '记住上一车备注信息').click()
  await goBack(page)
  await expect(page).toHaveURL(/siteAdmin\/scan$/)
  await tap(page, '配置')
  await expect(switchOf(page, '记住上一车备注信息')).toBeChecked()
  await expect
    .poll(() => sim.calls('saveData'))
    .toContainEqual(expect.objectContaining({ params: { key: 'CARD_SIGNING_RELEASE_101', value: '1' } }))
})

test('a new template fills the truck in hand, which waits for a tap, and releases the next one', async ({
  page,
  sim,
}) => {
  await configure(page, { automatic_release: 2 })
  await sim.set({ plates: ['粤B2K956', '粤B00008'] })
  await goToWork(page, sim, 101)
  await leaveFormForSettings(page)
  await tapText(page, '新车牌记住上一车')
  await switchOf(page, '自动放行').click()
  await expect(page.getByText('夜间放行')).toBeVisible()
  await tapText(page, '添加')
  // This name is already in the list, which brings up the message about a duplicate below.
  await page.getByPlaceholder('点击以添加名称').fill('夜间放行')

  // The places come late, when muck types are being chosen.
  const letPlacesGo = await holdNext(page, '/api/muckplace/list')
  await tapText(page, '选择渣土场')
  await page.getByRole('dialog', { name: '选择渣土场' }).getByRole('button', { name: '返回' }).click()
  const editor = page.getByRole('dialog', { name: '自动放行' })
  await editor.getByText('选择土类型').click()
  await expect(page.getByText('石渣')).toBeVisible()
  // Listening starts before the request is let go, or a quick answer could be missed and the wait
  // would time out.
  const places = page.waitForResponse('**/api/muckplace/list')
  letPlacesGo()
  await places
  await tapText(page, '石渣')
  // The save button has to stay disabled until the last of these rows is filled, so it is checked
  // before each choice. The last one, 其它, asks for a size, which is typed next.
  for (const [row, choice] of [
    ['选择渣土场', '盐田码头'],
    ['选择车队', '宏达车队'],
    ['选择方数', '其它'],
  ]) {
    await expect(page.getByRole('button', { name: '保存并启用' })).toBeDisabled()
    await editor.getByText(row).click()
    await page.getByRole('dialog', { name: row }).getByText(choice).click()
  }
  // Typed into whatever has the focus, so the size field must have taken it by itself. The leading
  // zero goes and the third decimal is cut, not rounded up: 016.555 becomes the 16.55 that both
  // orders carry below.
  await page.keyboard.type('016.555')
  await page.keyboard.press('Enter')
  await tap(page, '保存并启用')
  await expect(page.getByText('自动放行配置名称重复!')).toBeVisible()

  await page.getByPlaceholder('点击以添加名称').fill('白天')
  // The first attempt is lost and the next tap sends the form again, so its content must survive
  // the failure.
  await page.route('**/quickSelectOperate', (route) => route.abort(), { times: 1 })
  await tap(page, '保存并启用')
  await expect(page.getByText('网络信号差，请检查!')).toBeVisible()
  // No list confirms the save.
  await page.route(/quickSelectList|project\/list/, (route) => route.abort())
  await tap(page, '保存并启用')
  await expect(page.getByText('添加成功')).toBeVisible()

  await goBack(page)
  await expect(page.getByRole('button', { name: /放行配置\s*自动放行/ })).toBeVisible()
  await expect(switchOf(page, '车牌识别辅助提醒')).toBeHidden()
  await goBack(page)
  await expect(page.getByRole('radio', { name: '石渣' })).toBeChecked()
  await tap(page, '打印并放行')
  await expect(page.getByText('【粤B2K956】放行成功!')).toBeVisible()
  // Nobody taps 打印并放行 for the second truck; the longer timeout leaves the app time to release it
  // by itself.
  await tap(page, '扫描车牌')
  await expect(page.getByText('【粤B00008】放行成功!')).toBeVisible({ timeout: 15000 })
  const params = { mucktype: '石渣', muckplace: '盐田码头', carhopper: 16.55 }
  await expect.poll(() => sim.calls('outOrder')).toMatchObject([{ params }, { params }])
})

test('beside custom content automatic release can be switched off, but not on', async ({ page, sim }) => {
  await configure(page, { automatic_release: 2, diyContentSwitch: 1 })
  await page.addInitScript(() => localStorage.setItem('isDIYConfingOption_101', '1'))
  await goToWork(page, sim, 101)
  await tap(page, '配置')
  await tapText(page, '自动放行')

  const row = (await page.getByText('夜间放行').boundingBox())!
  // Playwright's touchscreen offers just a tap, so the swipe goes through the DevTools protocol,
  // which ties this test to Chromium. The finger moves from x 250 to 100, 150 pixels to the left,
  // and the end event carries no touch points.
  const touch = await page.context().newCDPSession(page)
  async function swipe() {
    for (const [type, x] of [
      ['touchStart', 250],
      ['touchMove', 200],
      ['touchMove', 100],
    ] as const)
      await touch.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x, y: row.y + 5 }] })
    await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  }
  await swipe()
  await expect(button(page, '删 除')).toBeInViewport()
  // While the row is swiped open, a tap on it closes it and must not open the editor.
  await page.getByText('启用中').click()
  await expect(button(page, '删 除')).not.toBeInViewport()
  await expect(page.getByRole('dialog', { name: '自动放行' })).toBeHidden()
  await swipe()
  await tap(page, '删 除')
  await expect(page.getByText('确定删除 夜间放行 吗？')).toBeVisible()
  await tap(page, '确认')
  await expect(page.getByText('暂无数据')).toBeVisible()
  // A deletion goes to the same path as a saved template, told apart by the status -1.
  const [{ params }] = await sim.calls('/api/projectConfig/quickSelectOperate')
  expect(params).toMatchObject({ status: '-1' })
  expect(params).not.toHaveProperty('projectId')

  await switchOf(page, '自动放行').click()
  await choose(page, '全部车牌重新配置')
  await expect(page.getByText('启用全部车牌重新配置模式')).toBeVisible()
  await switchOf(page, '自动放行').click()
  await expect(page.getByText('工地已开启自定义内容，暂不支持使用此功能')).toBeVisible()
  await expect(switchOf(page, '自动放行')).not.toBeChecked()
})

test('the limits for abnormal releases are saved only on the record of this visit', async ({ page, sim }) => {
  await goToWork(page, sim, 101)
  await tap(page, '配置')
  await tapText(page, '后台放行配置')
  await expect(page.getByLabel('异常放行时间配置')).toHaveValue('30')
  await goBack(page)

  // A failed read must block saving, since a save without the stored record could overwrite parts
  // the page hasn't seen. The route is used up after one request, so 重试 succeeds.
  await page.route('**/api/projectConfig/get', (route) => route.abort(), { times: 1 })
  await tapText(page, '后台放行配置')
  await expect(page.getByRole('button', { name: '重试' })).toBeVisible()
  await expect(page.getByRole('button', { name: '保存配置' })).toBeDisabled()
  await tap(page, '重试')
  await page.getByLabel('异常放行时间配置').fill('12')
  await tap(page, '保存配置')
  await expect(page.getByText('保存成功')).toBeVisible()
  const limits = { in_out: { timein: 12 }, track: { searchTime: 2, abnormalDistance: 10 } }
  expect(await storedConfig(page)).toMatchObject({ ...limits, work: { showWorkType: 1 } })

  // The next switch sends the whole record, and must know of them.
  await page.route('**/api/project/list', (route) => route.abort())
  await goBack(page)
  await switchOf(page, '工单签名').click()
  await expect.poll(async () => (await storedConfig(page)).in_out.orderSignature).toBe(true)
  expect(await storedConfig(page)).toMatchObject(limits)
})

test('a boss switches off the link that he has forced, on the record of the server', async ({
  page,
  sim,
}) => {
  // The plateConsistent that keeps this switch on for the site doesn't bind the boss: link_digger
  // goes from 1 to 0 while plateConsistent stays 1.
  await configure(page, { plateConsistent: 1, link_digger: 1 })
  await page.addInitScript(() => localStorage.setItem('Project.Selected.id', '101'))
  await sim.signIn(Role.siteBoss)
  await page.goto('/#/siteBoss/siteBossConfig')
  for (const name of ['关联挖机系统', '缺少挖机数据提示', '允许修改价格']) await switchOf(page, name).click()
  await expect(switchOf(page, '关联挖机系统')).not.toBeChecked()
  await expect
    .poll(async () => (await storedConfig(page)).in_out)
    .toMatchObject({ plateConsistent: 1, link_digger: 0, link_digger_data: 0, checkedPrice: true })
})

test('a boss limits the changes of orders, and loses nothing else', async ({ page, sim }) => {
  await sim.signIn(Role.siteBoss)
  const letConfigGo = await holdNext(page, '/api/user/getConfig')
  await page.goto('/#/siteBoss/LimitModify?type=2')
  await expect(page.getByRole('heading', { name: '请选择限制时间' })).toBeVisible()
  await expect(page.getByText('7天')).toBeHidden()
  letConfigGo()
  const chosen = page.locator('[aria-current=true]')
  await expect(chosen).toHaveText('30天')
  // The save of 3 days is held while 120 and 7 are tapped. Just the latest wish follows it, so the
  // server gets 3 and then 7, but not 120.
  const letDayGo = await holdNext(page, '/api/user/setConfig')
  for (const days of ['3天', '120天', '7天']) await tapText(page, days)
  letDayGo()
  await expect(page.getByText('设置成功')).toBeVisible()
  const limited = (limitModifyTime: number) => ({ params: { muck: { authority: { limitModifyTime } } } })
  await expect.poll(() => sim.calls('/api/user/setConfig')).toMatchObject([limited(3), limited(7)])
  // From here the saves fail, and the mark must return to the last value the server took, 7 days.
  await page.route('**/api/user/setConfig', (route) => route.abort())
  await tapText(page, '1天')
  await expect(page.getByText('网络信号差!')).toBeVisible()
  await expect(chosen).toHaveText('7天')
  // toEqual compares the whole record, so allowReleaseConfig must have survived saves that
  // concerned the limit alone.
  expect(await askServer(page, '/api/user/getConfig', { userId: 1, type: 'muck' })).toEqual({
    authority: { allowReleaseConfig: true, limitModifyTime: 7 },
  })

  await page.route('**/api/user/getSpecialUser', (route) => route.abort(), { times: 1 })
  await page.goto('/#/siteBoss/LimitModify?type=1&switchType=5')
  await expect(page.getByRole('button', { name: '重试' })).toBeVisible()
  await expect(page.getByRole('checkbox')).toHaveCount(0)
  await tap(page, '重试')
  // The first save is still held when the second name is tapped. The second list, [4], is the
  // first one, [21, 4], without 21, so it must build on the earlier tap and not on what the server
  // has stored.
  const letFirstGo = await holdNext(page, '/api/user/setSpecialUser')
  await tapText(page, '王小敏')
  await tapText(page, '赵一平')
  letFirstGo()
  await expect
    .poll(() => sim.calls('/api/user/setSpecialUser'))
    .toMatchObject([{ params: { childIds: [21, 4], roleId: '1', type: 5 } }, { params: { childIds: [4] } }])
})

test('the offline mode outlives a restart, but is not offered where trucks are scanned twice', async ({
  page,
  sim,
}) => {
  await goToWork(page, sim, 101)
  await page.goto('/#/siteAdmin/releaseMode')
  await choose(page, '无网络的情况下')
  await expect(page.getByText('启用离线模式')).toBeVisible()

  await configure(page, { scan_times_setting: 2 })
  await page.reload()
  await expect(page.locator('.refused')).toHaveCount(2)
  // The record now asks for two scans, so the tap just brings up the reason. The mode chosen
  // before the reload has to stay checked.
  await choose(page, '弱网')
  await expect(page.getByText('进出场放行2次,不支持该模式')).toBeVisible()
  await expect(page.getByRole('radio', { checked: true })).toContainText('无网络的情况下')
})
