/*
 * Follows fuel orders through change, deletion, remark and reprint, checking both what the pages
 * show and what is sent. Two tests hand an order from the attendant to the boss by signing in
 * again in the same page, and come back to it by the address that `openNewestOrder` returned. The
 * stock and litres read at the start are the base for the sums checked at the end, so they must be
 * read before anything is changed. Other tests put a saved record or a fixed answer in place
 * before the page opens.
 */
import type { Page } from '@playwright/test'
import type { FlowFigures } from '../../src/api/endpoints/oil'
import { Role } from '../../src/utils/roles'
import { button, fact, toast } from '../steps'
import { expect, test, type Surroundings } from '../support'
import { oldStation, openAt } from './atStation'

/**
 * Signing in and loading `/` again is also how a test changes from attendant to boss. The wait for
 * the address keeps the caller's next `goto` from racing with this navigation.
 */
async function openStation(page: Page, sim: Surroundings, role: Role) {
  await sim.signIn(role)
  await page.goto('/')
  await page.getByText('南坪加油站').click()
  await expect(page).toHaveURL(/OldProjectView/)
}

/** Opens the station's newest order, and gives its address, its number and the fuel that is left. */
async function openNewestOrder(page: Page, sim: Surroundings) {
  await openStation(page, sim, Role.oilAdmin)
  await page.getByText('粤BDK3072').first().click()
  // Takes the stock from the reply to the first list request.
  const [{ reply }] = await sim.calls('/oilapi/Oilorder/list')
  const stock = Number((reply as { data: FlowFigures }).data.oil_stock)
  // `parseFloat` stops at the unit, so `180L` becomes 180.
  const litres = parseFloat((await fact(page, '加油数量').textContent())!)
  // The colon is the full-width one used on the page; what follows it is the number.
  const number = (await page.getByText('工单编号：').textContent())!.split('：')[1]
  return { address: page.url(), number, stock, litres }
}

test('an attendant asks to delete an order, the boss agrees, and its fuel is back', async ({ page, sim }) => {
  const { address, stock, litres } = await openNewestOrder(page, sim)
  await button(page, '删除工单').click()
  await button(page, '确认').click()
  // The first confirmation has no reason and must be refused without closing the form.
  await expect(toast(page)).toHaveText('请输入删除原因')
  await page.getByPlaceholder('请输入删除原因').fill('录错 车辆')
  await button(page, '确认').click()
  await expect(toast(page)).toHaveText('已提交删除申请')
  await expect(page).toHaveURL(/OldProjectView/)
  // While the request is pending, the same order must not accept a second one.
  await page.goto(address)
  await button(page, '修改工单').click()
  await expect(toast(page)).toHaveText('此工单的修改或删除正在审核中')

  await openStation(page, sim, Role.oilBoss)
  await page.goto('/#/oilBoss/abnormalOrder')
  await expect(page.getByText('粤BDK3072')).toHaveCount(1)
  await page.getByText('粤BDK3072').click()
  // A double click, yet the list of calls checked below holds a single `cancelConfirm`;
  // `toMatchObject` also compares the length of arrays. It shows as well that the space typed in
  // the reason is not sent.
  await button(page, '确认').dblclick()
  await expect(toast(page)).toHaveText('已确认')
  await expect(page).toHaveURL(/abnormalOrder/)
  await expect(page.getByText('粤BDK3072')).toHaveCount(0)
  await expect
    .poll(() => sim.calls('/oilapi/Oilorder/cancel', '/oilapi/Oilorder/cancelConfirm'))
    .toMatchObject([
      { params: { cancelRemark: '录错车辆', roleId: 6 } },
      { params: { isConfirm: 1, userId: 5 } },
    ])

  await page.goto(address)
  await expect(fact(page, '工单状态')).toHaveText('已删除')
  // Deleting gives the whole amount back: with 1000 in stock and an order of 180, it must read
  // 1180L.
  await expect(fact(page, '库存油量')).toHaveText(`${stock + litres}L`)
})

test('an attendant changes an amount, the boss agrees, and the stock follows', async ({ page, sim }) => {
  const { address, number, stock, litres } = await openNewestOrder(page, sim)
  await button(page, '修改工单').click()
  await button(page, '确定').click()
  await expect(toast(page)).toHaveText('未有修改项')
  await page.getByPlaceholder('请输入加油数量(L)').fill('100')
  await page.getByPlaceholder('请输入修改原因(必填)').fill('看错油表')
  await button(page, '确定').click()
  await expect(toast(page)).toHaveText('已提交修改申请')
  // The request alone changes nothing; the old amount stands until the boss agrees.
  await expect(fact(page, '加油数量')).toHaveText(`${litres}L`)

  await openStation(page, sim, Role.oilBoss)
  await page.goto('/#/common/mymsg')
  await page.getByRole('tab', { name: '工单审批' }).click()
  // Picked by order number, as other messages may wait in the same tab.
  await page.getByRole('article').filter({ hasText: number }).getByRole('button', { name: '同意' }).click()
  // The agreement must have been sent before the order is opened again, or the old figures could
  // be read.
  await expect.poll(() => sim.calls('/oilapi/Oilorder/updateConfirm')).toHaveLength(1)

  await page.goto(address)
  // The total follows the new amount: 735.00 for 100 litres is 7.35 a litre.
  await expect(fact(page, '加油合计')).toHaveText('735.00元')
  // The old amount returns to the stock and the new one is taken off, so a change from 180 to 100
  // adds 80.
  await expect(fact(page, '库存油量')).toHaveText(`${stock + litres - 100}L`)
  await page.getByText('工单修改记录').click()
  await expect(page.getByText('修改原因: 看错油表')).toBeVisible()
})

test('on a slow network an attendant sees that his tap counts', async ({ page, sim }) => {
  await openNewestOrder(page, sim)
  // Slowed down only now, so that opening the order does not use up the time allowed for the
  // notice.
  await sim.set({ network: 'slow' })
  await button(page, '删除工单').click()
  await expect(toast(page)).toHaveText('加载中...', { timeout: 2000 })
  await expect(page.getByPlaceholder('请输入删除原因')).toBeVisible()
  await expect(toast(page)).toBeHidden()
})

test('who waits for an answer that never comes can go on elsewhere', async ({ page, sim }) => {
  await openNewestOrder(page, sim)
  // A handler that does nothing leaves the request open for good.
  await page.route('**/oilOrderApproveStatus', () => {})
  await button(page, '修改工单').click()
  await expect(toast(page)).toHaveText('加载中...')
  // The click needs the button uncovered, so the loading notice must not block the way out.
  await button(page, '返回').click({ timeout: 5000 })
  await expect(page).toHaveURL(/OldProjectView/)
  await expect(toast(page)).toBeHidden({ timeout: 5000 })
})

test('the remark of a stock record never goes to an order', async ({ page, sim }) => {
  await sim.signIn(Role.oilBoss)
  // The record has no order, but its own id, 5101, is also the id of an order. Mixing up the two
  // would write the remark to that order.
  const record = { id: 5101, oilorder_id_FK: null, change_type: 2, material_type: 0, remarks: '油库配送' }
  await page.addInitScript((text) => localStorage.setItem('oilOrderManual', text), JSON.stringify(record))
  await page.route('**/OilStock/remark', (route) => route.fulfill({ json: { status: 0 } }))
  await page.goto('/#/common/oilDetails?oilflag=1&oiltype=1')
  await page.getByText('库存备注').click()
  await button(page, '确定').click()
  await expect(toast(page)).toHaveText('备注未有修改！')
  await page.getByPlaceholder('这里是备注的文字').fill('第二车')
  await button(page, '确定').click()
  await expect(page.getByRole('button', { name: '库存备注' })).toContainText('第二车')
  // Checked once, without polling: the new remark is already on the page, so saving is over.
  expect(await sim.calls('/oilapi/Oilorder/update')).toEqual([])
})

test('a double tap reprints one ticket', async ({ page, sim }) => {
  const { number } = await openNewestOrder(page, sim)
  await button(page, '打印工单').dblclick()
  await expect.poll(() => sim.calls('Print')).toHaveLength(1)
  await expect.poll(async () => JSON.stringify(await sim.calls('Print'))).toContain(`工单:${number}`)
  // Two requests for the order in all, although the button was clicked twice.
  await expect.poll(() => sim.calls('/oilapi/Oilorder/get')).toHaveLength(2)
})

test('saved values that could not be typed do not count as a change', async ({ page, sim }) => {
  await sim.signIn(Role.oilBoss)
  // The amount has three decimals, and the total is not amount times price. Confirming the
  // untouched form must still find no change, so neither rounding nor a recalculated total may
  // count as one.
  const data = { id: 5101, type: 1, oil_amount: '123456.785', oil_price: 7, oil_total: 1, mileage: 12.5 }
  await page.route('**/Oilorder/get', (route) => route.fulfill({ json: { status: 0, data } }))
  await openAt(page, oldStation, '/common/oilOrderModify?id=5101')
  await button(page, '确定').click()
  await expect(toast(page)).toHaveText('未有修改项')
})

test('the short form refuses an empty amount, and sends a changed one', async ({ page, sim }) => {
  await sim.signIn(Role.oilAdmin)
  await openAt(page, oldStation, '/common/oilDetails?id=5101')
  await expect(fact(page, '加油数量')).toHaveText('180L')
  await page.goto('/#/oilAdmin/modifyOrder?id=5101')
  await page.getByLabel('加油数量(L)').clear()
  await button(page, '确认').click()
  await expect(toast(page)).toHaveText('内容不能为空')
  await page.getByLabel('加油数量(L)').fill('150')
  // The emoji must be dropped: the request checked below carries the plate without it.
  await page.getByLabel('车牌号').fill('粤B66666😀')
  await page.getByLabel('修改原因').fill('看错油表')
  await button(page, '确认').click()
  await expect(fact(page, '加油数量')).toHaveText('150L')
  // Exactly one request is expected, so the attempt with the empty amount sent nothing. The
  // mileage was not touched and is sent all the same.
  await expect
    .poll(() => sim.calls('/oilapi/Oilorder/update'))
    .toMatchObject([
      {
        params: {
          oilproject_id_FK: '501',
          manage_user_id_FK: 6,
          oilcar_plate_number: '粤B66666',
          mileage: '125800',
          update_remark: '看错油表',
        },
      },
    ])
})
