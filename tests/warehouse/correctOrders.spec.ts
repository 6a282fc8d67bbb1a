/*
 * Plays through the correction, deletion, viewing and reprinting of orders in a browser page, with
 * a simulated phone and server behind `sim`. A test opens the station or an entry of its 配置 menu,
 * works with the visible controls, and then compares what `sim` recorded with what the screen
 * showed. `sim` also switches the network off and on, while routes set on the page hold back, lose
 * or alter single answers. Several tests step back through the browser history by a fixed number,
 * so an extra page visit on the way changes where they land.
 */
import type { Page } from '@playwright/test'
import { fullOrderSn } from '../../sim/data/orderStories'
import { loseAnswer, tab, tap, toast } from '../steps'
import { expect, test, type Surroundings } from '../support'
import { chooseAll, holdBack, openStation, scanTruck, station } from './atScale'

/** In the order stream the cards have the role of a button. */
const card = (page: Page, plate: string) => page.locator('article', { hasText: plate })

/**
 * Leaves the station and the menu behind the opened page in the history. Callers rely on this:
 * `history.go(-2)` from the entry ends at the station.
 */
async function openMenu(page: Page, sim: Surroundings, entry: string) {
  await openStation(page, sim)
  await tap(page, '配置')
  await page.getByText(entry).click()
}

test('an order is corrected with a reason, and then deleted', async ({ page, sim }) => {
  await openMenu(page, sim, '工单修改')
  // The space is typed on purpose: the field drops it, and the term must still read F52 when the
  // list comes back after the correction.
  await page.getByPlaceholder('请输入车牌搜索').fill('F5 2')
  await page.getByRole('button', { name: /粤BF52086/ }).click()
  await expect(page.getByText('今日 第1车')).toBeVisible()
  await tap(page, '修改工单')

  await expect(page.getByRole('radio', { name: '建筑垃圾' })).toBeChecked()
  // Choosing another material and then the first one again leaves no net difference, so the form
  // must refuse to send even though its radios were touched.
  await chooseAll(page, '毛石', '建筑垃圾')
  await tap(page, '确定')
  await expect(toast(page)).toHaveText('暂无修改项')
  await chooseAll(page, '散户', '未检验')
  await tap(page, '修改')
  await expect(page.getByRole('radio', { name: '是' })).toBeChecked()
  // With 否 the eight characters of 粤BF52086 are cut to the seven of 粤BF5208, which is the plate
  // expected in the request below.
  await chooseAll(page, '否')
  await page.getByRole('dialog', { name: '修改车牌' }).getByRole('button', { name: '确认' }).click()
  await tap(page, '确定')
  await expect(toast(page)).toHaveText('请输入修改原因')
  await page.getByPlaceholder('请输入修改原因(必填)').fill('客户 选错')
  // The failed attempt must leave the form filled in, because the same input is sent again once
  // the network is back.
  await sim.set({ network: 'off' })
  await tap(page, '确定')
  await expect(toast(page)).toHaveText('网络信号差，请检查!')
  await sim.set({ network: 'fine' })
  // The double click tries to send the correction twice; `others` being empty below proves that
  // one request was recorded, with the offline attempt not counted either.
  await page.getByRole('button', { name: '确定' }).dblclick()
  await expect(page).toHaveURL(/warehouseAdmin\/orderModify/)
  await expect(page.getByPlaceholder('请输入车牌搜索')).toHaveValue('F52')
  const [change, ...others] = await sim.sent('/api/inOrder/updateOrder')
  expect(others).toEqual([])
  expect(change).toMatchObject({
    plateNumber: '粤BF5208',
    client: '散户',
    checkOut: 0,
    updateRemark: '客户选错',
  })
  // `toMatchObject` ignores extra properties, so the absence of an unchanged material has to be
  // checked separately.
  expect(change).not.toHaveProperty('materialId')

  await tap(page, '返回')
  await page.getByText('工单删除').click()
  await card(page, '粤BF5208').getByRole('button', { name: '删除' }).click()
  await tap(page, '确认')
  await expect(toast(page)).toHaveText('请输入删除原因')
  await page.getByPlaceholder('请填写删除原因').fill('登记有误')
  await tap(page, '确认')
  await expect(toast(page)).toHaveText('删除成功')
  // `hasText` matches part of a text, so a card still showing the old plate 粤BF52086 would be
  // counted here too.
  await expect(card(page, '粤BF5208')).toHaveCount(0)
  await tab(page, '入料删除').click()
  await expect(card(page, '粤BF5208')).toContainText(/已删除.*删除人：罗燕.*删除原因：登记有误/)
})

for (const [list, entry] of [
  ['the station, also after a lost answer,', ''],
  ['the list of trucks', '工单修改'],
  ['the order stream', '入料工单'],
])
  test(`a truck under another plate stands so in ${list} from where it was corrected`, async ({
    page,
    sim,
  }) => {
    await openStation(page, sim)
    if (entry === '工单修改') await tap(page, '配置')
    if (entry) await page.getByText(entry).first().click()
    await page
      .getByRole('button', { name: /粤BF52086/ })
      .first()
      .click()
    await tap(page, '修改工单')
    await tap(page, '修改')
    await chooseAll(page, '否')
    await page.getByRole('dialog', { name: '修改车牌' }).getByRole('button', { name: '确认' }).click()
    await page.getByPlaceholder('请输入修改原因(必填)').fill('看错')
    // Just the station case loses the answer. The form then reports a network error, yet the
    // station must show the new plate afterwards.
    if (!entry) await page.route('**/api/inOrder/updateOrder', loseAnswer)
    await tap(page, '确定')
    if (!entry) {
      await expect(toast(page)).toHaveText('网络信号差，请检查!')
      // After the error the form stays open, with the order beneath it. Waiting for each heading
      // keeps the second tap from hitting the 返回 of the page that is being left.
      for (const title of ['入料修改', '粤BF52086']) {
        await expect(page.getByRole('heading', { name: title, level: 1 })).toBeVisible()
        await tap(page, '返回')
      }
    }
    // 粤BF5208 is also the beginning of 粤BF52086; the lookahead rejects the old plate, so a stale
    // list cannot pass.
    await page.getByRole('button', { name: /粤BF5208(?!6)/ }).click()
    await expect(page.getByText('料场名')).toBeVisible()
  })

test('a late list of in orders never stands under the out tab', async ({ page, sim }) => {
  // Has to be in place before the menu entry is opened, since that page asks for the in orders
  // while the test moves on to the out tab.
  const answer = await holdBack(page, '/api/inOrder/list')
  await openMenu(page, sim, '工单删除')
  await tab(page, '出料').click()
  await expect(card(page, '粤S3M771')).toBeVisible()
  // The in orders arrive now, with the out orders already on the screen. The deletion that follows
  // must still concern the out order and must not reach the in endpoint.
  await answer()
  await card(page, '粤S3M771').getByRole('button', { name: '删除' }).click()
  await expect(card(page, '粤L8A605')).toHaveCount(0)
  await page.getByPlaceholder('请填写删除原因').fill('重复')
  await tap(page, '确认')
  await expect(toast(page)).toHaveText('删除成功')
  expect(await sim.calls('/api/inOrder/deleteOrder')).toEqual([])
})

test('the stream leads to an order with its site ticket, and keeps its tab', async ({ page, sim }) => {
  await page.route('**/api/inOrder/getOrderById', async (route) => {
    const reply = await (await route.fetch()).json()
    // Keeps the fetched reply and replaces one field, so that the order refers to a site ticket
    // while the rest stays as the server sent it.
    await route.fulfill({ json: { ...reply, data: { ...reply.data, muck_order_sn: fullOrderSn(101) } } })
  })
  await openStation(page, sim)
  await page.getByText('入料异常').click()
  await expect(page.getByText('总计：1')).toBeVisible()
  await expect(card(page, '粤L8A605')).toContainText('异常原因： 两次过磅间隔过短')
  await tab(page, '入料工单').click()
  await page.getByRole('button', { name: '管理员：全部' }).click()
  await page.getByRole('dialog').getByText('罗燕').click()
  await card(page, '粤BF52086').click()
  await page.getByRole('button', { name: '打印工单' }).dblclick()
  await expect.poll(() => sim.calls('Print')).toHaveLength(1)
  await tab(page, '泥头工单').click()
  await expect(page.getByText(fullOrderSn(101))).toBeVisible()
  // Calls to both endpoints are gathered in one list, and the array match also fixes its length:
  // one history request in all, whichever endpoint is used.
  const tracks = () => sim.calls('/api/car/getCarHistory', '/api/car/getCarHistoryNew')
  await expect.poll(tracks).toMatchObject([{ params: { projectId: 601 } }])

  const asked = await sim.sent('/api/inOrder/list')
  // `pop` also shortens `asked`, which the count after the return depends on. With three requests,
  // two remain, and 2 + 1 = 3 means that going back asked for no new list.
  expect(asked.pop()).toMatchObject({ managerUserId: 12, normal: '' })
  await tap(page, '返回')
  await expect(page.getByRole('button', { name: '管理员：罗燕', exact: true })).toBeVisible()
  await expect(tab(page, '入料工单')).toHaveAttribute('aria-selected', 'true')
  await expect.poll(() => sim.calls('/api/inOrder/list')).toHaveLength(asked.length + 1)
  await expect.poll(() => sim.calls('/api/inOrder/print')).toHaveLength(1)
})

test('the forms offer what has been added, and no longer what has been removed', async ({ page, sim }) => {
  await openMenu(page, sim, '入料名称管理')
  await tap(page, '新增')
  const field = page.getByPlaceholder('请输入')
  await field.fill('毛石')
  await tap(page, '确认')
  await expect(toast(page)).toHaveText('该名称已存在')
  // A refused duplicate empties the field, and the dialog stays open for the next name.
  await expect(field).toHaveValue('')
  await field.fill('河砂')
  await tap(page, '确认')
  await expect(page.getByRole('listitem').filter({ hasText: '河砂' })).toBeVisible()
  await tap(page, '编辑')
  await page.getByText('建筑垃圾').click()
  await expect(page.getByRole('dialog', { name: '移除提示' })).toContainText('移除建筑垃圾入料名称后')
  await tap(page, '确定')
  await expect(page.getByText('建筑垃圾')).toHaveCount(0)

  await tap(page, '返回')
  await page.getByText('工单修改').click()
  await page.getByRole('button', { name: /粤BF52086/ }).click()
  await tap(page, '修改工单')
  const materials = page.getByRole('radiogroup', { name: '入料名称' }).getByRole('radio')
  // An array compares number and order as well. The removed 建筑垃圾 is still offered, at the end,
  // because this order carries it; the form at the scale below no longer has it.
  await expect(materials).toHaveText(['河砂', '毛石', '石渣', '建筑垃圾'])
  // Four steps back: form, order, list, menu, station. The visit to the material names has already
  // been undone by 返回.
  await page.evaluate(() => history.go(-4))
  await expect(page).toHaveURL(station)
  await scanTruck(page, sim, '粤B11111')
  await expect(materials).toHaveText(['石渣', '毛石', '河砂'])
})

test('a client can be chosen at the scale although the answer of his addition got lost', async ({
  page,
  sim,
}) => {
  await openMenu(page, sim, '入料客户管理')
  await tap(page, '新增')
  await page.route('**/api/client/add', loseAnswer)
  await page.getByPlaceholder('请输入').fill('福海建材')
  await tap(page, '确认')
  await expect(toast(page)).toHaveText('网络信号差，请检查!')
  await tap(page, '取消')
  await page.evaluate(() => history.go(-2))
  await expect(page).toHaveURL(station)
  await scanTruck(page, sim, '粤B11111')
  await chooseAll(page, '福海建材')
})

test('a client that was just added can be chosen at the scale without a network', async ({ page, sim }) => {
  await openMenu(page, sim, '入料客户管理')
  await tap(page, '新增')
  await page.getByPlaceholder('请输入').fill('福海建材')
  // The wait starts before the tap, as a quick response could otherwise pass unnoticed.
  const choices = page.waitForResponse('**/api/config/list')
  await tap(page, '确认')
  // Waits for the body as well as the headers; cutting the network earlier could lose the new list
  // of choices.
  await (await choices).finished()
  await sim.set({ network: 'off' })
  await page.evaluate(() => history.go(-2))
  await scanTruck(page, sim, '粤B11111')
  await chooseAll(page, '福海建材')
})

test('an order that waits on the phone is shown and printed again', async ({ page, sim }) => {
  await openStation(page, sim)
  await sim.set({ network: 'off' })
  await scanTruck(page, sim, '粤B11111')
  await chooseAll(page, '石渣', '散户', '半挂', '无计量', '收现')
  await tap(page, '确认')
  await expect(page).toHaveURL(station)

  await page.getByRole('link', { name: '离线单' }).click()
  await expect(page.getByRole('tab')).toHaveText([/入料离线工单\s*1/, /出料离线工单\s*0/])
  await expect(page.getByText('待上传 1 车')).toBeVisible()
  await page.getByRole('button', { name: /粤B11111/ }).click()
  await expect(page.getByRole('button', { name: '查看照片' }).locator('img')).toHaveAttribute('src', /^data:/)
  // An order that has not been uploaded can be viewed and printed, but offers no correction.
  await expect(page.getByRole('button', { name: '修改工单' })).toBeHidden()
  await tap(page, '打印工单')
  // Searches the whole print job as text. The second printing is expected because confirming the
  // order counted as the first.
  await expect.poll(async () => JSON.stringify(await sim.sent('Print'))).toContain('第2次打印')
  await tap(page, '返回')
  await expect(page.getByText('待上传 1 车')).toBeVisible()
  await expect.poll(() => sim.calls('GetSupplyList')).toHaveLength(1)
})

test('the form works after a restart, and knows nothing of the order before', async ({ page, sim }) => {
  await openMenu(page, sim, '工单修改')
  await page.getByRole('button', { name: /粤BF52086/ }).click()
  await tap(page, '修改工单')
  await chooseAll(page, '毛石')
  await page.reload()
  // The unsaved 毛石 is gone after the reload and the order's own material is selected again.
  await expect(page.getByRole('radio', { name: '建筑垃圾' })).toBeChecked()
  await chooseAll(page, '欠票')
  await page.getByPlaceholder('请输入修改原因(必填)').fill('结算有误')
  await tap(page, '确定')
  await expect(page).toHaveURL(/warehouseAdmin\/orderModify/)
  // Identify the order and its version; they go with a correction whatever was changed.
  const always = { id: expect.any(String), _version_: expect.any(Number) }
  // `toEqual` allows no further fields, so a leftover of the 毛石 chosen before the reload would
  // fail here.
  await expect
    .poll(() => sim.sent('/api/inOrder/updateOrder'))
    .toEqual([{ ...always, settlement: '欠票', updateRemark: '结算有误' }])

  await tab(page, '出料').click()
  await page.getByRole('button', { name: /粤S3M771/ }).click()
  await tap(page, '修改工单')
  // The reason typed for the in order must not reappear in the form of the out order.
  await expect(page.getByPlaceholder('请输入修改原因(必填)')).toHaveValue('')
  await expect(page.getByRole('radio', { name: '未检验' })).toBeHidden()
  await chooseAll(page, '石粉')
  await page.getByPlaceholder('请输入修改原因(必填)').fill('名称有误')
  await tap(page, '确定')
  await expect
    .poll(() => sim.sent('/api/outOrder/updateOrder'))
    .toEqual([{ ...always, material: '石粉', materialId: expect.any(Number), updateRemark: '名称有误' }])
  await expect
    .poll(async () => (await sim.sent('/api/carType/list')).pop())
    .toMatchObject({ projectId: 601, inOut: 2 })
})

test('a truck’s order shows the ticket of its site, or that it has none', async ({ page, sim }) => {
  await openMenu(page, sim, '工单修改')
  const trucks = page.getByRole('button', { name: /累计/ })
  await trucks.filter({ hasText: '粤BF52086' }).click()
  await tab(page, '泥头工单').click()
  await expect(page.getByText('未核验工地工单，暂无数据')).toBeVisible()
  expect(await sim.calls('/api/muckorder/getMuckOrderBySn')).toEqual([])

  await tap(page, '返回')
  // A click needs exactly one match, so leaving out these three plates must leave a single truck,
  // the one whose order has a ticket.
  await trucks.filter({ hasNotText: /粤B6K218|粤BF52086|粤L8A605/ }).click()
  await expect(page.getByText('今日 第1车')).toBeVisible()
  // The order is already loaded; what fails is the request that the ticket tab makes, and 重试 must
  // repeat it.
  await sim.set({ network: 'off' })
  await tab(page, '泥头工单').click()
  await expect(page.getByText('网络信号差，请检查!')).toBeVisible()
  await sim.set({ network: 'fine' })
  await page.getByText('重试').click()
  await expect(page.getByText('已出场')).toBeVisible()
})

test('the stream comes back to where it was scrolled', async ({ page, sim }) => {
  await openStation(page, sim)
  await page.goto('/#/common/warehouseOrderStatistics?startDate=2020/01/01&endDate=2099/01/01')
  // Counting starts at zero, so this is the sixteenth order; the wide range of dates makes the
  // list long enough to scroll.
  const order = page.locator('article').nth(15)
  await order.click()
  await expect(page.getByText('料场名')).toBeVisible()
  await tap(page, '返回')
  await expect(order).toBeInViewport()
})
