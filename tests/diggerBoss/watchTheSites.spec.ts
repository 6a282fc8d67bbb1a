/*
 * Follows a boss and an administrator from the list of sites into a site's tabs, photos,
 * statistics and maps. The tests compare what is shown with the requests recorded by `sim`, to
 * catch data that is fetched twice or not again. Several of them break the network or replace one
 * answer with `page.route` and then expect the page to recover at the next try. The site named in
 * `SITE` has machines at work, and most of the expected values come from it.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { buttonWith, tab } from '../steps'
import { expect, test } from '../support'

const SITE = '坪山文化中心基坑工程'
const API = '/diggerapi/digger/'
/**
 * The function runs inside the browser and cannot see this file's variables, so the key is passed
 * as an argument. A key that is not stored gives null.
 */
const stored = (page: Page, key: string) => page.evaluate((name) => localStorage.getItem(name), key)

test('the boss opens a site, looks through its tabs, and finds them again after a loading', async ({
  page,
  sim,
}) => {
  await sim.signIn(Role.diggerBoss)
  // Soon after midnight today has no photos yet.
  await page.clock.setSystemTime(Date.now() - 86_400_000)
  await page.goto('/')
  await page.getByPlaceholder('搜索').fill('文化')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('article')).toHaveText([/2开工挖机0停工挖机/])

  // A site that fails to open must leave the list usable, since the same card is tapped again once
  // the network is back.
  await sim.set({ network: 'off' })
  await page.getByRole('article').click()
  await expect(page.getByText('网络信号差，请检查!')).toBeVisible()
  await sim.set({ network: 'fine' })
  await page.getByRole('article').click()
  await expect(page.getByText('上班挖机司机:李铁牛；周大力；')).toBeVisible()

  await page.getByText('挖机司机：李铁牛').first().click()
  await expect(page).toHaveURL(/digMachineOrderInfo\?startTime=.*driverId=13&id=\d+$/)
  await buttonWith(page, '返回').click()
  await expect.poll(() => sim.calls(`${API}getCountByDate`)).toHaveLength(2)
  // Searching the parameters as JSON text finds `startTime` at any depth. Exactly one request may
  // lack it, including those made after coming back from the driver's page.
  const days = await sim.calls(`${API}orderLoadingList`)
  expect(days.filter(({ params }) => !JSON.stringify(params).includes('startTime'))).toHaveLength(1)

  await tab(page, '装车照').click()
  await buttonWith(page, '查看照片').first().click()
  await buttonWith(page, '上一页').click()
  await expect(page.getByText('没有更多图片了')).toBeVisible()
  await page.locator('.van-image-preview__close-icon').click()
  await buttonWith(page, '查看照片').nth(2).click()
  await buttonWith(page, '上一页').click()
  // The match must be exact, because 1/ 2 is also the beginning of 1/ 20.
  await expect(page.getByText('1/ 2', { exact: true })).toBeVisible()
  await page.locator('.van-image-preview__close-icon').click()

  await tab(page, '工作统计').click()
  await expect(page.getByRole('row', { name: '挖机编号 A01 A02' }).first()).toBeVisible()
  await tab(page, '车牌统计').click()
  await page.getByRole('button', { name: '挖机：A01' }).click()
  await expect(page.getByText('车牌号码')).toBeVisible()

  // The answer by muck type comes after the one by excavator.
  let release!: () => void
  // A promise runs its function at once, so `release` is set before anything can call it. The
  // first grouping request waits for it, while `times: 1` lets the next one, from the 挖机 tab, pass
  // and be answered first.
  const released = new Promise<void>((resolve) => (release = resolve))
  await page.route('**/getGroupByDiggerPlate*', (route) => released.then(() => route.continue()), {
    times: 1,
  })
  await tab(page, '土类型').click()
  await tab(page, '挖机').click()
  await expect(page.getByRole('button', { name: /^A01 装车单/ })).toBeVisible()
  // The wait is set up before the release so that the response cannot be missed, and `finished`
  // waits for its body. The second check then proves that the late answer did not replace the rows
  // of the tab now open.
  const late = page.waitForResponse('**/getGroupByDiggerPlate*')
  release()
  await (await late).finished()
  await expect(page.getByRole('button', { name: /^A01 装车单/ })).toBeVisible()
})

test('hundreds of photos are previewed 300 at a time', async ({ page, sim }) => {
  const totalImgList = Array.from({ length: 305 }, (_, i) => `loading/900010/0/${i}.png`)
  await page.route('**/orderLoadingImgList*', (route) =>
    route.fulfill({ json: { status: 0, data: { nowData: '2026-03-02', totalImgList } } }),
  )
  await sim.signIn(Role.diggerBoss)
  await page.goto('/')
  await page.getByText(SITE).click()
  await tab(page, '装车照').click()
  // The second photo is file 1, and its batch of 300 starts there. File 0 therefore forms a batch
  // of its own, shown as 1/ 1, and going forward from it returns to file 1 at 1/ 300.
  await buttonWith(page, '查看照片').nth(1).click()
  const position = page.locator('.van-image-preview__index')
  await expect(position).toHaveText('1/ 300')
  await expect(buttonWith(page, '下一页')).toBeHidden()

  // A press that follows another too soon is ignored.
  const turn = (name: string, to: string) =>
    expect(async () => {
      // The press and its check are repeated together, and the short timeout makes an ignored
      // press be tried again soon.
      await buttonWith(page, name).click()
      await expect(position).toHaveText(to, { timeout: 1000 })
    }).toPass()
  await turn('上一页', '1/ 1')
  await expect(page.locator('.van-image-preview img')).toHaveAttribute('src', /\/0\.png$/)
  await turn('下一页', '1/ 300')
  await expect(page.locator('.van-image-preview img').first()).toHaveAttribute('src', /\/1\.png$/)
})

test('the statistics ask for all sites once, and for each site at its tab', async ({ page, sim }) => {
  await sim.signIn(Role.diggerBoss)
  await page.goto('/')
  await expect(page.getByText(SITE)).toBeVisible()
  await buttonWith(page, '数据统计').click()
  await expect(page.getByText('1开工项目')).toBeVisible()
  await expect(page.getByText('周大力')).toBeVisible()
  await tab(page, '滨江新城一期土石方工程').click()
  await expect(page.getByText('暂无数据')).toHaveCount(2)
  const calls = await sim.calls(`${API}getCountByDate`)
  // The total over all sites is the request without a `projectId`. Returning one entry shows that
  // switching tabs did not ask for it again.
  expect(calls.filter(({ params }) => !JSON.stringify(params).includes('projectId'))).toHaveLength(1)
})

test('the statistics find their sites without the workbench, at the second try', async ({ page, sim }) => {
  await sim.signIn(Role.diggerBoss)
  // The page is opened by its own address, so no earlier page has loaded the sites. Its first
  // request for them is cut off, and 重试 has to fetch them.
  await page.route('**/api/project/list*', (route) => route.abort(), { times: 1 })
  await page.goto('/#/diggerBoss/projectStatInfo')
  await expect(page.getByText('网络信号差，请检查!')).toBeVisible()
  await buttonWith(page, '重试').click()
  await expect(tab(page, SITE)).toHaveAttribute('aria-selected', 'true')
  await expect(page.getByText('周大力')).toBeVisible()
})

test("an administrator gets the entries that he was granted, and may print a site's loadings", async ({
  page,
  sim,
}) => {
  await sim.signIn(Role.diggerAdmin)
  await page.goto('/')
  await expect(page.getByRole('navigation')).toHaveText(/加入老板\s*挖机管理\s*人员管理\s*工作配置/)
  await page.getByText(SITE).click()
  // Opening a site as an administrator stores the id of the boss whose data he sees. Going back to
  // his home page must remove it, which is checked at the end.
  await expect.poll(() => stored(page, 'TRV_DIGGER_BOSS_ID')).toBe('13')
  await page.getByText('挖机司机：李铁牛').first().click()
  await expect(page).toHaveURL(/isPrint=true/)
  await buttonWith(page, '返回').click()
  // Seeing this heading first shows that the page is drawn; otherwise the check that 自定义 is hidden
  // would also pass on an empty page.
  await expect(page.getByText('工地数据统计')).toBeVisible()
  await expect(page.getByText('自定义')).toBeHidden()
  await buttonWith(page, '返回').click()
  await expect(page).toHaveURL(/diggerAdmin\/home/)
  await expect.poll(() => stored(page, 'TRV_DIGGER_BOSS_ID')).toBeNull()
})

test("the site's small map shows the machines at work, and a tap opens the live map, also after a reload", async ({
  page,
  sim,
}) => {
  await sim.signIn(Role.diggerBoss)
  await page.goto('/')
  await page.getByText(SITE).click()
  const labels = page.locator('.site-label.machine')
  // The first round changes nothing and the second reloads, so the same checks cover both. A label
  // reads like A01(3.5h；12车), and the list demands exactly two of them.
  for (const reload of [() => Promise.resolve(), () => page.reload()]) {
    await reload()
    await expect(labels).toHaveText([/^A01\([\d.]+h；\d+车\)$/, /^A02/])
    await expect(page.getByText('上班挖机司机:李铁牛；周大力；')).toBeVisible()
  }
  await buttonWith(page, '查看地图').click()
  await expect(page).toHaveURL(/diggerMapLocat/)
  await expect(page.getByText(SITE).first()).toBeVisible()
  await page.reload()
  await expect(page.getByText(SITE).first()).toBeVisible()
})
