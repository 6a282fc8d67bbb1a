/*
 * Works the track cards of the order list and the dialogs behind them: loading on sight, playback,
 * live position, other time ranges, failures and drawing speed. openOrders signs in and gives the
 * first card, and enlarge opens its large map. The plate in a request decides the answer, so askAs
 * can give one order the outcome of another truck. Requests are counted with sim.calls, while
 * inUse asks the page how many maps and drives it still holds.
 */
import type { Locator, Page } from '@playwright/test'
import dayjs from 'dayjs'
import { Role } from '../src/utils/roles'
import { expect, test, type Surroundings } from './support'

const TRACK = '/api/car/getCarHistoryNew'
const daysAgo = (days: number) => dayjs().subtract(days, 'day').format('YYYY-MM-DD')

/** The site boss looks at earlier trips of a truck to its dumping place. */
async function openOrders(page: Page, sim: Surroundings, plate = '粤BD12345') {
  await sim.signIn(Role.siteBoss)
  // Runs before the page's own scripts at every load, so the project is still chosen after the
  // reloads in the tests.
  await page.addInitScript(() => localStorage.setItem('Project.Selected.id', '101'))
  await page.goto(
    `/#/common/orderList?start_date=${daysAgo(3)}&end_date=${daysAgo(2)}&isAssign=1&car_plate_number=${plate}`,
  )
  // A locator is looked up anew at each use, so the card can still be used after a reload.
  return page.locator('.order-track').first()
}

/**
 * Waits until the card has stopped loading before it taps. The dialog is looked for in the whole
 * page, not inside the card.
 */
async function enlarge(card: Locator) {
  await expect(card.getByText('加载中...')).toBeHidden()
  await card.getByRole('button', { name: '放大地图' }).click()
  return card.page().getByRole('dialog', { name: '车辆轨迹' })
}

/** Lets the track service answer as for another plate. */
const askAs = (page: Page, vclN: string) =>
  page.route(`**${TRACK}`, (route) =>
    route.continue({ postData: { ...route.request().postDataJSON(), vclN } }),
  )

/**
 * mapsInUse belongs to the page and is unknown to TypeScript here, so it is called from a string
 * and its result is cast.
 */
const inUse = (page: Page) => page.evaluate('mapsInUse()') as Promise<{ maps: number; drives: number }>

test('only the cards that are looked at ask for their tracks, and only once', async ({ page, sim }) => {
  const first = await openOrders(page, sim)
  await expect(first).toContainText('公里')
  expect(await sim.calls(TRACK)).toHaveLength(1)
  const second = page.locator('.order-track').nth(1)
  // Going to the second card, back and there again adds one request in all: 1 becomes 2, not 4.
  for (const card of [second, first, second]) {
    await card.scrollIntoViewIfNeeded()
    await expect(card).toContainText('公里')
  }
  expect(await sim.calls(TRACK)).toHaveLength(2)
})

test('a track is played, paused, dragged and sped up', async ({ page, sim }) => {
  const card = await openOrders(page, sim)
  // A few rows have no fix: through them the way would be thousands of kilometres long.
  await expect(card).toContainText(/起:.+终:.+\(1\d\.\d\d公里\)|终:.+\(1\d\.\d\d公里\).*起:/)
  await card.locator('.map-box').tap()
  const view = page.getByRole('dialog', { name: '车辆轨迹' })
  const press = (name: string) => view.getByRole('button', { name, exact: true }).click()
  const at = async () => Number(await view.getByRole('slider').getAttribute('aria-valuenow'))
  const drives = async () => (await inUse(page)).drives
  await expect(view.locator('path.circle')).toHaveCount(1)
  const start = await view.locator('time').first().innerText()

  await press('播放')
  await expect.poll(at).toBeGreaterThan(1)
  await press('暂停')
  expect(await drives()).toBe(0)
  await expect(view.locator('time').first()).not.toHaveText(start)
  await press('停止')
  await expect(view.locator('time').first()).toHaveText(start)
  // A stopped track is one line; once it plays, there are three. Later checks use this count to
  // tell the two states apart.
  await expect(view.locator('path.line')).toHaveCount(1)

  const row = (await view.locator('.slider').boundingBox())!
  async function dragTo(part: number) {
    await page.mouse.move(row.x + 20, row.y + 20)
    await page.mouse.down()
    // Several small moves make this a drag. The drive has to stand still while the button is down,
    // and the value is read before the release, since playback may then go on.
    await page.mouse.move(row.x + row.width * part, row.y + 20, { steps: 3 })
    expect(await drives()).toBe(0)
    const chosen = await at()
    await page.mouse.up()
    return chosen
  }
  const middle = await dragTo(0.5)
  expect(middle).toBeGreaterThan(30)
  await press('播放')
  await expect.poll(at).toBeGreaterThan(middle + 1)
  await expect(view.locator('path.line')).toHaveCount(3)
  // Dragged while playing, so the truck drives on by itself after the release. After the drag from
  // a stop, 播放 had to be pressed.
  const earlier = await dragTo(0.3)
  expect(earlier).toBeLessThan(middle)
  await expect.poll(at).toBeGreaterThan(earlier + 1)

  await press('倍速')
  await page.getByRole('menuitem', { name: 'X3' }).click()
  // At the first speed this would take half a minute.
  await expect.poll(at, { timeout: 15000, intervals: [100] }).toBeGreaterThan(40)
  // So near the end the truck soon arrives: playback ends by itself, the button says 播放 again and
  // the slider is back at 0.
  await dragTo(0.95)
  await expect(view.getByRole('button', { name: '播放' })).toBeVisible()
  expect(await at()).toBe(0)

  await press('播放')
  await press('返回')
  await expect(page).toHaveURL(/orderList/)
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('工单详情')
  expect(await drives()).toBe(0)

  await enlarge(card)
  await press('播放')
  // Leaves the page with the dialog open and the truck driving. Changing the hash loads no new
  // document, so the counts reach 0 only if the app has cleared up itself.
  await page.evaluate(() => (location.hash = '/setting'))
  await expect(view).toBeHidden()
  expect(await inUse(page)).toEqual({ maps: 0, drives: 0 })
})

test('the boss looks where the truck is now; a late position leaves the track alone', async ({
  page,
  sim,
}) => {
  const view = await enlarge(await openOrders(page, sim))
  const [track, live] = ['工单车辆轨迹', '实时车辆位置'].map((name) => view.getByRole('button', { name }))
  await live.click()
  await expect(view.locator('.marker')).toHaveText(['粤BD12345'])
  await expect(view.locator('[data-view]')).toHaveAttribute('data-view', /at 18$/)
  await expect(view.getByText('轨迹回放')).toBeHidden()
  await track.click()
  await expect(view.locator('path.circle')).toHaveCount(1)

  // Stops the live request halfway. The tap comes only after the route is set, and held resolves
  // when the request arrives, with a function that lets it go on. A function is handed over so
  // that nothing is sent before release is called.
  const held = new Promise<() => Promise<void>>((hold) => {
    void page.route(`**${TRACK}`, (route) => hold(() => route.continue())).then(() => live.click())
  })
  const release = await held
  await expect(view.getByRole('button', { name: '加载中...' })).toBeVisible()
  await track.click()
  // The driver's track is already chosen again when the answer comes. Listening starts before the
  // release so that the end of the request can't be missed.
  await Promise.all([page.waitForEvent('requestfinished'), release()])
  await view.getByRole('button', { name: '播放' }).click()
  await expect(view.locator('path.line')).toHaveCount(3)

  // The route set last is asked first, so this one takes the request and the holding route above
  // no longer sees it.
  await askAs(page, '粤B01006')
  await live.click()
  await expect(page.getByText('暂无车辆实时位置')).toBeVisible()
  await expect(view.locator('path.line')).toHaveCount(1)
})

test('the boss asks for another range, and goes back to the first', async ({ page, sim }) => {
  await expect(await openOrders(page, sim)).toContainText('公里')
  await page.getByRole('button', { name: '查看轨迹' }).first().click()
  const view = page.getByRole('dialog', { name: '查看轨迹' })
  const start = view.getByTitle('开始时间')
  const opening = await start.innerText()
  // The card has asked the same address before. Only requests with an orderSn are kept, so the
  // first entry is the query made in this dialog.
  const ranges = async () =>
    (await sim.calls(TRACK))
      .map(({ params }) => params as Record<string, string>)
      .filter(({ orderSn }) => orderSn)
  // The page asks from one minute before the time it shows: for 08:15 the request begins at 08:14.
  const minuteBefore = (time: string) => dayjs(time).subtract(1, 'minute').format('YYYY-MM-DD HH:mm')

  await start.click()
  const sheet = page.getByRole('dialog', { name: '开始时间' })
  // The hour stands at places 11 and 12 of a text like 2024-05-03 08:15. From 08 the test goes to
  // 07; from 00 there is no earlier hour on that day, so it takes 01.
  const hour = Number(opening.slice(11, 13))
  await sheet.getByRole('button', { name: `${String(hour ? hour - 1 : 1).padStart(2, '0')}：` }).click()
  await sheet.getByRole('button', { name: '确认' }).click()
  await expect(start).not.toHaveText(opening)
  const picked = await start.innerText()
  await view.getByRole('button', { name: '查询' }).click()
  await expect(view).toContainText(`起:${picked}:00`)
  expect(await ranges()).toMatchObject([{ vclN: '粤BD12345', qryBtm: `${minuteBefore(picked)}:00` }])

  // Tapped twice, but only one request may follow: without the first query, the list has to hold a
  // single entry.
  await view.getByRole('button', { name: '重置' }).dblclick()
  await expect(view).toContainText(`起:${opening}`)
  expect((await ranges()).slice(1)).toMatchObject([
    { qryBtm: expect.stringContaining(minuteBefore(opening)) },
  ])

  await askAs(page, '粤B01016')
  await view.getByRole('button', { name: '查询' }).click()
  await expect(page.getByText('令牌失效，请重新查询')).toBeVisible()
  // The failed query leaves the track of the last good one on the map.
  await expect(view.locator('path.line')).toHaveCount(1)
  await view.getByRole('button', { name: '关闭' }).click()
  await expect(view).toBeHidden()
})

test('each failure gives its text, and a broken fence hides only the fences', async ({ page, sim }) => {
  await askAs(page, '粤B01016')
  const card = await openOrders(page, sim, '粤B5G618')
  await expect(card).toContainText('轨迹有更新，请重新查询')
  for (const [plate, text] of [
    ['粤B01006', '无轨迹'],
    ['粤B00006', '您所在地区暂无查询服务'],
    ['粤B00007', '未查到该车辆的定位设备'],
    ['粤B00002', '轨迹服务未开通'],
    ['粤B00001', '因第三方原因，未查到该车辆信息'],
    ['粤B00000', '因第三方原因，未查到该车辆信息'],
  ]) {
    // The routes pile up, but the newest is asked first and sends the request on itself, so each
    // round gets its own plate.
    await askAs(page, plate)
    await page.reload()
    await expect(card.locator('.mask')).toHaveText(text)
  }
  // Without a track the large map still opens, but offers neither playback nor the live position.
  const view = await enlarge(card)
  await expect(view.locator('[data-view]')).toBeVisible()
  await expect(view.getByRole('button', { name: /播放|实时车辆位置/ })).toHaveCount(0)

  await page.route(`**${TRACK}`, (route) => route.abort())
  await page.reload()
  await expect(card).toContainText('网络信号差，请检查!')
  // Removes the abort and all the changed plates too, so the new query goes out with the order's
  // own plate, 粤B5G618.
  await page.unrouteAll()
  await card.getByRole('button', { name: '重新查询' }).click()
  await expect(card).toContainText('公里')
  await enlarge(card)
  await expect(view.locator('path.line')).toHaveCount(1)
  // The server did send two fences. Without this check, a map with no fences could also mean that
  // there were none to draw.
  expect((await sim.calls('/api/muckplace/getFenceListById')).pop()!.reply).toMatchObject({ data: [{}, {}] })
  await expect(view.locator('path.circle, path.polygon')).toHaveCount(0)
})

test('a track of 10,000 points is drawn within 300 ms of its answer', async ({ page, sim }) => {
  // The positions are degrees times 600000, so 114 becomes 68400000. The points lie a second apart
  // and swing around 22.5 degrees, which gives a long winding line.
  const result = Array.from({ length: 10000 }, (_, n) => ({
    lon: Math.round((114 + n / 50000) * 600000),
    lat: Math.round((22.5 + Math.sin(n / 200) / 50) * 600000),
    gtm: dayjs().add(n, 'second').format('YYYYMMDD/HHmmss'),
  }))
  await expect(await openOrders(page, sim)).toContainText('公里')

  // The page's own processor time: the clock would also count what other tests do meanwhile.
  const browser = await page.context().newCDPSession(page)
  await browser.send('Performance.enable', { timeDomain: 'threadTicks' })
  async function milliseconds() {
    const { metrics } = await browser.send('Performance.getMetrics')
    return metrics.find(({ name }) => name === 'ThreadTime')!.value * 1000
  }
  // The dialog repeats the card's request, so its body is recognised by comparing texts; the
  // fields have to come in the same order. Time is taken right before the answer, which leaves out
  // the work done until then.
  const [{ params }] = await sim.calls(TRACK)
  let answeredAt = 0
  await page.route(`**${TRACK}`, async (route) => {
    // The cards below ask too.
    if (route.request().postData() !== JSON.stringify(params)) return route.abort()
    answeredAt = await milliseconds()
    await route.fulfill({ json: { status: 0, data: { result } } })
  })

  // The best of a few: on a crowded machine even that is stretched.
  const times: number[] = []
  // Math.min of an empty list is Infinity, so the first round always runs. The loop ends with the
  // first time under 300 ms, or after eight.
  while (times.length < 8 && Math.min(...times) >= 300) {
    await page.getByRole('button', { name: '查看轨迹' }).first().click()
    await page.waitForFunction(() => document.querySelector('[role=dialog] path.line'))
    // The timeout started inside the frame callback runs after that frame, so the work of drawing
    // it is counted too.
    await page.evaluate(() => new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn))))
    times.push((await milliseconds()) - answeredAt)
    // The slider counts from 0, so 9999 shows that all 10,000 points were taken.
    await expect(page.getByRole('slider')).toHaveAttribute('aria-valuemax', '9999')
    await page.getByRole('button', { name: '关闭' }).click()
  }
  expect(Math.min(...times)).toBeLessThan(300)
})
