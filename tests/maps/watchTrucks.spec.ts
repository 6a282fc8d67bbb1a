/*
 * Drives the map pages in a real browser and checks what the map shows, what is sent to the server
 * and what is left behind after leaving. The tests read the map through the text of its
 * `data-view` attribute, which holds centre and zoom, and through the `.marker` elements on it.
 * Most start with a sign-in or `goToWork` from `sim`, then open an address behind the `#`. Answers
 * of the track service are replaced with `page.route` where a test needs trucks at known places,
 * and this has to happen before the page asks for them.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { goToWork } from '../gate/steps'
import { button, tap } from '../steps'
import { expect, test, type Surroundings } from '../support'

const SITE = '滨江新城一期土石方工程'
/**
 * Both ends are anchored, so the zoom must be exactly 12 and the centre must have four decimals.
 * `114.0575,22.5431 at 12` passes, while a longitude of 114.0590 does not.
 */
const AT_SITE = /^114\.05[78]\d,22\.54[23]\d at 12$/
const TRUCK = '粤BD12345'

const view = (page: Page) => page.locator('[data-view]:visible')
const marker = (page: Page, text: string) => page.locator('.marker').getByText(text)
const row = (page: Page, plate: string) => page.getByRole('group', { name: plate })
/**
 * The route lies behind the `#`, so `URL.searchParams` would not see its query. Splitting at `?`
 * does: `/#/x?a=1` gives `{ a: '1' }`, and an address without `?` gives an empty object.
 */
const queryOf = (page: Page) => Object.fromEntries(new URLSearchParams(page.url().split('?')[1]))

async function openLiveMap(page: Page, sim: Surroundings) {
  await goToWork(page, sim, 101)
  await button(page, '车辆地图').click()
}

/**
 * `URLSearchParams` encodes the title, so Chinese text and signs such as `&` arrive whole. The
 * wait for the truck's row means that callers start with a loaded list.
 */
async function openTrackPage(page: Page, sim: Surroundings, title = '') {
  await sim.signIn(Role.carBoss)
  await page.goto(`/#/carBoss/carTrack?${new URLSearchParams({ title })}`)
  await row(page, TRUCK).waitFor()
}

/** From now on the track service knows every truck at this longitude only. */
const reportAt = (page: Page, lng: number) =>
  page.route('**/getCarHistoryNew', (route) => {
    // The service's numbers are degrees times 600000, so longitude 114.03 is sent as about
    // 68418000.
    const result = [{ lon: lng * 600000, lat: 22.55 * 600000, gtm: '' }]
    return route.fulfill({ json: { status: 0, trail_switch: 1, data: { result } } })
  })

test('the gate shows its site on a map, and from there the trucks of the day', async ({ page, sim }) => {
  await goToWork(page, sim, 101)
  await expect(marker(page, SITE)).toBeVisible()
  await expect(view(page)).toHaveAttribute('data-view', AT_SITE)

  await button(page, '车辆地图').click()
  await expect(marker(page, TRUCK)).toBeAttached()
  // Lower case and a space are typed on purpose: the search must still suggest 粤BD12345.
  await page.getByPlaceholder('搜索车牌').fill('bd 12')
  await page.locator('.suggestions').getByText(TRUCK).click()
  await expect(view(page)).toHaveAttribute('data-view', /at 19$/)

  // Kept as the exact text, so that after the visit to the orders both centre and zoom must be the
  // same again, not merely the zoom.
  const closeBy = (await view(page).getAttribute('data-view'))!
  await marker(page, TRUCK).click()
  await expect(page).toHaveURL(/orderList/)
  expect(queryOf(page)).toMatchObject({ car_plate_number: TRUCK, workType: '24' })
  await page.goBack()
  await expect(view(page)).toHaveAttribute('data-view', closeBy)
  await expect(marker(page, TRUCK)).toBeVisible()
  // Coming back must show the truck without asking for the list of cars a second time.
  await expect.poll(() => sim.calls('/api/car/carList')).toHaveLength(1)

  await page.getByPlaceholder('搜索车牌').fill('粤A00000')
  await expect(page.getByText('暂无车辆信息')).toBeVisible()
})

test('a truck that has moved is shown once, at its new place; from afar without its plate', async ({
  page,
  sim,
}) => {
  // Set before the map is opened, so that the first position drawn is already the western one.
  await reportAt(page, 114.03)
  await openLiveMap(page, sim)
  const before = await marker(page, TRUCK).boundingBox()

  // Playwright tries the route added last first, so this one takes over from the route at 114.03.
  await reportAt(page, 114.08)
  await button(page, '刷新').click()
  // East is to the right, so x has to grow. It is polled because the marker moves after the new
  // answer, not with the click.
  await expect.poll(async () => (await marker(page, TRUCK).boundingBox())!.x).toBeGreaterThan(before!.x + 100)
  await expect(marker(page, TRUCK)).toHaveCount(1)

  // Five steps out end at zoom 9.5, where the plate is hidden; a single step in must bring it
  // back.
  await button(page, '缩小').click({ clickCount: 5 })
  await expect(view(page)).toHaveAttribute('data-view', /at 9.5$/)
  await expect(marker(page, TRUCK)).toBeHidden()
  await button(page, '放大').click()
  await expect(marker(page, TRUCK)).toBeVisible()
})

test('a fleet boss narrows his trucks down, finds one and follows its track', async ({ page, sim }) => {
  await openTrackPage(page, sim, SITE)
  await expect(view(page)).toHaveAttribute('data-view', AT_SITE)
  // Given as an array, the expected text also demands that there is exactly one label.
  await expect(page.locator('.site-label')).toHaveText([SITE])

  await button(page, '选择车组：全部').click()
  await page.getByText('白班一组').click()
  await expect
    .poll(() => sim.lastSent('/api/car/carList'))
    .toMatchObject({ teamUserId: Role.carBoss, noProjectId: 1, projectId: '101', groupId: 1 })
  // The filter, too, must ignore case and spaces. The row holds more than the plate, hence the
  // pattern in place of a plain text.
  await page.getByPlaceholder('请输入车牌').fill('b d12')
  await expect(page.getByRole('group')).toHaveText([new RegExp(TRUCK)])

  await row(page, TRUCK).getByText('查询位置').click()
  await expect(view(page)).toHaveAttribute('data-view', /at 18$/)
  await marker(page, TRUCK).click()
  await button(page, '查看工单').click()
  await expect(page).toHaveURL(/orderList/)
  await page.goBack()
  await expect(button(page, '选择车组：白班一组')).toBeVisible()

  await marker(page, TRUCK).click()
  await button(page, '查看轨迹').click()
  await expect(page.getByText(/^\([\d.]+公里\)$/)).toBeVisible()
  // Opens and confirms the dialogs for both ends of the period without changing them. Waiting for
  // the dialog to hide keeps the second round from pressing the button of the first.
  for (const side of [0, 1]) {
    await page.locator('.period button').nth(side).click()
    await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
    await expect(page.getByRole('dialog')).toBeHidden()
  }
  await button(page, '确认').click()
  await expect(page.getByText('(0.00公里)')).toBeVisible()

  // Replaces the track answer from here on, so the next query fails with a status although the
  // request itself succeeds.
  await page.route('**/getCarHistoryNew', (route) => route.fulfill({ json: { status: -5 } }))
  // With the filter still set, the list would hold the one matching truck. Clearing it lets
  // `last()` reach another truck, whose failed query must also remove the line already drawn.
  await page.getByPlaceholder('请输入车牌').clear()
  await page.getByText('查询轨迹').last().click()
  await expect(page.getByText('2小时内未查到该车辆信息')).toBeVisible()
  await expect(page.locator('path.line')).toHaveCount(0)

  await button(page, '返回').click()
  await expect(page.locator('.period')).toBeHidden()
  // Refreshing drops the group, and also the site that came with the address, so seven trucks are
  // listed.
  await button(page, '刷新').click()
  await expect(button(page, '选择项目：全部项目')).toBeVisible()
  await expect(page.getByRole('group')).toHaveCount(7)
})

test("after a look at a truck's orders the fleet boss finds his filters again", async ({ page, sim }) => {
  await sim.signIn(Role.carBoss)
  await page.goto('/#/carBoss/home')
  // The page is opened twice, left by its own button the first time and kept open the second. The
  // filters are set after that, so they must survive an earlier visit that was closed.
  for (const leaves of [true, false]) {
    await page.goto('/#/carBoss/carTrack')
    await row(page, TRUCK).waitFor()
    if (leaves) await tap(page, '返回')
  }
  await tap(page, '选择车组：全部')
  await page.getByText('白班一组').click()
  await page.getByPlaceholder('请输入车牌').fill('BD12')
  await row(page, TRUCK)
    .getByText(/^第\d+车$/)
    .click()
  await button(page, '放大地图').first().click()
  const track = page.getByRole('dialog', { name: '车辆轨迹' })
  await expect(track).toBeVisible()
  // The first step back closes the dialog and must stay on the orders; the second one leads to the
  // filtered list.
  await page.goBack()
  await expect(track).toBeHidden()
  await expect(page).toHaveURL(/orderList/)
  await page.goBack()
  await expect(button(page, '选择车组：白班一组')).toBeVisible()
  await expect(page.getByPlaceholder('请输入车牌')).toHaveValue('BD12')
})

test("a truck's list lies over its neighbours", async ({ page, sim }) => {
  await page.route('**/getCarHistoryNew', (route) => {
    // The posted body is URL-encoded, so the plate is found only after decoding. The other trucks
    // get the same longitude and a latitude 0.018 degrees lower, which puts them right below this
    // one.
    const lat = decodeURIComponent(route.request().postData()!).includes(TRUCK) ? 22.55 : 22.532
    const result = [{ lon: 114.03 * 600000, lat: lat * 600000, gtm: '' }]
    return route.fulfill({ json: { status: 0, trail_switch: 1, data: { result } } })
  })
  await openTrackPage(page, sim)
  // The neighbour has to be on the map before the list opens, or there would be nothing to lie
  // over.
  await marker(page, '粤B68R21').waitFor()
  await marker(page, TRUCK).click()
  // Playwright clicks only if the button itself would receive the click at this point. A
  // neighbour's marker on top of it would make the step time out.
  await button(page, '查看轨迹').click({ position: { x: 5, y: 22 } })
  await expect(page.locator('.period')).toBeVisible()
})

test('a title is text, and another site is shown alone', async ({ page, sim }) => {
  // Unencoded, the `&` of `A&B` would end the title and start another parameter.
  const address = (title: string, lng: number) =>
    `/#/common/mapThinUnfold?${new URLSearchParams({ title, lng: String(lng), lat: '22.58' })}`
  await sim.signIn(Role.placeBoss)
  await page.goto(address('<img src=x>A&B', 114.15))
  await expect(page.locator('.site-label')).toHaveText(['<img src=x>A&B'])
  // Only the part behind the `#` differs from the last address, so the document is not reloaded
  // and the first site's label must be taken away by the page.
  await page.goto(address('西山受纳场', 113.96))
  await expect(page.locator('.site-label')).toHaveText(['西山受纳场'])
  await expect(view(page)).toHaveAttribute('data-view', /^113\.9[56]\d+,22\.5[78]\d+ at 12$/)
})

test('a long name on the map takes several lines', async ({ page, sim }) => {
  const title = '深圳市南山区前海深港合作区妈湾片区地下综合管廊土石方工程第二标段'
  await sim.signIn(Role.siteBoss)
  await page.goto(`/#/common/mapThinUnfold?${new URLSearchParams({ title, lng: '114.05', lat: '22.58' })}`)
  const [label, map] = [await page.getByText(title).boundingBox(), await view(page).boundingBox()]
  expect(label!.width).toBeLessThan(map!.width)
  // A precision of -1 allows a difference of less than 5 pixels between the two centres.
  expect(label!.x + label!.width / 2).toBeCloseTo(map!.x + map!.width / 2, -1)
})

test('at night the ground of the map is dark', async ({ page, sim }) => {
  await goToWork(page, sim, 101, Role.siteAdmin, '晚班')
  // Reads the red part, 0 to 255, of one pixel near the corner of the first canvas.
  const lightness = () =>
    view(page)
      .locator('canvas')
      .first()
      .evaluate((tile: HTMLCanvasElement) => tile.getContext('2d')!.getImageData(9, 9, 1, 1).data[0])
  await expect.poll(lightness).toBeLessThan(100)
})

test('what lies on a map is as much larger on a tablet as its page', async ({ page, sim }) => {
  await sim.signIn(Role.siteBoss)
  for (const width of [375, 820]) {
    await page.setViewportSize({ width, height: 1180 })
    // The width before the `#` makes the two addresses different documents, so the page is loaded
    // afresh at the new size. As the title, it is also the text by which the label is found.
    await page.goto(`/?${width}#/common/mapThinUnfold?title=${width}&lng=114.05&lat=22.58`)
    const label = (await marker(page, String(width)).boundingBox())!
    const icon = (await page.locator('.marker img').boundingBox())!
    // Scales heights back to a page 375 wide. A label of 20 there must be about 43.7 high at 820,
    // since 43.7 / 820 * 375 is 20 again.
    expect([label.height, icon.height].map((height) => Math.round((height / width) * 375))).toEqual([20, 35])
  }
})

test('the pages work without the map', async ({ page, sim }) => {
  const errors: Error[] = []
  page.on('pageerror', (error) => errors.push(error))
  await sim.set({ hasMap: false })
  await goToWork(page, sim, 101)
  await page.goto('/#/common/mapCar')
  await button(page, '放大').click()
  await button(page, '车牌列表').click()
  await page.getByRole('dialog').getByText(TRUCK).click()
  await button(page, '返回').click()
  await expect(page.getByText('扫描车牌')).toBeVisible()

  // Leaving the document first forces a full load; going from one `#` address to another would
  // keep the running app. `errors` lives in the test and goes on collecting.
  await page.goto('about:blank')
  await openTrackPage(page, sim)
  await row(page, TRUCK).getByText('查询轨迹').click()
  await expect(page.locator('.period')).toBeVisible()
  await expect(view(page)).toHaveCount(0)
  expect(errors).toEqual([])
})

/** Runs in the page: counts the timers that have neither fired nor been cleared. */
function countTimers() {
  // The originals are taken before `window` is changed, as the replacements below call them.
  const { setTimeout, setInterval, clearTimeout } = window as Window
  const timers = new Set<number | undefined>()
  const noted = (id: number) => (timers.add(id), id)
  // Browsers number timeouts and intervals from one list, so this one function can clear both
  // kinds.
  const clear = (id?: number) => (timers.delete(id), clearTimeout(id))
  Object.assign(window, {
    timers,
    setTimeout(action: () => void, delay?: number) {
      // The timer is struck off before its action runs, so it does not count as pending even if
      // the action throws. An interval stays in the set until it is cleared.
      const id: number = setTimeout(() => (clear(id), action()), delay)
      return noted(id)
    },
    setInterval: (action: () => void, delay?: number) => noted(setInterval(action, delay)),
    clearTimeout: clear,
    clearInterval: clear,
  })
}

for (const [address, role] of [
  ['/common/mapCar', Role.siteAdmin],
  ['/carBoss/carTrack', Role.carBoss],
] as const)
  test(`opening and leaving ${address} 50 times leaves no map, timer or listener`, async ({ page, sim }) => {
    test.slow()
    // Must be registered before the first page load, so that the app's own timers go through the
    // counting functions.
    await page.addInitScript(countTimers)
    await sim.signIn(role)
    await page.addInitScript(() => localStorage.setItem('Project.Selected.id', '101'))
    await page.goto('/#/setting')
    await page.getByText('清除缓存').waitFor()
    const browser = await page.context().newCDPSession(page)

    async function visit(times: number) {
      for (let n = 0; n < times; n++) {
        // Changing the hash keeps the document alive, and with it whatever earlier visits have
        // left.
        await page.evaluate((hash) => (location.hash = hash), address)
        await view(page).waitFor()
        // Not `goBack`, which lets the answers come first.
        await page.evaluate(() => history.back())
        await view(page).waitFor({ state: 'detached' })
      }
    }
    async function listeners() {
      // Listeners on unreachable elements would still be counted without this collection.
      await browser.send('HeapProfiler.collectGarbage')
      return (await browser.send('Memory.getDOMCounters')).jsEventListeners
    }

    // One complete visit, markers included, comes before the baseline, so that listeners set up
    // once and kept do not count as a leak.
    await page.evaluate((hash) => (location.hash = hash), address)
    await page.locator('.car-marker').first().waitFor({ state: 'attached' })
    await page.goBack()
    const before = await listeners()
    await visit(50)

    // Passed as text because `mapsInUse` and `timers` exist in the page, not in the test.
    await expect.poll(() => page.evaluate('mapsInUse()')).toEqual({ maps: 0, drives: 0 })
    await expect.poll(() => page.evaluate('timers.size')).toBe(0)
    // One listener left by each visit would be 50.
    await expect.poll(listeners).toBeLessThan(before + 25)
  })
