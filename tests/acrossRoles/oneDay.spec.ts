/*
 * Plays one truck's trip through the roles that handle it, from the loading to the owners' totals,
 * in a single test whose order matters. Each step gets its own browser context with the test's
 * cookies, signs in as its person and hands on only its result: the loading's number, the ticket's
 * code and the order's number. The owners' figures are read before the truck is loaded, raised by
 * the growth table, and compared once the correction is approved.
 */
import type { Page } from '@playwright/test'
import { Role, roleInfo } from '../../src/utils/roles'
import * as excavator from '../digMachine/steps'
import { goToWork, plateInForm, sites } from '../gate/steps'
import * as dump from '../place/steps'
import { askServer, button, buttonWith, card, choose, fact, tab, tabWith, tap } from '../steps'
import { expect, Surroundings, test as base } from '../support'
import { watch } from '../sweep/watch'

const SITE = 105
const PLATE = '粤B68R21'
const ITS_DRIVER = 22
/**
 * The gate releases the truck to the first place and later asks for the second, so which name a
 * row shows tells whether the correction is in force yet.
 */
const [WRONG_PLACE, RIGHT_PLACE] = ['盐田码头', '坪山回填点']

interface Phone {
  page: Page
  sim: Surroundings
  settled(this: void): Promise<void>
}

/** One person's step, on a fresh phone that knows of the other steps only through the servers. */
type Step = <Result>(
  title: string,
  who: Role | [Role, id: number],
  work: (phone: Phone) => Promise<Result>,
) => Promise<Result>

/**
 * The fixture wraps Playwright's own step, so titles still appear in the report and a step's
 * result keeps its type for the steps after it.
 */
const test = base.extend<{ step: Step }>({
  step: ({ browser, context, baseURL }, use) =>
    use((title, who, work) =>
      base.step(title, async () => {
        // A new context has empty storage, so nothing that an earlier role left in the page can
        // help this one.
        const own = await browser.newContext()
        await own.addCookies(await context.cookies())
        const [sim, page] = [new Surroundings(own), await own.newPage()]
        // Watching starts before the sign-in and the first page load, so errors of the app's start
        // count too.
        const { settled, takeErrors } = watch(page, baseURL!)
        // Flattening accepts both forms: a bare role gives an undefined id, while [Role.driver,
        // 22] gives both parts.
        const [role, id] = [who].flat()
        await sim.signIn(role, id)
        await sim.set({ plates: [PLATE] })
        const result = await work({ page, sim, settled })
        // An error in the page fails the step even if all its own checks have passed.
        expect(takeErrors()).toEqual([])
        await own.close()
        return result
      }),
    ),
})

/** No page can change this setting, so it is set on the server. */
async function letTheBossApproveChanges(page: Page) {
  // The whole configuration is fetched and sent back with one field changed, so the site's other
  // settings stay as they were.
  const config = await askServer(page, '/api/projectConfig/get', { projectId: SITE })
  config.work.editProjectInfo = 1
  await askServer(page, '/api/projectConfig/set', { projectId: SITE, config: JSON.stringify(config) })
}

const truckRow = (page: Page) => buttonWith(page, new RegExp(`${PLATE}.*累计`)).first()

/** Opens the site in a boss's role, and reads some of today's figures. */
async function readFigures({ page, settled }: Phone, labels: string[]) {
  // The anchors make the label match whole: 全部工单 must not find a tile that says 全部工单数.
  const tile = (label: string) => buttonWith(page, new RegExp(`^\\d+ ${label}$`))
  await page.goto('/')
  await page.getByRole('heading', { name: sites[SITE].title }).click()
  await tile(labels[0]).waitFor()
  // The texts below are read once, without retries, so the numbers must be final by now.
  await settled()
  const figures: Record<string, number> = {}
  // parseInt stops at the first character that isn't a digit, so "12 全部工单" gives 12.
  for (const label of labels) figures[label] = parseInt(await tile(label).innerText())
  return figures
}

/** What the truck adds to the figures of each. */
const growth = {
  [Role.siteBoss]: { 全部工单数: 1, 渣土场工单: 1, 自倒工单: 0, 修改工单: 1, 删除工单: 0, 历史总工单: 1 },
  [Role.carBoss]: { 全部工单: 1, 渣土场工单: 1, 自倒工单: 0, 已删除工单: 0 },
  [Role.diggerBoss]: { 装车单数: 1, 已删除工单: 0 },
}

async function load({ page, sim }: Phone) {
  await page.goto('/')
  await excavator.openWorkbench(page)
  await excavator.photograph(page, PLATE)
  await excavator.chooseAll(page)
  await excavator.press(page, '添加称重照')
  await expect(page.getByText('35.6吨')).toBeVisible()
  await excavator.press(page, '确认装车')
  // The number comes from what the page handed to the phone, so the owners' pages can later be
  // checked against it.
  const [{ params }] = await sim.answered('/native/loading')
  return (params as { loading_sn: string }).loading_sn
}

/** Gives the code on the printed ticket, and the order's number in it. */
async function release({ page, sim }: Phone) {
  await goToWork(page, sim, SITE)
  await buttonWith(page, '扫描车牌').click()
  await expect(plateInForm(page)).toHaveText(PLATE)
  await choose(page, 'A01')
  await button(page, '关联工单').first().click()
  await buttonWith(page, '添加车斗照').click()
  await expect(buttonWith(page, '查看车斗照')).toBeVisible()
  for (const choice of [WRONG_PLACE, '18 方']) await choose(page, choice)
  await tap(page, '打印并放行')
  await sim.answered('/native/order')
  // The match runs from quote to quote around the order's parameter: a printed "x/g?o=AB12&p=1"
  // gives that whole text as the code and AB12 as the number.
  const [qrCode, sn] = /[^"]*\/g\?o=(\w+)[^"]*/.exec(JSON.stringify(await sim.answered('Print')))!
  return { qrCode, sn }
}

test("a truck's day: loaded, released, unloaded, corrected, and counted once by every owner", async ({
  page: office,
  step,
}) => {
  // Twelve starts of the app.
  test.setTimeout(360_000)
  // This must precede the gate's request, because the boss's approval is a later step.
  await letTheBossApproveChanges(office)

  const expected: Record<number, Record<string, number>> = {}
  for (const [role, added] of Object.entries(growth))
    await step(
      `${roleInfo[Number(role)].name} reads the figures before`,
      Number(role) as Role,
      async (phone) => {
        const figures = await readFigures(phone, Object.keys(added))
        // A boss who saw 7 under 全部工单数 must see 8 later; a label with growth 0 must keep its
        // number, which catches orders counted in the wrong place.
        for (const [label, more] of Object.entries(added)) figures[label] += more
        expected[Number(role)] = figures
      },
    )
  const expectGrowth = async (phone: Phone, role: keyof typeof growth) =>
    expect(await readFigures(phone, Object.keys(growth[role]))).toEqual(expected[role])

  const loading = await step('the excavator loads the truck', Role.diggerDriver, load)
  const { qrCode, sn } = await step('the gate links the loading and releases it', Role.siteAdmin, release)

  await step('its driver sees his trip', [Role.driver, ITS_DRIVER], async ({ page }) => {
    await page.goto('/')
    await card(page, PLATE).click()
    await tab(page, '车辆流水').click()
    await expect(buttonWith(page, sn)).toContainText(WRONG_PLACE)
  })

  await step('the dumping site takes it by its ticket', Role.placeAdmin, async ({ page, sim }) => {
    await dump.goToWork(page, '坪山渣土场')
    // The code is the one that the gate's step really printed, so this also proves that the ticket
    // can be read.
    await dump.scan(page, sim, '扫描小票', qrCode)
    await expect(dump.section(page, '泥头信息')).toContainText(PLATE)
    await choose(page, '东侧回填区')
    await tap(page, '确认卸土')
    await expect(page.getByRole('article').first()).toContainText(
      new RegExp(`${sites[SITE].title}.*${PLATE}.*东侧回填区`),
    )
  })

  await step('the gate asks to correct the place', Role.siteAdmin, async ({ page, sim }) => {
    await goToWork(page, sim, SITE)
    await truckRow(page).click()
    await button(page, '修改工单').first().click()
    await choose(page, RIGHT_PLACE)
    await page.getByPlaceholder('请输入修改原因(必填)').fill('改倒坪山')
    await tap(page, '提交审核')
    await expect(page.getByText('已提交修改申请!')).toBeVisible()
  })

  await step('the site boss is notified, and agrees', Role.siteBoss, async ({ page, sim }) => {
    await page.goto('/')
    await page.getByRole('heading', { name: sites[SITE].title }).click()
    await expect(truckRow(page)).toContainText(WRONG_PLACE)
    // The notice reaches a page that is already open and still shows the old place.
    await sim.callPage('notify', { projectId: SITE, roleId: Role.siteBoss })
    await tabWith(page, '工单审批').click()
    // The card is found by the order's number, so no other pending request is approved by mistake.
    await card(page, sn).getByRole('button', { name: '同意' }).click()
    await expect(card(page, sn)).toContainText('已同意')
  })

  await step("the site boss finds it, with the day's whole story", Role.siteBoss, async (phone) => {
    const { page } = phone
    // The corrected order adds 1 to 修改工单 but also just 1 to 全部工单数: a correction must not count as
    // a second order.
    await expectGrowth(phone, Role.siteBoss)
    await expect(truckRow(page)).toContainText(RIGHT_PLACE)
    await truckRow(page).click()
    await expect(fact(page, '工单编号').first()).toHaveText(sn)
    await expect(fact(page, '装车单号').first()).toHaveText(loading)
    // The pattern fixes the sequence as well: excavator, gate, corrected place, then the dumping
    // site and its area.
    await expect(page.getByRole('region', { name: '运输轨迹' }).first()).toContainText(
      new RegExp(`A01.*李铁牛.*王小敏.*${RIGHT_PLACE}.*孙秀英.*东侧回填区`),
    )
  })

  await step('the fleet boss finds it', Role.carBoss, async (phone) => {
    await expectGrowth(phone, Role.carBoss)
    await expect(truckRow(phone.page)).toContainText(RIGHT_PLACE)
    await truckRow(phone.page).click()
    await expect(fact(phone.page, '工单编号').first()).toHaveText(sn)
  })

  await step("the excavators' owner finds it", Role.diggerBoss, async (phone) => {
    await expectGrowth(phone, Role.diggerBoss)
    await buttonWith(phone.page, '挖机司机：李铁牛').first().click()
    for (const text of [PLATE, loading]) await expect(phone.page.getByRole('main')).toContainText(text)
  })
})
