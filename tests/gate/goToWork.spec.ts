/*
 * Takes administrators and drivers from their home to a site, and checks the questions, spoken
 * words and server calls on the way. Further tests look at the home itself: a list that fails, the
 * chosen period, and the sheet on a larger screen. The last one fills the browser's store and then
 * works through a whole release, with the helpers that other tests of the gate share.
 */
import { Role } from '../../src/utils/roles'
import { expect, test } from '../support'
import { goToWork, releaseTruck } from './steps'

const near = '滨江新城一期土石方工程'
const far = '前海湾地铁站基坑工程'

test('an administrator goes to work, and only at one site', async ({ page, sim }) => {
  const site = (name: string) => page.getByRole('heading', { name })
  await sim.signIn(Role.siteAdmin)
  await page.goto('/')

  await site(far).click()
  await expect(page.getByText('您当前距离该工地为16.3公里')).toBeVisible()
  await page.getByRole('button', { name: '退出' }).click()
  await expect(page.getByRole('dialog')).toBeHidden()

  await site(near).click()
  await expect(page.getByText('请选择上班班次')).toBeVisible()
  await page.getByRole('button', { name: '晚班' }).click()
  await expect(page).toHaveURL(/siteAdmin\/scan$/)
  // The shift is kept as text: '1' after 晚班, and '0' after 白班 in the test of the next duty.
  expect(await page.evaluate(() => localStorage.getItem('work_type_pop'))).toBe('1')

  const spoken = (await sim.calls('speak')).map(({ params }) => params)
  // Strict equality allows just these two announcements, the one for the distant site first.
  // Leaving its dialog must not add another.
  expect(spoken).toEqual([{ speakContent: '您似乎进错工地' }, { speakContent: `您已进入${near},请开始上班` }])
  // Listed alphabetically, because the names received are sorted before they are compared. A new
  // address has to be put in its sorted place, and server[1] below has to remain goToWork.
  const server = ['/api/manager/getCarTeamList', '/api/manager/goToWork']
  // Sent together, they may arrive in either order.
  await expect.poll(async () => (await sim.calls(...server)).map(({ name }) => name).sort()).toEqual(server)
  await expect
    .poll(async () => (await sim.calls(server[1]))[0]?.params)
    .toMatchObject({
      userId: 4,
      projectId: 101,
      roleId: Role.siteAdmin,
    })

  await page.goto('/#/siteAdmin/home')
  await expect(page.getByRole('listitem').first()).toContainText(`${near}上班中`)
  await site(far).click()
  await expect(page.getByText('您正在其它工地上班，请先下班')).toBeVisible()
  await site(near).click()
  await expect(page).toHaveURL(/siteAdmin\/scan$/)
  // Still two: neither the refusal at the other site nor the return to the own one is spoken.
  await expect.poll(() => sim.calls('speak')).toHaveLength(2)
})

test('a home says nothing of sites that it could not read, and offers another try', async ({ page, sim }) => {
  const lists = '**/api/project/list'
  // A promise runs its function at once, so `refuse` is already the real resolver when the route
  // is set up. The answer is held back until the test calls it, which keeps the loading state on
  // the screen long enough to be checked.
  let refuse = () => {}
  const refused = new Promise<void>((resolve) => (refuse = resolve))
  await page.route(lists, async (route) => {
    await refused
    await route.fulfill({ json: { status: -1, errmsg: '服务器繁忙' } })
  })
  await sim.signIn(Role.siteAdmin)
  await page.goto('/')
  await expect(page.getByText('日期选择')).toBeVisible()
  // Once the counts have been answered, the list of projects is still held back, so the loading
  // sign seen next can be put down to it.
  await sim.answered('/api/count/myOrderCount')
  await expect(page.getByRole('status').filter({ hasText: '加载中' })).toBeVisible()
  refuse()
  await expect(page.getByText('服务器繁忙')).toBeVisible()
  // A failed list must not pass for an empty one.
  await expect(page.getByText('暂无数据')).toHaveCount(0)

  await page.unroute(lists)
  await page.getByRole('button', { name: '重试' }).click()
  await expect(page.getByRole('heading', { name: near })).toBeVisible()
})

test('a truck driver finds the site that he serves, and releases trucks there', async ({ page, sim }) => {
  await sim.signIn(Role.driver)
  await page.goto('/#/siteCarDriver/home')
  await page.getByPlaceholder('搜索').fill('龙华')
  await page.getByRole('button', { name: '龙华科技园地块平整' }).click()
  await expect(page).toHaveURL(/siteCarDriver\/scan$/)

  const [fleets] = await sim.calls('/api/manager/getCarTeamList')
  expect(fleets.params).toMatchObject({ projectId: 103, driverOutId: 3 })
  // No location, no speech and no start of duty: a driver reaches the scan page without the steps
  // that an administrator goes through.
  expect(await sim.calls('GetLocation', 'speak', '/api/manager/goToWork')).toEqual([])
  // configServers is JSON inside a text, so it is parsed before its four entries can be counted.
  const devices = (await sim.calls('getConfigServer'))[0].params as { configServers: string }
  expect(JSON.parse(devices.configServers)).toHaveLength(4)
})

test('the figures of a home keep the chosen period', async ({ page, sim }) => {
  await sim.signIn(Role.siteAdmin)
  await page.goto('/')
  await page.getByRole('button', { name: '日期选择' }).click()
  await page.getByRole('button', { name: '晚班', exact: true }).click()
  await page.getByRole('button', { name: '昨天' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  // One call on opening and one for the new period. Waiting for the second makes sure that the
  // choice has taken effect before the reload.
  await expect.poll(() => sim.calls('/api/count/myOrderCount')).toHaveLength(2)

  await page.reload()
  await expect.poll(() => sim.calls('/api/count/myOrderCount')).toHaveLength(3)
  const [today, chosen, again] = (await sim.calls('/api/count/myOrderCount')).map(({ params }) => params)
  expect(today).toMatchObject({ workType: '24' })
  expect(chosen).toMatchObject({ workType: 'night' })
  // The whole set of parameters has to be the same after the reload, dates included, and not just
  // the shift.
  expect(again).toEqual(chosen)
  await expect
    .poll(async () => (await sim.calls('showTabBar')).map(({ params }) => params))
    .toEqual(['1', '0', '1', '1'].map((flag) => ({ flag })))
})

test('on a tablet the period sheet keeps its buttons on the screen', async ({ page, sim }) => {
  await page.setViewportSize({ width: 820, height: 1180 })
  await sim.signIn(Role.siteAdmin)
  await page.goto('/')
  await page.getByRole('button', { name: '日期选择' }).click()
  await expect(page.getByRole('button', { name: '昨天' })).toBeVisible()
  // The ratio of 1 asks for the whole button; by default a visible sliver would be enough.
  await expect(page.getByRole('button', { name: '确定' })).toBeInViewport({ ratio: 1 })
})

test("a browser's store that is full stops neither work nor a release", async ({ page, sim }) => {
  await sim.signIn(Role.siteAdmin)
  await page.goto('/')
  await expect(page.getByRole('heading', { name: near })).toBeVisible()
  // A plain text file of the same origin shares the app's localStorage, but runs none of its code
  // while the store is being filled.
  await page.goto('/app.txt')
  await page.evaluate(() => {
    // Parts shrink from 4194304 characters to a single one. The inner loop has no end of its own:
    // it stops when setItem throws, and the next smaller size then fills the gap that is left.
    for (let size = 2 ** 22; size >= 1; size /= 2)
      try {
        for (let part = 0; ; part++) localStorage.setItem(`full_${size}_${part}`, 'x'.repeat(size))
      } catch {
        // Now a smaller part may still fit.
      }
  })
  await goToWork(page, sim, 101, Role.siteAdmin, '晚班')
  await releaseTruck(page)
  // The night shift has to reach the order although the store had no room left to remember it.
  expect(await sim.lastSent('outOrder')).toMatchObject({ workType: '1' })
})
