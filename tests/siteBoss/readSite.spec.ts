/*
 * Checks the boss's view of one site against the gate and against what is reloaded or kept when he
 * moves around. `tile` and `countOf` read the counters, and `sim.calls` shows which navigation
 * caused new requests. In the first test the gate's figures must be taken before the role changes,
 * since the boss's page is compared with them. The other tests move between sites and through the
 * tabs to see that figures belong to the right site and that the chosen tab stays.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { goToWork, releaseTruck } from '../gate/steps'
import { pullAndRead } from '../pull'
import { askServer, tab } from '../steps'
import { expect, test } from '../support'

/**
 * The name must be a number or dashes followed by the label and nothing else, so `全部工单` does not
 * match the boss's `全部工单数`. `12全部工单` fits, and so does `-历史总工单`.
 */
const tile = (page: Page, label: string) =>
  page.getByRole('button', { name: new RegExp(`^[\\d-]+ ?${label}$`) })
/**
 * `parseInt` stops at the first character that is not a digit, so `12全部工单` gives 12. A tile
 * showing only `-` gives NaN, which fails any comparison, so a poll keeps waiting.
 */
const countOf = async (page: Page, label: string) => parseInt(await tile(page, label).innerText())
const openSite = (page: Page, name: string) => page.getByRole('heading', { name }).click()

test('the boss sees the truck that the gate has just released, and the same figures', async ({
  page,
  sim,
}) => {
  await sim.set({ plates: ['粤B2K956'] })
  await goToWork(page, sim, 101)
  await expect(tile(page, '全部工单')).toHaveText(/^\d/)
  const total = (await countOf(page, '全部工单')) + 1
  await releaseTruck(page)
  await expect.poll(() => countOf(page, '全部工单')).toBe(total)
  // Looked up afresh on whichever page is open, so the same locator reads the gate's total first
  // and the boss's later.
  const today = page.getByText('出场车数').first()
  await expect(today).toContainText(`出场车数：${total}`)
  const atGate = await today.innerText()

  await page.goto('about:blank')
  await sim.signIn(Role.siteBoss)
  await page.goto('/')
  await openSite(page, '滨江新城一期土石方工程')
  await expect(tile(page, '全部工单数')).toHaveText(`${total}全部工单数`)
  await expect(today).toHaveText(atGate)
  await expect(page.getByRole('button', { name: '粤B' }).first()).toContainText('粤B2K956')
  await expect(page.getByText('当前上班管理员:王小敏；')).toBeVisible()
  await expect(tile(page, '进场记录')).toBeHidden()
  // Each order counts under one of the two kinds, so together they must give the total, including
  // the truck just released.
  expect((await countOf(page, '渣土场工单')) + (await countOf(page, '自倒工单'))).toBe(total)
  await tab(page, '车队').click()
  await expect(page.getByText(`工单总数：${total}`)).toBeVisible()

  await tab(page, '土类型').click()
  await expect(page.getByText('黄土').first()).toBeVisible()
  const loads = () =>
    sim.calls('/api/count/myOrderCount', '/api/car/carOrderBills', '/api/car/countByCarPlaceTypeNew')
  // Coming back from the order list must keep the tab and its figures without a single new
  // request, whereas coming back from the export starts again at the first figures and loads anew.
  const before = await loads()
  await tile(page, '渣土场工单').click()
  await expect(page).toHaveURL(/statOrderList\?startDate=\d+\/\d\d\/\d\d&endDate=.*&type=ztc$/)
  await expect(page.getByRole('article').first()).toContainText('粤B2K956')
  await page.goBack()
  await expect(tab(page, '土类型')).toHaveAttribute('aria-selected', 'true')
  await expect(page.getByText('黄土').first()).toBeVisible()
  expect(await loads()).toHaveLength(before.length)

  await page.getByRole('link', { name: '导出数据' }).click()
  await expect(page).toHaveURL(/exportData/)
  await page.goBack()
  await expect(tab(page, '车辆')).toHaveAttribute('aria-selected', 'true')
  // At least two, not an exact number: the fresh view sends more than one of these requests.
  await expect.poll(async () => (await loads()).length).toBeGreaterThanOrEqual(before.length + 2)
})

test('a mark left over from one site never shows its figures under another', async ({ page, sim }) => {
  await sim.signIn(Role.siteBoss)
  await page.goto('/')
  await openSite(page, '滨江新城一期土石方工程')
  await expect.poll(() => countOf(page, '历史总工单')).toBeGreaterThan(0)
  await page.getByRole('button', { name: '人员管理' }).click()
  await expect(page).toHaveURL(/staffmanage/)
  // Jumps over the site's own page straight to the home. The site is thus left without an ordinary
  // return to it, which is how something remembered for it could still be lying around.
  await page.evaluate('history.go(-2)')

  await page.route('**/api/count/myOrderCount', (route) => route.abort(), { times: 1 })
  await openSite(page, '前海湾地铁站基坑工程')
  await expect(page.getByText('网络信号差，请稍后再试')).toBeVisible()
  // The dash shows that the failed load left no number, least of all the one from the site opened
  // before.
  await expect(tile(page, '历史总工单')).toHaveText('-历史总工单')
  await page.getByRole('button', { name: '重试' }).click()
  await expect.poll(() => countOf(page, '历史总工单')).toBeGreaterThan(0)
  await expect
    .poll(async () => (await sim.calls('/api/car/carOrderBills')).pop()?.params)
    .toMatchObject({ projectId: 102 })
  await tile(page, '进场记录').click()
  await expect(page).toHaveURL(/scanInList\?startDate=/)
})

test('every tab has its figures, and a pull renews them with the counts', async ({ page, sim }) => {
  // The server takes the configuration as a JSON string. Site 104 is set to use diggers before it
  // is opened, and the list of tabs expected below includes theirs.
  const config = JSON.stringify({ in_out: { isDigger: 1, diggerManage: 1 } })
  await askServer(page, '/api/projectConfig/set', { projectId: 104, config })
  await sim.signIn(Role.siteBoss)
  await page.goto('/')
  await openSite(page, '光明湖水库清淤工程')

  // One text per tab, in the order of the tabs; `车牌号码` stands twice because two neighbouring tabs
  // show it. The number of tabs must match the length of this list.
  const figures = [
    '出场车数',
    '统计方式',
    '白班',
    '粤B',
    '车牌号码',
    '车牌号码',
    '车队总数',
    '号挖机',
    '装车单：',
  ]
  await expect(page.getByRole('tab')).toHaveCount(figures.length)
  for (const [i, text] of figures.entries()) {
    await page.getByRole('tab').nth(i).click()
    // The filter passes over matches in panels that are hidden, which `first()` might otherwise
    // pick.
    await expect(page.locator('.figures').getByText(text).filter({ visible: true }).first()).toBeVisible()
  }

  const loads = () => sim.calls('/api/count/myOrderCount', '/diggerapi/digger/getCountByDigger')
  const before = await loads()
  // The loop may have left the page scrolled, and the pull has to begin at the top.
  await page.evaluate('scrollTo(0, 0)')
  await pullAndRead(page, '刷新成功')
  // One pull brings two more requests in total for the counts and the digger figures, and the last
  // tab stays chosen.
  await expect.poll(loads).toHaveLength(before.length + 2)
  await expect(page.getByRole('tab').last()).toHaveAttribute('aria-selected', 'true')
  await expect(page.getByText('装车单：').first()).toBeVisible()
})
