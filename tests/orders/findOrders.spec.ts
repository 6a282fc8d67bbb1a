/*
 * Follows orders through the places where users look for them: the panels of the gate, order
 * lists, the endless stream and the custom statistics. The tests mostly compare what the cards
 * show with the parameters of the recorded requests, since a wrong filter can still yield
 * plausible cards. Several go into an order and back to see which filters, tabs and scroll
 * positions survive. Others hold back answers, cut the network or supply thousands of orders to
 * check that lists stay right and small. A test that needs an order of its own releases a truck
 * first and takes the number from the outOrder call.
 */
import type { Page, Route } from '@playwright/test'
import dayjs from 'dayjs'
import type { SiteOrder } from '../../src/api/endpoints/order'
import { Role } from '../../src/utils/roles'
import { goToWork, releaseTruck } from '../gate/steps'
import { askServer, choose, tab } from '../steps'
import { expect, test } from '../support'

const PLATE = '粤B2K956'

/**
 * A name given as a string matches part of a button's name, so several buttons can fit; the first
 * in the page is taken.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).first()
const cards = (page: Page) => page.getByRole('article')
const back = (page: Page) => button(page, '返回').click()

/**
 * Reads the number from the first recorded call and throws if there is none, so the truck must
 * have been released before.
 */
const snOf = ([call]: { params?: unknown }[]) => (call.params as { orderSn: string }).orderSn

test('a released truck is found in the lists and counts of the gate', async ({ page, sim }) => {
  await sim.set({ plates: [PLATE] })
  await goToWork(page, sim, 101)
  await releaseTruck(page)
  // The order must have been sent and answered before the page is loaded again, or the counts
  // could be read too early.
  await expect.poll(() => sim.calls('/native/order')).toMatchObject([{ reply: {} }])
  const sn = snOf(await sim.calls('outOrder'))
  await page.reload()

  for (const count of ['全部工单', '我的工单']) {
    // Waits for a count that does not begin with zero. The text starts with the number, so
    // parseInt can read it and ignore the label behind it.
    await expect(button(page, count)).toHaveText(/^[1-9]/)
    const total = parseInt(await button(page, count).innerText())
    await button(page, count).click()
    await expect(page.getByText(`总计：${total}`)).toBeVisible()
    await expect(cards(page).first()).toContainText(`${PLATE}出场管理员：王小敏班次：白班盐田码头`)
    await back(page)
  }

  for (const panel of ['车辆', '渣土场', '卡牌', '车队', '放行记录']) {
    await tab(page, panel).click()
    // Nested sections come after the ones around them in the document, so the last match is not an
    // outer section that merely contains the place.
    const place = page.locator('section', { has: page.getByText('盐田码头', { exact: true }) }).last()
    // Leaves out sections that contain other sections, as an outer one would also have the text of
    // the shift inside it.
    const day = page
      .locator('section', { hasText: '（白班）' })
      .filter({ hasNot: page.locator('section') })
      .first()
    // Two panels are searched within one group; for the other three the lookup gives undefined and
    // the whole page is used.
    const within = { 渣土场: place, 卡牌: day }[panel] ?? page
    await within.getByRole('button', { name: PLATE }).first().click()
    await expect(cards(page).first()).toContainText(sn)
    await back(page)
  }
})

test('an order that waits on the phone is printed, changed and sent again', async ({ page, sim }) => {
  await sim.set({ plates: [PLATE] })
  await goToWork(page, sim, 101)
  // Cut before the truck is scanned, so that the order is made and kept on the phone alone.
  await sim.set({ network: 'off' })
  for (const name of ['扫描车牌', '确认', '添加车斗照']) await button(page, name).click()
  await expect(button(page, '查看车斗照')).toBeVisible()
  for (const choice of ['黄土', '18 方']) await choose(page, choice)
  await page.getByText('点击选择车队').click()
  await page.getByText('顺通运输').click()
  await button(page, '打印并放行').click()
  await expect(page).toHaveURL(/siteAdmin\/scan$/)
  const sn = snOf(await sim.calls('outOrder'))

  await tab(page, '放行记录').click()
  const truck = button(page, new RegExp(`${PLATE}.*已上传`))
  await truck.click()
  // A locator is looked up anew at each use: the same one finds three actions now and two after
  // the upload.
  const actions = cards(page).getByRole('button', { name: /重新上传|修改工单|打印工单/ })
  await expect(cards(page)).toContainText('未上传')
  // The photo must be embedded in the page as data, since no server can be reached for it.
  await expect(cards(page).locator('img[src^="data:"]').first()).toBeVisible()
  await expect(actions).toHaveText(['重新上传', '修改工单', '打印工单'])

  // The double click must not print twice: the button is disabled after it, and one rePrintBySn
  // call is expected.
  await button(page, '打印工单').dblclick()
  await expect(button(page, '打印工单')).toBeDisabled()
  await expect.poll(() => sim.calls('rePrintBySn')).toMatchObject([{ params: { sn, type: 1 } }])

  await button(page, '修改工单').click()
  await choose(page, '淤泥')
  await page.getByPlaceholder('请输入修改原因(必填)').fill('选错土')
  await button(page, '确定').click()
  await expect(cards(page)).toContainText('淤泥')
  await button(page, '修改记录').click()
  await expect(cards(page)).toContainText('选错土')

  await button(page, '重新上传').click()
  await expect(page.getByRole('dialog', { name: '提示' })).toContainText(`确认重新上传工单号 ${sn} 的工单？`)
  await button(page, '确认').click()
  await expect(page.getByText('工单状态已重置，上传中...')).toBeVisible()
  await expect.poll(() => sim.calls('updateLXDIsUpload')).toMatchObject([{ params: { order_sn: sn } }])

  await sim.set({ network: 'fine' })
  // The upload ends at an unknown moment, so loading and checking are repeated together until the
  // card says 已上传.
  await expect(async () => {
    await page.reload()
    await expect(cards(page)).toContainText('已上传')
  }).toPass()
  // Once the order is uploaded, 修改工单 is no longer offered here.
  await expect(actions).toHaveText(['重新上传', '打印工单'])
  // Exactly one order on the server: sending it again must not have made a second one.
  expect(await askServer(page, '/api/car/carCountList', { orderSn: sn })).toHaveLength(1)
})

test('the loads that drivers dumped themselves, and those of an excavator, lead to their orders', async ({
  page,
  sim,
}) => {
  await goToWork(page, sim, 104, Role.siteAdmin, '')
  // Each panel comes with the parameters its order list has to ask for. The id of the excavator
  // depends on the simulated data, so any string will do.
  for (const [panel, filter] of [
    ['自倒', { isAssign: '0' }],
    ['挖机', { diggerId: expect.any(String), isLoadingDigger: '0' }],
  ] as const) {
    await tab(page, panel).click()
    const truck = page.locator('.table').getByRole('button').first()
    // The text of the row is split at white space and its first part skipped: a row like "1
    // 粤BD12345 3" would give the plate and the count 3.
    const [, carPlateNumber, count] = (await truck.innerText()).split(/\s+/)
    await truck.click()
    // The count in the table must equal the number of cards with that plate.
    await expect(cards(page).filter({ hasText: carPlateNumber })).toHaveCount(Number(count))
    await expect
      .poll(async () => (await sim.calls('/api/car/carCountList')).pop())
      .toMatchObject({
        params: { carPlateNumber, ...filter },
      })
    await back(page)
    await expect(tab(page, panel)).toHaveAttribute('aria-selected', 'true')
  }
})

test('from the gate an order is printed again, and opened for a change', async ({ page, sim }) => {
  await goToWork(page, sim, 101)
  await button(page, '配置').click()
  await page.getByText('工单修改').click()
  await button(page, /累计/).click()
  // A double click again, which must lead to a single Print call.
  await button(page, '打印工单').dblclick()
  await expect(cards(page).first()).toContainText('打印2次')
  await expect.poll(() => sim.calls('Print')).toHaveLength(1)

  await button(page, '修改工单').click()
  // The weights and the carhopper are handed over in the address and may be empty, but the number
  // of the order may not.
  await expect(page).toHaveURL(/orderModify\?sn=\w+&out_weight=.*&in_weight=.*&carhopper=/)
  const sn = /sn=(\w+)/.exec(page.url())![1]
  // Ties the two halves together: the order opened for the change is the one that was printed.
  await expect.poll(async () => JSON.stringify(await sim.calls('Print'))).toContain(sn)
  await back(page)
  await expect(cards(page).first()).toContainText(sn)
})

test('orders that are named by their numbers come in that order', async ({ page, sim }) => {
  await goToWork(page, sim, 101)
  const [first, second]: SiteOrder[] = await askServer(page, '/api/car/carCountList', { projectId: 101 })
  // The numbers are given in reverse, with an unknown one between them. Cards must match the
  // expected list in number and order, so the unknown one leaves no gap and no empty card.
  await page.goto(`/#/common/orderList?digger=1&ids=${second.order_sn},gone,${first.order_sn}`)
  await expect(cards(page)).toContainText([second.order_sn, first.order_sn])
})

test("a period to the minute lasts for one visit of an excavator boss's stream", async ({ page, sim }) => {
  // Gives undefined as long as nothing has been asked, which lets the polls below try again
  // instead of failing.
  const lastAsked = async () => (await sim.calls('/api/count/projectOrderCountList')).pop()?.params
  const stream = '/#/common/statOrderList?startDate=2020/01/01&endDate=2099/01/01'
  await sim.signIn(Role.diggerBoss)
  // Runs before the page's own scripts at each load, so the app already finds site 102 selected
  // when it starts.
  await page.addInitScript(() => localStorage.setItem('selected.DiggerProjectInfo', '{"id":102}'))
  await page.goto(stream)
  await expect(page.getByRole('tab')).toHaveText(['全部', '渣土场', '自倒', '异常', '已删除'])
  await expect(cards(page).first()).toBeVisible()
  await expect.poll(lastAsked).toMatchObject({ projectId: 102, roleId: Role.diggerBoss })
  await expect
    .poll(() => sim.calls('/api/user/userList'))
    .toMatchObject([{ params: { projectId: 102, roleId: '4' } }])

  await button(page, /2020.01.01/).click()
  await button(page, '自定义').click()
  const wheel = page.getByRole('dialog', { name: '选择时间' })
  for (const end of ['开始时间', '结束时间']) {
    await button(page, end).click()
    // The start goes back a year while the end is confirmed as the wheel offers it, so the two lie
    // well apart.
    if (end === '开始时间') await wheel.getByText(`${dayjs().year() - 1}年`).click()
    await wheel.getByRole('button', { name: '确认' }).click()
    await expect(wheel).toBeHidden()
  }
  await button(page, '确定').click()
  // Matches 2025-03-31 12:00 but not the bare day 2025-03-31, so it tells a period to the minute
  // from one of whole days.
  const minute = expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d$/)
  await expect.poll(lastAsked).toMatchObject({ startDate: minute, endDate: minute, workType: '24' })

  await cards(page).first().click()
  await expect(page).toHaveURL(/orderDetails/)
  // A look at an order belongs to the same visit, so the period chosen by hand must still be there
  // afterwards.
  await page.goBack()
  await expect(button(page, /:\d\d ~ .*自定义/)).toBeVisible()

  await page.goto('/#/common/statSearch')
  // Waits until the stream has really gone before it is opened again; this is what ends the visit.
  await expect(page.getByRole('tab')).toHaveCount(0)
  // With this request blocked, the names in the dialog at the end can only come from the answer to
  // the first visit.
  await page.route('**/api/user/userList', (route) => route.abort())
  await page.goto(stream)
  await expect(button(page, /2020.01.01 ~ 2099.01.01\s*\(24小时/)).toBeVisible()
  await expect.poll(lastAsked).toMatchObject({ startDate: '2020-01-01' })
  // The administrators of the last visit are still the site's.
  await button(page, '管理员：全部').click()
  await expect(page.getByRole('dialog').getByText('王小敏')).toBeVisible()
})

test('a guard narrows the stream down, and finds it again after an order', async ({ page, sim }) => {
  // Returns the parameters of all requests in order, so that its length shows whether the list was
  // read again.
  const asked = async () => (await sim.calls('/api/count/projectOrderCountList')).map(({ params }) => params)
  await goToWork(page, sim, 101)
  // The mark of a visit before the last start.
  await page.evaluate(() => localStorage.setItem('detailBack', '1'))
  await page.goto('/#/common/statOrderList?startDate=2020/01/01&endDate=2099/01/01&type=myAbnormal')
  await expect(cards(page).first()).toContainText('异常原因')
  // The type myAbnormal turns into normal: -1 and the user's own id. The mark set above must not
  // keep the stream from starting at page 1.
  await expect
    .poll(asked)
    .toMatchObject([{ startDate: '2020-01-01', normal: -1, userId: 4, page: 1, pageSize: 15 }])

  await button(page, '管理员：王小敏').click()
  await page.getByRole('dialog').getByText('全部').click()
  await tab(page, '渣土场').click()
  await button(page, '渣土场：全部').click()
  await page.getByRole('dialog').getByText('盐田码头').click()
  // A detour to the deleted orders, after which the chosen 盐田码头 must still apply.
  await tab(page, '已删除').click()
  await expect(cards(page).first()).toContainText('删除原因')
  await tab(page, '渣土场').click()
  // 15 cards are one full page. Scrolling to the last one makes the next page load, whose first
  // card is nth(15).
  await expect(cards(page).filter({ hasText: '盐田码头' })).toHaveCount(15)
  await cards(page).last().scrollIntoViewIfNeeded()
  await expect(cards(page).nth(15)).toContainText('盐田码头')

  // The last card of the first page lies far down, so it is back in view only if the scroll
  // position has been restored.
  const row = cards(page).nth(14)
  await row.click()
  await expect(page).toHaveURL(/orderDetails\?sn=\d+$/)
  const before = await asked()
  await page.goBack()
  await expect(row).toBeInViewport()
  // No new request: the list is shown again as it was left.
  expect(await asked()).toHaveLength(before.length)

  await row.click()
  await expect(page).toHaveURL(/orderDetails/)
  // With this mark set on the order's page, going back must read the list anew. Index
  // before.length is the first request after the ones already counted; it starts at page 1 but
  // keeps the filter isAssign.
  await page.evaluate(() => localStorage.setItem('detailBack', '2'))
  await page.goBack()
  await expect.poll(async () => (await asked())[before.length]).toMatchObject({ page: 1, isAssign: 1 })
})

test('custom statistics lead to their orders and back, and to no other list', async ({ page, sim }) => {
  const lastList = async () => (await sim.calls('/api/car/carCountList')).pop()?.params
  await sim.set({ plates: [PLATE] })
  await goToWork(page, sim, 101)
  await releaseTruck(page)
  // The statistics are counted on the server, so the order must have arrived there first.
  await sim.answered('/native/order')
  await page.getByRole('link', { name: '自定义' }).click()
  await expect(page.getByText('暂无数据，请先进行筛选')).toBeVisible()

  await button(page, '筛选').click()
  await expect(button(page, '确定')).toBeDisabled()
  await button(page, '开始时间').click()
  await button(page, '确认').click()
  // Confirming the start moves the selection on to the end, so the next 确认 sets the end time.
  await expect(button(page, '结束时间')).toHaveAttribute('aria-pressed', 'true')
  await button(page, '确认').click()
  for (const choice of ['王小敏', '盐田码头']) await button(page, choice).click()
  await button(page, '确定').click()
  const conditions = page.locator('dl')
  await expect(conditions).toContainText('管理员王小敏倒土点盐田码头')

  // Conditions whose count has failed must not be shown above the old counts.
  await sim.set({ network: 'off' })
  await button(page, '筛选').click()
  await button(page, '自倒').click()
  await button(page, '确定').click()
  await expect(page.getByText('网络信号差，请检查!')).toBeVisible()
  // The panel stays open and keeps the new choice after the failure. It is closed without being
  // applied, and the conditions on the page must still name 盐田码头 later.
  await expect(button(page, '自倒')).toHaveAttribute('aria-pressed', 'true')
  await button(page, '关闭').click()
  await sim.set({ network: 'fine' })

  // The number on the plate's button must equal the number of orders it leads to.
  const count = Number(await button(page, PLATE).locator('span').innerText())
  await button(page, PLATE).click()
  await expect(cards(page)).toHaveCount(count)
  await expect(cards(page).first()).toContainText(snOf(await sim.calls('outOrder')))
  // No fleet was chosen, and car_company_id is then sent as a single blank.
  await expect.poll(lastList).toMatchObject({ carPlateNumber: PLATE, managerId: '4', car_company_id: ' ' })
  await back(page)
  await expect(conditions).toContainText('倒土点盐田码头')

  // The way to the gate that skips the statistics.
  await button(page, PLATE).click()
  await expect(cards(page)).toHaveCount(count)
  await page.goto('/#/siteAdmin/scan')
  await expect(button(page, '扫描车牌')).toBeVisible()
  // Another plate than the one in the statistics, so a condition left over from them would show in
  // the request.
  await page.goto('/#/common/orderList?car_plate_number=粤BD12345')
  await expect.poll(lastList).toMatchObject({ carPlateNumber: '粤BD12345', status: [1, 4, 5] })
})

test('the time wheel of custom statistics ends where the boss has set a limit', async ({ page, sim }) => {
  // The limit is set for user 1, and user 4, whose id the guard's requests carry, is put under
  // him. Both happen before the guard starts work.
  await askServer(page, '/api/user/setConfig', { userId: 1, muck: { authority: { limitSeeData: true } } })
  await askServer(page, '/api/user/setSpecialUser', { userId: 1, type: 2, childIds: ['4'] })
  await goToWork(page, sim, 101)
  // On the last day of a month with 31 days the wheel must offer all of March but neither February
  // nor an earlier year.
  await page.clock.setSystemTime(new Date('2026-03-31T12:00'))
  await page.getByRole('link', { name: '自定义' }).click()
  await button(page, '筛选').click()
  await button(page, '开始时间').click()
  await expect(page.getByRole('dialog').getByText(/^\d+[年月]$/)).toHaveText(['2026年', '03月'])
  await expect(page.getByRole('dialog').getByText(/^\d+日$/)).toHaveCount(31)
})

// Runs the same race for two lists: `first` opens a list whose answer is held back, and `ask` then
// changes the filter to PLATE, once through the address and once through the search field.
for (const { role, path, first, ask } of [
  {
    role: Role.siteAdmin,
    path: '/api/car/carCountList',
    first: 'orderList?car_plate_number=粤BD12345',
    ask: (page: Page) => page.goto(`/#/common/orderList?car_plate_number=${PLATE}`),
  },
  {
    role: Role.driver,
    path: '/api/carteam/projectOrders',
    first: 'statOrderList?startDate=2020/01/01&endDate=2099/01/01',
    ask: (page: Page) => page.getByPlaceholder('请输入车牌搜索').fill(' 2K 956'),
  },
])
  test(`a late answer of ${path} never shows under another filter`, async ({ page, sim }) => {
    await goToWork(page, sim, 101, role)
    // Resolves with the request without letting it go on, so its answer stays out. With times: 1
    // the second request passes freely and is answered first.
    const late = new Promise<Route>((hold) => void page.route(`**${path}`, hold, { times: 1 }))
    await page.goto(`/#/common/${first}`)
    // The first request must be caught before the filter changes, or the second one could be held
    // instead.
    const held = await late
    await ask(page)
    await expect(cards(page).first()).toContainText(PLATE)

    await held.continue()
    // Waits until the late answer has arrived in full and then for one more frame, so the page has
    // had a chance to draw it. Without this the last check could pass too early.
    await (await held.request().response())?.finished()
    await page.evaluate(() => new Promise(requestAnimationFrame))
    await expect(cards(page).filter({ hasNotText: PLATE })).toHaveCount(0)
  })

test('a driver hands his trip over to a colleague', async ({ page, sim }) => {
  await sim.signIn(Role.driver)
  const [{ order_sn }] = await askServer(page, '/api/car/carCountList', { carPlateNumber: '粤BD12345' })
  await page.goto(`/#/common/driverOrderList?order_sn=${order_sn}&fromtype=driver`)
  // A number that is too short, one that belongs to no driver, and that of a colleague. Only the
  // last may lead to an unloading request, as the check for exactly one call shows.
  for (const [mobile, message] of [
    ['1380000', '请输入正确的手机号'],
    ['13800000001', '该手机号不是泥头车司机'],
    ['13800000022', '转让成功'],
  ]) {
    await page.getByPlaceholder('请输入司机手机号').fill(mobile)
    await button(page, '确定转让').click()
    await expect(page.getByText(message)).toBeVisible()
  }
  await expect(cards(page)).toContainText('马国庆')
  await expect(button(page, '确定转让')).toBeHidden()
  await expect.poll(() => sim.calls('/api/car/unloading')).toMatchObject([{ params: { orderSn: order_sn } }])
})

test('a settled order is not opened for a change', async ({ page, sim }) => {
  await goToWork(page, sim, 101, Role.driver)
  const orders: SiteOrder[] = await askServer(page, '/api/car/carCountList', { projectId: 101 })
  // Needs a settled order among the simulated ones; without one the address would ask for
  // "undefined".
  await page.goto(`/#/common/orderList?order_sn=${orders.find((order) => order.finance_done)?.order_sn}`)
  await button(page, '修改工单').click()
  await expect(page.getByRole('dialog', { name: '修改提示' })).toContainText('已结算工单不可修改')
  await page.getByRole('button', { name: '确认', exact: true }).click()
  await expect(page).toHaveURL(/orderList/)
})

test('after a look at the other orders a driver finds his unloading photo again', async ({ page, sim }) => {
  await sim.signIn(Role.driver)
  const [order] = await askServer(page, '/api/car/carCountList', { carPlateNumber: '粤BD12345' })
  // Twenty copies of one real order with their own ids and numbers. The dot at the end keeps SN1.
  // from matching SN10. as well.
  const data = Array.from({ length: 20 }, (_, id) => ({ ...order, id, order_sn: `SN${id}.` }))
  await page.route('**/api/car/carCountList', (route) => route.fulfill({ json: { status: 0, data } }))
  await page.goto('/#/common/orderList')
  const photo = page.getByRole('button', { name: '查看现场照片' })
  await page.getByRole('button', { name: '添加现场照片' }).first().click()
  await expect(photo).toBeVisible()

  const scroll = (top: number) => page.evaluate((y) => scrollTo(0, y), top)
  await scroll(9000)
  // The card with the photo must really have left the document; only then does the next check show
  // that the photo was kept outside it.
  await expect(photo).toHaveCount(0)
  await scroll(0)
  await expect(photo).toBeVisible()
})

test('of two thousand orders only those near the screen are drawn', async ({ page, sim }) => {
  await goToWork(page, sim, 101)
  const [order] = await askServer(page, '/api/car/carCountList', { projectId: 101 })
  const data = Array.from({ length: 2000 }, (_, id) => ({ ...order, id, order_sn: `SN${id}.` }))
  await page.route('**/api/car/carCountList', (route) => route.fulfill({ json: { status: 0, data } }))
  await page.goto('/#/common/orderList')
  await expect(cards(page).first()).toContainText('SN0.')
  await page.keyboard.press('End')
  // The ids start at 0, so the last of 2000 orders is SN1999.
  await expect(cards(page).last()).toContainText('SN1999.')
  // Polled, because cards drawn on the way to the end may take a moment to go.
  await expect.poll(() => cards(page).count()).toBeLessThan(12)
})
