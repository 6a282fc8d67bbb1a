/*
 * Lets one person work through all his roles on one phone, and checks that what runs on in one
 * role neither breaks nor is broken by the next. Each entry of `day` leaves its work half done;
 * the test switches to the role, does that work and goes home, in the order of the table. The
 * order matters, since later entries and the closing steps rely on what earlier ones left running,
 * above all the night shift at site 103 and the excavator driver's shift.
 */
import type { Page } from '@playwright/test'
import { Role, roleInfo } from '../../src/utils/roles'
import * as excavator from '../digMachine/steps'
import { plateInForm, sites, untilGateIsReady } from '../gate/steps'
import * as dump from '../place/steps'
import { button, buttonWith, choose, tap, toast } from '../steps'
import { expect, test, type Surroundings } from '../support'
import { onePhone, roleSwitch } from './onePhone'

/** 刘德福, who has a truck already. */
const USER = 3
const PLATE = '粤B68R21'
const WAITING = '粤B00007'

const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true })
/**
 * A click lands in the middle by default, where the sheet may cover the overlay, so a corner is
 * used.
 */
const closeSheet = (page: Page) => page.locator('.van-overlay:visible').click({ position: { x: 5, y: 5 } })

/**
 * Gets the page and the simulated world; work that needs only the page can leave out the second.
 */
type Work = (page: Page, sim: Surroundings) => Promise<void>

/** Opens a place from the home, and from there a row that has a page of its own. */
const lookInto =
  (place: string, row: string | RegExp): Work =>
  async (page) => {
    await heading(page, place).click()
    // Once the role switch is gone the home has been left. Only then is the address read, so that
    // the second click is measured against the place and not the home.
    await expect(roleSwitch(page)).toBeHidden()
    const address = page.url()
    // Pages that are kept but hidden may hold the same text, so only visible matches count.
    await page.getByText(row).filter({ visible: true }).first().click()
    await expect(page).not.toHaveURL(address)
  }

/** He owns none yet: the places where he has just worked are not his. */
const beginOwnPlace =
  (creation: string, name: string): Work =>
  async (page) => {
    await expect(page.getByText('暂无数据')).toBeVisible()
    await buttonWith(page, creation).click()
    // The form is left open and unsaved.
    await page.getByPlaceholder(name).fill('德福')
  }

/** A little work in each role, in the order of the day; each ends in the middle of something. */
const day: [Role, Work][] = [
  [Role.wareBoss, lookInto('石岩砂石料场', '库存管理')],
  [
    Role.wareAdmin,
    async (page) => {
      await heading(page, '石岩砂石料场').click()
      await buttonWith(page, '白班').click()
      await expect(button(page, '入料扫描')).toBeVisible()
    },
  ],
  [
    Role.siteAdmin,
    async (page, sim) => {
      await heading(page, sites[103].title).click()
      await buttonWith(page, '晚班').click()
      // The gate has to be linked before the role changes, because the next role depends on it
      // still running.
      await untilGateIsReady(page, sim, 103)
      await page.getByText('设备列表').click()
      await expect(page.getByText('状态：连接成功')).toHaveCount(4)
      await closeSheet(page)
    },
  ],
  [
    Role.siteBoss,
    async (page, sim) => {
      await lookInto(sites[103].title, '全部工单数')(page, sim)
      // The gate's camera is still linked: its truck waits for the administrator.
      const address = page.url()
      await sim.passTruck('exit', WAITING)
      // The plate is sought anywhere in the saved data, whatever its form.
      await expect.poll(async () => JSON.stringify(await sim.calls('saveData'))).toContain(WAITING)
      // The truck is recorded in the background, and the boss stays on the page he was reading.
      await expect(page).toHaveURL(address)
    },
  ],
  [
    Role.carBoss,
    async (page, sim) => {
      await lookInto(sites[104].title, '全部工单')(page, sim)
      // Even a push without content leads to the messages.
      await sim.callPage('notify', {})
      await expect(page).toHaveURL(/common\/mymsg/)
    },
  ],
  [
    Role.driver,
    async (page, sim) => {
      await buttonWith(page, '工地签卡').click()
      await heading(page, sites[101].title).click()
      await untilGateIsReady(page, sim, 101)
      // Set before the scan, since this is what the camera will read.
      await sim.set({ plates: [PLATE] })
      await buttonWith(page, '扫描车牌').click()
      await expect(plateInForm(page)).toHaveText(PLATE)
      await choose(page, '石渣')
    },
  ],
  [
    Role.diggerDriver,
    async (page, sim) => {
      await heading(page, 'A03').click()
      await buttonWith(page, /上班$/).click()
      // Three choices, each a tap of its own, before the counter can be filled in.
      for (const name of ['白班', '装车', '土方开挖']) await tap(page, name)
      await page.getByLabel('上班码表时间').fill('100')
      await tap(page, '添加现场照片')
      await expect(button(page, '查看现场照片')).toBeVisible()
      await tap(page, '上班打卡')
      await sim.set({ plates: ['湘A22222'] })
      await excavator.photograph(page, '湘A22222')
      await tap(page, '关闭')
    },
  ],
  [Role.diggerBoss, lookInto(sites[105].title, '挖机司机：')],
  [Role.diggerAdmin, lookInto(sites[105].title, '挖机司机：')],
  [
    Role.oilAdmin,
    async (page, sim) => {
      await sim.set({ plates: ['粤B33333'] })
      await heading(page, '南坪加油站').click()
      await buttonWith(page, '扫描车牌').click()
      await expect(page.getByText('车牌识别：粤B33333')).toBeVisible()
      // The amount is typed but not sent, so the next role starts while this form is unfinished.
      await page.getByLabel('加油数量').fill('75')
    },
  ],
  [Role.oilBoss, beginOwnPlace('创建油站', '请输入油站名称')],
  [
    Role.placeAdmin,
    async (page, sim) => {
      await heading(page, '坪山渣土场').click()
      // The scales must be connected before the ticket is scanned and the weight is changed.
      await expect(dump.section(page, '地磅')).toContainText('连接成功')
      await dump.scan(page, sim, '扫描土票', 'TP00701000001-30')
      await dump.weight(page).fill('28')
    },
  ],
  [Role.placeBoss, beginOwnPlace('新建项目', '请输入项目名称')],
]

test('one person works in all thirteen roles on one phone, and none disturbs the next', async ({
  page,
  sim,
  baseURL,
}) => {
  // Triples the time limit, which thirteen roles in a row would need.
  test.slow()
  const { changeTo, goHome, expectHome } = onePhone(page, sim, baseURL!, USER)
  const { latitude, longitude } = sites[103]
  // Comes before the first page opens, so that its timers use Playwright's clock from the
  // beginning.
  await page.clock.install()
  await sim.giveRoles(USER, Object.values(Role))
  // The phone stays at site 103 for the whole day, whichever role is at work.
  await sim.set({ position: { latitude, longitude }, scales: { entry: 15_200, exit: 41_300 } })

  // All roles share one page and one world, and the steps serve only to name the role in the
  // report.
  for (const [role, work] of day)
    await test.step(roleInfo[role].name, async () => {
      await changeTo(role)
      await work(page, sim)
      await goHome()
    })

  // The excavator driver's role was left long ago, so an answered upload shows that his tracking
  // hasn't stopped with it.
  await test.step('his excavator has gone on telling where it is', () =>
    sim.answered('/diggerapi/digger/uploadTrack'))

  await test.step('his night shift at the gate has gone on, and the truck has waited', async () => {
    await changeTo(Role.siteAdmin)
    // Site 101 is refused because the shift at 103 is still open, and 103 itself leads straight
    // back into the night shift.
    await heading(page, sites[101].title).click()
    await expect(toast(page)).toHaveText('您正在其它工地上班，请先下班')
    await heading(page, sites[103].title).click()
    await expect(page.getByText('晚班', { exact: true }).filter({ visible: true })).toBeVisible()
    await page.getByText('推送列表').first().click()
    // This truck passed while the site boss was signed in, and the administrator must still find
    // it.
    await expect(page.getByText(WAITING)).toBeVisible()
    await closeSheet(page)
    await goHome()
  })

  await test.step("the back key doesn't lead into another role", async () => {
    await changeTo(Role.oilAdmin)
    // The first step back shows the choice of roles. The second must end at the home of the
    // present role, although the site administrator's pages came before it.
    await page.goBack()
    await expect(heading(page, '工作选择')).toBeVisible()
    await page.goBack()
    await expectHome(Role.oilAdmin)
  })
})
