/*
 * Tests the live pictures and the recorded files of a machine's cameras. `sim.set` switches the
 * video between working, failing and having no player kits, while `window.runningPictures` tells
 * how many live pictures are running, so that leaving a page can be seen to stop them. Tests of
 * recordings go through `openCamera` and then `chooseTwoDaysAgo`, which wait until the page and
 * the day's time line are there. Tests of long waits install the page's clock before opening it
 * and move time forward themselves.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { button, tabWith } from '../steps'
import { expect, test } from '../support'
import { chooseDaysAgo } from './calendar'

/**
 * Opens the live page directly, with all that it needs in the query, without passing through the
 * list of machines.
 */
const LIVE = '/#/diggerBoss/realTimeVideo?machine_uuid=T702&number=A02&cameral_device_serial=CAM702'

/**
 * Returns the polling expectation unfinished, so the caller adds the number, as in
 * `running(page).toBe(1)`. Before any picture has run the counter may not exist, which counts as
 * 0.
 */
const running = (page: Page) => expect.poll(() => page.evaluate(() => window.runningPictures ?? 0))
/**
 * Reduces an address ending in `_073000.mp4?forceh265=1` to 073000, the start time of the file. An
 * address of another shape stays whole and so fails the comparison. `second` counts from the start
 * of that file, not of the day.
 */
const playing = (page: Page) =>
  page.locator('video').evaluate((video: HTMLVideoElement) => ({
    file: video.currentSrc.replace(/.*_(\d+)\.mp4\?forceh265=1$/, '$1'),
    second: video.currentTime,
  }))

async function openCamera(page: Page) {
  await page.goto('/#/diggerBoss/diggerManage')
  await page.getByText('视频监控').first().click()
  await page.getByRole('tab', { name: '装车分析' }).waitFor()
}

/** A01 ran from 07:30 on. */
async function chooseTwoDaysAgo(page: Page, start = /^07:30:00/) {
  await button(page, '选择日期').click()
  await chooseDaysAgo(page, 2)
  // The first bar's title shows that the time line of the chosen day has arrived. A machine that
  // began work at another time needs its own `start`.
  await expect(page.locator('.work > div').first()).toHaveAttribute('title', start)
}

test.beforeEach(({ sim }) => sim.signIn(Role.diggerBoss))

test('a tap on the time line plays the right file at the right second, and all stops on leaving', async ({
  page,
  sim,
}) => {
  await openCamera(page)
  await expect(page.getByText('正在充电')).toBeVisible()
  await running(page).toBe(1)
  await chooseTwoDaysAgo(page)
  await expect.poll(() => playing(page)).toMatchObject({ file: '073000' })

  await tabWith(page, '实时监控').click()
  await expect(page.locator('video')).toHaveCount(0)
  const firstWork = page.locator('.work > div').first()
  // With the files failing, the tap still puts up the indicator. Going back to the live view must
  // take it away, although nothing ever played.
  await sim.set({ video: 'failing' })
  await firstWork.tap({ position: { x: 20, y: 20 } })
  await expect(page.locator('.indicator')).toBeVisible()
  await tabWith(page, '实时监控').click()
  await expect(page.locator('.indicator')).toHaveCount(0)

  await sim.set({ video: 'fine' })
  // Pauses the video at its first start, so that the indicator and the player can be compared at
  // rest. `play` events do not bubble, hence the capturing listener; `once` leaves later starts
  // alone.
  await page.evaluate(() => {
    const pause = ({ target }: Event) => (target as HTMLVideoElement).pause()
    addEventListener('play', pause, { capture: true, once: true })
  })
  await firstWork.tap({ position: { x: 20, y: 20 } })
  await expect(page.locator('.indicator')).toHaveText(/^07:5[345]/)
  await expect.poll(() => playing(page)).toMatchObject({ file: '075000' })
  // Until data for the current position has loaded, `currentTime` is no proof of where the file
  // will play.
  await page.waitForFunction(() => document.querySelector('video')!.readyState > 1)
  // The hour is skipped. An indicator at 07:54:10 gives (54 - 50) * 60 + 10 = 250, to be compared
  // with the seconds played in the file that starts at 07:50.
  const [, minute, second] = (await page.locator('.indicator').innerText()).split(':').map(Number)
  // The indicator runs two seconds ahead once it follows the player.
  expect(Math.abs((minute - 50) * 60 + second - (await playing(page)).second)).toBeLessThan(3)

  // The handle is taken while the page is open, because a locator finds nothing once the element
  // is gone. A null `src` afterwards shows that the removed player let go of its file.
  const video = (await page.locator('video').elementHandle())!
  await button(page, '返回').click()
  await running(page).toBe(0)
  expect(await video.getAttribute('src')).toBeNull()
})

test('files play one after another, can be saved, and the one that fails is resumed', async ({
  page,
  sim,
}) => {
  await openCamera(page)
  await chooseTwoDaysAgo(page)
  await tabWith(page, '视频列表').click()
  await page.getByText('07:50:00 - 08:00:00').click()
  await expect.poll(async () => (await playing(page)).second).toBeGreaterThan(0)

  await sim.set({ video: 'failing' })
  const tries: string[] = []
  // The ending `.mp4?forceh265=1` is 16 characters long, so this slice cuts out the six digits
  // before it, such as 080000.
  page.on('request', (request) => request.url().includes('.mp4') && tries.push(request.url().slice(-22, -16)))
  // The file covers ten minutes, or 600 seconds. Half a second before its end, the next file is
  // due almost at once, and that one fails.
  await page.locator('video').evaluate((video: HTMLVideoElement) => (video.currentTime = 599.5))
  await expect(page.getByText('播放错误请重试')).toBeVisible({ timeout: 20_000 })
  // Requests for the file already playing are left out, since the jump within it may cause more of
  // them. The next file must be asked for exactly four times before the page gives up.
  expect(tries.filter((file) => file !== '075000')).toEqual(Array(4).fill('080000'))

  await sim.set({ video: 'fine' })
  await page.locator('[aria-current=true]').click()
  await expect(page.locator('.video-box [role=status]')).toHaveCount(0)

  // A dispatched click skips the checks for visibility and position that a normal click makes. The
  // fourth button belongs to the file that starts at 08:00:00, as the sent address shows.
  await button(page, '下载').nth(3).dispatchEvent('click')
  await expect(page.getByText('下载成功')).toBeVisible()
  const [{ params }] = await sim.calls('sendFile')
  expect(params).toMatchObject({ fileData: expect.stringMatching(/\/1234\/videos\/\d+_080000\.mp4$/) })
})

test('turned on its side, the time line follows a drag, which never seeks', async ({ page }) => {
  await openCamera(page)
  await chooseTwoDaysAgo(page)
  // While it plays, the time line moves by itself.
  await page.locator('.indicator').waitFor()
  await page.locator('video').evaluate((video: HTMLVideoElement) => video.pause())
  await button(page, '横屏').click()
  const bar = page.locator('.work > div').nth(2)
  await bar.hover()
  const before = (await bar.boundingBox())!
  await page.mouse.down()
  // `hover` left the mouse at the centre of the bar, so this drags 8 pixels upwards. On its side
  // the time line runs along the vertical axis, and the bar's `y` must shrink. The file playing
  // stays 073000 until a plain click on the bar chooses 085000.
  await page.mouse.move(before.x + before.width / 2, before.y + before.height / 2 - 8)
  await page.mouse.up()
  expect((await bar.boundingBox())!.y).toBeLessThan(before.y)
  expect(await playing(page)).toMatchObject({ file: '073000' })
  await bar.click()
  await expect.poll(() => playing(page)).toMatchObject({ file: '085000' })

  await page.locator('.video-box:has(video)').click()
  await button(page, '全屏').click()
  await expect(bar).toBeHidden()
  await button(page, '缩小').click()
  await page.getByText('退出全屏').click()
  await expect(bar).toBeVisible()
})

test('the analysis numbers the loadings through the day and plays a clip', async ({ page }) => {
  await openCamera(page)
  await chooseTwoDaysAgo(page)
  await tabWith(page, '装车分析').click()
  // `all` does not wait and would return an empty list on a page still loading, so the first
  // heading is awaited before they are collected.
  for (const heading of await page
    .getByText('装车智能分析')
    .first()
    .waitFor()
    .then(() => page.getByText('装车智能分析').all()))
    await heading.scrollIntoViewIfNeeded()
  // `parseInt` reads the number at the start of the text and ignores the rest. The labels must
  // then run from 第1车 to that number with no gap, and must not start again at 1 in a later
  // section.
  const count = parseInt(await page.locator('dl > div', { hasText: '总装车数' }).innerText())
  expect(count).toBeGreaterThan(3)
  await expect(page.getByText(/^第\d+车$/)).toHaveText(
    Array.from({ length: count }, (_, i) => `第${i + 1}车`),
  )

  await button(page, '回到顶部').click()
  await page.getByRole('button', { name: '视频播放' }).first().click()
  await expect(page.locator('video')).toHaveAttribute('src', /\/1234video\/clips\/\d+\.mp4$/)
  await button(page, '关闭').click()
  await expect(page.locator('video')).toHaveCount(0)
})

test('the live view ends after four minutes; after a restart it rebuilds itself until the page is left', async ({
  page,
  sim,
}) => {
  await page.clock.install()
  await openCamera(page)
  await running(page).toBe(1)
  // Four minutes are 240,000 milliseconds. The clock had to be installed before the page opened,
  // or its timer would run on real time.
  await page.clock.fastForward(240_000)
  await running(page).toBe(0)

  await sim.set({ video: 'failing' })
  await page.getByText('重试').click()
  await expect(page.getByText('视频流连接失败')).toBeVisible()
  // Nothing is tapped after this, so a picture that runs again proves that the page reconnected by
  // itself.
  await sim.set({ video: 'fine' })
  await running(page).toBe(1)

  await page.goBack()
  await running(page).toBe(0)
})

test('the live page waits for its cameras, switches between them, and stops when it is left', async ({
  page,
  sim,
}) => {
  await page.clock.install()
  await sim.set({ video: 'failing' })
  await page.goto('/#/diggerBoss/diggerManage')
  await page.getByText('实时监控').first().click()
  await page.getByText('正在连接摄像头...').waitFor()
  await sim.set({ video: 'fine' })
  await expect(async () => {
    // Each round moves the page's clock by half a minute so that its next try falls due, then
    // gives the answer up to two real seconds to arrive.
    await page.clock.fastForward(30_000)
    await expect(button(page, '前方')).toHaveAttribute('aria-pressed', 'true', { timeout: 2000 })
  }).toPass()

  await button(page, '后方').click()
  await button(page, '全屏').click()
  expect(await page.locator('canvas').boundingBox()).toMatchObject({ width: 390, height: 844 })
  // After the switch from 前方 to 后方 there is still one picture, so the first camera's was stopped.
  await running(page).toBe(1)
  await page.goBack()
  await running(page).toBe(0)
})

test('an answer after leaving starts no player', async ({ page }) => {
  await page.goto('/#/diggerBoss/diggerManage')
  // Holds the request open and hands out a function that lets it continue, so the test can leave
  // the page before the answer comes.
  const asked = new Promise<() => Promise<void>>(
    (resolve) => void page.route('**/getLiveUrl', (route) => resolve(() => route.continue())),
  )
  await page.getByText('实时监控').first().click()
  const answer = await asked
  await page.goBack()
  await expect(page.getByText('视频监控').first()).toBeVisible()
  // Listening and answering start together, so the end of the request cannot slip by unnoticed.
  await Promise.all([
    page.waitForEvent('requestfinished', (request) => request.url().endsWith('getLiveUrl')),
    answer(),
  ])

  // The other live view gives the late answer time to do harm. One running picture is its own, and
  // the missing `VehicleVideoPlayer` shows that the abandoned page did not load its player.
  await page.getByText('视频监控').first().click()
  await expect(page.locator('canvas')).toBeVisible()
  await expect
    .poll(() => page.evaluate(() => [window.runningPictures, !!window.VehicleVideoPlayer]))
    .toEqual([1, false])
})

test('without their kits both live views say so', async ({ page, sim }) => {
  await sim.set({ video: 'no kits' })
  await openCamera(page)
  await expect(page.getByText('视频播放组件未安装')).toBeVisible()
  await page.goto(LIVE)
  await expect(button(page, '前方')).toBeVisible()
  await expect(page.getByText('视频播放组件未安装')).toBeVisible()
})

test('a machine without live address and analysis keeps nothing of the one before', async ({ page }) => {
  await openCamera(page)
  await running(page).toBe(1)
  await tabWith(page, '装车分析').click()
  await page.goBack()
  // The first machine was left with its analysis open and its picture running. The next one gets
  // no live address, and must show neither that tab nor that picture.
  await page.route('**/getYingshiVideoUrl*', (route) => route.abort())
  await page.getByText('视频监控').nth(1).click()
  await expect(page.getByText('设备不在线或无权限')).toBeVisible()
  await expect(page.getByRole('tab')).toHaveCount(3)
  await running(page).toBe(0)

  await chooseTwoDaysAgo(page, /^08:00:00/)
  await expect(page.locator('video')).toHaveAttribute('src', /api\/phone\/T703\/video\//)
})

test('a phone that refuses to play by itself shows the play button', async ({ page }) => {
  await openCamera(page)
  // Rejects the way browsers do when they block playing without a tap. The real `play` is
  // inherited from `HTMLMediaElement`, so this property merely hides it, and deleting it further
  // down brings the original back.
  await page.evaluate(() => {
    const refuse = () => Promise.reject(new DOMException('', 'NotAllowedError'))
    Object.assign(HTMLVideoElement.prototype, { play: refuse })
  })
  await chooseTwoDaysAgo(page)
  await expect(button(page, '播放')).toBeVisible()
  await expect(page.locator('.video-box [role=status]')).toHaveCount(0)
  await page.evaluate(() => Reflect.deleteProperty(HTMLVideoElement.prototype, 'play'))
  await button(page, '播放').click()
  await expect.poll(async () => (await playing(page)).second).toBeGreaterThan(0)
})

test('of 2,000 files only those in view are drawn, and the list opens at the one that plays', async ({
  page,
}) => {
  // Takes the simulator's real answer and adds 2,000 copies of its last task, dated before all
  // others. They push the file that plays to a number like #2003, far down the list.
  await page.route('**/getAnalysis', async (route) => {
    const reply = await (await route.fetch()).json()
    const [first] = reply.data.tasks.slice(-1)
    const earlier = { ...first, actual_start_time: 1, actual_end_time: 2 }
    reply.data.tasks.push(...Array(2000).fill(earlier))
    await route.fulfill({ json: reply })
  })
  await openCamera(page)
  await chooseTwoDaysAgo(page)
  await page.locator('.work > div').nth(2).tap()
  await tabWith(page, '视频列表').click()
  await page.getByText('当日视频列表').evaluate((heading) => heading.scrollIntoView())
  await expect(page.locator('.file[aria-current=true]')).toContainText(/#20\d\d/, { timeout: 15_000 })
  await expect(page.locator('.file[aria-current=true]')).toBeInViewport()
  // The list has more than 2,000 files, so a small count of elements shows that those out of view
  // are not in the document.
  await expect.poll(() => page.locator('.file').count()).toBeLessThan(60)
})

test('the live page gives up after ten more tries', async ({ page, sim }) => {
  await page.clock.install()
  await sim.set({ video: 'failing' })
  await page.goto(LIVE)
  await expect(async () => {
    // `runFor` fires every timer that falls due on the way, including repeated ones, whereas
    // `fastForward` fires each at most once. `count` does not wait, so short intervals keep the
    // rounds quick.
    await page.clock.runFor(30_000)
    expect(await page.getByText('视频加载失败').count()).toBe(1)
  }).toPass({ intervals: [50] })
  // Another minute must add no request: the first try and ten more make 11.
  await page.clock.runFor(60_000)
  await expect.poll(() => sim.calls('/diggerapi/digger/getLiveUrl')).toHaveLength(11)
})
