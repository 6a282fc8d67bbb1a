/*
 * Corrects orders in three ways: directly on the server, by an application the boss has to accept,
 * and on the phone before the order has been uploaded. The form is reached from the settings, from
 * a list or by its address; the tests then compare the recorded update with what onServer reads
 * back. Site settings are written before goToWork, so that work starts under them. The last test
 * moves between the gate's form and those of other orders, to see that what is typed in one does
 * not turn up in another.
 */
import type { Page } from '@playwright/test'
import { fullOrderSn } from '../../sim/data/orderStories'
import { Role } from '../../src/utils/roles'
import { goToWork, plateInForm } from '../gate/steps'
import { askServer, button, choose } from '../steps'
import { expect, test } from '../support'

const giveReason = (page: Page, reason: string) => page.getByPlaceholder('请输入修改原因(必填)').fill(reason)

/** The field moves its cursor to the end a moment after it gets the focus. */
const typePrice = (page: Page, price: string) =>
  expect(async () => {
    await page.getByLabel('价格').fill(price)
    // Reads the value once without waiting, so a price spoiled by the moving cursor fails at once
    // and toPass fills the field again.
    expect(await page.getByLabel('价格').inputValue()).toBe(price)
  }).toPass()

async function letPricesBeTyped(page: Page) {
  const config = { in_out: { checkedPrice: 1 }, work: { showWorkType: 1 } }
  await askServer(page, '/api/projectConfig/set', { projectId: 101, config: JSON.stringify(config) })
}

/**
 * Gives undefined if the answer is an empty list, for example while an order is still only on the
 * phone.
 */
async function onServer(page: Page, orderSn: string) {
  const [order] = await askServer(page, '/api/car/carCountList', { orderSn })
  return order
}

/** From the site's settings to the form of a truck's newest order. */
async function openFromSettings(page: Page) {
  await page.goto('/#/siteAdmin/siteConfig')
  await page.getByText('工单修改').click()
  await page.getByRole('button', { name: /累计/ }).first().click()
  await button(page, '修改工单').first().click()
  await expect(page.getByText('出场放行时间：')).toBeVisible()
  // The release time above shows that the order has loaded; the number is then taken from the
  // address, and a missing one throws here.
  return /sn=(\w+)/.exec(page.url())![1]
}

test('an administrator corrects an order and prints its ticket again', async ({ page, sim }) => {
  await letPricesBeTyped(page)
  await goToWork(page, sim, 101)
  const sn = await openFromSettings(page)
  const { id, car_company_id_FK } = await onServer(page, sn)

  // The blank inside the reason does not reach the server, which is sent 单价录错.
  await giveReason(page, '单价 录错')
  await typePrice(page, '333.5')
  // A double click must still make a single update. With two, the second entry of the list read
  // below would be an update instead of the print.
  await button(page, '确定').dblclick()
  await expect(page.getByText('该工单已修改成功，是否打印?')).toBeVisible()
  await choose(page, '三联')
  // Counted before printing, so that exactly one further count request can be expected afterwards.
  const loads = (await sim.calls('/api/car/carCount')).length
  await button(page, '打印').click()

  await expect(page).toHaveURL(/orderModifylist/)
  await expect.poll(async () => (await sim.calls('Print')).length).toBe(1)
  await expect.poll(async () => (await sim.calls('/api/car/carCount')).length).toBe(loads + 1)
  const changes = { price: '333.5', inWeight: '0', outWeight: '0' }
  const [update, print] = await sim.calls('/api/order/updateOrder', '/api/order/print')
  const always = { _version_: 4, userId: 4, orderId: id, carCompanyId: car_company_id_FK }
  // Compared exactly: beside the ids and the version, only the price, the weights and the reason
  // may be sent, and any further field fails.
  expect(update.params).toEqual({ ...always, ...changes, remark: '单价录错' })
  // The choice of 三联 above goes out as a printCount of 3.
  expect(print.params).toMatchObject({ orderId: id, printCount: 3 })
  expect((await onServer(page, sn)).price).toBe('333.5')
})

test('a correction waits for the boss', async ({ page, sim }) => {
  await goToWork(page, sim, 102)
  const sn = await openFromSettings(page)
  // Asks the server at each call, so the same function shows the old remark before the boss agrees
  // and the new one after.
  const remark = async () => (await onServer(page, sn)).ext_related.order_remark
  await page.getByPlaceholder('请输入（最多50个字）').fill('改走北环')
  await giveReason(page, '漏填备注')
  await button(page, '提交审核').click()
  await expect(page.getByText('已提交修改申请!')).toBeVisible()
  await expect(page).toHaveURL(/orderModifylist/)
  expect(await remark()).not.toBe('改走北环')

  await sim.signIn(Role.siteBoss)
  // Leaving the page forces a full load. From one # address to another the document would stay,
  // and with it the guard's running app.
  await page.goto('about:blank')
  await page.goto('/#/common/mymsg')
  await page.getByRole('tab', { name: '工单审批' }).click()
  await expect(page.getByText(`申请修改工单 ${sn}`)).toBeVisible()
  await expect(page.getByText('漏填备注')).toBeVisible()
  await button(page, '同意').first().click()
  await expect.poll(remark).toBe('改走北环')
})

test('an order is corrected on the phone without a network, and reaches the server so', async ({
  page,
  sim,
}) => {
  const config = { camera: { extra_picture_setting: 0 }, work: { showWorkType: 1 } }
  await askServer(page, '/api/projectConfig/set', { projectId: 101, config: JSON.stringify(config) })
  await sim.set({ plates: ['粤B2K956'] })
  await goToWork(page, sim, 101)
  await page.getByRole('button', { name: '扫描车牌' }).click()
  await choose(page, '黄土')
  await choose(page, '盐田码头')
  // Cut only after the form is filled in, so that the release itself happens offline and the order
  // stays on the phone.
  await sim.set({ network: 'off' })
  await button(page, '打印并放行').click()
  await expect(page).toHaveURL(/siteAdmin\/scan$/)

  await page
    .getByRole('button', { name: /放行记录/ })
    .first()
    .click()
  await page.getByRole('button', { name: /粤B2K956.*已上传/ }).click()
  await button(page, '修改工单').click()
  await choose(page, '淤泥')
  await giveReason(page, '选错土')
  await button(page, '确定').click()
  await expect(page.getByText('修改成功')).toBeVisible()
  await expect(page).toHaveURL(/orderList.*type=nat/)

  const [{ params }] = await sim.calls('modifyOrder')
  const { order_sn, after } = params as { order_sn: string; after: { price: string } }
  // Only the soil, the price and the weights may be in the change, in this order. The dump site
  // was not touched and must not appear.
  expect(Object.keys(after)).toEqual(['mucktype_id_FK', 'mucktype', 'price', 'in_weight', 'out_weight'])
  // The same change is passed twice, as `after` and as `update`. The outer price has 00.00
  // appended to its text: a price of 5 would be 500.00.
  expect(params).toMatchObject({ update: after, price: `${after.price}00.00`, operationRemark: '选错土' })
  await sim.set({ network: 'fine' })
  // The order may not exist on the server yet, hence the ?. and the longer wait for the upload.
  await expect.poll(async () => (await onServer(page, order_sn))?.mucktype, { timeout: 20_000 }).toBe('淤泥')
})

test('an order that fails to load leaves nothing to submit, and the truck stays at the gate', async ({
  page,
  sim,
}) => {
  await letPricesBeTyped(page)
  await sim.set({ plates: ['粤B2K956'] })
  await goToWork(page, sim, 101)
  // Begins a truck at the gate and leaves it half done; its soil and price must still be there at
  // the end.
  await page.getByRole('button', { name: '扫描车牌' }).click()
  await choose(page, '石渣')
  await typePrice(page, '111')

  await page.goto(`/#/siteAdmin/orderModify?sn=${fullOrderSn(101)}`)
  await giveReason(page, '另一单的原因')
  await typePrice(page, '777.50')
  // The form of the order before was filled in and could be submitted. For an unknown number, its
  // button must not remain.
  await page.goto('/#/siteAdmin/orderModify?sn=gone')
  await expect(page.getByText('未找到该工单')).toBeVisible()
  await expect(button(page, '确定')).toBeHidden()

  // Cut before going back, so that the order which loaded well the first time now fails to load.
  await sim.set({ network: 'off' })
  await page.goBack()
  await expect(page.getByText('网络信号差，请检查!').first()).toBeVisible()
  await expect(button(page, '确定')).toBeHidden()
  await sim.set({ network: 'fine' })
  await button(page, '重试').click()
  // The reason typed before must be gone, although this is the order it was typed for.
  await expect(page.getByPlaceholder('请输入修改原因(必填)')).toBeEmpty()

  await page.goBack()
  await expect(plateInForm(page)).toHaveText('粤B2K956')
  await expect(page.getByRole('radio', { name: '石渣' })).toBeChecked()
  // Still the 111 typed at the gate, not the 777.50 typed into the other order's form.
  await expect(page.getByLabel('价格')).toHaveValue('111')
})
