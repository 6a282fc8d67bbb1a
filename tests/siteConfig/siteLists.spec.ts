/*
 * Follows the lists a site keeps, such as places, muck types, fleets, sizes and prices, from their
 * own pages to where they matter: the open order form, the released order and the requests the
 * simulated server records. Pages are mostly opened inside the running app, so that what one page
 * leaves behind is still there for the next. Answers are replaced, cut off or held back to see
 * that data which hasn't been loaded isn't saved, and that a lost request can be tried again.
 */
import type { Page, Route } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { goToWork, namesOf } from '../gate/steps'
import { askServer, button, choose, tap } from '../steps'
import { expect, test } from '../support'

/**
 * Vant gives its toasts the dialog role too, and a closed dialog may stay in the document hidden;
 * neither must be taken for the open one.
 */
const dialog = (page: Page) => page.locator('[role=dialog]:not(.van-toast):visible')
const confirm = (page: Page, name = '确认') => dialog(page).getByRole('button', { name, exact: true }).click()
const tiles = (page: Page) => page.getByRole('listitem')
const sees = (page: Page, text: string) => expect(page.getByText(text, { exact: true })).toBeVisible()

/** Within the running app, so that a form stays open behind the page. */
async function open(page: Page, path: string, title: string) {
  // Once the app is loaded just the part after # changes, so the browser keeps the document.
  // Waiting for the heading keeps the next step from acting on the page that is being left.
  await page.goto(`/#${path}`)
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(title)
}

/**
 * Doesn't wait for the outcome, because callers also use it for names that are refused or lost.
 */
async function addName(page: Page, name: string) {
  await tap(page, '新增')
  await dialog(page).getByRole('textbox').fill(name)
  await confirm(page)
}

/**
 * A cell is a button until it is tapped and then a textbox of the same name, so the tap has to
 * come first.
 */
async function typePrice(page: Page, cell: string, price: string) {
  await tap(page, cell)
  await page.getByRole('textbox', { name: cell }).fill(price)
}

/**
 * Stays in force until unrouteAll or the end of the test.
 */
const cut = (page: Page, path: string) => page.route(`**${path}`, (route) => route.abort())

/**
 * Changes one flag in the configuration script, so it must be called before the document is
 * loaded. If the text isn't found exactly, the script passes unchanged.
 */
const useFixedPrices = (page: Page) =>
  page.route('**/static/baseConfig.js*', async (route) => {
    const text = await (await route.fetch()).text()
    await route.fulfill({ body: text.replace('isNewPrice: true', 'isNewPrice: false') })
  })

test('a place that is added from the hub is offered to the next truck', async ({ page, sim }) => {
  await goToWork(page, sim, 101)
  await tap(page, '配置')
  await page.getByText('渣土场管理').click()
  await expect(tiles(page)).toHaveCount(4)
  await tap(page, '新增')
  // The quote in the middle and the emoji at the end must be gone afterwards, since the tile is
  // looked up as 南湾码头的地址 in one piece.
  await page.getByPlaceholder('请输入渣土场名称').fill(' "南湾"码头😀')
  await tap(page, '大鹏受纳场的地址')
  await sees(page, '深圳市大鹏新区葵涌街道')
  await page.getByPlaceholder('请输入渣土场名称').click()
  await page.getByPlaceholder('点击选择定位地址').click()
  await expect(page.getByPlaceholder('点击选择定位地址')).toHaveValue(/^广东省深圳市/)
  // A double tap may add the place just once, which the single add call in the list below proves.
  await button(page, '确定').dblclick()
  await sees(page, '添加成功')
  await expect(button(page, '南湾码头的地址')).toBeVisible()
  // The calls have to arrive in this order. The list of places is read once more after the add, so
  // its path stands at both ends.
  const steps = [
    '/api/muckplace/list',
    '/api/muckplace/getBossMuckPlaceList',
    'selectAddress',
    '/api/muckplace/add',
  ]
  await expect.poll(async () => namesOf(await sim.calls(...steps))).toEqual([...steps, steps[0]])

  // The boss's places stay when they can't be read again.
  await cut(page, '/getBossMuckPlaceList')
  await tap(page, '新增')
  await sees(page, '网络信号差，请检查!')
  await sees(page, '大鹏受纳场')

  await page.evaluate(() => history.go(-2))
  await page.getByRole('button', { name: '扫描车牌' }).click()
  await expect(page.getByRole('radio', { name: '南湾码头' })).toBeVisible()
})

test('a deleted fleet and a custom content that is switched off leave the open order', async ({
  page,
  sim,
}) => {
  const config = { in_out: { diyContentSwitch: 1, selectCarType: true }, work: { showWorkType: 1 } }
  await askServer(page, '/api/projectConfig/set', { projectId: 101, config: JSON.stringify(config) })
  await goToWork(page, sim, 101)
  await page.getByRole('button', { name: '扫描车牌' }).click()
  await tap(page, '添加车斗照')
  for (const choice of ['黄土', '盐田码头', '夜间运输', '鹏程泥头车队']) await choose(page, choice)

  await open(page, '/siteAdmin/diyContent', '自定义内容')
  await page.getByRole('switch').click()
  // The first call is the setup above, the second comes from the switch.
  await expect.poll(() => sim.calls('/api/projectConfig/set')).toHaveLength(2)
  await page.goBack()
  await open(page, '/siteAdmin/configMotorcade', '车队管理')
  await tap(page, '编辑')
  await tap(page, '删除鹏程泥头车队')
  await confirm(page)
  await expect(tiles(page)).toHaveCount(3)
  // Nothing can fill in another fleet.
  await cut(page, '/api/car/**')
  await page.goBack()

  // The deleted fleet must leave a gap, so the release is refused until another one is chosen. The
  // single order recorded below shows that this first tap sent nothing.
  await tap(page, '打印并放行')
  await expect(page.getByText('请选择车队名称')).toBeVisible()
  await choose(page, '顺通运输')
  await tap(page, '打印并放行')
  await expect.poll(() => sim.calls('outOrder')).toMatchObject([{ params: { carCompany: '顺通运输' } }])
  // Searches the whole order as text, so the custom content would be found in any field.
  expect(JSON.stringify(await sim.calls('outOrder'))).not.toContain('夜间运输')
})

test('a new place, muck type, size and price reach the truck whose form is open', async ({ page, sim }) => {
  await sim.set({ plates: ['粤B2K956'] })
  await goToWork(page, sim, 101)
  await page.getByRole('button', { name: '扫描车牌' }).click()
  await tap(page, '添加车斗照')
  await choose(page, '黄土')
  await choose(page, '盐田码头')
  // The pages must tell the form themselves.
  await cut(page, '/api/project/list')

  await open(page, '/siteAdmin/siteConfigPlace', '渣土场管理')
  await tap(page, '新增')
  await page.getByPlaceholder('请输入渣土场名称').fill('南湾码头')
  await tap(page, '确定')
  await expect(tiles(page)).toHaveCount(5)
  await tap(page, '编辑')
  // The open form has chosen this very place, which must vanish from its choices.
  await tap(page, '删除盐田码头')
  await confirm(page)
  await expect(tiles(page)).toHaveCount(4)
  await page.goBack()
  await expect(page.getByRole('radio', { name: '南湾码头' })).toBeVisible()
  await expect(page.getByRole('radio', { name: '盐田码头' })).toHaveCount(0)

  await open(page, '/siteAdmin/siteConfigMuck', '土类型管理')
  await addName(page, '红土')
  await expect(tiles(page).last()).toHaveText('红土')
  await page.goBack()
  await open(page, '/siteAdmin/siteConfigMetrology', '计量单位')
  await expect(tiles(page)).toHaveCount(4)
  // The form later offers this size as 25 方, without the decimal.
  await addName(page, '25.0')
  await sees(page, '操作成功')
  await page.goBack()
  for (const choice of ['南湾码头', '红土', '25 方']) await choose(page, choice)

  await open(page, '/siteAdmin/configPrice', '价格配置')
  // An enabled cell shows that the table has loaded. Before that, the confirmation would bring up
  // the message that prices aren't loaded, not the one about no changes.
  await expect(button(page, '自倒 黄土 25')).toBeEnabled()
  await tap(page, '确认')
  await sees(page, '无修改项')
  // Lines are drawn as they come near the screen, so one scroll may not reach the end. It is
  // repeated until the cell is in view, and the short inner timeout leaves room for several tries.
  await expect(async () => {
    await page.evaluate(() => scrollTo(0, document.body.scrollHeight))
    await expect(button(page, '南湾码头 红土 25')).toBeInViewport({ timeout: 500 })
  }).toPass()
  // The trailing zero is dropped: 777.50 is shown as 777.5 and goes out as the string '777.5',
  // while the size goes out as the number 25.
  await typePrice(page, '南湾码头 红土 25', '777.50')
  await tap(page, '确认')
  await sees(page, '保存成功')
  await page.goBack()
  await sees(page, '777.5 元')

  await tap(page, '打印并放行')
  await expect
    .poll(() => sim.calls('outOrder'))
    .toMatchObject([{ params: { muckplace: '南湾码头', mucktype: '红土', carhopper: 25, price: '777.5' } }])
  await expect.poll(async () => JSON.stringify(await sim.calls('Print'))).toMatch(/\(25方\).*南湾码头/)
})

test('a driver changes sizes and prices from the hub, and the next truck carries them', async ({
  page,
  sim,
}) => {
  await sim.set({ plates: ['粤B2K956'] })
  await goToWork(page, sim, 101, Role.driver)
  await open(page, '/siteCarDriver/siteConfig', '工地配置')
  await page.getByText('计量单位').click()
  await expect(tiles(page)).toHaveCount(4)

  // A size that wasn't saved can be tried again.
  await cut(page, '/api/projectConfig/set')
  await addName(page, '25')
  await sees(page, '操作失败')
  // The dialog has stayed open with the name in it, so confirming again is enough once the path is
  // free.
  await page.unrouteAll()
  await confirm(page)
  await expect(tiles(page).last()).toHaveText('25方')
  await page.getByRole('checkbox', { name: '按吨' }).click()
  await sees(page, '您确定不使用“按吨”计算吗?')
  await confirm(page)
  await expect(page.getByRole('checkbox', { name: '按吨' })).not.toBeChecked()
  await expect(dialog(page)).toHaveCount(0)
  expect((await askServer(page, '/api/projectConfig/get', { projectId: 101 })).in_out).toMatchObject({
    carhopperList: ['10.6', '11.6', '18', '20', '25'],
    priceTonsChecked: ['1'],
  })

  await page.goBack()
  await page.getByText('价格管理').click()
  await expect(page.getByRole('tab')).toHaveText(['方数'])
  // This is 0.01 above the limit. After the refusal the cell must be a button again, because the
  // second typePrice starts by tapping it.
  await typePrice(page, '自倒 黄土 25', '100000')
  await page.keyboard.press('Enter')
  await sees(page, '输入的价格范围为0到99999.99')
  await typePrice(page, '自倒 黄土 25', '333')
  await tap(page, '确认')
  await sees(page, '保存成功')
  await page.evaluate(() => history.go(-2))
  await page.getByRole('button', { name: '扫描车牌' }).click()
  for (const choice of ['自倒', '黄土', '25 方']) await choose(page, choice)
  await sees(page, '333 元')

  // By the ton, a truck that hasn't been weighed costs nothing.
  await open(page, '/siteCarDriver/siteConfigMetrology', '计量单位')
  await expect(tiles(page)).toHaveCount(5)
  // Each change needs its own confirmation, and the dialog must be gone before the next round
  // looks for a new one.
  for (const name of ['按吨', '按方']) {
    await page.getByRole('checkbox', { name }).click()
    await confirm(page)
    await expect(dialog(page)).toHaveCount(0)
  }
  await sees(page, '无需配置，以实际出场吨数为准')
  await page.goBack()
  await sees(page, '0 元')
})

// A cut path fails at once, while the second handler neither answers nor aborts, so the request
// stays pending. In both cases the pages must behave as not loaded.
for (const [outcome, hold] of [
  ['a failed', cut],
  ['an unanswered', (page: Page, path: string) => page.route(`**${path}`, () => {})],
] as const)
  test(`after ${outcome} load no tap sends a record`, async ({ page, sim }) => {
    await goToWork(page, sim, 101)
    await open(page, '/siteAdmin/configPrice', '价格配置')
    // Leaves a changed, unsaved price behind, and the sizes are loaded once as well. Such older
    // data must not be sent when the later load doesn't succeed.
    await typePrice(page, '自倒 黄土 18', '1')
    await open(page, '/siteAdmin/siteConfigMetrology', '计量单位')
    await expect(tiles(page)).toHaveCount(4)
    for (const path of ['/api/price/getPriceListByMuck', '/api/projectConfig/get']) await hold(page, path)

    await open(page, '/siteAdmin/configPrice', '价格配置')
    await tap(page, '确认')
    await sees(page, '价格尚未加载，请稍后再试')
    await open(page, '/siteAdmin/siteConfigMetrology', '计量单位')
    await page.getByRole('checkbox', { name: '按吨' }).click()
    await sees(page, '车斗大小尚未加载，请稍后再试')
    await addName(page, '25')
    await expect(dialog(page)).toBeVisible()

    await useFixedPrices(page)
    await hold(page, '/api/price/getPriceList')
    // The query makes this a new address, so the document is loaded again and the changed
    // configuration takes effect. A new hash alone would load nothing.
    await page.goto('/?again#/siteAdmin/configPrice')
    await tap(page, '确定')
    await sees(page, '价格尚未加载，请稍后再试')
    expect(
      await sim.calls('/api/projectConfig/set', '/api/price/addMuckPrice', '/api/price/batchAddPrice'),
    ).toEqual([])
  })

test('the fixed form saves all its rows, and its new size', async ({ page, sim }) => {
  await useFixedPrices(page)
  await goToWork(page, sim, 101)
  await open(page, '/siteAdmin/configPrice', '价格配置')
  await expect(page.getByPlaceholder('0')).toHaveCount(8)
  await tap(page, '确定')
  await sees(page, '无修改任何内容')
  // A size of 150 is brought down to 100 when Tab leaves the field, and the groups below then
  // carry 100 in their names.
  await page.getByPlaceholder('车斗方').first().fill('150')
  await page.keyboard.press('Tab')
  // The price keeps four digits, so 12345 is sent as 1234. The field emptied next is sent as ''
  // and not as 0.
  await page.getByRole('group', { name: '东湖渣土场 100' }).getByRole('textbox').fill('12345')
  await page.getByRole('group', { name: '西山受纳场 100' }).getByRole('textbox').fill('')
  await tap(page, '删除黄土 18')
  await button(page, '确定').dblclick()
  await sees(page, '保存成功')

  const saves = await sim.calls('/api/price/batchAddPrice')
  // The first four rows belong to the size that was changed to 100, the last four to the untouched
  // 18.
  const placeArr = [1234, '', 0, 0, 270, 300, 330, 360].map((price, i) => ({
    price,
    carhopper: i < 4 ? 100 : 18,
  }))
  expect(saves).toMatchObject([
    { params: { placeArr, typeArr: [{ price: 250 }, { price: 260 }, { price: 270 }] } },
  ])
  const stored = () => askServer(page, '/api/projectConfig/get', { projectId: 101 })
  // The new size joins the site's list as a string. It may be stored later than the prices, hence
  // the polling, and the record may have no in_out until then.
  await expect.poll(async () => (await stored()).in_out?.carhopperList).toContain('100')
})

test('the sizes of an empty fixed form are within reach', async ({ page, sim }) => {
  await useFixedPrices(page)
  await page.route('**/getPriceList', (route) => route.fulfill({ json: { status: 0, data: [] } }))
  await goToWork(page, sim, 101)
  await open(page, '/siteAdmin/configPrice', '价格配置')
  await page.getByPlaceholder('车斗方').first().click()
  // A click would scroll to the entry by itself and so hide that the menu is out of reach; the
  // visible part is therefore checked first.
  await expect(page.getByRole('menuitem', { name: '10.6' })).toBeInViewport({ ratio: 0.9 })
  await page.getByRole('menuitem', { name: '10.6' }).click()
  await expect(page.getByPlaceholder('0')).toHaveCount(4)
})

test('a return during a slow save shows the saved prices', async ({ page, sim }) => {
  await goToWork(page, sim, 101)
  await open(page, '/siteAdmin/configPrice', '价格配置')
  // Resolves with the route as soon as the save is requested and keeps the request open until
  // continue(). It is set up before the tap, so the request can't slip past.
  const held = new Promise<Route>((hold) => void page.route('**/addMuckPrice', hold))
  await typePrice(page, '自倒 黄土 18', '555')
  await tap(page, '确认')
  await open(page, '/siteAdmin/siteConfigMuck', '土类型管理')
  await open(page, '/siteAdmin/configPrice', '价格配置')
  await (await held).continue()
  await sees(page, '保存成功')
  // The page was opened again before the save went through, so it may have read the old price.
  // Showing 555 proves that it was brought up to date.
  await expect(button(page, '自倒 黄土 18')).toBeEnabled()
  await expect(button(page, '自倒 黄土 18')).toHaveText('555')
})

test('refusals and lost requests in the lists of names', async ({ page, sim }) => {
  await goToWork(page, sim, 101)
  await open(page, '/siteAdmin/configMotorcade', '车队管理')
  await addName(page, '宏达车队')
  await sees(page, '车队已存在')
  await expect(dialog(page)).toHaveCount(0)
  await tap(page, '编辑')
  // In edit mode a tap on the tile's name asks for the deletion too.
  await tiles(page).getByText('金龙物流').click()
  await cut(page, '/api/carteam/deleteCarCompany')
  await confirm(page)
  await sees(page, '网络信号差')
  await page.unrouteAll()
  // A lost request leaves the question open, so it can be confirmed again. The refusal by status
  // -1 further down closes its dialog instead.
  await confirm(page)
  await expect(tiles(page)).toHaveText(['宏达车队', '顺通运输', '鹏程泥头车队'])

  await open(page, '/siteAdmin/siteConfigInSource', '进场来源管理')
  await page.route('**/addInMuckplace', (route) => route.fulfill({ json: { status: -1 } }))
  await addName(page, '机场')
  await sees(page, '操作失败')
  await expect(dialog(page)).toHaveCount(0)

  await open(page, '/siteAdmin/siteConfigPlace', '渣土场管理')
  await tap(page, '新增')
  await button(page, '添加使用').first().click()
  await page.getByRole('dialog', { name: '温馨提示' }).getByRole('button', { name: '确定' }).click()
  await tap(page, '编辑')
  // A place taken over from the boss can't be removed here, so the tap brings up the reason.
  await tap(page, '删除大鹏受纳场')
  await sees(page, '此渣土场为老板创建，移除请联系老板取消分配')
})

test('automatic release lets the custom content be switched off, but not on', async ({ page, sim }) => {
  const config = {
    in_out: { automatic_release: 2, diyContentSwitch: 1 },
    work: { showWorkType: 1 },
    checkedPrintData: { a1: ['sn', 'diyContent', 'digger'] },
  }
  await askServer(page, '/api/projectConfig/set', { projectId: 101, config: JSON.stringify(config) })
  await goToWork(page, sim, 101)
  await page.evaluate(() => localStorage.setItem('isDIYConfingOption_101', '1'))
  await open(page, '/siteAdmin/diyContent', '自定义内容')
  await addName(page, '雨天')
  await expect(tiles(page)).toHaveText(['夜间运输', '洒水清洁', '雨天'])
  await page.getByRole('switch').click()
  // Switching the content off must also take it from what is printed: ['sn', 'diyContent',
  // 'digger'] becomes ['sn', 'digger'], with the rest in its old order.
  await expect
    .poll(() => askServer(page, '/api/projectConfig/get', { projectId: 101 }))
    .toMatchObject({ in_out: { diyContentSwitch: 0 }, checkedPrintData: { a1: ['sn', 'digger'] } })
  await page.getByRole('switch').click()
  await sees(page, '工地已开启自动放行，暂不支持使用此功能')
  await expect(page.getByRole('switch')).not.toBeChecked()
})

test('the record of an excavator is changed, and another one removed', async ({ page, sim }) => {
  await goToWork(page, sim, 101)
  await open(page, '/siteAdmin/configDigMachine', '挖机配置')
  await tap(page, '编辑')
  await tap(page, '修改1号挖机')
  // Confirming an unchanged record must leave the dialog open, since the new name is typed into it
  // next.
  await confirm(page)
  await sees(page, '无修改任何内容')
  await page.getByLabel('挖机名称：').fill(' 大挖 ')
  await confirm(page)
  await tap(page, '移除2号挖机')
  await confirm(page, '确定')
  await expect(page.locator('.machine')).toHaveText(['大挖'])
})

test('a table of 2,400 prices draws only what is near, and saves them all', async ({ page, sim }) => {
  // Numbers the keys from 1 and calls cell anew for each, so no two entries share an object.
  // Nested three deep this gives 30 × 10 × 8 = 2400 prices.
  const table = <Cell>(length: number, name: string, cell: () => Cell) =>
    Object.fromEntries(Array.from({ length }, (_, i) => [`${name}${i + 1}`, cell()]))
  const data = table(30, '场', () => table(10, '土', () => table(8, '', () => ({ id: 7, price: '9.00' }))))
  await goToWork(page, sim, 101)
  await page.route('**/getPriceListByMuck', (route) => route.fulfill({ json: { status: 0, data } }))
  await open(page, '/siteAdmin/configPrice', '价格配置')

  // Also the price that is still being typed when its line leaves the screen.
  await typePrice(page, '场1 土1 2', '55')
  await page.evaluate(() => scrollTo(0, document.body.scrollHeight))
  await expect(page.getByRole('textbox', { name: '场1 土1 2' })).toHaveCount(0)
  // The page may not jump back to the top.
  await page.waitForTimeout(300)
  await expect(button(page, '场30 土10 8')).toBeAttached()
  expect(await page.locator('main button').count()).toBeLessThan(200)
  await tap(page, '确认')
  await sees(page, '保存成功')
  // The ids are all 7, so a price is known by its position alone: size 2 of the first muck type at
  // the first place has index 1. The other 2,399 must go out untouched, as '9.00'.
  const arr = Array.from({ length: 2400 }, (_, i) => ({ id: 7, price: i === 1 ? '55' : '9.00' }))
  await expect.poll(() => sim.calls('/api/price/addMuckPrice')).toMatchObject([{ params: { type: 1, arr } }])
})

test('a save shows the prices of others, and leaves the user where he has gone on', async ({ page, sim }) => {
  await goToWork(page, sim, 101)
  await open(page, '/siteAdmin/configPrice', '价格配置')
  await typePrice(page, '自倒 黄土 18', '333')
  // Stands for another user's change, stored after this page has loaded its table.
  const arr = [{ id: '1/自倒/淤泥/18', price: 999 }]
  await askServer(page, '/api/price/addMuckPrice', { projectId: 101, type: 1, arr })
  let answer = () => {}
  const answered = new Promise<void>((resolve) => (answer = resolve))
  await page.route('**/addMuckPrice', (route) => answered.then(() => route.continue()))
  await tap(page, '确认')

  const next = '西山受纳场 黄土 18'
  await button(page, next).scrollIntoViewIfNeeded()
  await tap(page, next)
  const place = () => page.evaluate(() => scrollY)
  const before = await place()
  // If the page hadn't scrolled, comparing its position after the save would prove nothing.
  expect(before).toBeGreaterThan(0)
  answer()
  await sees(page, '保存成功')
  await expect(page.getByRole('textbox', { name: next })).toBeFocused()
  expect(await place()).toBe(before)
  // The 999 wasn't typed on this page, so the table must have taken it from the server after the
  // save.
  await expect(button(page, '自倒 淤泥 18')).toHaveText('999')
})
