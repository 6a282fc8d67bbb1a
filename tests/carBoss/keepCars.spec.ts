/*
 * Takes a fleet boss through keeping his trucks, his groups and the company's name, and through
 * finding a truck's trips in his reports. The tests act on the page and check two sides: the rows
 * and messages it shows, and the requests that sim has recorded. Failures are arranged before the
 * step that meets them, either by switching the network off or by a route that drops a request or
 * its answer.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { goToWork, releaseTruck } from '../gate/steps'
import { askServer, button, loseAnswer, swipeLeft, tabWith, toast } from '../steps'
import { expect, test, type Surroundings } from '../support'

const dialog = (page: Page, name: string) => page.getByRole('dialog', { name, exact: true })
/**
 * Trucks and car groups are both rows named by their plate or title. The name must match in full,
 * so 粤A1000 would not find 粤A10001.
 */
const row = (page: Page, name: string) => page.getByRole('group', { name, exact: true })
const told = (page: Page, text: string) => expect(toast(page)).toHaveText(text)

async function open(page: Page, sim: Surroundings, address: string) {
  await sim.signIn(Role.carBoss)
  await page.goto(`/#/carBoss/${address}`)
}

/** Swipes a row to the left, and taps what appears. */
async function swipe(page: Page, name: string, action: string) {
  await swipeLeft(row(page, name), 20)
  // The button is looked up inside the row, since other rows may offer the same action.
  await row(page, name).getByRole('button', { name: action }).click()
}

/**
 * The plate must be set before the scan, which reads it. The function ends with the tap on 确认 and
 * doesn't wait for a result, so callers can check a success as well as a failure.
 */
async function scanAndAdd(page: Page, sim: Surroundings, plate: string) {
  await sim.set({ plates: [plate] })
  await button(page, '添加').click()
  await button(page, '扫描车牌').click()
  await expect(page.locator('.boxes')).toHaveText(plate)
  await button(page, '请选择').click()
  await page.getByRole('radio', { name: '夜班二组' }).click()
  await button(page, '确认').click()
}

test('a fleet boss adds a scanned truck, moves it, and deletes one that is being driven', async ({
  page,
  sim,
}) => {
  await open(page, sim, 'home')
  await page.getByText('车组管理').click()
  await expect(page.getByText('总计：2 （组） 7（辆）')).toBeVisible()

  await scanAndAdd(page, sim, '粤B5G618')
  await told(page, '添加成功')
  await expect(row(page, '粤B5G618')).toContainText('夜班二组')
  // An array in toMatchObject must have the same length, so this also proves that the truck was
  // sent once; further fields in the request are allowed.
  await expect
    .poll(() => sim.sent('/truckapi/truck/addCar'))
    .toMatchObject([{ boss_id_Fk: 2, car_plate_number: '粤B5G618', car_group_id_FK: 2 }])

  await swipe(page, '粤B5G618', '移动')
  await button(page, '夜班二组').click()
  await page.getByRole('radio', { name: '白班一组' }).click()
  await dialog(page, '移动分组').getByText('确认').click()
  await expect(row(page, '粤B5G618')).toContainText('白班一组')

  // The first round cancels at the second question and the next one forces the deletion. The check
  // at the start of the second round proves that cancelling sent nothing.
  for (const answer of ['取消', '强制删除']) {
    expect(await sim.calls('/truckapi/truck/deleteCarNew')).toEqual([])
    await swipe(page, '粤BD12345', '删除')
    await button(page, '确定').click()
    await expect(dialog(page, '提示')).toContainText('泥头车司机刘德福正在驾驶粤BD12345')
    await button(page, answer).click()
  }
  await told(page, '删除成功')
  // Another truck's row has to be there first: an empty list that is still loading would also pass
  // the check for the missing row.
  await expect(row(page, '粤B68R21')).toBeVisible()
  await expect(row(page, '粤BD12345')).toHaveCount(0)

  await page.goto('/#/carBoss/carTrack')
  await expect(row(page, '粤B5G618')).toBeVisible()
  await expect(row(page, '粤BD12345')).toHaveCount(0)
})

test("another boss's truck leads to a call; a plate that wasn't sent stays", async ({ page, sim }) => {
  await open(page, sim, 'carmanage?type=true')
  // The list must have loaded before the network goes off.
  await row(page, '粤BD12345').waitFor()
  await sim.set({ network: 'off' })
  await scanAndAdd(page, sim, '粤B88888')
  await told(page, '网络信号差，请检查!')

  await sim.set({ network: 'fine' })
  // The form has kept plate and group after the failure, so a tap is enough to send them again,
  // without a new scan.
  await button(page, '确认').click()
  await expect(dialog(page, '添加车牌提示')).toContainText('车牌粤B88888已被泥头车老板冯军添加')
  await button(page, '拨打电话').click()
  await expect.poll(() => sim.sent('call')).toEqual([{ mobile: '13800000024' }])
})

test('a truck that was added although the answer got lost is listed at once', async ({ page, sim }) => {
  await open(page, sim, 'carmanage?type=true')
  await row(page, '粤BD12345').waitFor()
  // Loses one answer. The server has stored the truck although the page reports a failure, so the
  // row can appear only if the page asks for the list again.
  await page.route('**/truckapi/truck/addCar', loseAnswer, { times: 1 })
  await scanAndAdd(page, sim, '粤B5G618')
  await told(page, '网络信号差，请检查!')
  await expect(row(page, '粤B5G618')).toContainText('夜班二组')
  // The second attempt gets its real answer: the plate is refused as a duplicate, because the
  // first attempt did arrive.
  await button(page, '确认').click()
  await told(page, '该车牌已存在')
})

test("the company's details can be opened when the groups have failed to load", async ({ page, sim }) => {
  await page.route('**/truck/getCarGroup*', (route) => route.abort())
  await open(page, sim, 'carmanage?type=true')
  await told(page, '网络信号差，请检查!')
  await tabWith(page, '车组列表').click()
  await expect(page.getByRole('link', { name: '详情' })).toBeVisible()
})

// The type in the address decides which API keeps the groups. Both go through the same steps, but
// word the refusal of a duplicate differently.
for (const [type, api, duplicate] of [
  ['true', '/truckapi/truck', '车组名称已存在'],
  ['false', '/api/carteam', '已存在该车组'],
])
  test(`groups and the company's name are kept by ${api}`, async ({ page, sim }) => {
    await open(page, sim, `carmanage?type=${type}`)
    await tabWith(page, '车组列表').click()
    await swipe(page, '夜班二组', '修改')
    // The dialog stays open through four refusals: blank, emoji, another group's name, and its own
    // name unchanged. The messages differ, so one left over from the round before can't satisfy
    // the next check.
    for (const [name, message] of [
      ['  ', '车组名称不能为空！'],
      ['二组😀', '车组名称不能存在表情，请正确填写'],
      ['白班一组', duplicate],
      ['夜班二组', '无修改任何内容'],
    ]) {
      await page.getByPlaceholder('请输入车组名称').fill(name)
      await button(page, '确认').click()
      await told(page, message)
    }

    await button(page, '添加').click()
    await page.getByPlaceholder('请输入车组名称').fill('机动组 ')
    await button(page, '确认').click()
    await expect(row(page, '机动组')).toContainText('0 (辆)')
    // The group's name is sent as typed, with its trailing space. Looking through the values of
    // the last request makes the test independent of the field's name, which may differ between
    // the two APIs.
    await expect
      .poll(async () => Object.values((await sim.sent(`${api}/addCarGroup`)).pop()!))
      .toContain('机动组 ')

    await swipe(page, '夜班二组', '删除')
    await button(page, '确定').click()
    // Two groups plus the new one minus the deleted one leave 2. The trucks of the deleted group
    // are gone from the total as well.
    await expect(page.getByText('总计：2 （组） 3（辆）')).toBeVisible()

    await page.getByRole('link', { name: '详情' }).click()
    await page.getByLabel('公司全称').fill(' A&B运输 ')
    await button(page, '保存').click()
    await told(page, '保存成功')
    // Unlike a group's name, the company's name loses its outer spaces before it is sent.
    await expect.poll(() => sim.sent(`${api}/saveCarCompany`)).toMatchObject([{ name: 'A&B运输' }])
    await page.goBack()
    await page.getByRole('link', { name: '详情' }).click()
    await expect(page.getByLabel('公司全称')).toHaveValue('A&B运输')
  })

test("a company's name is saved only once it has been read", async ({ page, sim }) => {
  await page.route('**/truckapi/truck/getCarGroup*', (route) => route.abort(), { times: 1 })
  await open(page, sim, 'companydetails?type=true')
  await expect(page.getByText('网络信号差，请检查!')).toBeVisible()
  // Without the stored name the field would be empty, and saving it could overwrite the real one.
  // The route fails once, so the retry succeeds.
  await expect(button(page, '保存')).toBeHidden()
  await button(page, '重试').click()
  await expect(page.getByLabel('公司全称')).not.toHaveValue('')
  await expect(button(page, '保存')).toBeVisible()
})

test('a long fleet comes twenty at a time from one answer, and a filter narrows it', async ({
  page,
  sim,
}) => {
  // The new trucks go into group 1, so the filter for 夜班二组 further down still finds its own 4.
  for (let i = 0; i < 38; i++)
    await askServer(page, '/truckapi/truck/addCar', {
      car_plate_number: `粤A${10000 + i}`,
      car_group_id_FK: 1,
    })
  await open(page, sim, 'carmanage?type=true')
  await expect(page.getByRole('group')).toHaveCount(20)
  await expect(async () => {
    await page.mouse.wheel(0, 2000)
    await expect(row(page, '粤B2K956')).toBeVisible({ timeout: 200 })
  }).toPass()
  await expect(page.getByText('没有更多了')).toBeVisible()

  await button(page, '车组：全部车组').click()
  await dialog(page, '车组').getByText('夜班二组').click()
  await expect(page.getByRole('group')).toHaveCount(4)
  // Exactly two requests: one for the whole fleet and one for group 2. Scrolling caused none, so
  // the later rows came out of the first answer.
  await expect
    .poll(() => sim.sent('/truckapi/truck/getCarBossCarPlateNumber'))
    .toMatchObject([{ car_group_id_Fk: '' }, { car_group_id_Fk: '2' }])
})

test('he finds the truck that the gate has just released in his report, stream and vehicle data', async ({
  page,
  sim,
}) => {
  const plate = '粤B68R21'
  await goToWork(page, sim, 101)
  const today = await page.evaluate(() => new Date().toLocaleDateString('sv'))
  const tripsToday = async () =>
    (await askServer(page, '/api/carteam/orderStatistic', { car_plate_number: plate, start_date: today }))
      .total
  // Counted before the release, since the truck may already have trips today: 4 before means 5 are
  // expected everywhere below.
  const trips = (await tripsToday()) + 1
  await releaseTruck(page)
  await expect.poll(tripsToday).toBe(trips)
  const [{ orderSn }] = await sim.sent('outOrder')

  await sim.signIn(Role.carBoss)
  await page.goto('/')
  await page.getByRole('listitem').getByText('滨江新城一期土石方工程').click()
  await expect(page).toHaveURL(/carBossProjectView/)
  await page.goto('/#/carBoss/CarBossstatistics')
  await tabWith(page, '卡牌').click()
  await expect(page.getByRole('button', { name: plate }).first()).toBeVisible()
  await tabWith(page, '车组统计').click()
  await page.getByText('白班一组').click()
  await page.getByText(plate).first().click()
  await expect(page).toHaveURL(new RegExp(`orderDetails\\?sn=${orderSn}`))
  const asked = await sim.sent('/api/carteam/projectOrders')
  expect(asked[0]).toMatchObject({ car_company_id: '1', project_id: 101, page: 1, page_size: 10 })
  await page.goBack()
  await expect(page.getByRole('heading', { name: '白班一组' })).toBeVisible()
  await expect(page.getByText(plate).first()).toBeVisible()
  // The same number of requests as before the details were opened: the return shows the kept list,
  // with its group still unfolded, and doesn't load it again.
  expect(await sim.sent('/api/carteam/projectOrders')).toHaveLength(asked.length)

  await page.goto('/#/carBoss/vehicledetails')
  await expect(row(page, plate)).toContainText(new RegExp(`合计： ${trips}车.*盐田码头\\(黄土\\)`))
  await tabWith(page, '补录统计').click()
  await expect(page.getByRole('region', { name: '泥头车数' })).toContainText('滨江新城')

  await button(page, '搜索').click()
  const field = page.getByPlaceholder('请输入车牌', { exact: true })
  await field.fill('粤B36')
  await field.press('Enter')
  await told(page, '请输入正确车牌')
  // Searching for the same plate twice must leave it once among the earlier searches.
  for (let twice = 0; twice < 2; twice++) {
    await field.fill(plate)
    await field.press('Enter')
    await expect(page).toHaveURL(/searchInfo/)
    await expect(page.getByText(`总车数：${trips}车`)).toBeVisible()
    await button(page, '返回').click()
    await expect(page.getByRole('search').getByText(plate)).toHaveCount(1)
  }
})
