/*
 * Books stock in and out as the boss who is signed in before each test, once for a card station
 * and once for a station of the old model. Both stories type into the stock form, wait for the
 * result on the page and then compare the recorded requests, because the two models use different
 * endpoints and field names. What the form refuses must leave no request behind, so the lists of
 * calls are compared whole.
 */
import { Role } from '../../src/utils/roles'
import { button, toast } from '../steps'
import { expect, test } from '../support'
import { cardStation, oldStation, openAt } from './atStation'

test.beforeEach(({ sim }) => sim.signIn(Role.oilBoss))

test('a boss books a delivery once, and the stock follows', async ({ page, sim }) => {
  await openAt(page, cardStation, '/oilBoss/oilBossProjectView')
  await page.getByText('库存管理').click()
  const amount = page.getByPlaceholder('请输入本次入库油量（L）')
  // JavaScript would read 1e3 as 1000, but the form has to refuse the notation and send nothing.
  await amount.fill('1e3')
  await button(page, '确定').click()
  await expect(toast(page)).toHaveText('请输入正确的入库量')

  await amount.fill('500')
  // The leading space and the emoji must be gone from the remark that is sent.
  await page.getByPlaceholder('入库备注（必填）').fill(' 夜间配送😀')
  // Two quick taps must book one delivery: the list below holds a single entry, and a second
  // booking would also raise the stock by another 500.
  await button(page, '确定').dblclick()
  await expect(toast(page)).toHaveText('入库成功')
  await expect(page.getByText('油量库存：32500L')).toBeVisible()
  await expect(amount).toHaveValue('')
  await expect
    .poll(() => sim.calls('/oilapi/oilorder/setStock'))
    .toMatchObject([{ params: { oilId: 502, volume: '500', type: 1, remark: '夜间配送' } }])

  await page.getByRole('tab', { name: '出库记录' }).click()
  await expect(page.getByText('暂无数据')).toBeVisible()
  // Two requests for type 1 come before the tab is changed and one for type 2 after it. An
  // additional or missing reload would break this exact list.
  await expect
    .poll(() => sim.calls('/oilapi/oilorder/calendarStock'))
    .toMatchObject([{ params: { type: '1' } }, { params: { type: '1' } }, { params: { type: '2' } }])
  await button(page, '返回').click()
  await expect(page.getByRole('region', { name: '数据统计' })).toContainText('32500')
})

test('after a restart urea is taken out through the endpoints of its own model', async ({ page, sim }) => {
  await openAt(page, oldStation, '/oilBoss/oldOilStock')
  await page.getByRole('tab', { name: '尿素' }).click()
  await page.getByText('库存尿素(kg)').waitFor()
  await page.locator('.direction').getByText('入库').click()
  await button(page, '出库').click()
  await page.getByPlaceholder('请输入本次出库尿素量（kg）').fill('12.5')
  await page.getByPlaceholder('出库备注（必填）').fill('盘亏')
  await button(page, '确定').click()
  await expect(page.getByText('库存备注：盘亏')).toBeVisible()
  // The typed 12.5 goes out as the text 12.50, filled up to two decimals.
  await expect
    .poll(() => sim.calls('/oilapi/OilStock/changeStock'))
    .toMatchObject([
      { params: { material_type: 1, stock_cost: '12.50', change_type: 1, out_type: 1, userrole_id_FK: 5 } },
    ])

  await page.getByText('库存备注：盘亏').click()
  await expect(page).toHaveURL(/oilDetails/)
  await page.goBack()
  // Coming back from the details must restore the chosen tab and its list, not the state in which
  // the page first opened.
  await expect(page.getByRole('tab', { name: '出库记录' })).toHaveAttribute('aria-selected', 'true')
  await expect(page.getByText('库存备注：盘亏')).toBeVisible()
})
