/*
 * Follows the boss of a yard through the app, checking both what the pages show and which calls
 * reached the simulator. The tests enter through openAsBoss, and those about stock go on with
 * openStock. The last one first works as the administrator on duty and then signs in as the boss
 * on the same tab. Calls and texts are awaited, because they may come after a click has returned.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { pull } from '../pull'
import { swipeLeft, tabWith, tap, toast } from '../steps'
import { expect, test, type Surroundings } from '../support'
import { chooseAll, openStation, scanTruck, station } from './atScale'

async function openAsBoss(page: Page, sim: Surroundings) {
  await sim.signIn(Role.wareBoss)
  await page.goto('/')
}

/**
 * Expects the boss's home page. It returns once the button for a new material is there, so the
 * list page is open.
 */
async function openStock(page: Page) {
  await page.getByText('石岩砂石料场').click()
  await page.getByText('库存管理').click()
  await page.getByText('添加库存类型').waitFor()
}

test('the boss follows a yard, and finds it again as he left it', async ({ page, sim }) => {
  await openAsBoss(page, sim)
  await page.getByText('石岩砂石料场').click()
  // The count is part of the button's text, so the search by label finds it whatever the number
  // is.
  await expect(page.getByRole('button', { name: '入料工单' })).toHaveText('5入料工单')
  await expect(page.getByText('入场车数：5').first()).toBeVisible()

  await tabWith(page, '出料').click()
  await page.getByText('最后出料:').first().click()
  await expect(page).toHaveURL(/wareOrderDetail.*workType=24&type=2&car_plate_number=/)
  await page.goBack()
  await expect(tabWith(page, '出料')).toHaveAttribute('aria-selected', 'true')
  // The list must match in length too, so a single entry shows that coming back from the order did
  // not count again.
  await expect
    .poll(() => sim.calls('/api/order/getCountByDate'))
    .toMatchObject([{ params: { projectId: 601 } }])

  // Pulling to refresh starts at the top of the page.
  await page.evaluate(() => window.scrollTo(0, 0))
  // A pull that triggers no request is repeated until a second count has been asked for.
  await expect(async () => {
    await pull(page)
    await expect.poll(async () => (await sim.calls('/api/order/getCountByDate')).length).toBeGreaterThan(1)
  }).toPass()
  await expect(page.getByText('出料车数：5').first()).toBeVisible()

  await tabWith(page, '报表').click()
  await page.getByRole('button', { name: '出料删除' }).click()
  await expect(page).toHaveURL(/warehouseOrderStatistics.*type=dischargeD/)
  await page.goBack()
  await expect(page.getByText('机制砂').first()).toBeVisible()

  await tap(page, '返回')
  await page.getByText('盐田再生骨料场').click()
  // Another yard starts on its first tab and with its own count, not with the tab and the 5 of the
  // yard before.
  await expect(tabWith(page, '入料')).toHaveAttribute('aria-selected', 'true')
  await expect(page.getByRole('button', { name: '入料工单' })).toHaveText('0入料工单')
})

test('the boss books stock once, and changes its remark', async ({ page, sim }) => {
  await openAsBoss(page, sim)
  await openStock(page)
  await page.getByText('碎石').click()
  await tabWith(page, '出库记录').click()
  const amount = page.getByPlaceholder('请输入本次出库量（吨）')
  // Three decimals are refused with a message; the same field is then filled with 3.5, which
  // passes.
  await amount.fill('3.555')
  await tap(page, '确定')
  await expect(toast(page)).toHaveText('出库库存最多支持两位小数')
  await amount.fill('3.5')
  await page.getByPlaceholder('出库备注（必填）').fill('盘亏')
  // The double click tries to book twice. The check of setStock below allows one call, with the
  // typed 3.5 sent as -3.5 because stock goes out.
  await page.getByRole('button', { name: '确定' }).dblclick()
  await expect(toast(page)).toHaveText('出库成功')
  await expect(page.getByText('-3.5吨')).toBeVisible()
  await expect
    .poll(() => sim.calls('/api/material/setStock'))
    .toMatchObject([{ params: { projectId: 601, quantity: -3.5, remark: '盘亏' } }])
  await expect.poll(() => sim.calls('/api/material/list')).toHaveLength(3)

  // A remark not yet booked, which must still be in its field after the visit to the details.
  await page.getByPlaceholder('出库备注（必填）').fill('下一笔')
  await page.getByText('库存备注：盘亏').click()
  await expect(page.getByRole('heading', { name: '出库详情' })).toBeVisible()
  await page.getByText('库存备注').click()
  const dialog = page.getByRole('dialog', { name: '备注信息' })
  const confirm = dialog.getByRole('button', { name: '确定' })
  // Confirming without a change brings a message and leaves the dialog open for the next step.
  await confirm.click()
  await expect(toast(page)).toHaveText('备注未有修改！')
  await dialog.getByRole('textbox').fill('雨后损耗')
  // The dialog has to survive the failure with its text, since the same button is pressed again
  // without typing anew.
  await sim.set({ network: 'failing' })
  await confirm.click()
  await expect(toast(page)).toContainText(',请检查网络！')
  await sim.set({ network: 'fine' })
  await confirm.click()
  await expect(toast(page)).toHaveText('备注成功')

  await page.goBack()
  // The list shows the new remark although it was opened before the change.
  await expect(page.getByText('库存备注：雨后损耗')).toBeVisible()
  await expect(page.getByPlaceholder('出库备注（必填）')).toHaveValue('下一笔')
  await page.getByText('车辆出库').first().click()
  await expect(page).toHaveURL(/wareOrderDetail\?sn=CL\d+&type=2/)
})

test('a booking after midnight is listed, and the stock asks nothing while another yard is open', async ({
  page,
  sim,
}) => {
  await page.clock.install()
  // Puts the browser's clock back by 86,400,000 ms, which is one day. Date.now() in the test
  // itself still gives the real time.
  await page.clock.setSystemTime(Date.now() - 86_400_000)
  await openAsBoss(page, sim)
  await openStock(page)
  const bar = page.getByRole('button', { name: /\d{4}\.\d\d\.\d\d/ })
  // Read before the clock moves on, to compare with the date shown after the return.
  const yesterday = await bar.textContent()
  await page.getByText('碎石').click()
  // Midnight passes while the material page is open. A page that kept yesterday as its last day
  // would not list the booking made next.
  await page.clock.setSystemTime(Date.now())
  await page.getByPlaceholder('请输入本次入库量（吨）').fill('5')
  await page.getByPlaceholder('入库备注').fill('夜间配送')
  await tap(page, '确定')
  await expect(page.getByText('库存备注：夜间配送')).toBeVisible()

  await page.goBack()
  await expect(bar).toBeVisible()
  // The list page has to move on to the new day as well.
  await expect(bar).not.toHaveText(yesterday!)
  // Only the part after # changes, so the app keeps running and anything still active from the
  // stock pages could make itself heard.
  await page.goto('/#/warehouseBoss/home')
  await page.getByText('盐田再生骨料场').click()
  await expect(page.getByRole('button', { name: '入料工单' })).toHaveText('0入料工单')
  // Looks through the calls of the whole test, not just those since the change of yard.
  expect((await sim.calls()).filter(({ name }) => name.startsWith('/oilapi/'))).toEqual([])
})

test('the boss adds a stock material and removes it', async ({ page, sim }) => {
  await openAsBoss(page, sim)
  await openStock(page)
  await page.getByText('添加库存类型').click()
  // Blanks alone count as an empty name.
  await page.getByLabel('库存名称').fill('  ')
  await tap(page, '确定')
  await expect(toast(page)).toHaveText('库存名称不能为空')
  // Outer blanks and the emoji must be gone from the saved name: the question before deletion
  // names 河沙 with nothing around it.
  await page.getByLabel('库存名称').fill(' 河沙😀 ')
  await tap(page, '确定')

  const card = page.getByRole('listitem').filter({ hasText: '河沙' })
  // The delete button of a card is reached by swiping it to the left.
  await swipeLeft(card)
  await card.getByRole('button', { name: '删除' }).click()
  await expect(page.getByRole('dialog', { name: '删除提示' })).toContainText(
    '您确定要删除名称为河沙的料场库存？',
  )
  await tap(page, '确认')
  await expect(card).toBeHidden()
  await expect(page).toHaveURL(/stockBossList$/)
})

test('the boss restores a yard', async ({ page, sim }) => {
  await openAsBoss(page, sim)
  await page.getByRole('link', { name: '回收站' }).click()
  await expect(page.getByRole('heading', { name: /\d{4}年\d\d月\d\d日/ })).toBeVisible()
  // Restoring asks for confirmation, then leads back to the home page, where the yard must be
  // listed again.
  await tap(page, '恢复')
  await tap(page, '确认')
  await expect(toast(page)).toHaveText('操作成功')
  await expect(page).toHaveURL(/warehouseBoss\/home/)
  await expect(page.getByRole('heading', { name: '观澜临时料场' })).toBeVisible()
})

test('a truck that was just registered is counted at the station and for the boss', async ({ page, sim }) => {
  await openStation(page, sim)
  await scanTruck(page, sim, '粤B12345', '入料')
  await chooseAll(page, '石渣', '散户', '半挂', '无计量', '收现', '已检验')
  await tap(page, '确认')
  // Waits until the phone has been handed the order, exactly once, before looking at the station.
  await expect.poll(() => sim.calls('/native/yardOrder')).toHaveLength(1)
  await expect(page).toHaveURL(station)
  // The yard starts with 5 incoming orders, as the first test shows, so this truck makes it 6.
  await expect(page.getByRole('button', { name: '入料工单' })).toHaveText('6入料工单')

  // Signs in with the other role and loads the app anew, so the boss's figures come from the
  // simulator and not from the station page.
  await openAsBoss(page, sim)
  await page.getByText('石岩砂石料场').click()
  await expect(page.getByText('当前上班管理员:罗燕；')).toBeVisible()
  // The truck's total is one trip, described by the customer and material chosen at the station.
  await expect(page.getByRole('button', { name: '粤B12345' })).toContainText(/累计:1车\s*散户石渣/)
})
