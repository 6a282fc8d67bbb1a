/*
 * Drives the machine management pages in a browser, as a boss and as an administrator, against a
 * simulated server reached through the `sim` fixture. A test signs in first, then opens the page,
 * and checks both the visible text and, in places, the requests that the simulator recorded. Steps
 * within a test build on each other: a machine that was added is later edited, stopped and
 * restored, so an expected count or order holds at that point alone. Where a special answer is
 * needed, `page.route` is set up before the action that asks for it.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { askServer, loseAnswer, tap, toast } from '../steps'
import { expect, test } from '../support'
import { chooseDaysAgo } from './calendar'

const cards = (page: Page) => page.locator('article.card h3')

test('a boss puts a machine on a site, moves it, and moves it back', async ({ page, sim }) => {
  await sim.signIn(Role.diggerBoss)
  await page.goto('/')
  await page.getByText('挖机管理').click()
  await expect(page.locator('article.card header')).toHaveText([
    /A01\s*运行/,
    /A02\s*怠速/,
    /A03\s*静止/,
    'B01',
    'B02',
  ])
  await page.getByText('B02').click()
  await expect(page.getByText('未绑定终端设备')).toBeVisible()

  // The same three taps mean different things depending on the machine's present site: none yet
  // gives 分配成功, another site gives 重新分配成功, and choosing the current site again takes the machine
  // off it. Waiting for the sheet to hide matters because the next call begins by tapping 分配
  // again.
  async function assign(site: string, toast: string) {
    await tap(page, '分配')
    await page.getByRole('dialog').getByText(site).click()
    await tap(page, '确认')
    await expect(page.getByText(toast, { exact: true })).toBeVisible()
    await expect(page.getByRole('dialog', { name: '分配工地' })).toBeHidden()
  }
  await assign('坪山', '分配成功')
  await assign('前海湾', '重新分配成功')
  await assign('前海湾', '取消分配成功')
  await assign('坪山', '分配成功')
  // Confirming without touching the selection must send nothing. The four `assign` calls account
  // for the four requests expected below; a fifth would mean that this confirmation was sent too.
  await tap(page, '分配')
  await tap(page, '确认')
  await expect(page.getByText('未重新分配')).toBeVisible()
  await expect.poll(() => sim.calls('/diggerapi/digger/distributionDigger')).toHaveLength(4)
  await expect.poll(() => sim.calls('/api/diggerDeviceWork/getRealTimeMachinesRecords')).toHaveLength(3)

  await tap(page, '返回')
  await expect(page.locator('article.card').last()).toContainText('工地项目：坪山')
})

test('a machine is added, changed, stopped and restored', async ({ page, sim }) => {
  await sim.signIn(Role.diggerBoss)
  await page.goto('/#/diggerBoss/diggerManage')
  await page.getByText('新增挖机').click()
  // The keys are the labels of the text boxes, so the loop can fill them by name. `D&9` has a
  // character that would split an unescaped query string, and `007.` must come back as 7 when the
  // saved machine is edited.
  const typed = {
    挖机编号: 'D&9',
    挖机归属公司: '志远',
    发动机编号: 'E9',
    机型: 'W9',
    品牌: '岭南',
    吨位: '007.',
    铲斗容量: '1',
  }
  for (const [label, text] of Object.entries(typed))
    await page.getByRole('textbox', { name: label }).fill(text)
  await tap(page, '确定')
  await expect(page.getByText('请勾选挖机归属')).toBeVisible()
  await page.getByRole('radio', { name: '外请' }).click()
  await page.getByRole('radio', { name: '否' }).click()
  await page.getByRole('textbox', { name: '出厂时间' }).click()
  await tap(page, '确认')
  await tap(page, '添加挖机全身照')
  await expect(page.getByRole('button', { name: '查看挖机全身照' })).toBeVisible()
  // The server handles this request, but the page never gets the reply. That is why the repeated
  // submission, which goes through because of `times: 1`, is told that the number already exists.
  await page.route('**/digger/addDigger', loseAnswer, { times: 1 })
  await tap(page, '确定')
  await expect(toast(page)).toHaveText('网络信号差')
  await tap(page, '确定')
  await tap(page, '再次提交')
  await expect(toast(page)).toHaveText('挖机编号已存在')
  await tap(page, '返回')

  await page.getByText('D&9').click()
  await tap(page, '编辑')
  await expect(page.getByRole('textbox', { name: '吨位' })).toHaveValue('7')
  // Opening the form and confirming must not count as a change, even though the tonnage was typed
  // in another form than it is now shown.
  await tap(page, '确定')
  await expect(page.getByText('未有修改项')).toBeVisible()
  const plateDays = page.getByRole('textbox', { name: '挂牌日期' })
  await plateDays.click()
  await chooseDaysAgo(page, 3, 1)
  // Both halves are ten digits or dots, as in 2026.03.01-2026.03.03.
  await expect(plateDays).toHaveValue(/^[\d.]{10}-[\d.]{10}$/)
  await expect(page.getByRole('dialog', { name: '日期选择' })).toBeHidden()
  await page.getByRole('textbox', { name: '备注' }).fill('新到')
  await tap(page, '确定')
  await expect(page.getByText('挖机修改成功')).toBeVisible()

  await tap(page, '停用')
  // The page and the dialog both have a button named 停用, so the second search is limited to the
  // dialog.
  await page.getByRole('dialog').getByRole('button', { name: '停用' }).click()
  await expect(cards(page)).toHaveCount(5)
  await tap(page, '回收站')
  // The list form of `toHaveText` demands exactly these three cards in this order. A machine
  // stopped a moment ago already counts as 1 天.
  await expect(page.locator('article.card')).toHaveText([/D&9.* 停用 : 1 天/, /C01.* 2 天/, /C02/])
  await page.getByRole('button', { name: '恢复' }).first().click()
  await tap(page, '确认')
  await expect(cards(page).last()).toHaveText('D&9')
})

test("an administrator sees his machines, and a failed detail leaves no other machine's values", async ({
  page,
  sim,
}) => {
  await sim.signIn(Role.diggerAdmin)
  // Also as the first page of a phone that has stored nothing yet.
  await page.goto('/#/diggerBoss/diggerManage')
  await expect(cards(page)).toHaveText(['A01', 'A02', 'A03'])
  await page.goto('/')
  await page.getByText('挖机管理', { exact: true }).click()
  await expect(cards(page)).toHaveText(['A01', 'A02', 'A03'])

  // The boss gives him another one.
  const config = await askServer(page, '/diggerapi/digger/getConfig', {})
  config.assignedMachines[14].push(704)
  await askServer(page, '/diggerapi/digger/setConfig', { config })
  // The list on screen is still the old one. Visiting a machine and coming back must fetch it
  // again, which brings in B01, the machine added as 704.
  await page.getByText('A01').click()
  await tap(page, '返回')
  await expect(cards(page)).toHaveText(['A01', 'A02', 'A03', 'B01'])

  await page.getByText('A01').click()
  await tap(page, '编辑')
  await expect(page.getByRole('textbox', { name: '发动机编号' })).toHaveValue('E6D701')
  expect(await sim.lastSent('/diggerapi/digger/getDiggerInfo')).toMatchObject({ userId: 13, roleId: 13 })
  await tap(page, '返回')
  await tap(page, '返回')
  await cards(page).getByText('A02').click()
  await tap(page, '停用')
  await expect(page.getByRole('dialog')).toContainText('挖机司机 周大力 正在驾驶挖机 A02')
  await tap(page, '取消')

  // A01's details were opened earlier. While A02's cannot be loaded, the form must show no text
  // box at all instead of A01's engine number E6D701; after the retry it shows E6D702.
  await sim.set({ network: 'off' })
  await tap(page, '编辑')
  await expect(page.getByRole('button', { name: '确定' })).toBeDisabled()
  await expect(page.getByRole('textbox')).toHaveCount(0)
  await sim.set({ network: 'fine' })
  await tap(page, '重试')
  await expect(page.getByRole('textbox', { name: '发动机编号' })).toHaveValue('E6D702')
})

test('a refused stop tells why, and stopped machines are restored together', async ({ page, sim }) => {
  await sim.signIn(Role.diggerBoss)
  // This refusal is answered in the browser, so the simulator never sees the request and B02 is
  // not stopped there.
  await page.route('**/deleteDigger', (route) =>
    route.fulfill({ json: { status: 1, errmsg: '尚有未结工单' } }),
  )
  await page.goto('/#/diggerBoss/diggerManage')
  await page.getByText('B02').click()
  await tap(page, '停用')
  await page.getByRole('dialog').getByRole('button', { name: '停用' }).click()
  await expect(page.getByRole('dialog', { name: '删除提示' })).toContainText('尚有未结工单')
  await tap(page, '确定')
  await tap(page, '返回')

  await tap(page, '回收站')
  await tap(page, '选择')
  const restore = page.locator('footer').getByRole('button', { name: '恢复' })
  await restore.click()
  await expect(page.getByText('请勾选要恢复的挖机')).toBeVisible()
  await page.getByText('C01').click()
  await page.getByText('C02').click()
  await restore.click()
  await tap(page, '确认')
  // With a list, `toContainText` accepts other cards around these two, as long as they appear in
  // this order.
  await expect(cards(page)).toContainText(['C01', 'C02'])
})

test('the list grows by a second page, and typing asks for the sites once', async ({ page, sim }) => {
  await sim.signIn(Role.diggerBoss)
  // Serves 13 machines in pages of ten, reading the page number from the body or else from the
  // query. Page 2 gives `slice(10, 20)`, which holds M11 to M13; a page number that arrives as
  // text is converted by the arithmetic.
  await page.route('**/diggerList*', (route) => {
    const request = route.request()
    const asked = request.postDataJSON()?.page ?? new URL(request.url()).searchParams.get('page')
    const all = Array.from({ length: 13 }, (_, i) => ({ id: i + 1, number: `M${i + 1}` }))
    const data = { total: 13, data: all.slice(10 * (asked - 1), 10 * asked) }
    return route.fulfill({ json: { status: 0, data } })
  })
  await page.clock.install()
  await page.goto('/#/diggerBoss/diggerManage')
  await cards(page).getByText('M10').scrollIntoViewIfNeeded()
  await page.mouse.wheel(0, 500)
  await cards(page).getByText('M13').click()
  await tap(page, '返回')
  // Coming back must keep the second page and the scroll position, or M13 would be out of view.
  await expect(cards(page).getByText('M13')).toBeInViewport()
  await cards(page).getByText('M13').click()

  await tap(page, '分配')
  const sheet = page.getByRole('dialog', { name: '分配工地' })
  await expect(sheet.getByText('前海湾')).toBeVisible()
  const before = (await sim.calls('/api/project/list')).length
  // With the clock stopped, no timer of the page can fire between two key presses. Resuming it
  // lets the search go out, and `slice(before)` must then hold a single request with the whole
  // text.
  await page.clock.pauseAt(Date.now() + 60_000)
  await sheet.getByRole('searchbox').pressSequentially('坪山文化中')
  await page.clock.resume()
  await expect(sheet.getByText('坪山文化中心')).toBeVisible()
  await expect(sheet.getByText('前海湾')).toBeHidden()
  await expect
    .poll(async () => (await sim.calls('/api/project/list')).slice(before))
    .toMatchObject([{ params: { title: '坪山文化中' } }])
})
