/*
 * Drives the AI check of an order, from choosing it to reading the result, and cuts, holds or
 * refuses the requests in between. `open` signs in as the site boss, stores a project id and
 * installs Playwright's clock before loading the page, so the tests can move time forward instead
 * of waiting. The tests then compare what the page shows with what `sim` recorded: requests, and
 * the colours sent for the status bar. Routes registered on `page` step in ahead of the server,
 * and a request aborted there does not reach it.
 */
import type { Page, Route } from '@playwright/test'
import dayjs from 'dayjs'
import { fullOrderSn } from '../../sim/data/orderStories'
import { Role } from '../../src/utils/roles'
import { expect, test, type Surroundings } from '../support'

/**
 * The same path serves two purposes: as a name for `sim.calls` and `sim.sent`, and, with `**` in
 * front, as a route pattern. `ai('start')` gives `/api/ai/orderCheck-start`.
 */
const ai = (step: string) => `/api/ai/orderCheck-${step}`
const TRACK = '/api/car/getCarHistoryNew'
const BLUE = { 2: { r: 160, g: 198, b: 251, a: 1 } }
const WHITE = { 2: { r: 255, g: 255, b: 255, a: 1 } }
/**
 * Worked out once when the module loads, so the list address and the `finish_time` expected later
 * hold the same day even if midnight passes during the run.
 */
const day = dayjs().subtract(2, 'day').format('YYYY-MM-DD')
const LIST = `/common/orderList?start_date=${day}&end_date=${day}&car_plate_number=粤BD12345`
const CHECKED = `/common/orderDetails?sn=${fullOrderSn(101)}`

/**
 * The name must match exactly, and `first()` settles for one button where several cards carry the
 * same one; without it Playwright refuses to click an ambiguous locator.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).first()
/**
 * Compares only the latest colour sent, so earlier changes don't matter. It polls because the
 * message may arrive after the page has already changed.
 */
const expectStatusBar = (sim: Surroundings, colour: object) =>
  expect.poll(async () => (await sim.sent('chageStatusBarColor')).at(-1)).toEqual(colour)

/**
 * The stored id and the clock must be in place before `goto`: the page may read the id while
 * starting, and timers created before the clock is installed would not follow `fastForward` or
 * `runFor`.
 */
async function open(page: Page, sim: Surroundings, address: string) {
  await sim.signIn(Role.siteBoss)
  await page.addInitScript(() => localStorage.setItem('Project.Selected.id', '101'))
  await page.clock.install()
  await page.goto(`/#${address}`)
}

/** Lets the pauses between polls pass, until the result has opened. */
const skipToResult = (page: Page) =>
  expect(async () => {
    // `fastForward` fires a due timer at most once, however far it jumps, so one jump cannot run
    // through several polls. Each retry jumps another five seconds and leaves up to 500 ms of real
    // time for the reply to arrive and the address to change.
    await page.clock.fastForward(5000)
    await expect(page).toHaveURL(/aiAnalyseResult/, { timeout: 500 })
  }).toPass()

/**
 * `index` counts from zero, so 2 picks the third record. Waiting for the dialog to hide keeps the
 * next click from landing on it.
 */
async function showRecord(page: Page, index: number) {
  await page.getByRole('button', { name: /^检测记录/ }).click()
  await page.getByRole('radio').nth(index).click()
  await expect(page.getByRole('dialog')).toBeHidden()
}

test('an order is checked from its list, and the way back leads to the list', async ({ page, sim }) => {
  await open(page, sim, LIST)
  const card = page.getByRole('article').first()
  await expect(button(page, 'AI检测分析')).toBeVisible()
  await expect(card.getByText('检测结果')).toBeHidden()
  await button(page, 'AI检测分析').click()
  await expect(page.getByRole('region', { name: '检测信息' })).toContainText('车牌粤BD12345')
  await expectStatusBar(sim, BLUE)
  // `toMatchObject` on an array also compares its length, so this proves that the target was asked
  // for exactly once, with the order's day as both ends of the period.
  await expect
    .poll(() => sim.sent(ai('getTarget')))
    .toMatchObject([{ finish_time: [day, day], project_id: 101 }])

  // The double click tries to start twice; the count of `start` calls further down must still be
  // 1.
  await button(page, '开始检测').dblclick()
  await expect(page.getByText('AI检测中...')).toBeVisible()
  await skipToResult(page)
  await expect(page.getByText('综合判定结果')).toBeVisible()
  await expectStatusBar(sim, BLUE)
  await expect.poll(() => sim.calls(ai('start'))).toHaveLength(1)

  await button(page, '返回').click()
  await expect(page).toHaveURL(/orderList/)
  await expectStatusBar(sim, WHITE)

  // This entry was hidden on the same card before the check. It shows up now because the order has
  // a result, and it opens that result without a new check.
  await card.getByText('检测结果').click()
  await expect(page.getByText('综合判定结果')).toBeVisible()
  await button(page, '返回').click()
  await expect(page).toHaveURL(/orderList/)
})

// The three moments differ in what is still open when the user leaves: the reply to `start`, the
// reply to the first poll, or only the timer between two polls.
for (const moment of ['start', 'getTaskDetail', 'pause'])
  test(`leaving during ${moment} ends the check, also on a quick return`, async ({ page, sim }) => {
    const replyOf = (status: number) => ({ json: { status: 0, data: { task_info: { status } } } })
    const polls: Route[] = []
    const starts: Route[] = []
    // The handlers store the route without answering, so the request hangs until `answer` fulfils
    // it. `void` drops the number that `push` returns.
    await page.route(`**${ai('getTaskDetail')}`, (route) => void polls.push(route))
    await page.route(`**${ai('start')}`, (route) => void starts.push(route))
    // Fulfils the first held request and then waits until its body has arrived, so the steps after
    // it don't race the reply. `response()` gives null for a request that failed, and then there
    // is nothing to wait for.
    const answer = async (held: Route[], status: number) => {
      await held[0].fulfill(replyOf(status))
      await (await held[0].request().response())?.finished()
    }
    await open(page, sim, CHECKED)
    await button(page, 'AI检测分析').click()
    await button(page, '开始检测').click()
    await expect.poll(() => starts).toHaveLength(1)
    // For `start` nothing is answered yet. Otherwise the start is answered, which brings the first
    // poll; for `pause` that poll is answered too, leaving the page between two polls.
    if (moment !== 'start') {
      await answer(starts, 0)
      await expect.poll(() => polls).toHaveLength(1)
    }
    if (moment === 'pause') await answer(polls, 1)

    await page.goBack()
    await expectStatusBar(sim, WHITE)
    // With `start` still unanswered this is 0, and with the first poll held it is 1. Any growth
    // after this point would come from a check that should have ended.
    const pollsAtLeaving = polls.length
    await button(page, 'AI检测分析').click()
    await expect(button(page, '开始检测')).toBeEnabled()
    // The late reply arrives when the check page is open again, so it must not be taken for an
    // answer to the new visit. In the `pause` case no request is held, and only the timer is put
    // to the test.
    if (moment !== 'pause') await answer(moment === 'start' ? starts : polls, 2)
    // Unlike `fastForward`, `runFor` fires every timer that falls due on the way, so a pause that
    // outlived the visit would show itself as another poll.
    await page.clock.runFor(11000)

    await expect(button(page, '开始检测')).toBeEnabled()
    // The `$` matters: without it the address of the result page, `aiAnalyseResult`, would match
    // as well.
    await expect(page).toHaveURL(/aiAnalyse$/)
    expect(polls).toHaveLength(pollsAtLeaving)
    await expect.poll(() => page.evaluate(() => localStorage.getItem('aiBack'))).toBeNull()
  })

test('a lost target, a refused start and a lost poll are told, and the check goes on', async ({
  page,
  sim,
}) => {
  await page.route(`**${ai('getTarget')}`, (route) => route.abort(), { times: 1 })
  await page.route(`**${ai('start')}`, (route) => route.fulfill({ json: { status: -1 } }), { times: 1 })
  let isLost = true
  // `isLost` is read anew for each request, so setting it to false later lets the following polls
  // through without touching the route.
  await page.route(`**${ai('getTaskDetail')}`, (route) => (isLost ? route.abort() : route.continue()))
  await open(page, sim, CHECKED)
  await button(page, 'AI检测分析').click()
  await expect(page.getByText('网络信号差')).toBeVisible()

  await button(page, '开始检测').click()
  await expect(page.getByText('出错了')).toBeVisible()
  await page.clock.fastForward(1500)
  await button(page, '开始检测').click()
  // The start button is not pressed again after this message. `skipToResult` only moves the clock,
  // so the result can open only if polling goes on by itself after a lost poll.
  await expect(page.getByRole('alert')).toContainText('网络信号差')
  isLost = false
  await skipToResult(page)
})

test('every kind of finding shows its evidence, and earlier checks can be chosen', async ({ page, sim }) => {
  await open(page, sim, CHECKED)
  await button(page, '检测结果').click()
  await expect(page.getByRole('heading', { name: '真实性18%' })).toBeVisible()
  await expect(page.getByRole('region', { name: '车牌检测' })).toContainText('与放行车牌不一致')
  // Taken before the findings are opened. The later check for one more call covers the whole walk
  // through both records: the first loads its track once, and the one without a track asks for
  // none.
  const tracksBefore = (await sim.calls(TRACK)).length

  await page.getByRole('tab', { name: '检测结果' }).click()
  await expect(page.locator('#aimap path.circle')).toBeAttached()
  await expect(page.getByText('工地名称：')).toBeVisible()
  await button(page, '播放').click()
  await button(page, '轨迹过短').click()
  await expect(page.locator('#aiShortTrackMap path.line')).toBeAttached()
  await expect(page.locator('path.circle')).toHaveCount(0)
  // Playback was started on the first map and never stopped by hand. Switching to another finding
  // must end it and give its map back, leaving one map and no running drive.
  await expect.poll(() => page.evaluate('mapsInUse()')).toEqual({ maps: 1, drives: 0 })
  const findings = {
    疑似篡改车牌: 'AI检测车牌粤',
    疑似伪造工单: '场景性真实疑似翻拍',
    频繁放行: '两次放行间隔6分钟',
  }
  for (const [title, text] of Object.entries(findings)) {
    await button(page, title).click()
    await expect(page.getByRole('region', { name: '检测结果' })).toContainText(text)
  }

  await showRecord(page, 2)
  await expect(page.getByText('车辆检测无轨迹')).toBeVisible()
  await button(page, '定位异常').click()
  await expect(page.locator('#aimap [data-view]')).toBeAttached()
  await expect(page.getByText('轨迹回放')).toBeHidden()
  await expect.poll(() => sim.calls(TRACK)).toHaveLength(tracksBefore + 1)

  await page.getByRole('button', { name: /^检测记录/ }).click()
  await expect(page.getByRole('radio').nth(2)).toBeChecked()
  // Scrolling to the tenth entry brings in the rest of the list; the end mark appears and the
  // count settles at 12.
  await page.getByRole('radio').nth(9).scrollIntoViewIfNeeded()
  await expect(page.getByText('没有更多了')).toBeAttached()
  await expect(page.getByRole('radio')).toHaveCount(12)
  await page.getByRole('radio').nth(7).click()
  await expect(button(page, '播放')).toBeVisible()
  await showRecord(page, 1)
  await expect(page.getByText('工单检测结果为：正常！')).toBeVisible()

  await page.goBack()
  await expectStatusBar(sim, WHITE)
})

test('the other tab opens at its top', async ({ page, sim }) => {
  await page.setViewportSize({ width: 375, height: 667 })
  await open(page, sim, CHECKED)
  await button(page, '检测结果').click()
  await showRecord(page, 3)
  // The page has to be scrolled down before the tab is changed, or a final `scrollY` of 0 would
  // prove nothing. The small viewport helps to make it long enough.
  await page.getByText('批量检测功能').scrollIntoViewIfNeeded()
  await page.getByRole('tab', { name: '检测结果' }).click()
  await expect(button(page, '疑似篡改车牌')).toBeVisible()
  expect(await page.evaluate('scrollY')).toBe(0)
})

test('a lost result and a lost track can be asked for again', async ({ page, sim }) => {
  // Each step fails once, so two retries are needed: the first gets the list but loses the detail,
  // the second gets both.
  for (const step of ['getTaskList', 'getTaskDetail'])
    await page.route(`**${ai(step)}`, (route) => route.abort(), { times: 1 })
  await open(page, sim, CHECKED)
  await button(page, '检测结果').click()
  await expect(page.getByText('网络信号差')).toBeVisible()
  await expect(page.getByRole('tab', { name: '检测结果' })).toBeDisabled()
  await button(page, '重试').click()
  // The aborted request never got as far as `sim`, so a length of 1 means the first retry has
  // fetched the list. Waiting for it keeps the second click from coming too early.
  await expect.poll(() => sim.calls(ai('getTaskList'))).toHaveLength(1)
  await button(page, '重试').click()
  await expect(page.getByText('综合判定结果')).toBeVisible()

  await page.route(`**${TRACK}`, (route) => route.abort())
  await page.getByRole('tab', { name: '检测结果' }).click()
  await expect(page.locator('#aimap')).toContainText('网络信号差')
  // This route has no `times` limit, so it would go on aborting until removed. `unroute` needs the
  // same pattern it was registered with.
  await page.unroute(`**${TRACK}`)
  await button(page, '重试').click()
  await button(page, '播放').click()
  await expect(page.getByText('网络信号差')).toBeHidden()

  await page.goBack()
  await expect.poll(() => page.evaluate('mapsInUse().drives')).toBe(0)
  await button(page, '检测结果').click()
  await expect(page.getByRole('heading', { name: '真实性18%' })).toBeVisible()
})

for (const name of ['aiAnalyse', 'aiAnalyseResult'])
  test(`${name} without a chosen order says so and asks nothing`, async ({ page, sim }) => {
    await open(page, sim, `/siteBoss/${name}`)
    await expect(page.getByText('请先从工单列表选择要检测的工单')).toBeVisible()
    await expect(button(page, '开始检测')).toBeHidden()
    // Asked for with both names at once, the calls must be empty, so neither page may request
    // anything before an order has been chosen.
    expect(await sim.calls(ai('getTarget'), ai('getTaskList'))).toEqual([])
  })
