/*
 * Starts the app while chosen files are late, blocked or cut off by an offline browser, and checks
 * that it recovers or says what is wrong. `holdBack` and `cutOff` put a route in place and return
 * the function that lifts it, so each test sets the obstacle before the page opens and lifts it at
 * the moment that matters. The obstacle must come first, because a file that has already been
 * loaded isn't asked for again.
 */
import type { Page } from '@playwright/test'
import { Role } from '../src/utils/roles'
import { isForLater, scriptWith } from './builtFiles'
import { goToWork } from './gate/steps'
import { expect, test } from './support'

/**
 * Whatever `page.route` takes as its first argument, so a pattern and a predicate both fit.
 */
type Files = Parameters<Page['route']>[0]

/** Keeps files back until the function that it returns is called. */
async function holdBack(page: Page, files: Files) {
  // The promise's executor runs at once and replaces this empty function, so `release` is the real
  // one before any request arrives.
  let release = () => {}
  const released = new Promise<void>((resolve) => (release = resolve))
  // The route stays after the release, but the promise is then settled, so later requests pass
  // without waiting.
  await page.route(files, (route) => released.then(() => route.continue()))
  // Async only to match `cutOff`: the test that runs with both can await either result.
  return async () => release()
}

/** Lets the requests for files fail until the function that it returns is called. */
async function cutOff(page: Page, files: Files) {
  await page.route(files, (route) => route.abort())
  return () => page.unroute(files)
}

test('a start that has lost its script opens by itself once the network is back', async ({
  page,
  context,
  sim,
}) => {
  await sim.signIn(Role.siteAdmin)
  // Makes a new wait with each call, since one wait resolves for one failure only. The first must
  // begin before `goto`, or the failure could pass unnoticed.
  const isLost = () => page.waitForEvent('requestfailed', (file) => /start-.*\.js/.test(file.url()))
  const letThrough = await cutOff(page, /start-.*\.js/)
  await Promise.all([isLost(), page.goto('/')])
  // Offline comes before the route is lifted, so no try can succeed in between. The second failure
  // then shows that the page asks again by itself, without a reload.
  await context.setOffline(true)
  await letThrough()
  await isLost()
  await context.setOffline(false)
  await expect(page.getByText('工地项目列表')).toBeVisible()
})

test('a start that has lost its sheet gets it once the network is back', async ({ page, sim }) => {
  await sim.signIn(Role.siteAdmin)
  const letThrough = await cutOff(page, /index-.*\.css/)
  await page.goto('/')
  await expect(page.getByText('工地项目列表')).toBeVisible()
  // 16px is the browser's own default, so the page is readable but has no sheet yet. The 39px
  // below can come only once the sheet has been applied.
  await expect(page.locator('html')).toHaveCSS('font-size', '16px')
  await letThrough()
  await expect(page.locator('html')).toHaveCSS('font-size', '39px')
})

for (const [fate, hinder] of Object.entries({ late: holdBack, 'out of reach': cutOff }))
  test(`no call of the native app is lost while the role work is ${fate}`, async ({ page, sim }) => {
    const letThrough = await hinder(page, scriptWith('未识别到车牌：'))
    await sim.set({ plates: ['粤B00001'] })
    await goToWork(page, sim, 102)
    await page.getByRole('button', { name: '扫描车牌' }).click()
    await page.getByRole('button', { name: '确认' }).click()
    await expect(page).toHaveURL(/siteAdmin\/scanIn$/)

    // The value of this script is its last expression, the array of both `webPrint` results: '0'
    // for the proper order and '1' for '%'. The semicolon before the array keeps it from being
    // read as an index on the call above.
    const answers = await page.evaluate(`
      getWeight({ type: 1, connect: 0, weight: 9000 })
      voiceToText() // Throws, and must not stop the next ones.
      getWeight('{"type":1,"connect":0,"weight":14800}')
      voiceToText({ status: '0', data: '粤B一二三四五' })
      ;[webPrint({ order_sn: 'A1', car_plate_number: '粤B00002' }), webPrint('%')]`)
    expect(answers).toEqual(['0', '1'])
    // Printing doesn't wait for the role work: the proper order has reached the phone while the
    // script is still held up, and '%' has not.
    await expect.poll(() => sim.calls('Print', 'NewPrint')).toHaveLength(1)
    await expect(page.getByLabel('进场车重')).not.toHaveValue('14.8')

    await letThrough()
    // The last weight counts, given as a JSON string: 14800 is shown as 14.8. The earlier 9000,
    // given as an object, must not remain.
    await expect(page.getByLabel('进场车重')).toHaveValue('14.8')
    // The calls are searched as one text, wherever the sentence stands in them. The spoken 一二三四五
    // has become 12345.
    await expect.poll(async () => JSON.stringify(await sim.calls('speak'))).toContain('识别到车牌 粤B12345')
    await expect.poll(() => sim.calls('/diggerapi/digger/getUserAttendanceStatus')).toHaveLength(1)
  })

test('the gate opens with its icons when the network is lost after the first page', async ({ page, sim }) => {
  await sim.signIn(Role.siteAdmin)
  await page.addInitScript(() => localStorage.setItem('Project.Selected.id', '101'))
  // Browsers keep 250 entries by default and drop later ones. A dropped entry would leave the wait
  // for the links below without an end.
  await page.addInitScript(() => performance.setResourceTimingBufferSize(2000))
  // A first page without any icon.
  await page.addInitScript(() => {
    const sheet = new CSSStyleSheet()
    sheet.replaceSync('.van-icon { display: none !important }')
    document.adoptedStyleSheets = [sheet]
  })
  await Promise.all([page.waitForResponse(scriptWith('get_NAT_carCountInfo')), page.goto('/')])
  // A link has an entry by its address once its file has been fetched. Going offline sooner could
  // cut off a file that was still on its way.
  await page.waitForFunction(() =>
    [...document.querySelectorAll('link')].every(({ href }) => performance.getEntriesByName(href).length),
  )
  await page.context().setOffline(true)

  // Lets icons be drawn for the first time, now without a network. Browsers fetch a font only when
  // text needs it, unless it was asked for earlier, so it must have come with the first page.
  await page.evaluate(() => (document.adoptedStyleSheets = []))
  // Only the hash differs, so the document isn't loaded again, which would fail offline.
  await page.goto('/#/siteAdmin/scan')
  await expect(page.getByRole('button', { name: '扫描车牌' })).toBeVisible()
  const fonts = await page.evaluate(
    'document.fonts.ready.then((all) => [...all].map((f) => [f.family, f.status]))',
  )
  // A font that was never needed would be 'unloaded' here, and one that failed 'error'.
  expect(fonts).toEqual([['vant-icon', 'loaded']])
})

test('what all pages share comes with another try', async ({ page, sim }) => {
  await sim.signIn(Role.siteAdmin)
  const letThrough = await cutOff(page, isForLater)
  await page.goto('/')
  await page.getByText('常见问题').click()
  await expect(page.getByText('页面加载失败，请检查网络')).toBeVisible()
  await letThrough()
  await page.getByRole('button', { name: '重试' }).click()
  await expect(page.getByText('工地管理员常见问题')).toBeVisible()
})

test('a page whose files were out of reach during the start opens at the first tap', async ({
  page,
  sim,
}) => {
  await sim.signIn(Role.siteAdmin)
  await page.addInitScript(() => localStorage.setItem('Project.Selected.id', '101'))
  const letThrough = await cutOff(page, isForLater)
  await page.goto('/')
  await expect(page.getByText('工地项目列表')).toBeVisible()
  await letThrough()
  // Changes only the hash: the running app itself has to ask again for what failed during its
  // start.
  await page.goto('/#/siteAdmin/scan')
  await expect(page.getByRole('button', { name: '扫描车牌' })).toBeVisible()
})

test('the form of the period says so when it is out of reach', async ({ page, sim }) => {
  await sim.signIn(Role.siteAdmin)
  await cutOff(page, /PeriodForm-.*\.js/)
  await page.goto('/')
  await page.getByRole('button', { name: '日期选择' }).click()
  await expect(page.getByRole('dialog').getByText('加载失败，请重试')).toBeVisible()
})

for (const isLate of [false, true])
  test(`the first request carries the version, whose file is ${isLate ? 'late' : 'there'}`, async ({
    page,
    sim,
  }) => {
    await sim.signIn(Role.siteAdmin)
    const asked: string[] = []
    await page.route(/app\.txt/, (route) => {
      const kind = route.request().resourceType()
      asked.push(kind)
      // In the late case the 'fetch' request is recorded but never answered, so the version can
      // come only from the 'xhr' one. That is why both kinds are expected, in this order.
      if (!isLate || kind === 'xhr') return route.fulfill({ body: '{"webVersion":"7.7"}' })
    })
    // Delays the app's script, so that the version file is fetched first.
    await page.route(/assets\/start-.*\.js/, (route) => setTimeout(() => void route.continue(), 500))
    // Both waits start together, so the first request to the server can't be missed while the page
    // loads.
    const [request] = await Promise.all([page.waitForRequest(/sim\/api/), page.goto('/')])
    expect(request.headers().webversion).toBe('7.7')
    expect(asked).toEqual(isLate ? ['fetch', 'xhr'] : ['fetch'])
  })
