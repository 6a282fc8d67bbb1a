/*
 * Runs one scenario over a table of forms whose answer comes late. `fillIn` signs in and brings a
 * form to the point of sending; the loop at the end then holds back the answer to `path`, taps
 * `send` and goes back while the request is pending. The page before must show the waiting toast
 * at once, and what `outcome` looks for after the answer is released, with no reload by the test.
 */
import type { Page } from '@playwright/test'
import { Role } from '../src/utils/roles'
import { button, buttonWith, card, choose, tap, toast } from './steps'
import { expect, test, type Surroundings } from './support'
import { holdBack, openStation } from './warehouse/atScale'

interface Form {
  what: string
  path: string
  fillIn: (page: Page, sim: Surroundings) => Promise<unknown>
  /**
   * The exact name of the button, since `tap` doesn't match parts of names.
   */
  send: string
  /** What the page before it shows once the answer has come. */
  outcome: (page: Page) => Promise<unknown>
}

const forms: Form[] = [
  {
    what: 'a batch of soil tickets',
    path: '/api/ticket/create',
    async fillIn(page, sim) {
      await sim.signIn(Role.placeBoss)
      await page.goto('/')
      for (const link of ['坪山渣土场', '土票管理', '生成土票']) await page.getByText(link).click()
      for (const label of ['泥头', '购票人', '车斗大小', '土票数量', '票面金额'])
        await page.getByLabel(label).fill('12')
      await page.getByLabel('联系方式').fill('13900000002')
      await tap(page, '好土')
    },
    send: '确定生成',
    outcome: (page) => expect(page.getByText('批次合计：5')).toBeVisible(),
  },
  {
    what: "the end of a driver's shift",
    path: '/api/driver/downAttendance',
    async fillIn(page, sim) {
      await sim.signIn(Role.driver)
      await page.goto('/')
      await card(page, '粤BD12345').click()
      // The button that opens this form is named like the one in `send`. A click on a locator
      // fails if several elements match, so only one of them may be on show at a time.
      await tap(page, '下班打卡')
      await tap(page, '添加现场照片')
      await expect(button(page, '查看现场照片')).toBeVisible()
    },
    send: '下班打卡',
    outcome: (page) => expect(button(page, '上班打卡')).toBeVisible(),
  },
  {
    what: 'an extra trip',
    path: '/api/driver/overLoading',
    async fillIn(page, sim) {
      await sim.signIn(Role.driver)
      await page.goto('/')
      await card(page, '粤BD12345').click()
      await page.getByRole('link', { name: '补录' }).click()
      for (const place of ['滨江新城', '盐田码头']) await choose(page, place)
      await tap(page, '添加现场照片')
      await expect(button(page, '查看现场照片')).toBeVisible()
    },
    send: '提交审批',
    // The trip is listed under another tab than the one shown on return, so the tab is opened
    // first.
    async outcome(page) {
      await page.getByRole('tab', { name: '补录流水' }).click()
      await expect(page.getByText('总计：2车')).toBeVisible()
    },
  },
  {
    what: "the correction of a yard's order",
    path: '/api/inOrder/updateOrder',
    async fillIn(page, sim) {
      await openStation(page, sim)
      await tap(page, '配置')
      await page.getByText('工单修改').click()
      await buttonWith(page, /粤BF52086/).click()
      await tap(page, '修改工单')
      await choose(page, '毛石')
      await page.getByPlaceholder('请输入修改原因(必填)').fill('选错')
    },
    send: '确定',
    outcome: (page) => expect(buttonWith(page, /粤BF52086/)).toContainText('毛石'),
  },
]

for (const { what, path, fillIn, send, outcome } of forms)
  test(`whoever turns back before the answer finds it where he looks: ${what}`, async ({ page, sim }) => {
    await fillIn(page, sim)
    // Held only now, so that `fillIn` runs at normal speed, but before the tap, or the answer
    // could slip through.
    const answer = await holdBack(page, path)
    // Listening starts before the tap, because a request sent earlier than that would be missed.
    // Awaiting it below makes sure that the form is really under way when the page goes back.
    const asked = page.waitForRequest(`**${path}`)
    await tap(page, send)
    await asked
    await page.goBack()
    await expect(toast(page)).toHaveText('提交中，请稍候（最多20秒）')
    await answer()
    await outcome(page)
  })
