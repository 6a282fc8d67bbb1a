/*
 * Follows stations through their whole life: creating, renaming, deleting, restoring and pricing
 * by the boss, then working at them and applying for them as an attendant. Each test signs in
 * first, acts through the pages and compares the requests recorded by the simulated server with
 * the fields that matter. Where a test changes role, the simulated server keeps what the former
 * role has set, so the order of the two sign-ins counts. Some tests replace or lose an answer
 * through a page route, which must be in place before the tap that triggers the request.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { button, card, loseAnswer, swipeLeft, toast, typeCode } from '../steps'
import { expect, test } from '../support'

const CREATE = '/oilapi/OilProject/createOilProject'

/**
 * Needs a signed-in boss who may create stations. It leaves the form complete but unsent, so the
 * caller can still arrange how the answer will fail.
 */
async function fillNewStation(page: Page) {
  await page.goto('/')
  await page.getByRole('button', { name: '创建油站' }).click()
  await page.getByPlaceholder('请输入油站名称').fill('光明 科学城油站')
  await page.getByPlaceholder('点击选择油站地址').click()
  await page.getByPlaceholder('请输入详细地址').fill('光侨路9号')
  await page.getByPlaceholder('请选择公司').click()
  await page.getByText('宏达土石方工程有限公司').click()
}

test('a double tap creates one station, and after a lost answer the next tap asks first', async ({
  page,
  sim,
}) => {
  await sim.signIn(Role.oilBoss)
  await fillNewStation(page)
  // The answer is lost but the request is not: the station turns up in the list at the end, which
  // is why a blind second attempt could create a duplicate.
  await page.route(`**${CREATE}`, loseAnswer)
  await button(page, '确认').dblclick()
  await expect(toast(page)).toHaveText('网络信号差，请检查!')
  // With the outcome unknown, this tap brings up a question instead of a request. Cancelling it
  // keeps the recorded calls at one.
  await button(page, '确认').click()
  await button(page, '取消').click()
  await button(page, '返回').click()
  // The name was typed with a space inside, and the card is looked for without it.
  await expect(card(page, '光明科学城油站')).toHaveCount(1)
  await expect
    .poll(() => sim.calls(CREATE))
    .toMatchObject([{ params: { status: 1, stockNumber: 0, manageCompany: 51 } }])
})

test('a boss who may not create stations learns whom to call', async ({ page, sim }) => {
  await sim.signIn(Role.oilBoss)
  // This answer replaces the server's and must be set before the page is opened, as the page may
  // ask for the permission early.
  await page.route('**/checkOilUserWhite', (route) => route.fulfill({ json: { status: 0, data: {} } }))
  await page.goto('/')
  await page.getByRole('button', { name: '创建油站' }).click()
  await expect(page.getByRole('dialog', { name: '提示' })).toContainText('暂无此功能权限')
  await expect(page).toHaveURL(/oilBoss\/home/)
})

test('the boss renames a station and hides its prices', async ({ page, sim }) => {
  await sim.signIn(Role.oilBoss)
  await page.goto('/')
  await card(page, '龙岗中心油站').click()
  await page.getByText('详细信息').click()
  // Saving without a change is answered on the page itself. The list of calls below has one entry,
  // so this tap may not have sent anything.
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('未有修改项')
  await page.getByPlaceholder('请输入油站名称').fill('龙岗东部油站')
  await page.getByRole('radio', { name: '隐藏' }).click()
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('保存成功')
  await expect
    .poll(() => sim.calls('/oilapi/OilProject/modifyOilProject'))
    .toMatchObject([{ params: { projectId: 502, title: '龙岗东部油站', showPrice: 0, lon: '', area: '' } }])
  await button(page, '返回').click()
  await expect(page.getByRole('heading', { name: '龙岗东部油站' })).toBeVisible()
})

test('a second save in the same visit sends the place as the first has left it', async ({ page, sim }) => {
  const save = '/oilapi/OilProject/modifyOilProject'
  await sim.signIn(Role.oilBoss)
  await page.goto('/')
  await card(page, '龙岗中心油站').click()
  await page.getByText('详细信息').click()
  await page.getByPlaceholder('点击选择油站地址').click()
  await button(page, '保存').click()
  // The first save has to be recorded before the name is changed, so that the two requests stay
  // apart and the second builds on the finished first.
  await expect.poll(() => sim.calls(save)).toHaveLength(1)
  await page.getByPlaceholder('请输入油站名称').fill('龙岗东部油站')
  await button(page, '保存').click()
  await expect.poll(() => sim.calls(save)).toHaveLength(2)
  // Looks at the latest request alone. Its path must be province, city and area joined in this
  // order, so a part left over from before the first save would show up here.
  const { province, city, area, cityPath } = (await sim.lastSent(save))!
  expect(cityPath).toBe(province + city + area)
})

test('the boss deletes a station with a code, and restores it', async ({ page, sim }) => {
  await sim.signIn(Role.oilBoss)
  await page.goto('/')
  const station = card(page, '龙岗中心油站')
  await swipeLeft(station)
  await station.getByRole('button', { name: '删除' }).click()
  await page.getByRole('dialog', { name: '删除提示' }).getByRole('button', { name: '确认' }).click()
  const code = page.getByRole('dialog', { name: '短信验证' })
  await typeCode(page)
  await code.getByRole('button', { name: '确认' }).click()
  // A locator is looked up anew at each use, so the same constant finds no card here and finds the
  // card again in the recycle bin.
  await expect(station).toHaveCount(0)

  await page.getByRole('link', { name: '回收站' }).click()
  await station.getByRole('button', { name: '恢复' }).click()
  await page.getByRole('dialog', { name: '恢复提示' }).getByRole('button', { name: '确认' }).click()
  await expect(station).toContainText('开工时间')
})

test('the boss sets the prices of one station, then of all', async ({ page, sim }) => {
  await sim.signIn(Role.oilBoss)
  await page.goto('/')
  await button(page, '油品调价').click()
  const prices = page.getByPlaceholder('请输入油品单价(元/L)')
  await card(page, '龙岗中心油站').getByText('调价').click()
  // 2000 is above the highest price the form takes, so it is cut down to 999.99, both on the card
  // and in the request.
  await prices.first().fill('2000')
  await button(page, '确定').click()
  await expect(card(page, '龙岗中心油站')).toContainText('999.99')
  await expect(prices).toHaveCount(0)

  await button(page, '批量调价').click()
  await prices.first().fill('7.123')
  // The outer price is still missing, so this tap gives a message and no request. The first box
  // keeps its 7.123 for the next attempt.
  await button(page, '确定').click()
  await expect(page.getByText('请输入外部价')).toBeVisible()
  await prices.last().fill('7.5')
  await button(page, '确定').click()
  // 7.123 is cut to two decimals, and the two cards prove that the batch reached both stations.
  await expect(card(page, '7.12')).toHaveCount(2)
  // A single price and a batch use the same endpoint with an array: one entry for station 502,
  // then one each for 501 and 502.
  await expect
    .poll(() => sim.calls('/oilapi/oilorder/setFeeHike'))
    .toMatchObject([
      { params: { data: [{ oilProjectId: 502, listingPrice: '7.62', dealPrice: '999.99' }] } },
      { params: { data: [501, 502].map((id) => ({ oilProjectId: id, listingPrice: '', title: '0#柴油' })) } },
    ])
})

test('what the boss allows reaches the attendant, who works at one station at a time', async ({
  page,
  sim,
}) => {
  await sim.signIn(Role.oilBoss)
  await page.goto('/#/oilBoss/oilWorkConfig')
  for (const control of ['调整油价', '调整油站库存'])
    await page.getByRole('switch', { name: control }).click()
  // Each switch sends the whole set of permissions. The first request therefore has prices 1 and
  // stock 0, the second 1 and 1; a second request that reset the prices to 0 would undo the first
  // tap.
  await expect
    .poll(() => sim.calls('/api/user/updateUser'))
    .toMatchObject(
      [0, 1].map((on) => ({ params: { config: { switch_oil_fee_hike: 1, switch_oil_inventory: on } } })),
    )

  // The switches set by the boss must now show in the attendant's pages: the price button on his
  // home page and the stock entry in his settings.
  await sim.signIn(Role.oilAdmin)
  await page.goto('/')
  await expect(button(page, '油品调价')).toBeVisible()
  await card(page, '龙岗中心油站').click()
  await expect(page).toHaveURL(/oilAdminProjectView/)
  await page.goto('/#/oilAdmin/OilConfig')
  await expect(page.getByText('两联')).toBeVisible()
  await expect(page.getByText('库存管理')).toBeVisible()

  await page.goto('/#/oilAdmin/home')
  await expect(card(page, '龙岗中心油站')).toContainText('上班中')
  // Opening the first station has put him on duty there, so the second one has to turn him away
  // with a message.
  await card(page, '南坪加油站').click()
  await expect(toast(page)).toHaveText('您正在油站上班，不能进入其它油站')
})

test('ticks made for one boss are not sent to another', async ({ page, sim }) => {
  await sim.signIn(Role.oilAdmin)
  await page.goto('/')
  await page.getByRole('button', { name: '加入新油站' }).click()
  const mobile = page.getByPlaceholder('请输入手机号')
  await mobile.fill('13800000005')
  // This tick belongs to the first boss's list. It has to be dropped when the number changes, even
  // though the same number is typed again later.
  await page.getByRole('checkbox', { name: '南坪加油站' }).click()
  await mobile.fill('13800000001')
  await expect(toast(page)).toHaveText('该手机号不是油站老板')
  await button(page, '发送申请').click()
  await expect(toast(page)).toHaveText('无该老板')

  await mobile.fill('13800000005')
  await page.getByRole('checkbox', { name: '龙岗中心油站' }).click()
  await page.getByPlaceholder('备注').fill('夜班😀')
  await button(page, '发送申请').click()
  await expect(page).toHaveURL(/oilAdmin\/home/)
  // Just 502 goes out. Had the earlier tick survived, station 501 would be in the request as well.
  await expect
    .poll(() => sim.calls('/api/approval/apply'))
    .toMatchObject([{ params: { projectId: '502', roleId: 6, remark: '夜班' } }])
})
