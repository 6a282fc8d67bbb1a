/*
 * Records fuel for trucks as an attendant, from the scan or typed number through photo, price and
 * signature to the printed ticket. Much of it is about what happens to the half-filled form: it
 * must survive a lost answer or an opened message, yet never reach a different truck. The helpers
 * fill, openPad and scanNext do the shared steps, and the tests compare what the simulated server
 * received. The plates set in the simulator are used up in order, one for each scan, so the number
 * and order of scans in a test must fit its list.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { loseAnswer, tab, toast } from '../steps'
import { expect, test } from '../support'

const create = '/oilapi/Oilorder/create'

interface Upload {
  pic: string
  path: string
}

// Buttons with an icon have it in their name.
const button = (page: Page, name: string) => page.getByRole('button', { name }).last()
const row = (page: Page, title: string) => page.locator('.van-cell', { hasText: title })

// Leaves each test on the page of the station, with two plates waiting. A test that needs another
// sequence sets its own before it scans.
test.beforeEach(async ({ page, sim }) => {
  await sim.signIn(Role.oilAdmin)
  await sim.set({ plates: ['粤B12345', '粤B67890'] })
  await page.goto('/#/oilAdmin/home')
  await page.getByText('南坪加油站').click()
})

/**
 * Expects a form without a photo, since the button changes its name once one is attached. Waiting
 * for the new name makes sure the photo is there before the form is sent.
 */
async function fill(page: Page, litres: string) {
  await page.getByLabel('加油数量').fill(litres)
  await button(page, '添加站内照片').click()
  await expect(button(page, '查看站内照片')).toBeVisible()
}

/**
 * The clear button appears with the pad itself, so after this wait a stroke or a confirming tap
 * cannot come too early.
 */
async function openPad(page: Page) {
  await button(page, '添加司机签名').click()
  await page.getByText('签名', { exact: true }).click()
  await expect(button(page, '清除')).toBeVisible()
}

/**
 * Expects the station's page and takes the second plate of the standard list by default.
 */
async function scanNext(page: Page, plate = '粤B67890') {
  // The scan button ignores taps for a moment after each one.
  await expect(async () => {
    // A retry may find that the former tap has worked after all. Then the scan page is open
    // already, and looking for the button again would only fail.
    if (!page.url().includes('fuelScanOut')) await button(page, '扫描车牌').click({ timeout: 1000 })
    await expect(page).toHaveURL(/fuelScanOut/, { timeout: 1000 })
  }).toPass()
  await expect(page.getByText(`车牌识别：${plate}`)).toBeVisible()
}

test('an attendant scans a truck, records its fuel with a signature, and prints one ticket', async ({
  page,
  sim,
}) => {
  await button(page, '扫描车牌').click()
  await expect(page.getByText('车牌识别：粤B12345')).toBeVisible()
  // The zeros in front must not reach the order: 007.5 is sent as 7.5. At the price of 7.35 chosen
  // below, 7.5 × 7.35 = 55.125, shown and sent as 55.13.
  await fill(page, '007.5')
  await row(page, '加油单价').click()
  // 100 lies just above the allowed range, so the price window must stay open with its message
  // until a valid price is chosen.
  await page.getByPlaceholder('请输入油量单价(元/L)').fill('100')
  await button(page, '完成').click()
  await expect(page.getByText('输入范围为0.00-99.99')).toBeVisible()
  await button(page, '7.35').click()
  await button(page, '完成').click()
  await expect(row(page, '加油合计')).toContainText('55.13')

  await openPad(page)
  // An empty pad is refused. The single touch below is enough to count as a signature.
  await button(page, '确认').click()
  await expect(page.getByText('请先签名')).toBeVisible()
  await page.getByLabel('签名', { exact: true }).click({ position: { x: 80, y: 80 } })
  await button(page, '确认').click()
  await expect(button(page, '查看司机签名')).toBeVisible()

  // Both clicks happen within one call in the page, leaving no time for the button to be redrawn
  // as disabled between them. The form must hold off the second one by itself, or a second ticket
  // would be printed.
  await button(page, '确认打印并放行').evaluate((one: HTMLElement) => [one.click(), one.click()])
  await expect(page).toHaveURL(/oilAdminOldProjectView/)
  await expect.poll(() => sim.calls('Print')).toHaveLength(1)
  const [{ reply: scan }] = await sim.calls('ScanPlate')
  await expect.poll(() => sim.calls('uploadPic')).toHaveLength(2)
  // The uploads come in a fixed order, plate first and signature second. The picture of the plate
  // must be the very one the scan returned, and the order must carry the path of each upload in
  // its own field.
  const [plate, signature] = (await sim.calls('uploadPic')).map(({ params }) => params as Upload)
  expect(plate.pic).toBe((scan as { data: Upload }).data.pic)
  await expect
    .poll(() => sim.calls(create))
    .toMatchObject([
      {
        params: {
          type: 1,
          oilcar_plate_number: '粤B12345',
          plate_img_path: plate.path,
          sign_img_path: signature.path,
          oil_amount: '7.5',
          oil_total: '55.13',
          urea_amount: 0,
        },
      },
    ])
})

test('the form stays while its order is under way, and asks before it sends it again', async ({
  page,
  sim,
}) => {
  await button(page, '输入编号').click()
  await row(page, '车辆编号').click()
  // The hyphen is dropped from the number, so 吊车-9 is offered, stored and sent as 吊车9.
  await page.getByPlaceholder('请输入车辆编号').fill('吊车-9')
  await page.getByText('点击新增').click()
  await page.getByText('吊车9').click()
  await fill(page, '50')

  let lose = () => {}
  // Keeps the order under way until the test calls lose, so both ways out can be tried in the
  // meantime. The route works once, which leaves later requests untouched.
  const isLost = new Promise<void>((resolve) => (lose = resolve))
  await page.route(`**${create}`, (route) => isLost.then(() => loseAnswer(route)), { times: 1 })
  await button(page, '确认打印并放行').click()
  // The page's own button and the history of the browser take different ways out of the form, and
  // both must be held back while the order is being sent.
  for (const leave of [() => button(page, '返回').click(), () => page.goBack()]) {
    await leave()
    await expect(toast(page)).toHaveText('提交中，请稍候（最多20秒）')
    await expect(button(page, '打印中...')).toBeVisible()
  }
  lose()
  await expect(toast(page)).toHaveText('网络信号差，请检查!')

  // The litres are changed after the lost answer, yet the outcome of the first order is still
  // open. The tap must therefore ask, and cancelling keeps 60 in the form while the server knows
  // just the order with 50.
  await page.getByLabel('加油数量').fill('60')
  await button(page, '确认打印并放行').click()
  await button(page, '取消').click()
  await expect(page.getByLabel('加油数量')).toHaveValue('60')
  await expect
    .poll(() => sim.calls(create))
    .toMatchObject([{ params: { type: 3, oilcar_id_FK: 0, oilcar_sn: '吊车9', oil_amount: '50' } }])
  await button(page, '返回').click()
  await tab(page, '车辆编号').click()
  // The new number in the station's list shows that the order did arrive, although its answer was
  // lost.
  await expect(page.getByText('吊车9')).toBeVisible()
})

test('whoever goes to look after a lost answer finds the form of the same truck as it was', async ({
  page,
  sim,
}) => {
  const truck = '粤B12345'
  // One entry for each of the five scans below: the truck twice, the other truck once, then the
  // first truck twice more.
  await sim.set({ plates: [truck, truck, '粤B67890', truck, truck] })
  await button(page, '扫描车牌').click()
  await fill(page, '80')
  await page.route(`**${create}`, (route) => loseAnswer(route), { times: 1 })
  await button(page, '确认打印并放行').click()
  await expect(toast(page)).toHaveText('网络信号差，请检查!')

  await button(page, '确认打印并放行').click()
  await expect(button(page, '再次提交')).toBeVisible()
  await expect(page.getByText('打印中...')).toBeHidden()
  // Going back here leaves the form and must also take the open question with it, or it would lie
  // over the station's page.
  await page.goBack()
  await expect(page).toHaveURL(/oilAdminOldProjectView/)
  await expect(button(page, '再次提交')).toBeHidden()

  await scanNext(page, truck)
  await expect(button(page, '查看站内照片')).toBeVisible()
  await expect(page.getByLabel('加油数量')).toHaveValue('80')
  await page.goBack()
  await scanNext(page)
  // The kept form belongs to one plate. A different truck scanned in between has to start empty.
  await expect(page.getByLabel('加油数量')).toHaveValue('')

  await page.goBack()
  await scanNext(page, truck)
  await fill(page, '70')
  await button(page, '确认打印并放行').click()
  await button(page, '取消').click()
  await page.goBack()
  // Cancelling the question and leaving must store the form as last edited, with 70 and not the
  // earlier 80.
  await scanNext(page, truck)
  await expect(page.getByLabel('加油数量')).toHaveValue('70')
})

test('a message that is opened in between leaves the form as it was', async ({ page, sim }) => {
  await button(page, '扫描车牌').click()
  await fill(page, '80')
  // The simulator calls the page as the app does when a message is tapped, so the form is left
  // without any tap on the page itself.
  await sim.callPage('notify', { name: 'order' })
  await expect(page).toHaveURL(/mymsg/)
  await page.goBack()
  await expect(button(page, '查看站内照片')).toBeVisible()
  await expect(page.getByLabel('加油数量')).toHaveValue('80')
})

test('the next truck gets nothing of one that was left on the signature pad', async ({ page }) => {
  await button(page, '扫描车牌').click()
  await fill(page, '80')
  await openPad(page)
  // Two steps back in the history skip the pad and the form in one go, so neither gets the chance
  // to be closed in the usual way.
  await page.evaluate(() => history.go(-2))
  await scanNext(page)
  await expect(page.getByLabel('加油数量')).toHaveValue('')
  await expect(button(page, '查看站内照片')).toBeHidden()
})

test('saved prices are removed together, and come back when the server refuses', async ({ page, sim }) => {
  const deletion = '/oilapi/Oilorder/delPriceConfig'
  await button(page, '输入编号').click()
  await row(page, '加油单价').click()
  // The refusal is given once and in place of the server, so the simulator never records that
  // request. This is why one call is expected at the end despite two attempts.
  await page.route(`**${deletion}`, (route) => route.fulfill({ json: { status: -1, errmsg: '无权删除' } }), {
    times: 1,
  })
  for (const name of ['编辑', '7.28', '保存']) await button(page, name).click()
  await expect(page.getByText('无权删除')).toBeVisible()

  // The refused price must be back in the list, as it is tapped here again. Both prices then go
  // out as two ids in one request.
  for (const name of ['编辑', '7.28', '6.99', '完成']) await button(page, name).click()
  await page.getByRole('dialog', { name: '保存提示' }).getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('保存标签成功')).toBeVisible()
  await expect
    .poll(() => sim.calls(deletion))
    .toMatchObject([{ params: { id: [expect.anything(), expect.anything()] } }])
})

test('a supplementary order needs its reason, and a return to its page brings nothing of it', async ({
  page,
  sim,
}) => {
  await button(page, '流水补录').click()
  await row(page, '车辆编号').click()
  await page.getByRole('dialog').getByText('T08').click()
  await fill(page, '60')
  // The wrong notation gives a message and must not replace the valid amount: the order below
  // still carries 60.
  await page.getByLabel('加油数量').fill('1e3')
  await expect(page.getByText('请输入正确的数字')).toBeVisible()
  await page.getByLabel('运行时间').fill('3.5')
  // Without a reason the order is stopped on the page, so the list of created orders later holds
  // one entry.
  await button(page, '确认打印并放行').click()
  await expect(page.getByText('请填写补单原因')).toBeVisible()
  await page.getByLabel('补单原因').fill('当时没电')
  await button(page, '确认打印并放行').click()
  await expect(page).toHaveURL(/oilAdminOldProjectView/)
  await expect
    .poll(() => sim.calls(create))
    .toMatchObject([
      {
        params: {
          type: 2,
          oilcar_plate_number: '粤B12345',
          oil_amount: '60',
          work_time: '3.5',
          replenish_reason: '当时没电',
        },
      },
    ])

  // Stepping forward in the history opens the form once more. After a sent order it must be blank,
  // or the same supplement could be sent twice.
  await page.goForward()
  await expect(page.getByLabel('加油数量')).toHaveValue('')
  await expect(button(page, '查看站内照片')).toBeHidden()
})
