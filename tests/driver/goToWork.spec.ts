/*
 * Takes a driver through clocking in and out, changing trucks and reading a truck's trips, and
 * lets his boss act before and look after. One test plays several people: sim.signIn changes the
 * account, and the goto behind it loads the page for the new one. Each question is closed with
 * answer, which waits until its button has gone, so the next step can't hit the old dialog.
 */
import { Role } from '../../src/utils/roles'
import { button, card, toast } from '../steps'
import { expect, test } from '../support'
import { answer } from './steps'

test('a driver whose boss has dropped the photo clocks in anew, and his boss sees it', async ({
  page,
  sim,
}) => {
  await sim.signIn(Role.carBoss)
  await page.goto('/#/carBoss/workManagement')
  await page.getByRole('switch', { name: '拍照打卡', checked: true }).click()
  await answer(page)
  // The new setting has to reach the server before the driver signs in, or he could still be met
  // by the old one.
  await expect.poll(() => sim.calls('/api/driver/updateCaptainWorkConfig')).toHaveLength(1)

  await sim.signIn(Role.driver)
  // The word before the # makes this another document address. If only the part behind the #
  // changed, the app would run on with what it holds of the boss.
  await page.goto('/?driver#/driver/home')
  await card(page, '粤BDK3072').click()
  await expect(toast(page)).toHaveText('泥头车老板已切换考勤模式，请重新打卡上班!')
  await button(page, '上班打卡').click()
  await expect(page.getByRole('dialog', { name: '上班提示' })).toContainText('您确定上班吗？')
  await answer(page)
  await expect(button(page, '下班打卡')).toBeVisible()
  await expect(page.getByText('当前上班司机：')).toContainText('刘德福')
  await expect
    .poll(() => sim.calls('/api/driver/gotoWorkInner'))
    .toMatchObject([{ params: { userId: 3, carId: '粤BDK3072', captainId: 2 } }])

  // Clocking out fails here, and the driver must stay at work: with the network back, the list
  // still shows 上班中 for his truck.
  await sim.set({ network: 'off' })
  await button(page, '下班打卡').click()
  await answer(page)
  await expect(toast(page)).toHaveText('网络信号差，请检查!')
  await sim.set({ network: 'fine' })
  await button(page, '返回').click()
  await expect(page.getByRole('article').first()).toContainText(/粤BDK3072\s*上班中/)

  await sim.signIn(Role.carBoss)
  await page.goto('/?boss#/carBoss/carBorrWorkDetails?driverId=3&driverTitle=刘德福&roleId=3')
  await expect(page.getByText('粤BDK3072')).toBeVisible()
})

test('a driver calls the colleague who has a truck, and changes to a free one', async ({ page, sim }) => {
  await sim.signIn(Role.driver)
  await page.goto('/')
  await card(page, '粤B68R21').click()
  await button(page, '上班打卡').click()
  await expect(page.getByRole('dialog')).toContainText('确定切换为粤B68R21？')
  await answer(page)
  await expect(page.getByText('司机马国庆正在驾驶该车辆')).toBeVisible()
  // A second question follows the first, and its button isn't the default 确定, so the name is
  // given.
  await answer(page, '拨打电话')
  await expect.poll(() => sim.calls('call')).toMatchObject([{ params: { mobile: '13800000022' } }])

  await page.goto('/?again#/driver/home')
  await card(page, '粤BDK3072').click()
  await button(page, '上班打卡').click()
  await answer(page)
  await expect(page).toHaveURL(/driverMachineWork\?type=1/)
})

test('a driver reads the trips of his truck, and comes back to the same tab', async ({ page, sim }) => {
  await sim.signIn(Role.driver)
  await page.goto('/')
  await card(page, '粤BD12345').click()
  await expect(page.getByRole('heading', { name: '项目汇总' })).toBeVisible()

  await page.getByRole('tab', { name: '车辆流水' }).click()
  // From yesterday on: just after midnight, today has no trip yet.
  await page.getByText('(24小时)').click()
  const today = page.getByRole('gridcell', { name: '今天' })
  // The nearest gridcell before today in document order is yesterday, even if it stands in another
  // row. Tapping it and then today gives a range of two days.
  await today.locator('xpath=preceding::*[@role="gridcell"][1]').click()
  await today.click()
  await answer(page)
  await expect.poll(() => page.evaluate(() => localStorage.getItem('projectList'))).toContain('滨江新城')
  await page.getByText('倒土类型：全部').click()
  await page.getByRole('dialog').getByText('自倒').click()
  // Requests without the filter went out before, so only the newest one is looked at, again and
  // again until it carries isAssign 0 for 自倒.
  await expect
    .poll(async () => (await sim.calls('/api/driver/carOrderList')).at(-1)?.params)
    .toMatchObject({ isAssign: 0, status: 4, driverId: 3 })
  await page.getByRole('button', { name: '选择倒土类型' }).click()
  await page.getByRole('dialog').getByText('全部').click()
  await page.getByText('工单号：').first().click()
  await expect(page).toHaveURL(/driverOrderList\?order_sn=.*fromtype=driver/)
  await button(page, '返回').click()
  await expect(page.getByRole('tab', { selected: true })).toHaveText('车辆流水')

  await page.getByRole('tab', { name: '补录流水' }).click()
  await page.getByText('补录时间：').first().click()
  await expect(page.getByText('300元/车')).toBeVisible()
  await expect(button(page, '查看照片')).toHaveCount(2)
  // Here the way back is the browser's own, not the button of the page, and the tab must be kept
  // just the same.
  await page.goBack()
  await expect(page.getByRole('tab', { selected: true })).toHaveText('补录流水')
})
