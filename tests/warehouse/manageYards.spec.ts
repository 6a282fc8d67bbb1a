/*
 * Follows administrators as they start a shift at a yard, and the owner as he manages and compares
 * yards. The tests sign in with a role through `sim`, act on the home page, and check both the
 * screen and the recorded calls. Aborted or delayed routes show which steps must work without an
 * answer from the server. Events, stored records and calls into the page imitate what happens
 * outside it, such as a lost connection or a change of user.
 */
import { Role } from '../../src/utils/roles'
import { listItem, swipeLeft, tap, toast, typeCode } from '../steps'
import { expect, test } from '../support'
import { openStation, station } from './atScale'

test('the administrator goes on duty without the server, and at one yard at a time', async ({
  page,
  sim,
}) => {
  await sim.signIn(Role.wareAdmin)
  // The report of the shift never arrives, yet choosing a shift must still lead to the station.
  await page.route('**/api/work/work', (route) => route.abort())
  await page.goto('/')
  await listItem(page, '盐田再生骨料场').click()
  // Cancelling must not start a duty: the second tap on the yard asks for the shift again instead
  // of opening the station.
  await page.getByRole('dialog', { name: '请选择上班班次' }).getByRole('button', { name: '取消' }).click()
  await expect(page.getByRole('dialog')).toBeHidden()
  await listItem(page, '盐田再生骨料场').click()
  await page.getByRole('button', { name: '晚班' }).click()
  await expect(page).toHaveURL(station)

  await page.goto('/#/warehouseAdmin/home')
  await expect(page.getByRole('listitem').first()).toContainText(/盐田再生骨料场.*上班中/)
  await listItem(page, '石岩砂石料场').click()
  await expect(toast(page)).toHaveText('您正在其它料场上班，请先下班')
  await listItem(page, '盐田再生骨料场').click()
  await expect(page).toHaveURL(station)
  // The station was entered twice, but the array match allows one call of each kind, in this
  // order. 602 is the yard 盐田再生骨料场.
  await expect
    .poll(() => sim.calls('getConfigServer', 'WagonConnect'))
    .toMatchObject([
      {
        params: {
          projectID: 602,
          configServers: expect.stringMatching(/SGInWagonBalance.*SGOutWagonBalance/),
        },
      },
      { params: { type: 5 } },
    ])
})

test('the next administrator of the phone goes to work himself', async ({ page, sim }) => {
  await openStation(page, sim, '晚班')
  await sim.callPage('logoutSuccess')
  // The new user is set before `loginSuccess` is called, so that the page finds him and not the
  // former one when it reacts.
  await sim.set({ user: { id: 28, mobile: '13800000028', token: 'token-28', username: '钱小芳' } })
  await sim.callPage('loginSuccess')
  await expect(listItem(page, '石岩砂石料场')).toBeVisible()
  await expect(page.getByText('上班中', { exact: true })).toHaveCount(0)

  await listItem(page, '石岩砂石料场').click()
  await tap(page, '白班')
  await expect(page).toHaveURL(station)
  // 晚班 is sent as '1' and 白班 as '0'. Two entries with different users prove that the second
  // administrator did not take over the duty of the first.
  await expect
    .poll(() => sim.sent('/api/work/work'))
    .toMatchObject([
      { userId: 12, workType: '1' },
      { userId: 28, workType: '0' },
    ])
})

test('the home loads again when the connection is back, but not while it is hidden', async ({
  page,
  sim,
}) => {
  const tell = (event: string) => page.evaluate((name) => dispatchEvent(new Event(name)), event)
  // Just the first request is aborted, so the reload caused by the online event can succeed.
  await page.route('**/api/project/list', (route) => route.abort(), { times: 1 })
  await sim.signIn(Role.wareAdmin)
  await page.goto('/')
  await expect(page.getByRole('status')).toContainText('网络信号差，请检查!')
  await tell('offline')
  await expect(page.getByRole('status')).toHaveText('无法连接网络请检查WIFI或移动网络是否正常')
  await tell('online')
  await listItem(page, '石岩砂石料场').click()
  await page.getByRole('button', { name: '白班' }).click()
  await expect(page.getByRole('button', { name: '入料扫描' })).toBeVisible()
  // The station covers the home now, so this second loss and return of the connection must not
  // load the yards again.
  await tell('offline')
  await tell('online')
  await expect(page.getByText('当前上班管理员')).toContainText('；')
  // The aborted request never reached `sim`. One call remains, from the first online event; a
  // reload of the hidden home would make it two.
  await expect.poll(() => sim.calls('/api/project/list')).toHaveLength(1)
})

test('a material that was added counts as added, whatever is read afterwards', async ({ page, sim }) => {
  // Reading the choices fails for the whole test, so a new name can appear in the list only
  // through the successful addition itself.
  await page.route('**/api/config/list', (route) => route.abort())
  await sim.signIn(Role.wareAdmin)
  await page.goto('/')
  await listItem(page, '石岩砂石料场').click()
  await tap(page, '白班')
  await expect(page).toHaveURL(station)
  await page.goto('/#/warehouseAdmin/inOutBaseConfig?type=1&title=1')
  // The second round shows that failed reading after the first addition does not block another
  // one.
  for (const name of ['青石', '白石']) {
    await tap(page, '新增')
    await page.getByRole('dialog').getByRole('textbox').fill(name)
    await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
    await expect(listItem(page, name)).toBeVisible()
  }
  await expect(page.getByText(/操作失败|网络信号差/)).toHaveCount(0)
})

test('a duty at a yard that is gone ends', async ({ page, sim }) => {
  await sim.signIn(Role.wareAdmin)
  // Runs before the scripts of the page, which therefore start with a stored duty at yard 603. If
  // that duty still counted, tapping another yard would be refused instead of asking for a shift.
  await page.addInitScript(() => localStorage.setItem('wareWorkingInfoKey', '{"id":603}'))
  await page.goto('/')
  await listItem(page, '石岩砂石料场').click()
  await expect(page.getByRole('dialog', { name: '请选择上班班次' })).toBeVisible()
})

test('the boss creates a yard, renames it and deletes it; a refusal keeps what he typed', async ({
  page,
  sim,
}) => {
  await sim.signIn(Role.wareBoss)
  await page.goto('/')
  await page.getByRole('button', { name: '添加项目' }).click()
  const name = page.getByPlaceholder('请输入项目名称')
  // The space inside the name is dropped: the yard is listed as 光明碎石料场.
  await name.fill('光明 碎石料场')
  await page.getByPlaceholder('点击选择项目地址').click()
  await expect(page.getByPlaceholder('请输入详细地址')).toHaveValue('莲花街道')
  await tap(page, '确认')
  await listItem(page, '光明碎石料场').click()

  await page.getByText('详细信息').click()
  await tap(page, '保存')
  await expect(toast(page)).toHaveText('暂无修改项！')
  // This name belongs to another yard. After the refusal the typed text has to stay in the field,
  // not fall back to the saved name.
  await name.fill('石岩砂石料场')
  await tap(page, '保存')
  await expect(toast(page)).toHaveText('料场名称已存在')
  await expect(name).toHaveValue('石岩砂石料场')
  await name.fill('光明石粉料场')
  await tap(page, '保存')
  await expect(toast(page)).toHaveText('修改成功')

  await page.goto('/#/warehouseBoss/home')
  // The locator searches anew at each use, so it can also prove at the end that the deleted yard
  // is gone.
  const card = listItem(page, '光明石粉料场')
  await swipeLeft(card)
  await card.getByRole('button', { name: '删除' }).click()
  await page.getByRole('dialog', { name: '删除提示' }).getByRole('button', { name: '确认' }).click()
  await typeCode(page)
  await page.getByRole('dialog', { name: '短信验证' }).getByRole('button', { name: '确认' }).click()
  await expect(page.getByRole('listitem')).toHaveCount(2)
  await expect(card).toHaveCount(0)
})

test("the boss compares his yards, and never sees one yard's report under another", async ({ page, sim }) => {
  await sim.signIn(Role.wareBoss)
  await page.goto('/')
  await expect(listItem(page, '石岩砂石料场')).toBeVisible()
  await page.getByRole('button', { name: '今天' }).click()
  await page.getByText('过去七天').click()
  await expect(page.getByRole('definition').first()).toHaveText('2')

  let answerFirstYard = () => {}
  // The executor runs at once, so `answerFirstYard` already holds `resolve` before the route can
  // wait for it.
  const released = new Promise<void>((resolve) => (answerFirstYard = resolve))
  await page.route('**/getDetailCountByDate', async (route) => {
    // Holds the reports of yard 601 and lets those of the other yard pass, so the answers arrive
    // in the reverse order of the tabs.
    if (route.request().postDataJSON().projectId === 601) await released
    await route.continue()
  })
  await tap(page, '详情')
  await page.getByRole('tab', { name: '盐田再生骨料场' }).click()
  await expect(page.getByText('暂无数据')).toHaveCount(2)
  // The second yard is already shown as empty, so the next response with this address is the held
  // one of the first yard. It must leave the zeros in place.
  const late = page.waitForResponse('**/outOrder/getDetailCountByDate')
  answerFirstYard()
  await (await late).finished()
  await expect(page.getByText('工单数：0车')).toHaveCount(2)

  await page.getByRole('tab', { name: '石岩砂石料场' }).click()
  await expect(page.getByText('工单数：5车')).toHaveCount(2)
  await expect.poll(() => sim.calls('/api/order/getProjectCountList')).toHaveLength(3)
})
