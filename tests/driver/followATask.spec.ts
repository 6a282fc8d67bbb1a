/*
 * Follows a driver's transport task in the browser: opened from a push address, read on its map,
 * handed to the map app, kept through network trouble and found again in the list. A driver is
 * signed in before each test, and a test that needs nobody there clears the user through sim
 * before the page loads. Answers of the phone are changed with sim.set, single requests of the
 * page with page.route, and sim.calls tells afterwards what the page has asked.
 */
import dayjs from 'dayjs'
import { Role } from '../../src/utils/roles'
import { buttonWith, card } from '../steps'
import { expect, test } from '../support'

const DETAIL = '/api/carDispatch/getTaskDetail'
const PUSHED = '/#/driver/carDispatch/detail?id=5&pushid=1'

test.beforeEach(({ sim }) => sim.signIn(Role.driver))

test('a task from a push message leads over its map into the map app, and back to the phone', async ({
  page,
  sim,
}) => {
  await page.goto(PUSHED)
  await expect(page.getByRole('listitem')).toHaveText([/起点停车场/, /装车点/, /卸土点/, /终点停车场/])

  await page.getByRole('tab', { name: '路线地图' }).click()
  const markers = page.locator('.route-marker')
  // Four stops in the list make three markers, because the truck starts and ends at the same car
  // park and both share the one marked 起/终.
  await expect(markers).toHaveText(['起/终：西乡停车场', /滨江新城/, '东湖渣土场'])
  await expect(page.locator('path.line')).toHaveCount(3)
  await buttonWith(page, '关闭 ×').click()
  await markers.last().click()
  await expect(markers.last()).toHaveClass(/active/)
  await buttonWith(page, '开始导航').click()
  await buttonWith(page, '高德地图').click()
  // The map app gets 龙岗区平安大道9号 as the name of the goal, not the marker's own text 东湖渣土场, and gets
  // it encoded as part of a query.
  const goal = `dlat=22.69&dlon=114.07&dname=${encodeURIComponent('龙岗区平安大道9号')}`
  await expect
    .poll(() => sim.calls('openurl'))
    .toMatchObject([
      {
        params: {
          url: `androidamap://route?sourceApplication=trvo&slat=&slon=&sname=我的位置&${goal}&dev=0&t=7`,
        },
      },
    ])

  await page.reload()
  await expect(page.getByText('驾驶车辆')).toBeVisible()
  // toBeHidden passes at once for a text that hasn't come yet, so the wait for 驾驶车辆 has to stand
  // before it.
  await expect(page.getByText('路线已自动更新')).toBeHidden()
  await buttonWith(page, '返回').click()
  await expect.poll(() => sim.calls('BackToMember')).toMatchObject([{ params: { ispresent: '1' } }])
})

test('a push message shows its task only after the login', async ({ page, sim }) => {
  await sim.set({ user: null })
  await page.goto(PUSHED)
  await expect(page.getByText('请先登录')).toBeVisible()
  // This looks only once. The login prompt has to be there first, or an empty list would merely
  // mean that the page is still starting.
  expect(await sim.calls(DETAIL)).toEqual([])
  await sim.signIn(Role.driver)
  await sim.callPage('loginSuccess')
  await expect(page.getByText('驾驶车辆')).toBeVisible()
})

test('a phone that is silent about the account, and a missing map, leave the task readable', async ({
  page,
  sim,
}) => {
  await sim.set({ hasMap: false })
  await page.goto('/#/driver/home')
  await expect(page.getByText('运输任务')).toBeVisible()
  // Set after the home page has been shown, so the silence begins with the task. Only the part
  // behind the # changes in the next goto, and the running app isn't loaded anew.
  await sim.set({ late: { GetApplyTokenInfo: 'never' } })
  await page.goto(PUSHED)
  // The answer never comes, so the task appears only when the page goes on without it; 25 seconds
  // leave room for that.
  await expect(page.getByText('驾驶车辆')).toBeVisible({ timeout: 25_000 })
  await page.getByRole('tab', { name: '路线地图' }).click()
  await expect(page.getByText('地图加载失败')).toBeVisible()
})

test('the task stays through a lost network, and a point that the boss removes is no longer offered', async ({
  page,
}) => {
  // Must come before goto: only timers that the page starts on the installed clock can be moved by
  // fastForward.
  await page.clock.install()
  await page.goto(PUSHED)
  await page.getByRole('tab', { name: '路线地图' }).click()
  await page.locator('.route-marker', { hasText: '东湖渣土场' }).click()

  await page.route(`**${DETAIL}`, (route) => route.abort(), { times: 1 })
  // Five minutes pass at once and make the page ask again. The wait for the failure starts first,
  // or the event could be over before anyone listens.
  await Promise.all([page.waitForEvent('requestfailed'), page.clock.fastForward(300_000)])
  await expect(buttonWith(page, '开始导航')).toBeVisible()

  // The new route lacks the chosen 东湖渣土场, so its navigation button has to go. The tags in the name
  // must come out as plain text: read as markup, the marker would only say 新泥尾.
  const transport_route = [{ id: 9, point_name: '<b>新泥尾</b>', lat: 22.6, lng: 114 }]
  await page.route(`**${DETAIL}`, (route) =>
    route.fulfill({ json: { status: 0, data: { id: 5, transport_route } } }),
  )
  await page.clock.fastForward(300_000)
  await expect(page.locator('.route-marker')).toHaveText(['<b>新泥尾</b>'])
  await expect(buttonWith(page, '开始导航')).toBeHidden()
})

test("a driver finds today's changed task in his list, and narrows it to that day", async ({ page, sim }) => {
  // He has looked at the list last month already.
  await page.clock.setSystemTime(dayjs().subtract(1, 'month').toDate())
  await page.goto('/#/driver/home')
  await page.getByText('运输任务').click()
  await buttonWith(page, '返回').click()
  // The page lives on without a reload, so it has to work out its dates anew instead of keeping
  // last month's.
  await page.clock.setSystemTime(new Date())
  await page.getByText('运输任务').click()
  await page.getByRole('article').filter({ hasText: '路线已修改' }).click()
  await expect(page.getByText('路线已自动更新')).toBeVisible()
  await buttonWith(page, '返回').click()

  await buttonWith(page, ' ~ ').click()
  await page.getByRole('gridcell', { name: '今天' }).click()
  await buttonWith(page, '确定').click()
  await expect(page.getByRole('article')).toHaveText([/进行中/])
  const asked = (await sim.calls('/api/carDispatch/getTaskList')).pop()!.params as Record<string, string>
  expect(asked).toMatchObject({ startDate: asked.endDate, page: 1, pageSize: 10 })
})

test("a driver's list never shows the tasks of whoever used the phone before", async ({ page, sim }) => {
  const LIST = '/#/driver/carDispatch'
  await page.goto(LIST)
  await expect(card(page, '粤BD12345').first()).toBeVisible()
  expect(await page.evaluate(() => localStorage.getItem('TOKEN'))).toBe('token-3')

  await sim.set({ user: null })
  await page.reload()
  await expect(page.getByText('请先登录')).toBeVisible()
  await expect(page.getByRole('article')).toHaveCount(0)
  await sim.signIn(Role.driver, 22)
  await sim.callPage('loginSuccess')
  await expect(page.getByRole('article').first()).toBeVisible()
  // A count of 0 would also hold for a list that is still empty, so the first article of driver 22
  // is awaited before.
  await expect(card(page, '粤BD12345')).toHaveCount(0)
})
