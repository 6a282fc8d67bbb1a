/*
 * Opens single orders in the roles that meet them: the guard who reprints or clears them, the
 * boss, the driver who confirms unloading, and people who follow a ticket's code or a link to a
 * chat group. The orders come from a release played through at the gate, from the simulator's
 * stock of stories, or from a direct request to the server. The tests then compare the order's
 * card with the recorded calls to server and phone. Several of them cut or delay a request, always
 * before the step that sends it.
 */
import type { Page } from '@playwright/test'
import { fullOrderSn, unfinishedOrderSn } from '../../sim/data/orderStories'
import type { SiteOrder } from '../../src/api/endpoints/order'
import { Role } from '../../src/utils/roles'
import { goToWork, namesOf, releaseTruck } from '../gate/steps'
import { askServer, buttonWith } from '../steps'
import { expect, test } from '../support'

const card = (page: Page) => page.getByRole('article')
/**
 * Finds a stage of the trip by its title within the card, so that photos and texts are checked at
 * the right stage.
 */
const step = (page: Page, title: string) => card(page).getByRole('listitem').filter({ hasText: title })

/**
 * Asks the server directly, without the page under test. Site 101 is the default, and a filter
 * with its own projectId would override it. Callers rely on the order of the list, newest first.
 */
const listed = (page: Page, filter: object): Promise<SiteOrder[]> =>
  askServer(page, '/api/car/carCountList', { projectId: 101, ...filter })

test('a released truck is opened with its photos, reprinted, and found by its ticket', async ({
  page,
  sim,
}) => {
  await sim.set({ plates: ['粤B2K956'] })
  await goToWork(page, sim, 101)
  await releaseTruck(page)
  // The release is sent to the server on its own time. Without this wait the first entry of the
  // list could still be an older order.
  await expect.poll(() => sim.calls('/native/order')).toMatchObject([{ reply: {} }])
  const [{ order_sn: sn }] = await listed(page, {})

  await page.goto(`/#/common/orderDetails?sn=${sn}`)
  await expect(card(page)).toContainText(`粤B2K956工单编号${sn}`)
  const photos = step(page, '出场放行').locator('img')
  await photos.last().click()
  await expect(page.getByText('2 / 2')).toBeVisible()
  // An image that failed to load has a natural width of 0, so this tells a real photo from a
  // broken one.
  await expect(photos.last()).toHaveJSProperty('naturalWidth', 480)
  await page.locator('.van-image-preview').tap()

  // The release has printed the first ticket, so the double tap may add just one more, making two
  // in all.
  await buttonWith(page, '打印工单').dblclick()
  await buttonWith(page, /打印记录\s*打印2次/).click()
  await expect(page.getByText('第2次打印')).toBeVisible()
  await expect(buttonWith(page, '打印工单')).toBeDisabled()
  await expect.poll(() => sim.calls('Print')).toHaveLength(2)
  // The ticket of the release has index 0 and the reprint index 1.
  const ticket = JSON.stringify((await sim.calls('Print'))[1].params)
  expect(ticket).toContain('第2次打印')
  // Two tickets were printed but one report is expected, since this endpoint is told of the
  // reprint alone.
  await expect.poll(() => sim.calls('/api/order/print')).toHaveLength(1)

  // Takes the order code and the time out of the link printed on the ticket, such as o=AB12&t=170,
  // leaving out the full match that comes first. The ticket's own code is thereby tested, not one
  // put together here.
  const [, code] = /\/g\?(o=\w+&t=\d+)/.exec(ticket)!
  for (const path of ['/common/scanQrcodeDetails', '/apply/downLoad']) {
    await page.goto(`/#${path}?${code}&s=1`)
    await expect(page.getByText('第2次打印 共2次')).toBeVisible()
    await expect(card(page)).toContainText(sn)
    // A code of the right form that belongs to no order must show the empty page without a card.
    await page.goto(`/#${path}?o=FORGED&t=1&s=1`)
    await expect(page.getByText('暂无数据')).toBeVisible()
    await expect(card(page)).toBeHidden()
  }
  await buttonWith(page, '返回').click()
  await expect.poll(() => sim.calls('gohome')).toHaveLength(1)
})

test('an order that waits on the phone is read and reprinted there', async ({ page, sim }) => {
  await sim.set({ plates: ['粤B2K956'] })
  await goToWork(page, sim, 101)
  // Must be set before the release: with the upload cut off, the order stays on the phone, and its
  // number can be learned just from the call that handed it over.
  await page.route('**/native/order', (route) => route.abort())
  await releaseTruck(page)
  const [{ params }] = await sim.calls('outOrder')

  await page.goto(`/#/common/orderDetails?sn=${(params as { orderSn: string }).orderSn}&type=nat`)
  await expect(card(page)).toContainText('已出场(未上传)')
  // Photos given as data addresses come from the phone itself and need no server.
  await expect(step(page, '出场放行').locator('img[src^="data:"]')).toHaveCount(2)
  await buttonWith(page, '打印工单').click()
  await expect.poll(() => sim.calls('Print')).toHaveLength(2)
  // Neither reading nor reprinting may touch the server, which does not know this order yet.
  expect(await sim.calls('/api/order/print', '/api/car/carCountList', '/api/car/unloading')).toEqual([])
})

test('a guard clears the abnormal mark of his own release', async ({ page, sim }) => {
  await goToWork(page, sim, 101)
  // The Swedish format is 2024-05-01 08:30:00, which the server takes as it is and from which
  // slice(11, 16) later cuts 08:30 for the question. The page's clock is used, so both sides agree
  // on the time.
  const finishTime = await page.evaluate(() => new Date().toLocaleString('sv'))
  await askServer(page, '/native/order', {
    ...{ index: 1, orderSn: 'ODD1', projectId: 101, plateNumber: '粤B00001', finishTime, workType: 0 },
    ...{ manageOutId: 4, normal: '2', abnormalRemark: ['可能上错工地'] },
  })
  await page.goto('/#/common/statOrderList?type=myAbnormal')
  await page.getByText('粤B00001').click()
  await expect(page).toHaveURL(/orderDetails\?sn=ODD1&type=ab$/)
  await expect(page.getByText('异常原因：可能上错工地')).toBeVisible()
  await expect(buttonWith(page, '打印工单')).toBeHidden()

  await sim.set({ network: 'off' })
  await buttonWith(page, '取消异常').click()
  await expect(page.getByRole('dialog')).toContainText(
    `${finishTime.slice(11, 16)}, 车牌为粤B00001的异常工单么？`,
  )
  // The failure must leave the question open, as the same button is pressed again below without a
  // new start.
  await buttonWith(page, '确定').click()
  await expect(page.getByText('网络信号差，请检查!')).toBeVisible()

  await sim.set({ network: 'fine' })
  await buttonWith(page, '确定').click()
  await expect(page.getByText('操作成功')).toBeVisible()
  await expect(page).toHaveURL(/statOrderList/)
  await expect(page.getByText('粤B00001')).toBeHidden()

  await page.goto('/#/common/orderDetails?sn=ODD1')
  // Clearing the mark also leaves an entry in the order's history, which is read here from a fresh
  // visit.
  await buttonWith(page, /工单修改记录/).click()
  await expect(page.getByText('修改原因: 取消工单异常')).toBeVisible()
})

test('after a step to the next abnormal order, that one is printed and stays', async ({ page, sim }) => {
  await goToWork(page, sim, 101)
  // The filter leaves the truck's abnormal orders, newest first. The test opens the older one, so
  // that there is a next one to step to, and after the newer there is none.
  const [newer, older] = (await listed(page, { carPlateNumber: '粤B2K956' })).filter(
    ({ normal }) => normal !== '1',
  )
  await page.goto(`/#/common/orderDetails?sn=${older.order_sn}`)
  await buttonWith(page, '查看异常下一单').click()
  await expect(card(page)).toContainText(newer.order_sn)
  await buttonWith(page, '查看异常下一单').click()
  await expect(page.getByText('没有更多了')).toBeVisible()

  await buttonWith(page, '打印工单').click()
  await expect(buttonWith(page, /打印2次/)).toBeVisible()
  // The page was opened with the number of the older order. The reload after printing must not
  // fall back to it, and the print must be reported under the newer order's id.
  await expect(card(page)).toContainText(newer.order_sn)
  await expect.poll(() => sim.calls('/api/order/print')).toMatchObject([{ params: { orderId: newer.id } }])
})

test('the boss sees all of a trip, and no late answer for the order before', async ({ page, sim }) => {
  await sim.signIn(Role.siteBoss)
  const [{ order_sn: other }] = await listed(page, {})
  // Filled in by the route's handler once the page has asked. Waiting for isAsked makes sure of
  // that before it is called.
  let answer!: () => Promise<void>
  const isAsked = new Promise<void>((asked) => {
    const hold = (route: { continue(): Promise<void> }) => {
      answer = () => route.continue()
      asked()
    }
    // Holds back one request, the list for the first order. The request for the second order
    // passes, so its answer comes first.
    void page.route('**/carCountList', hold, { times: 1 })
  })
  await page.goto(`/#/common/orderDetails?sn=${other}`)
  await isAsked
  // The address differs just behind the hash, so the app goes on running and the held request
  // stays open.
  await page.goto(`/#/common/orderDetails?sn=${fullOrderSn(101)}`)
  await expect(step(page, '司机卸土')).toContainText('超出围栏1.25km')
  // The wait is started before the answer is let go, otherwise the response could slip by unseen.
  // All checks below run after it and would fail if the late answer had replaced the order.
  await Promise.all([page.waitForResponse('**/carCountList'), answer()])

  await buttonWith(page, /工单修改记录/).click()
  await expect(page.getByText('价格 280 修改为 300；')).toBeVisible()
  await expect(card(page)).toContainText('已关联渣土场工单（运输时间：41分0秒）')
  await expect(card(page).locator('path.line').first()).toBeAttached()
  await buttonWith(page, '检测结果').click()
  await expect(page).toHaveURL(/aiAnalyseResult$/)
})

test('a truck that is still inside has no exit and no track; a cancelled ticket is sealed', async ({
  page,
  sim,
}) => {
  await sim.signIn(Role.siteBoss)
  await page.goto(`/#/common/orderDetails?sn=${unfinishedOrderSn(1)}`)
  await expect(card(page)).toContainText('工单状态未出场')
  // The list of headings is compared whole, so a stage for the exit would fail the test.
  await expect(card(page).getByRole('heading', { level: 4 })).toHaveText(['进场放行', '挖机装车'])
  await expect(page.getByText('车辆轨迹')).toBeHidden()

  await page.goto(`/#/common/scanQrcodeDetails?o=${unfinishedOrderSn(-2)}&t=1`)
  await expect(page.getByRole('list', { name: '印章' })).toHaveText('已取消')
})

// The same story runs twice, since a lost notice to others must not keep the driver's own
// confirmation from counting.
for (const notice of ['arrives', 'is lost'])
  test(`a driver confirms his unloading, and the notice ${notice}`, async ({ page, sim }) => {
    await sim.signIn(Role.driver)
    const [{ order_sn: sn, id }] = await listed(page, { carPlateNumber: '粤BD12345' })
    const trip = `/common/driverOrderList?order_sn=${sn}&fromtype=driver`
    // Gives the history a page to return to. After the confirmation the app goes back, and the
    // settings page proves it.
    await page.goto('/#/setting')
    await expect(page.getByRole('heading', { name: '设置' })).toBeVisible()
    await page.goto(`/#${trip}`)
    await expect(step(page, '预计泥尾')).toContainText('运输中')
    await expect(buttonWith(page, /修改定位/)).toContainText('广东省深圳市')

    // The first tap comes without a photo on purpose: it must ask for one and send nothing.
    await buttonWith(page, '确认卸土').click()
    await expect(page.getByText('请上传现场照', { exact: true })).toBeVisible()
    await buttonWith(page, '添加现场照片').click()
    await expect(buttonWith(page, '查看现场照片')).toBeVisible()
    if (notice === 'is lost') await page.route('**/pushnotify', (route) => route.abort())
    await buttonWith(page, '确认卸土').dblclick()
    await expect(page).toHaveURL(/setting$/)

    const steps = ['GetLocationInfo', 'pickPhoto', '/api/muckorder/unloading']
    // Comparing the names whole checks two things: location, photo and unloading come in this
    // order, and the double tap has not caused a second unloading.
    await expect.poll(async () => namesOf(await sim.calls(...steps))).toEqual(steps)
    // A notice cut off by the route never reaches the simulator, so the expected list is empty
    // then. The longitude may differ by less than 0.0005, half a unit of the third decimal.
    const notices =
      notice === 'arrives' ? [{ params: { order_id: id, lng: expect.closeTo(114.0644, 3) } }] : []
    await expect.poll(() => sim.calls('/api/pushnotify')).toMatchObject(notices)

    await page.goto(`/#${trip}`)
    // Read again from a fresh visit: the trip is unloaded whether or not the notice got through.
    await expect(step(page, '预计泥尾')).toContainText('已卸土')
    await expect(step(page, '司机卸土').locator('img')).toHaveCount(1)
    await expect(buttonWith(page, '确认卸土')).toBeHidden()
  })

test('a link to a chat group is handed on to the app', async ({ page, sim }) => {
  // Plays a browser outside the app, where the page can just try to open the app through its own
  // address scheme.
  await sim.set({ native: false })
  // Started before the visit, because the attempt may be made as soon as the page begins to run.
  const opensApp = page.waitForRequest(/^trv:\/\/jionGroup/)
  // The way into the app may begin before the page has loaded.
  await page.goto('/#/common/chatShare?groupName=滨江新城一期土方运输一群&memberCount=38', {
    waitUntil: 'commit',
  })
  // The app receives the full address of this page in Base64, so it can open the same link itself.
  expect((await opensApp).url()).toBe(`trv://jionGroup?url=${btoa(page.url())}`)
  // The name has twelve characters; the first ten are shown, followed by dots and the number of
  // members.
  await expect(page.getByText('滨江新城一期土方运输... (38)')).toBeVisible()
  await expect(buttonWith(page, '安卓下载')).toBeVisible()
})

test('inside the app that link shows only its title bar, whose arrow closes the view', async ({
  page,
  sim,
}) => {
  // The simulator still plays the app here, so the downloads are left out and the arrow has to ask
  // the app to close the view.
  await page.goto('/#/common/chatShare?groupName=一群&proTitle=滨江')
  await expect(page.getByRole('heading')).toHaveText(['聊天分享'])
  await expect(buttonWith(page, /下载/)).toBeHidden()
  await buttonWith(page, '返回').click()
  await expect.poll(() => sim.calls('finish')).toHaveLength(1)
})

test.describe('in the browser of a chat app', () => {
  // The page tells the chat app's browser by this name in the user agent, so it has to be set for
  // the whole group before a page exists.
  test.use({ userAgent: 'Mozilla/5.0 (iPhone; CPU iPhone OS 17_0 like Mac OS X) MicroMessenger/8.0' })

  test('that link shows how to leave it, and so do both of its buttons', async ({ page, sim }) => {
    await sim.set({ native: false })
    await page.goto('/#/common/chatShare?groupName=A+B', { waitUntil: 'commit' })
    const hint = page.getByRole('img', { name: /在浏览器中打开/ })
    // The plus sign must stay and not turn into a space, and a missing number of members leaves
    // the brackets empty.
    await expect(page.getByText('A+B ()')).toBeVisible()
    for (const name of ['刷新', 'ios下载']) {
      // The events go straight to the elements, without Playwright's check that nothing lies over
      // them. Each round hides the hint first, so its return can be put down to the button.
      await hint.dispatchEvent('click')
      await expect(hint).toBeHidden()
      await buttonWith(page, name).dispatchEvent('click')
      await expect(hint).toBeVisible()
    }
  })
})
