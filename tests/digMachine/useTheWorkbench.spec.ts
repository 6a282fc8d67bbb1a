/*
 * Tries what a driver does on a machine's workbench: linking releases to loadings, printing
 * tickets, starting and ending a shift, and looking up loadings. The tests open a machine by its
 * number and compare the screen with the calls that the simulated phone and server recorded.
 * Several change the server's state behind the page's back with askServer, then reload or wait
 * until the page has noticed.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { askServer, button, enlargeLetters, loseAnswer, toast } from '../steps'
import { expect, test } from '../support'

// Only the sign-in is shared. Each test opens the page itself, so it can first set plates or
// install a clock.
test.beforeEach(({ sim }) => sim.signIn(Role.diggerDriver))

async function openMachine(page: Page, number: string) {
  await page.goto('/#/digMachine/home')
  await page.getByText(number).click()
}

test('a driver links a release to a loading', async ({ page, sim }) => {
  await openMachine(page, 'A01')
  await button(page, '下一单').click()
  await page
    .getByRole('button', { name: /^时间：/ })
    .first()
    .click()
  await button(page, '关联').dblclick()
  await expect(toast(page)).toHaveText('关联成功')
  // The driver had moved on to the second release. After the link he is back at the first, and the
  // double tap has sent one request.
  await expect(page.locator('.dots i').first()).toHaveAttribute('aria-current', 'true')
  await expect.poll(() => sim.calls('/diggerapi/digger/orderRelatedLoading')).toHaveLength(1)
})

test('the next release is not linked to the same loading', async ({ page }) => {
  await openMachine(page, 'A01')
  const releases = page.getByRole('button', { name: /^时间：/ })
  await releases.first().click()
  // Further reads of the waiting loadings stay unanswered from here on. The releases must
  // therefore vanish by what the page itself knows about the link, not by a fresh list.
  await page.route('**/getLoadingNotRelated', () => {})
  await button(page, '关联').click()
  await expect(toast(page)).toHaveText('关联成功')
  await expect(releases).toHaveCount(0)
})

test('a release that was linked without an answer is offered no more', async ({ page }) => {
  await openMachine(page, 'A01')
  const releases = page.getByRole('button', { name: /^时间：/ })
  const linked = await releases.first().innerText()
  await page.route('**/orderRelatedLoading', loseAnswer)
  await releases.first().click()
  await button(page, '关联').click()
  await expect(toast(page)).toHaveText('网络信号差，请检查!')
  await expect(releases.first()).toBeVisible()
  // The text was taken with innerText, which breaks lines where textContent does not. Compared
  // with textContent, the two could differ for that reason alone, and the check would pass even
  // with the linked release still on offer.
  await expect(releases.first()).not.toHaveText(linked, { useInnerText: true })
})

test('with large letters the photo of a loading leaves the plates beside it free', async ({ page }) => {
  await openMachine(page, 'A01')
  await enlargeLetters(page)
  const plate = (await page
    .getByRole('button', { name: /^时间：/ })
    .first()
    .boundingBox())!
  const photo = (await button(page, '查看照片').first().boundingBox())!
  // The photo's right edge may touch the left edge of the plate but not pass it. For example, a
  // photo at 10 with a width of 80 needs the plate to start at 90 or more.
  expect(photo.x + photo.width).toBeLessThanOrEqual(plate.x)
})

test('he prints a ticket once, and comes back to the same tab', async ({ page, sim }) => {
  const loading = page.getByRole('button', { name: /第1车/ }).first()
  await openMachine(page, 'A01')
  await button(page, '下一单').waitFor()
  await page.getByRole('tab', { name: '装车流水' }).click()
  await loading.click()
  await button(page, '打印').click()
  // The second tap on the same loading shows that the print was counted, while the phone has
  // received one print job.
  await loading.click()
  await expect(page.getByText('补打1次')).toBeVisible()
  await expect.poll(() => sim.calls('Print')).toHaveLength(1)
})

test('the waiting loadings refresh only while their tab is shown', async ({ page, sim }) => {
  const reads = () => sim.calls('/diggerapi/digger/getLoadingNotRelated')
  // The clock has to be installed before the page opens, so that the page's timers run on it.
  await page.clock.install()
  await openMachine(page, 'A01')
  await button(page, '下一单').waitFor()
  // Jumping three minutes fires a due timer at most once, so the first read and one refresh make
  // two.
  await page.clock.fastForward('03:00')
  await expect.poll(reads).toHaveLength(2)
  await page.getByRole('tab', { name: '装车记录' }).click()
  // The same three minutes on another tab must add no read. The wait for the first loading gives
  // the page time to show the next tab before the calls are counted again.
  await page.clock.fastForward('03:00')
  await page.getByRole('tab', { name: '装车流水' }).click()
  await expect(page.getByText('第1车').first()).toBeVisible()
  await expect.poll(reads).toHaveLength(2)
})

test('he goes to work neither on a second machine nor on one without a site', async ({ page }) => {
  await openMachine(page, 'A03')
  await page.getByRole('button', { name: /上班$/ }).click()
  await expect(page.getByRole('dialog', { name: '上班提示' })).toContainText('您当前正在驾驶其他挖机上班')
  await button(page, '确定').click()
  await openMachine(page, 'B02')
  await page.getByRole('button', { name: /上班$/ }).click()
  await expect(toast(page)).toHaveText('请联系老板或管理员将挖机分配至工地')
})

test('on a machine that another drives he may ring the driver', async ({ page, sim }) => {
  await page.goto('/#/digMachine/home')
  await askServer(page, '/diggerapi/digger/downAttendance', { userId: 10, autoOff: 5 })
  await page.getByText('A02').click()
  await button(page, '下一单').waitFor()
  // The shift was ended on the server only. Until the page knows it, a tap on the button could
  // still bring the warning about driving another machine, as in the test above.
  await page.waitForFunction(() => localStorage.getItem('diggerWorking') === '{}')
  await page.getByRole('button', { name: /上班$/ }).click()
  await expect(page.getByRole('dialog', { name: '上班提示' })).toContainText('挖机司机周大力正在驾驶该挖机')
  await page.getByRole('button', { name: '拨打电话' }).click()
  await expect.poll(() => sim.calls('call')).toMatchObject([{ params: { mobile: /^1\d{10}$/ } }])
  await button(page, '关闭').click()

  // Ends the other driver's shift too. With the machine free, the same button now leads to the
  // page for starting work.
  await askServer(page, '/diggerapi/digger/downAttendance', { userId: 31, autoOff: 5 })
  await page.getByRole('button', { name: /上班$/ }).click()
  await expect(page).toHaveURL(/digMachineWork\?type=1/)
})

test('a driver whose machine is taken off its site ends his shift', async ({ page, sim }) => {
  await openMachine(page, 'A01')
  await button(page, '下班').waitFor()
  // Without a projectId the machine belongs to no site any more; the test after this one passes
  // 101 to move it instead.
  await askServer(page, '/diggerapi/digger/distributionDigger', { diggerId: 701 })
  await page.reload()
  await expect(page.locator('.site-label')).toHaveCount(0)
  await button(page, '下班').click()
  for (const name of ['装车', '土方开挖', '添加现场照片']) await button(page, name).click()
  await page.getByPlaceholder('请输入运行时间').fill('9999')
  await button(page, '下班打卡').click()
  await expect.poll(() => sim.calls('/diggerapi/digger/downAttendance')).toHaveLength(1)
  // The button for starting work shows that the shift has ended on the page too, and not only on
  // the server.
  await expect(page.getByRole('button', { name: /上班$/ })).toBeVisible()
})

test('a machine that the boss has moved loads for its new site', async ({ page, sim }) => {
  await sim.set({ plates: ['粤B68R21'] })
  await openMachine(page, 'A01')
  await button(page, '下一单').waitFor()
  await askServer(page, '/diggerapi/digger/distributionDigger', { diggerId: 701, projectId: 101 })
  await page.reload()
  // Waits until the page shows another site than before, so that the loading is not recorded with
  // the old one.
  await expect(page.locator('.site-label')).not.toContainText('坪山')
  await page.getByRole('button', { name: '装车拍照' }).click()
  await page.getByRole('button', { name: '确认装车' }).click()
  await expect.poll(() => sim.lastSent('uploadDiggerOrder')).toMatchObject({ projectId: 101 })
})

test('without a network he finds a loading on the phone, with its photo and its details', async ({
  page,
  sim,
}) => {
  await sim.set({ plates: ['粤B68R21'] })
  await openMachine(page, 'A01')
  await page.getByRole('button', { name: '装车拍照' }).click()
  await expect(page.getByRole('status').filter({ hasText: '车牌识别' })).toContainText('粤B68R21')
  for (const row of ['土类型', '车型', '方数'])
    await page.getByRole('radiogroup', { name: row }).getByRole('radio').first().click()
  // The network goes off after the plate has been read and the choices are made, so only the
  // hand-over itself happens offline.
  await sim.set({ network: 'off' })
  await page.getByRole('button', { name: '确认装车' }).click()

  const record = page.getByRole('button', { name: /未上传/ })
  await page.getByRole('tab', { name: '装车记录' }).click()
  await expect(page.getByText('合计：1车')).toBeVisible()
  // The picture is embedded in the page as a data address, so it can be shown without any request.
  await expect(record.locator('img')).toHaveAttribute('src', /^data:/)
  await record.click()
  await expect(page.locator('dl')).toContainText(/上传状态未上传.*粤B68R21.*黄土.*拍照方式手机拍照/)
  await expect(button(page, '查看照片').locator('img')).toHaveAttribute('src', /^data:/)
  // A loading that has not been uploaded offers no printing.
  await expect(button(page, '打印')).toBeHidden()
  await button(page, '返回').click()
  await expect(record).toBeVisible()
})
