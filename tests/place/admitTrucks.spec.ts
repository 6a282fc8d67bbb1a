/*
 * Drives the gate of a dumping site in a browser against a simulator, where trucks come in with
 * soil tickets or unload with a ticket from a building site. The tests go to work at a site, scan
 * codes or plates, and check the screen and often the requests that reached the simulator. Lost,
 * late and repeated answers get the most attention: they must not create a second order, open the
 * barrier twice or carry data over to the next truck. The simulator keeps its state during a test,
 * so a ticket used in one step is refused in a later one.
 */
import type { Page } from '@playwright/test'
import type { Ticket } from '../../sim/control'
import type { PrintJob } from '../../src/print/elements'
import { Role } from '../../src/utils/roles'
import { button, choose, loseAnswer, toast } from '../steps'
import { expect, test } from '../support'
import { holdBack } from '../warehouse/atScale'
import { gate, goToWork, scan, section, weight } from './steps'

const CREATE = '/api/placeorder/createOrder'

/**
 * Each click toggles a switch, so the named ones have to be off beforehand. Ends back on the gate
 * page, where the callers go on.
 */
async function switchOn(page: Page, ...names: string[]) {
  await button(page, '配置').click()
  for (const name of names) await page.getByRole('switch', { name }).click()
  await button(page, '返回').click()
}

/** A truck that has left a building site, and that no dumping site has seen. */
async function truckOnItsWay(page: Page) {
  const released: Ticket[] = await (await page.request.post('/sim/control/released', { data: {} })).json()
  // Without such a ticket this is undefined in spite of the `!`, and the test stops where it first
  // reads the plate or the code.
  return released.find(({ site }) => site?.startsWith('滨江'))!
}

/**
 * Checks the text before it presses the button, and then waits until the dialog has gone, so that
 * the next step can't meet the old one. Pass `name` for dialogs whose button reads '确认' instead of
 * '确定'.
 */
async function dismiss(page: Page, title: string, text: string | RegExp, name = '确定') {
  const dialog = page.getByRole('dialog', { name: title })
  await expect(dialog).toContainText(text)
  await dialog.getByRole('button', { name }).click()
  await expect(dialog).toBeHidden()
}

// Tests that need a boss or a limited administrator sign in once more, which replaces this role.
test.beforeEach(({ sim }) => sim.signIn(Role.placeAdmin))

test('a truck comes in by its plate and a soil ticket, linked, weighed and under the barrier', async ({
  page,
  sim,
}) => {
  const truck = await truckOnItsWay(page)
  await sim.set({ plates: [truck.plate] })
  await goToWork(page, '龙岗东湖渣土场')
  await switchOn(page, '放行后道闸抬杆', '放行显示车重信息')

  await button(page, '扫描车牌').click()
  await button(page, '添加车斗照').click()
  await expect(button(page, '查看车斗照')).toBeVisible()
  // What follows the ticket number in the code must not disturb the reading: '-30&v=2' still shows
  // as ticket 30 of 80.
  await scan(page, sim, '确认放行并扫土票', 'TP00702000001-30&v=2')
  await expect(section(page, '土票信息')).toContainText('30/80')
  await scan(page, sim, '扫描泥头工单', truck.qrCode)
  await expect(section(page, '泥头信息')).toContainText(truck.plate)
  // The scale reports thousandths of what the page shows: 32450 becomes 32.45, in the field and
  // later in the order.
  await sim.set({ scales: { entry: 32450, exit: 0 } })
  await expect(weight(page)).toHaveValue('32.45')
  await expect(section(page, '车重信息')).toContainText('32.45')
  await choose(page, '二号坑')
  // A notification takes the page away in the middle of the work. After the way back everything
  // entered so far must still be there, which the order below proves with its weight and photos.
  await sim.callPage('notify', { name: 'order' })
  await expect(page).toHaveURL(/mymsg/)
  await page.goBack()
  // The double click must create one order. The check that `more` is empty further down depends on
  // it.
  await button(page, '确认').dblclick()

  await expect(toast(page)).toHaveText('操作成功')
  await expect(page).toHaveURL(gate)
  const [order, ...more] = await sim.sent(CREATE)
  // Matches a JSON list in a string with exactly one entry: a comma, as between two paths, would
  // break the match.
  const onePhoto = expect.stringMatching(/^\["uploader[^,]+"]$/)
  expect(order).toMatchObject({
    muckplaceId: '702',
    weightIn: 32.45,
    weightLoad: 32.45,
    imgPaths: onePhoto,
    hopperImg: onePhoto,
  })
  // With a linked order the plate isn't sent separately. The empty list says that no second order
  // followed.
  expect([order, more]).toEqual([expect.not.objectContaining({ carPlateNumber: truck.plate }), []])
  // Polled, because the gate page can be back on the screen before the call for the barrier
  // arrives.
  await expect.poll(() => sim.sent('openRoadgate')).toEqual([{ projectID: 702 }])

  await page.getByText('30/80').click()
  await expect(section(page, '泥头信息')).toContainText(truck.plate)
  await expect(section(page, '进场信息')).toContainText(/32.45吨.*二号坑/)
  await expect(section(page, '车牌车斗照')).toContainText('车斗照1')
})

test('a used, a voided and a foreign soil ticket are refused, and so is an order that is linked', async ({
  page,
  sim,
}) => {
  const truck = await truckOnItsWay(page)
  await goToWork(page, '坪山渣土场')
  await scan(page, sim, '扫描土票', 'TP00701000001-30')
  // Holds the answer until `answer()` is called, so that the loading message is certain to be on
  // the screen when the test looks for it.
  const answer = await holdBack(page, '/api/placeorder/scanMuckOrder')
  await scan(page, sim, '扫描泥头工单', truck.qrCode)
  await expect(page.getByText('请稍候...').filter({ visible: true })).toBeVisible()
  await answer()
  await expect(section(page, '泥头信息')).toContainText(truck.plate)
  // A weight above the limit is cut down to it while typing: 650 becomes 500.
  await weight(page).fill('650')
  await expect(weight(page)).toHaveValue('500')
  await choose(page, '东侧回填区')
  await button(page, '确认').click()
  await expect(page).toHaveURL(gate)

  await scan(page, sim, '扫描土票', 'TP00701000001-30')
  // `[^]*` also runs across line breaks, which `.+` doesn't, so the parts of the message may stand
  // on separate lines.
  await dismiss(page, '提示', /该土票已于.+被使用[^]*30\/100[^]*孙秀英/)
  await scan(page, sim, '扫描土票', 'TP00701000003-1')
  await dismiss(page, '扫描确认', '该土票已被作废')
  await scan(page, sim, '扫描土票', 'TP00702000001-30')
  await expect(toast(page)).toHaveText('该土票为龙岗东湖渣土场土票，非本渣土场土票，请重新核对')

  // The next ticket starts with no weight and no area, although the truck before it had 500 and an
  // area selected.
  await scan(page, sim, '扫描土票', 'TP00701000001-31')
  await expect(weight(page)).toHaveValue('')
  await expect(page.getByRole('radio', { checked: true })).toHaveCount(0)
  // This order was linked to ticket 30 above. The refusal leaves the scan button hidden, and it
  // takes '删除' to bring it back for another order.
  await scan(page, sim, '扫描泥头工单', truck.qrCode)
  await dismiss(page, '扫码泥头工单提示', /泥头工单号\d+已被关联/, '确认')
  await expect(button(page, '扫描泥头工单')).toBeHidden()
  await button(page, '删除').click()
  await expect(button(page, '扫描泥头工单')).toBeVisible()
  // Nobody switched the barrier on in this test, so the admitted truck must not have opened it
  // either.
  expect(await sim.sent('openRoadgate')).toEqual([])
})

test("another truck's order is dropped, and a failed creation keeps the plate for the next try", async ({
  page,
  sim,
}) => {
  const truck = await truckOnItsWay(page)
  // A plate other than that of the truck whose order is scanned later, which is what raises the
  // warning about the plates.
  await sim.set({ plates: ['粤Z00001'] })
  await goToWork(page, '龙岗东湖渣土场')
  await button(page, '扫描车牌').click()
  await dismiss(page, '车牌确认', '粤Z00001', '确认')
  await scan(page, sim, '确认放行并扫土票', 'TP00702000001-30')
  await scan(page, sim, '扫描泥头工单', truck.qrCode)
  await expect(page.getByRole('dialog', { name: '车牌异常提示' })).toBeVisible()
  // The notification arrives while the warning is still open and unanswered. The order must not
  // slip in that way: after the return it can be scanned again and raises the same warning.
  await sim.callPage('notify', { name: 'order' })
  await expect(page).toHaveURL(/mymsg/)
  await page.goBack()
  await scan(page, sim, '扫描泥头工单', truck.qrCode)
  await dismiss(page, '车牌异常提示', truck.plate, '取消')

  // Fails the first creation before it leaves the browser, so the first order that the simulator
  // knows is the one from the second tap.
  await page.route(`**${CREATE}`, (route) => route.abort(), { times: 1 })
  await button(page, '确认').click()
  await expect(toast(page)).toHaveText('网络信号差，请检查网络!')
  await button(page, '确认').click()
  await expect(page).toHaveURL(gate)
  const [order] = await sim.sent(CREATE)
  expect(order).toMatchObject({ carPlateNumber: '粤Z00001', imgPaths: expect.stringContaining('uploader') })
  // Cancelling the warning dropped the other truck's order, while the plate and its photo outlived
  // the failed attempt.
  expect(order).not.toHaveProperty('buildingOrderSn')
})

test("a truck unloads with its site's ticket once, also after a lost answer", async ({ page, sim }) => {
  const truck = await truckOnItsWay(page)
  await goToWork(page, '坪山渣土场')
  await switchOn(page, '放行后道闸抬杆')
  await scan(page, sim, '扫描小票', truck.qrCode)
  await button(page, '确认卸土').click()
  await expect(toast(page)).toHaveText('请选择卸土区域')
  await weight(page).fill('28.50')
  await choose(page, '东侧回填区')
  // The first tap ends in a network error, yet the second is told that the last submission
  // succeeded. So the request has to arrive and just its answer get lost.
  await page.route('**/muckplaceUnLoading', loseAnswer)
  await button(page, '确认卸土').click()
  await expect(toast(page)).toHaveText('网络信号差，请检查网络!')
  await button(page, '确认卸土').click()
  await expect(toast(page)).toHaveText('上次提交已成功')

  await expect(page.getByRole('tab', { name: '小票流水' })).toHaveAttribute('aria-selected', 'true')
  // Two taps on one unloading, but one opening of the barrier.
  await expect.poll(() => sim.sent('openRoadgate')).toHaveLength(1)
  await page.getByRole('article').filter({ hasText: truck.plate }).first().click()
  await expect(section(page, '进场信息')).toContainText(/28.5吨.*东侧回填区.*孙秀英/)
  await button(page, '返回').click()
  await scan(page, sim, '扫描小票', truck.qrCode)
  await dismiss(page, '提示', /完成卸土[^]*坪山渣土场/, '确认')
})

test("a late answer and an abandoned plate don't reach the next truck", async ({ page, sim }) => {
  await sim.set({ plates: [(await truckOnItsWay(page)).plate] })
  await goToWork(page, '龙岗东湖渣土场')
  // The lookup of the ticket stays open while the administrator cancels, goes off work and starts
  // at another site. It is answered when ticket 31 is already on the screen there.
  const answer = await holdBack(page, '/api/ticket/getOne')
  await button(page, '扫描车牌').click()
  await scan(page, sim, '确认放行并扫土票', 'TP00702000001-30')
  await button(page, '取消').click()
  await button(page, '下班').click()
  await dismiss(page, '下班提示', '您确定下班吗？', '确认')

  await page.getByRole('listitem').getByText('坪山渣土场').click()
  await scan(page, sim, '扫描土票', 'TP00701000001-31')
  await expect(section(page, '土票信息')).toContainText('31/100')
  await answer()
  await button(page, '确认').click()
  await expect(page).toHaveURL(gate)
  await expect(page.getByText('31/100')).toBeVisible()
  // The plate was scanned at the first site and abandoned, so the order at the second must come
  // without one.
  expect((await sim.sent(CREATE))[0]).not.toHaveProperty('carPlateNumber')
  await expect.poll(() => sim.sent('/api/manager/goOffWork')).toMatchObject([{ projectId: 702 }])
})

// `opened` is the expected number of barrier openings and also selects the branch: with 1 the test
// taps again and learns of the success, with 0 it leaves the ticket and the barrier stays down.
for (const [next, opened] of [
  ['another tap', 1],
  ['a way back', 0],
] as const)
  test(`after a lost answer and ${next} the ticket is used up, for other trucks and days too`, async ({
    page,
    sim,
  }) => {
    // Comes before the app loads, so that the page reads the time from this clock when it is moved
    // later.
    await page.clock.install()
    await sim.set({ plates: ['粤Z00001', '粤Z00002'] })
    await goToWork(page, '龙岗东湖渣土场')
    await switchOn(page, '放行后道闸抬杆')
    async function scanTruck(plate: string) {
      await button(page, '扫描车牌').click()
      await dismiss(page, '车牌确认', plate, '确认')
      await scan(page, sim, '确认放行并扫土票', 'TP00702000001-30')
    }

    await scanTruck('粤Z00001')
    await page.route(`**${CREATE}`, loseAnswer)
    await button(page, '确认').click()
    await expect(toast(page)).toHaveText('网络信号差，请检查网络!')
    if (opened) {
      await button(page, '确认').click()
      await expect(toast(page)).toHaveText('上次提交已成功')
    } else {
      await button(page, '返回').click()
      await button(page, '取消').click()
    }
    await expect(page).toHaveURL(gate)

    // Three days ahead, 3 × 86,400,000 ms. By then the ticket must still count as used, and for
    // another plate as well.
    await page.clock.setSystemTime(Date.now() + 3 * 86_400_000)
    await scanTruck('粤Z00002')
    await dismiss(page, '提示', /该土票已于.+被使用/)
    expect(await sim.sent('openRoadgate')).toHaveLength(opened)
    // The order whose answer was lost is the only one that arrived, whether the administrator
    // tapped again or went back.
    expect(await sim.sent(CREATE)).toHaveLength(1)
  })

test('a truck that is let in slowly stays in hand until the barrier opens for it', async ({ page, sim }) => {
  await goToWork(page, '坪山渣土场')
  await switchOn(page, '放行后道闸抬杆')
  await scan(page, sim, '扫描土票', 'TP00701000001-30')
  const answer = await holdBack(page, CREATE)
  await button(page, '确认').click()
  // Both ways out, the button on the page and the browser's own, must be refused while the
  // creation is under way. Otherwise nobody would be left to open the barrier when the answer
  // comes.
  for (const leave of [() => button(page, '返回').click(), () => page.goBack()]) {
    await leave()
    await expect(toast(page)).toHaveText('提交中，请稍候（最多20秒）')
    await expect(button(page, '加载中...')).toBeVisible()
  }
  await answer()
  await expect(page).toHaveURL(gate)
  await expect.poll(() => sim.sent('openRoadgate')).toHaveLength(1)
})

test('a limited administrator sees no masked value at the gate, and his weighbridge stays off', async ({
  page,
  sim,
}) => {
  await sim.signIn(Role.placeAdmin, 28)
  await goToWork(page, '坪山渣土场')
  await button(page, '断开').click()
  // The choice to disconnect has to survive a reload. Only '重连' brings the connection back.
  await page.reload()
  await expect(section(page, '地磅')).toContainText('连接已断开')
  await button(page, '重连').click()
  await expect(section(page, '地磅')).toContainText('连接成功')
  await page.getByText('闸机落杆').click()
  await expect.poll(() => sim.sent('closeRoadgate')).toEqual([{ projectID: 701 }])

  // The refusal of a used ticket names its batch and code too, so the dialog needs the same masks
  // as the page.
  await scan(page, sim, '扫描土票', 'TP00701000001-1')
  await dismiss(page, '提示', /土票批次：\*{4}\s+票码：\*{4}/)
  await scan(page, sim, '扫描土票', 'TP00701000001-30')
  await expect(section(page, '土票信息')).toContainText('土票批次****票码****购票人***')
})

test('a limit that the list of sites does not know yet holds from the first moment', async ({
  page,
  sim,
}) => {
  await sim.signIn(Role.placeAdmin, 28)
  // Lets the real answer through but renames the field with the limits, so that the list seems to
  // know of none.
  await page.route('**/api/place/list', async (route) => {
    const response = await route.fetch()
    await route.fulfill({ response, body: (await response.text()).replace(/placeSeeData/g, 'none') })
  })
  // A handler that does nothing leaves the request pending for good. The page never learns the
  // limits from here and has to mask the values meanwhile.
  await page.route('**/api/place/getConfig', () => {})
  await goToWork(page, '坪山渣土场')
  await scan(page, sim, '扫描土票', 'TP00701000001-30')
  await expect(section(page, '土票信息')).toContainText('土票批次****票码****购票人***')
})

test('a ticket that the boss has just printed lets a truck in', async ({ page, sim }) => {
  await sim.signIn(Role.placeBoss)
  await page.goto('/')
  await page.getByText('坪山渣土场').click()
  await page.getByText('土票管理').click()
  await expect(page.getByText('已连接')).toBeVisible()
  await page.getByRole('button', { name: '打印土票' }).first().click()
  // The same number at both ends makes a run of a single ticket, number 7.
  for (const end of [0, 1]) await page.getByRole('dialog').getByPlaceholder('请输入').nth(end).fill('7')
  await button(page, '确定').click()
  await expect.poll(() => sim.sent('Print')).toHaveLength(1)
  const [{ data: lines }] = await sim.sent<PrintJob>('Print')

  // Removes what the boss's session stored, which has to happen while the app's page is still
  // open, and then leaves that page before the administrator signs in.
  await page.evaluate(() => localStorage.clear())
  await page.goto('about:blank')
  await sim.signIn(Role.placeAdmin)
  await goToWork(page, '坪山渣土场')
  // The printed element of type 2 holds the code. Scanning exactly what went to the printer ties
  // both halves of the test together.
  await scan(page, sim, '扫描土票', lines.find(({ type }) => type === 2)!.printContent!)
  await button(page, '确认').click()
  await expect(page).toHaveURL(gate)
  await expect(page.getByText('7/500')).toBeVisible()
})

test('where a hopper photo is required the camera opens first, and takes two at most', async ({
  page,
  sim,
}) => {
  // With a string as its pattern, `replace` changes the first match and no other.
  await page.route('**/api/place/list', async (route) => {
    const response = await route.fetch()
    await route.fulfill({ response, body: (await response.text()).replace('"camera":1', '"camera":2') })
  })
  await sim.set({ plates: [(await truckOnItsWay(page)).plate] })
  await goToWork(page, '龙岗东湖渣土场')
  await button(page, '扫描车牌').click()
  await button(page, '确认放行并扫土票').click()
  await page.getByRole('dialog').filter({ hasText: '请添加车斗图片' }).getByRole('button').click()
  await expect(button(page, '查看车斗照')).toHaveCount(1)
  // The tap on '确认放行并扫土票' led to the camera, so the code scanner must not have been called yet.
  expect(await sim.sent('ScanQrCode')).toEqual([])
  // The button for another photo may go away at any moment, so each round clicks it just while it
  // is visible. The short timeout lets a round fail early and be repeated.
  await expect(async () => {
    if (await button(page, '添加车斗照').isVisible()) await button(page, '添加车斗照').click()
    await expect(button(page, '查看车斗照')).toHaveCount(2, { timeout: 1000 })
  }).toPass()
  await button(page, '确认放行并扫土票').click()
  await expect(section(page, '车牌车斗照')).toContainText('车牌照车斗照1车斗照2')
})
