/*
 * Takes a fleet boss in a browser from the list of his sites to the figures of one site, against a
 * simulated server. What the page shows is compared with the server's own answers or with the
 * requests that sim has recorded. A test that needs a special answer installs its route before the
 * page is opened, because a request already on its way would miss it.
 */
import type { Page } from '@playwright/test'
import { pageOf } from '../../sim/server/reply'
import { Role } from '../../src/utils/roles'
import { goToWork, releaseTruck } from '../gate/steps'
import { askServer, buttonWith, tabWith } from '../steps'
import { expect, test, type Surroundings } from '../support'

const site = '滨江新城一期土石方工程'
const heading = (page: Page, name: string) => page.getByRole('heading', { name })
const back = (page: Page) => buttonWith(page, '返回').click()

async function openSite(page: Page, sim: Surroundings) {
  await sim.signIn(Role.carBoss)
  await page.goto('/')
  await heading(page, site).click()
  await expect(page.getByText('车辆数：')).toBeVisible()
}

test('the fleet boss sees the truck that the gate has just released', async ({ page, sim }) => {
  await goToWork(page, sim, 101)
  await releaseTruck(page)
  // The Swedish format writes the local day as year-month-day with dashes. toISOString would give
  // the day in UTC, which near midnight is another one.
  const today = new Date().toLocaleDateString('sv')
  const atGate = () => askServer(page, '/api/car/carCount', { projectId: 101, startDate: today })
  const newest = async () => (await atGate()).list[0]
  // Polls because the release may not be in the gate's list yet. Reading the plate and order
  // number before the first entry matches would tie the later checks to another truck.
  await expect
    .poll(newest)
    .toMatchObject({ muckplace: '盐田码头', mucktype: '黄土', manage_out_name: '王小敏' })
  const { car_plate_number: plate, order_sn, total: trips, driver_name } = await newest()
  const trucks: { car_plate_number: string; total: number }[] = (await atGate()).list
  // The boss's figures leave out 粤B5G618, so it is dropped before the sums. With 3, 2 and 4 trips
  // and the 4 on that plate, own.length is 2 and total is 5.
  const own = trucks.filter(({ car_plate_number }) => car_plate_number !== '粤B5G618')
  const total = own.reduce((sum, truck) => sum + truck.total, 0)

  await sim.signIn(Role.carBoss)
  await page.goto('/')
  const card = page.getByRole('listitem').filter({ hasText: site })
  await expect(card).toContainText(`管理${total}已完成(车)`)
  await card.click()
  await expect(buttonWith(page, '全部工单')).toHaveText(`${total}全部工单`)
  await expect(page.getByText(`车辆数：${own.length}工单数：${total}`)).toBeVisible()

  await tabWith(page, '车组统计').click()
  await expect(page.getByText(`车组数：2工单数：${total}`)).toBeVisible()
  await buttonWith(page, '白班一组').click()
  await expect(page.locator('.row', { hasText: plate })).toContainText(/盐田码头.*黄土/)
  await buttonWith(page, '收起').click()
  await expect(page.getByText(plate)).toBeHidden()

  await tabWith(page, '司机统计').click()
  await expect(page.getByRole('button', { expanded: true })).toContainText(driver_name || '-')
  await buttonWith(page, '车)盐田码头').first().click()
  await expect(page.locator('.van-popover')).toContainText('车)盐田码头')

  await tabWith(page, '车辆统计').click()
  await expect(buttonWith(page, plate)).toContainText(`累计: ${trips}车`)
  await buttonWith(page, plate).click()
  await expect(page.getByText(order_sn).first()).toBeVisible()
})

test('a return keeps the tab and counts again; a new visit begins with the trucks', async ({ page, sim }) => {
  const asked = async (path: string) => (await sim.calls(`/api/carteam/${path}`)).length
  await openSite(page, sim)
  await tabWith(page, '司机统计').click()
  await expect(page.getByText('司机数：')).toBeVisible()

  await buttonWith(page, '自倒工单').click()
  await expect(page).toHaveURL(/statOrderList\?startDate=\d{4}\/\d\d\/\d\d&endDate=.*&type=zd$/)
  await back(page)
  // Opening the site asked for the totals once and the return asks again, which makes 2. The
  // drivers' list stays at one request.
  await expect.poll(() => asked('projectOrderStatistic')).toBe(2)
  await expect(page.getByText('司机数：')).toBeVisible()
  await expect.poll(() => asked('getMyDriverStatistic')).toBe(1)

  await back(page)
  await expect(heading(page, '项目列表')).toBeVisible()
  // Without a network the second site can get no figures, so the dash further down shows that no
  // number is carried over from the first.
  await sim.set({ network: 'off' })
  await heading(page, '前海湾地铁站基坑工程').click()
  await expect(tabWith(page, '车辆统计')).toHaveAttribute('aria-selected', 'true')
  await expect(page.getByText('网络信号差，请稍后再试')).toHaveCount(2)
  await expect(buttonWith(page, '全部工单')).toHaveText('-全部工单')
})

test('many sites come page by page, also those that a search has found', async ({ page, sim }) => {
  // Even numbers become 西 and odd ones 东, so a search for 东 finds 15 of the 30.
  const all = Array.from({ length: 30 }, (_, i) => ({ id: 500 + i, title: `${i % 2 ? '东' : '西'}区${i}号` }))
  const asked: string[] = []
  await page.route('**/api/project/list', (route) => {
    const query = route.request().postDataJSON()
    const found = all.filter(({ title }) => title.includes(query.title ?? ''))
    // Paged requests are noted as search text plus page, such as 东2. A request for the whole list
    // is answered but not noted.
    if (query.isPage) asked.push(`${query.title ?? ''}${query.page}`)
    return route.fulfill({ json: { status: 0, data: query.isPage ? pageOf(found, query) : found } })
  })
  const cards = page.getByRole('heading', { level: 3 })
  async function scrollToEnd(count: number) {
    // Ten cards at first prove that one page was loaded before scrolling. The wheel is turned
    // repeatedly, because a new page moves the end further down.
    await expect(cards).toHaveCount(10)
    await expect(async () => {
      await page.mouse.wheel(0, 9000)
      await expect(page.getByText('没有更多了')).toBeVisible({ timeout: 300 })
    }).toPass()
    await expect(cards).toHaveCount(count)
  }

  await sim.signIn(Role.carBoss)
  await page.goto('/')
  await scrollToEnd(30)
  await page.evaluate(() => scrollTo(0, 0))
  await page.getByPlaceholder('搜索').fill('东')
  await page.getByPlaceholder('搜索').press('Enter')
  await scrollToEnd(15)
  // 30 sites fill three pages of ten and 15 fill two. The exact list also rules out a page asked
  // for twice or past the end.
  expect(asked).toEqual(['1', '2', '3', '东1', '东2'])

  await page.evaluate(() => scrollTo(0, 0))
  await page.getByPlaceholder('搜索').fill('')
  await expect(heading(page, '西区0号')).toBeVisible()

  await page.getByPlaceholder('搜索').fill('东')
  await page.getByPlaceholder('搜索').press('Enter')
  await expect(heading(page, '西区0号')).toBeHidden()
  await buttonWith(page, '人员管理').click()
  await back(page)
  await expect(heading(page, '西区0号')).toBeVisible()
  await expect(page.getByPlaceholder('搜索')).toHaveValue('')
})

test("the home follows the connection, but leaves another role's sites alone", async ({ page, sim }) => {
  const connection = (event: string) => page.evaluate((name) => dispatchEvent(new Event(name)), event)
  const loads = async () =>
    (await sim.calls('/api/project/list')).filter(({ params }) => (params as { isPage: number }).isPage)
      .length
  await askServer(page, '/api/user/addUserToProject', { mobile: '13800000002', roleId: Role.siteAdmin })
  await sim.signIn(Role.carBoss)
  await page.goto('/')
  await expect(page.getByText('没有更多了')).toBeAttached()
  await connection('offline')
  await expect(heading(page, site)).toBeVisible()
  await connection('online')
  await expect.poll(loads).toBe(2)

  await page.getByRole('link', { name: '泥头车老板' }).click()
  await page.getByText('工地管理员').click()
  await expect(page).toHaveURL(/siteAdmin\/home$/)
  await expect(heading(page, site)).toBeVisible()
  // The fleet boss's home is no longer open, so these events must not reload its list: the count
  // stays at 2, from the opening and the first 'online'.
  await connection('offline')
  await connection('online')
  await heading(page, site).click()
  await expect(page.getByText('请选择上班班次')).toBeVisible()
  await expect.poll(loads).toBe(2)
})

test('the menu waits for the work configuration; where tracks are allowed, a site leads to them', async ({
  page,
  sim,
}) => {
  // Appends one assignment to the real file: it runs last and wins, while the other settings stay
  // as they are.
  await page.route('**/baseConfig.js*', async (route) => {
    const response = await route.fetch()
    await route.fulfill({
      response,
      body: `${await response.text()}\nAppBaseConfig.isTrackPermission = false`,
    })
  })
  // The route reads this variable at the time of a request, so a new value counts from the next
  // load of the menu.
  let config: object = { status: -1 }
  await page.route('**/captainWorkConfig', (route) => route.fulfill({ json: config }))
  await sim.signIn(Role.carBoss)
  await page.goto('/')
  await expect(page.locator('.marker', { hasText: site })).toBeAttached()
  await expect(page.getByText('菜单加载失败')).toBeVisible()
  await expect(buttonWith(page, '车组管理')).toBeHidden()

  config = { status: 0, data: { is_photo: 0 } }
  await buttonWith(page, '重试').click()
  await expect(buttonWith(page, '车组管理')).toBeVisible()
  await expect(buttonWith(page, '考勤记录')).toBeHidden()

  config = { status: 0, data: { is_photo: 1 } }
  await heading(page, site).click()
  await buttonWith(page, '轨迹查询').click()
  await expect(page).toHaveURL(`/#/carBoss/carTrack?title=${site}`)
  await page.goto('/#/carBoss/home')
  await expect(buttonWith(page, '考勤记录')).toBeVisible()
})
