/*
 * Follows a truck's track on the site boss's map, from the cards in the order list to the enlarged
 * view and the view that queries a time range. The tests go through `openOrders` and then steer
 * the track service by routes: real answers, answers for another plate, made-up points, held or
 * dropped requests. What the user sees is read from the page, while the number of live maps and
 * running drives comes from a function inside it. The last tests look for leftovers after many
 * openings and for the cost of a very long track.
 */
import type { Locator, Page } from '@playwright/test'
import dayjs from 'dayjs'
import { longTrack } from '../../scripts/bench/bigSite.mjs'
import { Role } from '../../src/utils/roles'
import { expect, test, type Surroundings } from '../support'

const TRACK = '/api/car/getCarHistoryNew'
const daysAgo = (days: number) => dayjs().subtract(days, 'day').format('YYYY-MM-DD')

/** The site boss looks at earlier trips of a truck to its dumping place. */
async function openOrders(page: Page, sim: Surroundings, plate = '粤BD12345') {
  await sim.signIn(Role.siteBoss)
  // Runs before the app's own scripts, so site 101 is already selected when the order list loads.
  await page.addInitScript(() => localStorage.setItem('Project.Selected.id', '101'))
  await page.goto(
    `/#/common/orderList?start_date=${daysAgo(3)}&end_date=${daysAgo(2)}&isAssign=1&car_plate_number=${plate}`,
  )
  return page.locator('.order-track').first()
}

async function enlarge(card: Locator) {
  await expect(card.locator('path.line').first()).toBeAttached()
  await card.getByRole('button', { name: '放大地图' }).click()
  return card.page().getByRole('dialog', { name: '车辆轨迹' })
}

/**
 * Just the part after `#` changes, so the app isn't reloaded. Waiting until the cards are gone
 * makes sure that they are built anew on the way back and ask for their tracks again.
 */
async function visitAgain(page: Page) {
  await page.goto('/#/setting')
  await expect(page.locator('.order-track')).toHaveCount(0)
  await page.goBack()
}

/** Lets the track service answer as for another plate. */
const askAs = (page: Page, vclN: string) =>
  page.route(`**${TRACK}`, (route) =>
    route.continue({ postData: { ...route.request().postDataJSON(), vclN } }),
  )

/**
 * Passed as a string, because the function is a global of the page that TypeScript doesn't know
 * here.
 */
const inUse = (page: Page) => page.evaluate('mapsInUse()') as Promise<{ maps: number; drives: number }>

interface Finger {
  id: number
  x: number
  y: number
}

/** Gives a finger at a part of an element's width. */
async function fingersOn(element: Locator) {
  // The box is measured once, so the element must not move or scroll afterwards. With x 20 and
  // width 300, part 0.5 gives 170, at half the height.
  const { x, y, width, height } = (await element.boundingBox())!
  return (part: number, id = 0): Finger => ({ id, x: x + width * part, y: y + height / 2 })
}

/** Runs in the page: `timers` holds those that are still to fire. */
function countTimers() {
  // Playwright sends this function to the page as text, so it can't use anything from the module
  // around it. The set is put on `window` at the end, where the test reads its size.
  const timers = new Set<number>()
  // Timeouts and intervals share one pool of ids in browsers, so a single `clear` serves both.
  const { setTimeout: once, setInterval: again, clearTimeout: clear } = window as Window
  const note = (id: number) => (timers.add(id), id)
  const forget = (id: number) => (timers.delete(id), clear(id))
  function setTimeout(action: (...values: unknown[]) => void, delay?: number, ...values: unknown[]) {
    // The id leaves the set before the action runs, so a timer that the action starts is counted
    // on its own. An interval stays in the set until it is cleared.
    const id = once(() => (timers.delete(id), action(...values)), delay)
    return note(id)
  }
  const setInterval = (...given: Parameters<typeof again>) => note(again(...given))
  Object.assign(window, { timers, setTimeout, setInterval, clearTimeout: forget, clearInterval: forget })
}

test('only the cards that are looked at ask for their tracks, and only once', async ({ page, sim }) => {
  const first = await openOrders(page, sim)
  await expect(first).toContainText('公里')
  await expect.poll(() => sim.calls(TRACK)).toHaveLength(1)
  const second = page.locator('.order-track').nth(1)
  for (const card of [second, first, second]) {
    await card.scrollIntoViewIfNeeded()
    await expect(card).toContainText('公里')
  }
  // Two cards make two requests, although each of them has come into view twice by now.
  await expect.poll(() => sim.calls(TRACK)).toHaveLength(2)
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
  await expect(view).toContainText(/卸土时间：\d{4}/)
  const start = await view.locator('time').first().innerText()

  await press('播放')
  await expect.poll(at).toBeGreaterThan(1)
  await press('暂停')
  expect(await drives()).toBe(0)
  await expect(view.locator('time').first()).not.toHaveText(start)
  await press('停止')
  await expect(view.locator('time').first()).toHaveText(start)
  // One line while the track is at rest; while it plays there are three.
  await expect(view.locator('path.line')).toHaveCount(1)

  const row = (await view.locator('.slider').boundingBox())!
  async function dragTo(part: number) {
    await page.mouse.move(row.x + 20, row.y + 20)
    await page.mouse.down()
    await page.mouse.move(row.x + row.width * part, row.y + 20, { steps: 3 })
    expect(await drives()).toBe(0)
    // Read while the button is still down, because after the release a running playback moves on
    // from the chosen place.
    const chosen = await at()
    await page.mouse.up()
    return chosen
  }
  const middle = await dragTo(0.5)
  expect(middle).toBeGreaterThan(30)
  await press('播放')
  await expect.poll(at).toBeGreaterThan(middle + 1)
  await expect(view.locator('path.line')).toHaveCount(3)
  const earlier = await dragTo(0.3)
  expect(earlier).toBeLessThan(middle)
  // Playback goes on from the new place by itself, without another press of the play button.
  await expect.poll(at).toBeGreaterThan(earlier + 1)

  await press('倍速')
  await page.getByRole('menuitem', { name: 'X3' }).click()
  // At the first speed this would take half a minute.
  await expect.poll(at, { timeout: 15000, intervals: [100] }).toBeGreaterThan(40)
  // Close to the end, so the playback soon finishes. Then the slider returns to 0 and the play
  // button is back.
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
  await page.goto('/#/setting')
  await expect(view).toBeHidden()
  await expect.poll(() => inUse(page)).toEqual({ maps: 0, drives: 0 })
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

  // Resolves when the request arrives, with a function that lets it go on. The tap waits for the
  // route to be registered, or the request could slip through before it.
  const held = new Promise<() => Promise<void>>((hold) => {
    void page.route(`**${TRACK}`, (route) => hold(() => route.continue())).then(() => live.click())
  })
  const release = await held
  await expect(view.getByRole('button', { name: '加载中...' })).toBeVisible()
  await track.click()
  // The wait starts together with the release, so that the end of the request can't be missed.
  await Promise.all([page.waitForEvent('requestfinished'), release()])
  await view.getByRole('button', { name: '播放' }).click()
  // Three lines mean that the track is still there and playing, so the late position hasn't
  // replaced it.
  await expect(view.locator('path.line')).toHaveCount(3)

  await askAs(page, '粤B01006')
  await live.click()
  await expect(page.getByText('暂无车辆实时位置')).toBeVisible()
  await expect(view.locator('path.line')).toHaveCount(1)
  await page.unrouteAll()
  await live.click()
  await expect(view.locator('.marker')).toHaveText(['粤BD12345'])
})

for (const [way, east] of [
  ['east', 0.01],
  ['west', -0.01],
] as const)
  test(`on the way ${way} both ends tell their times`, async ({ page, sim }) => {
    await page.route(`**${TRACK}`, (route) => {
      // The service gives degrees times 600000. These three points share the latitude 22.5 and lie
      // 0.01 degrees apart, so both ends are at the same height and their labels could easily
      // overlap.
      const result = [0, 1, 2].map((n) => ({ lon: (114 + n * east) * 600000, lat: 22.5 * 600000, gtm: '' }))
      return route.fulfill({ json: { status: 0, trail_switch: 1, data: { result } } })
    })
    const card = await openOrders(page, sim)
    const expectApart = async (map: Locator) => {
      const labels = map.locator('.track-label .box')
      await expect(labels).toHaveCount(2)
      // Sorted by height, since either end may have the upper label.
      const [upper, lower] = (await Promise.all([0, 1].map((end) => labels.nth(end).boundingBox())))
        .map((box) => box!)
        .sort((a, b) => a.y - b.y)
      expect(upper.y + upper.height).toBeLessThan(lower.y)
    }
    await expectApart(card)
    await expectApart(await enlarge(card))
  })

test('the boss asks for another range, and goes back to the first', async ({ page, sim }) => {
  await expect(await openOrders(page, sim)).toContainText('公里')
  await page.getByRole('button', { name: '查看轨迹' }).first().click()
  const view = page.getByRole('dialog', { name: '查看轨迹' })
  const start = view.getByTitle('开始时间')
  const opening = await start.innerText()
  // Requests made before the first query carry no `orderSn`, so the list begins with that query.
  const ranges = async () =>
    (await sim.calls(TRACK))
      .map(({ params }) => params as Record<string, string>)
      .filter(({ orderSn }) => orderSn)
  // The request starts a minute before the time shown: for 08:00 it asks from 07:59.
  const minuteBefore = (time: string) => dayjs(time).subtract(1, 'minute').format('YYYY-MM-DD HH:mm')

  await start.click()
  const sheet = page.getByRole('dialog', { name: '开始时间' })
  const hour = Number(opening.slice(11, 13))
  // Picks the hour before, 08 for 09. At midnight there is none on that day, so 00 becomes 01;
  // either way the time changes.
  await sheet.getByRole('button', { name: `${String(hour ? hour - 1 : 1).padStart(2, '0')}：` }).click()
  await sheet.getByRole('button', { name: '确认' }).click()
  await expect(start).not.toHaveText(opening)
  const picked = await start.innerText()
  await view.getByRole('button', { name: '查询' }).click()
  await expect(view).toContainText(`起:${picked}:00`)
  await expect.poll(ranges).toMatchObject([{ vclN: '粤BD12345', qryBtm: `${minuteBefore(picked)}:00` }])

  // The first query is sliced off below, so the double tap has to show up as a single further
  // request.
  await view.getByRole('button', { name: '重置' }).dblclick()
  await expect(view).toContainText(`起:${opening}`)
  await expect
    .poll(async () => (await ranges()).slice(1))
    .toMatchObject([{ qryBtm: expect.stringContaining(minuteBefore(opening)) }])

  await askAs(page, '粤B01016')
  await view.getByRole('button', { name: '查询' }).click()
  await expect(page.getByText('令牌失效，请重新查询')).toBeVisible()
  await expect(view.locator('path.line')).toHaveCount(1)

  // A second reset doesn't wait for the first one's answer.
  await page.route(`**${TRACK}`, () => {})
  const [reset, query] = ['重置', '查询'].map((name) => view.getByRole('button', { name }))
  for (let taps = 0; taps < 2; taps++) {
    await expect(reset).not.toHaveClass(/loading/)
    await reset.click()
  }
  // Neither reset has been answered, yet the query button must be free again.
  await expect(query).not.toHaveClass(/loading/)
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
    ['粤B00001', '因第三方原因，未查到该车辆信息'],
    ['粤B00002', '轨迹服务未开通'],
    ['粤B00000', '因第三方原因，未查到该车辆信息'],
  ]) {
    // The routes pile up, but Playwright asks the newest one first, so the latest plate counts.
    await askAs(page, plate)
    await visitAgain(page)
    await expect(card.locator('.mask')).toHaveText(text)
  }
  await card.getByRole('button', { name: '放大地图' }).click()
  const view = page.getByRole('dialog', { name: '车辆轨迹' })
  await expect(view.locator('[data-view]')).toBeVisible()
  await expect(view.getByRole('button', { name: /播放|实时车辆位置/ })).toHaveCount(0)

  await page.route(`**${TRACK}`, (route) => route.abort())
  await visitAgain(page)
  await expect(card).toContainText('网络信号差，请检查!')
  await page.unrouteAll()
  await card.getByRole('button', { name: '重新查询' }).click()
  await expect(card).toContainText('公里')
  await enlarge(card)
  await expect(view.locator('path.line')).toHaveCount(1)
  // Waits until two fences have been delivered. Without this the count of zero below could pass
  // simply because no answer had come yet.
  await expect
    .poll(async () => (await sim.calls('/api/muckplace/getFenceListById')).pop()?.reply)
    .toMatchObject({ data: [{}, {}] })
  await expect(view.locator('path.circle, path.polygon')).toHaveCount(0)
})

test('fingers: a pinch is no tap, and the slider follows the first one only', async ({ page, sim }) => {
  const card = await openOrders(page, sim)
  await expect(card).toContainText('公里')
  const browser = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: Finger[]) =>
    browser.send('Input.dispatchTouchEvent', { type, touchPoints })

  // Scrolled first, because `fingersOn` measures the position of the map just once.
  await card.locator('.map-box').scrollIntoViewIfNeeded()
  const onMap = await fingersOn(card.locator('.map-box'))
  await touch('touchStart', onMap(0.2))
  await touch('touchStart', onMap(0.2), onMap(0.6, 1))
  await touch('touchMove', onMap(0.4), onMap(0.6, 1))
  await touch('touchEnd', onMap(0.6, 1))
  await touch('touchEnd')
  const view = await enlarge(card)
  await expect(view.locator('path.line')).toHaveCount(1)
  const slider = view.getByRole('slider')
  const onRow = await fingersOn(view.locator('.van-slider'))
  const last = Number(await slider.getAttribute('aria-valuemax'))
  // As a share of the greatest value, so that it can be compared with a finger's place on the row.
  const part = async () => Number(await slider.getAttribute('aria-valuenow')) / last

  await view.getByRole('button', { name: '播放' }).click()
  await expect.poll(part).toBeGreaterThan(0)
  await touch('touchStart', onRow(0.1))
  await touch('touchMove', onRow(0.3))
  await touch('touchMove', onRow(0.5))
  await expect.poll(part).toBeCloseTo(0.5, 1)
  await touch('touchStart', onRow(0.5), onRow(0.8, 1))
  await touch('touchMove', onRow(0.5), onRow(0.9, 1))
  await touch('touchEnd', onRow(0.9, 1))
  // The slider is held until the last `touchEnd`, so nothing plays yet. The value stays within
  // 0.05 of 0.5, although the second finger went to 0.9.
  expect((await inUse(page)).drives).toBe(0)
  const chosen = await part()
  expect(chosen).toBeCloseTo(0.5, 1)
  await touch('touchEnd')
  await expect.poll(part).toBeGreaterThan(chosen)
  await expect.poll(() => sim.calls('/api/muckplace/getFenceListById')).toHaveLength(1)
})

/** Runs in the page: opens each of the two views so many times, and leaves it while it plays. */
async function openAndLeave(times: number) {
  async function press(scope: string, name: string) {
    const find = () =>
      [...document.querySelectorAll<HTMLElement>(`${scope} button:enabled`)].find(
        (button) => (button.getAttribute('aria-label') ?? button.textContent).trim() === name,
      )
    // Gives the page a turn between two looks. This timer is counted too, but drops out of the set
    // when it fires.
    while (!find()) await new Promise((later) => setTimeout(later))
    find()!.click()
  }
  for (let time = 0; time < times; time++)
    for (const opener of ['放大地图', '查看轨迹']) {
      await press('main', opener)
      // The selector waits for a dialog whose track is drawn, so that there is something to play.
      await press('[role=dialog]:has(path.line)', '播放')
      await press('[role=dialog]', '返回')
    }
}

test('fifty openings leave no map, timer, listener or node behind', async ({ page, sim }) => {
  test.setTimeout(180_000)
  // Has to come before the page is opened, or timers the app starts while loading would go
  // uncounted.
  await page.addInitScript(countTimers)
  await expect(await openOrders(page, sim)).toContainText('公里')
  const browser = await page.context().newCDPSession(page)
  // Waits until no timer is pending and collects garbage, so that the counters show just what is
  // still held.
  async function leftovers(): Promise<Record<string, number>> {
    await expect.poll(() => page.evaluate('timers.size'), { timeout: 20_000 }).toBe(0)
    await browser.send('HeapProfiler.collectGarbage')
    return { ...(await inUse(page)), ...(await browser.send('Memory.getDOMCounters')) }
  }
  // Two rounds first, so that whatever is created once and kept is already part of `before`.
  await page.evaluate(openAndLeave, 2)
  const before = await leftovers()
  await page.evaluate(openAndLeave, 25)
  // A leak in one of the views would show up 25 times.
  const piledUp = async () => Object.entries(await leftovers()).filter(([what, n]) => n >= before[what] + 25)
  // Polled, because memory may be freed late. With 900 nodes before, 925 or more would fail.
  await expect.poll(piledUp, { timeout: 20_000 }).toEqual([])
})

test('a track of 10,000 points is one line, without a node for each point', async ({ page, sim }) => {
  await expect(await openOrders(page, sim)).toContainText('公里')
  const json = { status: 0, data: { result: longTrack() } }
  // Set after the card has its ordinary track, so the long one goes to the dialog opened next.
  await page.route(`**${TRACK}`, (route) => route.fulfill({ json }))
  await page.getByRole('button', { name: '查看轨迹' }).first().click()
  const view = page.getByRole('dialog', { name: '查看轨迹' })
  await expect(view.locator('path.line')).toHaveCount(1)
  // The slider counts points from 0, so 10,000 of them end at 9999. At one second each that is
  // 2:46:39, the distance between the two times below.
  await expect(view.getByRole('slider')).toHaveAttribute('aria-valuemax', '9999')
  await expect(view.locator('time')).toHaveText(['2026-01-01 08:00:00', '2026-01-01 10:46:39'])
  expect(await view.locator('*').count()).toBeLessThan(300)
})
