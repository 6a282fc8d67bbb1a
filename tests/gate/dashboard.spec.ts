/*
 * Drives the dashboard of a gate, and a driver's own figures, in a browser, and compares what is
 * shown with the calls that `sim` has recorded. The gate tests sign in before openGate, which ends
 * on the scan page with a truck in the list. lookBack picks yesterday and a shift and returns the
 * date, which the tests then expect in the parameters of the next call. Where an answer has to be
 * very long or impossible to draw, a page route takes the place of the simulated server.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { pullAndRead } from '../pull'
import { askServer } from '../steps'
import { expect, test } from '../support'

/**
 * Needs a signed-in site administrator, since the address awaited is his. It returns only once a
 * truck is on the screen, so that the caller starts from a drawn list.
 */
async function openGate(page: Page) {
  await page.goto('/')
  await page.getByRole('heading', { name: '滨江新城一期土石方工程' }).click()
  await page.getByRole('button', { name: '白班' }).click()
  await expect(page).toHaveURL(/siteAdmin\/scan$/)
  await expect(page.getByRole('button', { name: '粤BD12345' }).first()).toBeVisible()
}

/** Chooses yesterday and a shift. */
async function lookBack(page: Page, shift: string) {
  // One day is 86400000 ms. Year, month and day below all come from this value and not from today,
  // so on 1 March the last day of February is sought, in February's part of the calendar.
  const day = new Date(Date.now() - 86400000)
  await page.getByRole('button', { name: /\(24小时\)/ }).click()
  await page.getByRole('button', { name: shift, exact: true }).click()
  // Day numbers recur in each month that the calendar shows, so the cell is sought only within the
  // month that carries a title such as 2026年2月.
  const month = page.locator('.van-calendar__month', {
    hasText: `${day.getFullYear()}年${day.getMonth() + 1}月`,
  })
  // The closing anchor matters: without it day 2 would match 20 to 29 as well, and the click would
  // fail on several cells.
  await month.getByRole('gridcell', { name: new RegExp(`^● ${day.getDate()}$`) }).click()
  await page.getByRole('button', { name: '确定' }).click()
  // The Swedish locale writes the local date as 2026-03-01, the form that the recorded startDate
  // and endDate have.
  return day.toLocaleDateString('sv')
}

test('a guard looks at the night before, and at the orders of a truck', async ({ page, sim }) => {
  await sim.signIn(Role.siteAdmin)
  await openGate(page)
  // A function and not a stored list, so that each poll reads the calls anew.
  const counts = () => sim.calls('/api/count/projectOrderCount')
  const trucks = () => sim.calls('/api/car/carOrderBills')
  // The call made on opening has to be recorded before the day is changed. Only then is the entry
  // at index 1 surely the one that lookBack has caused.
  await expect.poll(counts).toHaveLength(1)
  const date = await lookBack(page, '晚班')
  const night = { projectId: 101, workType: 'night', startDate: date, endDate: date }
  await expect.poll(counts).toHaveLength(2)
  await expect.poll(async () => (await counts())[1]?.params).toMatchObject(night)
  await expect(page.getByRole('button', { name: '全部工单' })).toHaveText('18全部工单')

  const panel = ['/api/report/assign', '/api/muckplace/getPlaceTeamCarCount']
  // The calls for trucks so far. The last line of the test compares with this number: neither the
  // tab nor the way back may fetch the list again.
  const asked = await trucks()
  await page.getByRole('tab', { name: '渣土场', exact: true }).click()
  const plate = page.getByRole('button', { name: /^1 ?粤B/ })
  await expect(plate.first()).toBeVisible()
  await expect(page.locator('svg').getByText('06:00')).toBeVisible()
  // The plates and the chart's 06:00 label have been awaited, so the calls are read once, without
  // a poll. The comparison is strict: each address once, and in the order of `panel`.
  const places = await sim.calls(...panel)
  expect(places.map(({ name }) => name)).toEqual(panel)
  for (const { params } of places) expect(params).toMatchObject(night)

  await plate.first().click()
  await expect(page).toHaveURL(
    new RegExp(`/common/orderList\\?start_date=${date}&end_date=${date}&isAssign=1`),
  )
  await page.goBack()
  await expect(page.getByRole('tab', { name: '渣土场', exact: true })).toHaveAttribute(
    'aria-selected',
    'true',
  )
  await expect(plate.first()).toBeVisible()
  // Coming back asks for the counts a third time, still for the chosen night, so the choice must
  // outlive the visit to the orders. The panel keeps its two calls, which means that it is drawn
  // from what it already had.
  await expect.poll(counts).toHaveLength(3)
  await expect.poll(async () => (await counts())[2]?.params).toMatchObject(night)
  await expect.poll(() => sim.calls(...panel)).toHaveLength(2)
  expect(await trucks()).toHaveLength(asked.length)
})

test('two thousand trucks in a day can be looked through', async ({ page, sim }) => {
  // The plates run from 粤BD12345 to 粤BD14344. All have the same length, so none is a part of
  // another and a search by text finds a single truck.
  const plates = Array.from({ length: 2000 }, (_, i) => `粤BD${12345 + i}`)
  await page.route('**/api/car/carOrderBills', (route) => {
    const list = plates.map((car_plate_number) => ({ car_plate_number, status: 4 }))
    return route.fulfill({ json: { status: 0, data: { date: '2026-03-02', list, nextDateTime: '1' } } })
  })
  await sim.signIn(Role.siteAdmin)
  await openGate(page)

  const rows = page.getByRole('button', { name: '累计: 1车' })
  await expect(rows.first()).toBeVisible()
  // Fewer than 200 buttons for 2000 trucks shows that only a part of the list is in the document.
  // The check is repeated at the bottom, because rows that were added on scrolling but not removed
  // would show up there.
  expect(await rows.count()).toBeLessThan(200)
  await page.evaluate(() => scrollTo(0, document.body.scrollHeight))
  await expect(page.getByText(plates[1999])).toBeVisible()
  expect(await rows.count()).toBeLessThan(200)

  await page.getByText(plates[1999]).click()
  await expect(page).toHaveURL(/orderList/)
  await page.goBack()
  // Being visible would not be enough here: the list has to return to the place where the guard
  // left it, 2000 rows down.
  await expect(page.getByText(plates[1999])).toBeInViewport()
})

test.describe('by touch', () => {
  test.use({ hasTouch: true })

  test('a pull at the gate succeeds only with a network', async ({ page, sim }) => {
    await sim.signIn(Role.siteAdmin)
    await openGate(page)
    await pullAndRead(page, '刷新成功')

    // The same pull has just succeeded, so the network is the only thing that differs in the
    // second one.
    await sim.set({ network: 'off' })
    await pullAndRead(page, '刷新失败')
    await expect(page.getByText('网络信号差，请稍后再试')).toBeVisible()
  })
})

test('an answer that can’t be drawn costs its panel only, and can be asked for again', async ({
  page,
  sim,
}) => {
  const list = [{ car_plate_number: '粤B99999', status: 4, finish_time: 20260302 }]
  await sim.signIn(Role.siteAdmin)
  await openGate(page)
  // Routed after openGate, so the page has drawn good trucks first and meets this answer only when
  // the search asks again.
  await page.route('**/api/car/carOrderBills', (route) => {
    // A request without dateTime gets the one truck; a later one, which carries it, gets null and
    // so ends the list. Both the error text and 没有更多了 can then be on the page together.
    const isFirstDay = !route.request().postData()?.includes('dateTime')
    const data = isFirstDay ? { date: '2026-03-02', list, nextDateTime: '1' } : null
    return route.fulfill({ json: { status: 0, data } })
  })
  await page.getByPlaceholder('请输入车牌搜索').fill('粤B')
  await expect(page.getByText('部分内容无法显示')).toBeVisible()
  await expect(page.getByText('没有更多了')).toBeVisible()
  await expect(page.getByRole('button', { name: '全部工单' })).toBeVisible()

  // The routes must go before the retry, or it would get the same answer again.
  await page.unrouteAll()
  await page.getByRole('button', { name: '重试' }).click()
  await expect(page.getByRole('button', { name: '粤BD12345' }).first()).toBeVisible()
  await expect(page.getByText('部分内容无法显示')).toBeHidden()
})

test('a truck driver looks at his own figures, site by site', async ({ page, sim }) => {
  // His simulated releases of the last hours may all be yesterday's.
  const released = { index: 1, orderSn: 'OUT1', projectId: 101, plateNumber: '粤B7K777', manageOutId: 3 }
  // The locale gives local time as 2026-03-02 14:05:09. An order finished now belongs to today, so
  // the figure checked below can't be zero just after midnight.
  await askServer(page, '/native/order', { ...released, finishTime: new Date().toLocaleString('sv') })
  await sim.signIn(Role.driver)
  await page.goto('/#/siteCarDriver/home')
  await page.getByRole('button', { name: '详情' }).click()
  const figures = () => sim.calls('/api/report/getProjectStatistics')
  const done = page.locator('dl > div', { hasText: '完成工单' })
  await expect(done).toContainText(/[1-9]/)
  const date = await lookBack(page, '白班')
  await page.getByRole('tab', { name: '龙华科技园地块平整' }).click()
  // The third call is the one for the new tab. It must carry project 103 together with the day and
  // shift that were chosen under the former tab.
  await expect.poll(figures).toHaveLength(3)
  await expect
    .poll(async () => (await figures())[2]?.params)
    .toMatchObject({
      ...{ userId: 3, roleId: Role.driver, driverOutId: 3, projectId: 103 },
      ...{ workType: 'day', startDate: date, endDate: date },
    })

  await sim.set({ network: 'off' })
  await page.getByRole('tab', { name: '光明湖水库清淤工程' }).click()
  // Figures of the former site must not stay under the new tab when their replacement can't be
  // fetched.
  await expect(done).toBeHidden()
  await sim.set({ network: 'fine' })
  await page.getByRole('button', { name: '重试' }).click()
  // Any digit will do here, zero included, because the site may have had no orders on that shift.
  await expect(done).toContainText(/\d/)
})
