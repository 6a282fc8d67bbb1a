/*
 * Registers trucks at the scale, from the scanned plate to the order handed to the phone, with and
 * without a site ticket. `sim` supplies plates, ticket codes and scale readings, and records what
 * the page sends, so a test can compare both ends. Many cases are about timing: an answer that was
 * held back, a slow phone or a double tap must not touch the next truck or send an order twice. A
 * test leaves for the next truck only when the step before it has visibly ended or its request is
 * under way.
 */
import type { Page } from '@playwright/test'
import type { Ticket } from '../../sim/control'
import { Role } from '../../src/utils/roles'
import { goToWork, plateInForm, releaseTruck } from '../gate/steps'
import { tap, toast } from '../steps'
import { expect, test } from '../support'
import { chooseAll, holdBack, openStation, scanTruck, station } from './atScale'

const scanTicket = (page: Page) => page.getByRole('button', { name: '扫描泥头工单' }).click()

/**
 * A complete set of answers for an in order without weighing; leaving one out would stop the
 * confirmation with a message.
 */
const unweighed = ['石渣', '散户', '半挂', '无计量', '收现']
const releasedTrucks = async (page: Page): Promise<Ticket[]> =>
  (await page.request.post('/sim/control/released', { data: {} })).json()

test('a truck from a site is linked by its ticket, and weighed loaded and empty', async ({ page, sim }) => {
  // Triples the time limit, as this journey covers the site gate, two weighings and the view of
  // the owner.
  test.slow()
  await goToWork(page, sim, 101)
  await releaseTruck(page)
  const plate = '粤B68R21'
  // The released order must have reached the phone's side before the page leaves the gate, as the
  // ticket is scanned at the scale afterwards.
  await expect.poll(async () => (await sim.calls('/native/order')).length).toBeGreaterThan(0)

  await openStation(page, sim)
  // The scales report kilograms and the form shows tonnes: 42,360 becomes 42.36 and 14,260 becomes
  // 14.26.
  await sim.set({ scales: { entry: 42_360, exit: 14_260 } })
  await scanTruck(page, sim, plate)
  await scanTicket(page)
  await expect(page.getByText('滨江新城一期土石方工程')).toBeVisible()
  await expect(page.getByRole('radio', { name: '黄土' })).toBeChecked()
  await tap(page, '确认')
  await expect(page.getByText('请选择入料客户')).toBeVisible()
  await chooseAll(page, '宏达土石方', '半挂', '吨', '土票', '已检验')
  await expect(page.getByLabel('重车过磅')).toHaveValue('42.36')

  await page.getByRole('button', { name: '更多' }).click()
  await expect(page).toHaveURL(/orderDetails/)
  // The form has to survive the detour to the details with its choices, or the confirmation below
  // would ask for them again.
  await page.goBack()
  await expect(page.getByRole('radio', { name: '半挂' })).toBeChecked()
  await tap(page, '确认')
  await expect(page.getByText(`【${plate}】放行成功!`)).toBeVisible()
  await expect(page).toHaveURL(station)
  const [first] = await sim.sent('sgInOrder')
  // The number of the ticket is taken from the request that checked it, and must return unchanged
  // in the order and in the later dialogs.
  const [{ sn: ticket }] = await sim.sent('/api/inOrder/checkMuckOrderUsed')
  expect(first).toMatchObject({ plateNumber: plate, weightLoad: 42.36, materialId: -1, muckOrderSn: ticket })
  await expect.poll(() => sim.calls('/native/yardOrder')).toHaveLength(1)

  await scanTruck(page, sim, plate, '入料', '重量补充')
  // The net weight: 42.36 loaded less 14.26 empty is 28.10.
  await expect(page.getByText('28.10吨')).toBeVisible()
  await expect(page.getByRole('region', { name: '泥头信息' })).toContainText(ticket)
  // Remembers the count so that the check below can show that adding the empty weight prints
  // nothing more.
  const prints = (await sim.calls('Print')).length
  await tap(page, '确认')
  await expect(page).toHaveURL(station)
  // The empty weight must go to the number of the first order, not to a new one.
  await expect.poll(() => sim.sent('sgInSupplyInfo')).toMatchObject([{ sn: first.sn, weightEmpty: 14.26 }])
  await expect.poll(() => sim.calls('Print')).toHaveLength(prints)

  // The same ticket a second time: it already belongs to an order and must be refused.
  await scanTruck(page, sim, plate)
  await scanTicket(page)
  await expect(page.getByRole('dialog', { name: '工单核验提示' })).toContainText(
    `泥头工单号${ticket}已被关联`,
  )

  await sim.signIn(Role.wareBoss)
  await page.goto('/')
  await page.getByText('石岩砂石料场').click()
  await expect(page.getByText(plate).first()).toBeVisible()
})

for (const [device, width, height] of [
  ['phone', 375, 667],
  ['tablet', 820, 1180],
] as const)
  test(`a message hides neither the choices that it asks for nor the button, on a ${device}`, async ({
    page,
    sim,
  }) => {
    await page.setViewportSize({ width, height })
    await openStation(page, sim)
    await scanTruck(page, sim, '粤B11111')
    const choices = page.locator('.missing .choices')
    const bottomOfChoices = async () => {
      // The position of a box refers to the visible area, so its lower edge can be compared
      // directly with the top of the message.
      const { y, height } = (await choices.boundingBox())!
      return y + height
    }

    // Each row holds a message and the choices that satisfy it. After the first four choices only
    // the settlement is missing, which leads to the second message.
    for (const [message, ...next] of [
      ['请选择入料名称', '石渣', '散户', '半挂', '无计量'],
      ['请选择结算方式', '收现'],
    ]) {
      // It lies under the last message.
      await page.getByRole('button', { name: '确认' }).click({ timeout: 1000 })
      await expect(toast(page)).toHaveText(message)
      const { y: top } = (await toast(page).boundingBox())!
      await expect(choices).toBeInViewport({ ratio: 1 })
      // Polled because the page may still be scrolling; the choices must end above the message.
      await expect.poll(bottomOfChoices).toBeLessThan(top)
      await chooseAll(page, ...next)
    }
  })

test('a ticket of another truck is refused, and a changed plate drops the link', async ({ page, sim }) => {
  await openStation(page, sim)
  const [own, ...others] = await releasedTrucks(page)
  // Several tickets can carry the same plate, so one is picked that really differs; otherwise the
  // mismatch would not occur.
  const other = others.find(({ plate }) => plate !== own.plate)!
  const link = page.getByRole('region', { name: '泥头信息' })
  await scanTruck(page, sim, own.plate)
  await sim.set({ qrCode: other.qrCode })
  await scanTicket(page)
  await expect(page.getByRole('dialog', { name: '工单核验提示' })).toContainText(
    `${own.plate}与核验工单车牌${other.plate}不一致`,
  )
  await sim.set({ qrCode: own.qrCode })
  // Scans again from within the dialog, so the matching code has to be set first.
  await tap(page, '重新核验')
  await expect(link).toContainText(own.site!)

  await tap(page, '修改')
  await page.getByRole('dialog', { name: '入料修改车牌' }).getByRole('button', { name: '确认' }).click()
  // Confirming the plate drops the ticket and the choices, while the photo of the release stays.
  await expect(link).not.toContainText(own.site!)
  await expect(page.getByRole('radio', { checked: true })).toHaveCount(0)
  await expect(page.getByAltText('放行照')).toBeVisible()

  await sim.set({ qrCode: '/g?info=1' })
  await scanTicket(page)
  await expect(link).toContainText('未扫描核验')
  // Three codes were read but two lookups were made: the code without an order number asks the
  // server nothing.
  await expect.poll(() => sim.calls('/api/car/carCountList')).toHaveLength(2)
})

test('a ticket that its site has not uploaded yet says so, also after a reload', async ({ page, sim }) => {
  await openStation(page, sim)
  await page.reload()
  // Status -4 is what makes the dialog speak of an offline order that is not yet synchronized.
  await page.route('**/api/car/carCountList', (route) => route.fulfill({ json: { status: -4 } }))
  await sim.set({ qrCode: '/g?o=LXD0101178000000042' })
  await scanTruck(page, sim, '粤B11111')
  await scanTicket(page)
  const dialog = page.getByRole('dialog', { name: '工单核验提示' })
  await expect(dialog).toContainText('离线工单暂未同步')
  await dialog.getByRole('button', { name: '确认' }).click()
  await expect(dialog).toBeHidden()
  await chooseAll(page, ...unweighed)
  await tap(page, '确认')
  // The truck can still be registered; its order then goes out without a ticket number.
  await expect.poll(() => sim.sent('sgInOrder')).toMatchObject([{ muckOrderSn: '' }])
})

test('a plate is scanned again at the station and on the form; a long one stays whole', async ({
  page,
  sim,
}) => {
  await openStation(page, sim)
  // Handed out one per scan: the first at the station, the second after 重扫 there, the third after
  // 重扫 on the form.
  await sim.set({ plates: ['粤B11111', '粤B1234567', '粤B33333'] })
  const dialog = page.getByRole('dialog')
  await tap(page, '出料扫描')
  await expect(dialog).toContainText('粤B11111')
  await tap(page, '重扫')
  await expect(dialog).toContainText('粤B1234567')
  await tap(page, '修改')
  await expect(dialog.getByRole('radio', { name: '是' })).toBeChecked()
  // 否 shortens an eight-character plate elsewhere, but this one has nine characters and must not
  // lose any.
  await dialog.getByRole('radio', { name: '否' }).click()
  await expect(dialog.getByRole('radio', { name: '否' })).toBeChecked()
  await dialog.getByRole('button', { name: '确认' }).click()
  await expect(plateInForm(page)).toHaveText('粤B1234567')
  await expect(dialog).toBeHidden()

  await chooseAll(page, '碎石', '散户', '半挂', '无计量', '签单')
  await tap(page, '修改')
  await tap(page, '重扫')
  await expect(page.getByRole('dialog', { name: '出料车牌确认' })).toContainText('粤B33333')
  await dialog.getByRole('button', { name: '确认' }).click()
  await expect(dialog).toBeHidden()
  await tap(page, '确认')
  await expect.poll(() => sim.sent('sgOutOrder')).toMatchObject([{ plateNumber: '粤B33333' }])
})

test('a site order that is found late is not linked to the next truck', async ({ page, sim }) => {
  await openStation(page, sim)
  const [{ plate, qrCode }] = await releasedTrucks(page)
  const answer = await holdBack(page, '/api/car/carCountList')
  await sim.set({ qrCode })
  await scanTruck(page, sim, plate)
  // Listens before the scan. Awaiting the request makes sure that the lookup is under way when the
  // form is left.
  const asked = page.waitForRequest('**/api/car/carCountList')
  await scanTicket(page)
  await asked
  await tap(page, '返回')
  // The same plate on purpose: a comparison of plates alone could not tell that the late answer
  // belongs to the earlier form.
  await scanTruck(page, sim, plate)
  await answer()
  await chooseAll(page, ...unweighed)
  await tap(page, '确认')
  await expect.poll(() => sim.sent('sgInOrder')).toMatchObject([{ muckOrderSn: '' }])
})

test('without a network trucks are registered, each under its own number', async ({ page, sim }) => {
  await openStation(page, sim, '晚班')
  await sim.set({ network: 'off' })
  for (const plate of ['粤B11111', '粤B22222']) {
    await scanTruck(page, sim, plate, '出料')
    await chooseAll(page, '碎石', '散户', '半挂', '方', '签单')
    await page.getByLabel('方数').pressSequentially('12.5')
    await tap(page, '添加车身照')
    // Exactly one picture for the second truck as well, so none is carried over from the first.
    await expect(page.getByRole('button', { name: '查看车身照' })).toHaveCount(1)
    await tap(page, '确认')
    await expect(page).toHaveURL(station)
  }
  // The numbers begin differently, CL for the first truck and LXD0601 for the second, so they
  // cannot coincide. 晚班 appears as workType '1'.
  await expect
    .poll(() => sim.sent('sgOutOrder'))
    .toMatchObject([
      { sn: expect.stringMatching(/^CL/), volume: '12.5', workType: '1' },
      { sn: expect.stringMatching(/^LXD0601/), plateNumber: '粤B22222' },
    ])
  await expect.poll(() => sim.calls('Print')).toHaveLength(2)
  // Adding a weight needs the stored order, which cannot be fetched now; the page must say so and
  // stay at the station.
  await scanTruck(page, sim, '粤B11111', '出料', '重量补充')
  await expect(page.getByText('网络信号差，请检查!')).toBeVisible()
  await expect(page).toHaveURL(station)
})

test('a slow phone, double taps and the history send no order twice', async ({ page, sim }) => {
  await openStation(page, sim)
  // Six seconds leave time to go back and forward while the first order is still being handed
  // over.
  await sim.set({ late: { sgInOrder: 6000 } })
  await scanTruck(page, sim, '粤B11111')
  await chooseAll(page, ...unweighed)
  await page.getByRole('button', { name: '确认' }).dblclick()
  await expect.poll(() => sim.calls('sgInOrder')).toHaveLength(1)
  await page.goBack()
  await expect(page).toHaveURL(station)
  await page.goForward()
  // Either label may show, depending on whether the phone has answered; in both states the button
  // must not send again.
  await expect(page.getByRole('button', { name: /放行中|已放行/ })).toBeDisabled()
  await page.goBack()

  await sim.set({ late: {} })
  await scanTruck(page, sim, '粤B22222')
  // The limit exceeds the six seconds of the delay. The success of the first truck is announced
  // while the form of the second is open and must not change its plate.
  await expect
    .poll(() => sim.sent('speak'), { timeout: 15_000 })
    .toContainEqual({ speakContent: '粤B11111放行成功' })
  await expect(plateInForm(page)).toHaveText('粤B22222')
  await chooseAll(page, ...unweighed)
  await tap(page, '确认')
  await expect(page).toHaveURL(station)
  await page.goForward()
  await expect(page.getByRole('button', { name: '已放行' })).toBeDisabled()
  const numbers = (await sim.sent('sgInOrder')).map(({ sn }) => sn)
  // The set drops duplicates, so [2, 2] means two orders with two different numbers.
  expect([numbers.length, new Set(numbers).size]).toEqual([2, 2])
})

test('an open order that is found late gets no weight of the next truck', async ({ page, sim }) => {
  await openStation(page, sim)
  await scanTruck(page, sim, '粤B00000', '入料', '重量补充')
  await expect(page.getByText('未找到粤B00000的入料登记信息')).toBeVisible()

  const answer = await holdBack(page, '/api/inOrder/getOrderByParams')
  await scanTruck(page, sim, '粤B6K218', '入料', '重量补充')
  // Tapping the waiting message gives up the search, which frees the station for another scan
  // while the answer is still held.
  await page.getByText('请稍候...').click()
  await scanTruck(page, sim, '粤B90T37', '出料', '重量补充')
  await expect(plateInForm(page)).toHaveText('粤B90T37')
  await answer()
  await tap(page, '确认')
  // The held answer has arrived by now. A request for the loaded weight shows that nothing from
  // the other truck was filled in.
  await expect(page.getByText('请输入重车重量')).toBeVisible()
  await page.getByLabel('重车过磅').fill('40')
  await tap(page, '确认')
  await expect(page).toHaveURL(station)
  await expect
    .poll(() => sim.sent('sgOutSupplyInfo'))
    .toMatchObject([{ sn: expect.stringMatching(/^CL/), weightLoad: '40' }])
  // No weight may be sent for the in order whose answer came too late.
  expect(await sim.calls('sgInSupplyInfo')).toEqual([])
})

test('two quick taps start one scan in the last direction; going off duty needs no server', async ({
  page,
  sim,
}) => {
  await openStation(page, sim)
  // Both clicks happen in one script, with no pause in between. The buttons are clicked in
  // document order, and the dialog for 出料, the later one, must win with a single scan.
  await page.evaluate(() =>
    document.querySelectorAll<HTMLElement>('[aria-label$="料扫描"]').forEach((one) => one.click()),
  )
  await expect(page.getByRole('dialog', { name: '出料车牌确认' })).toBeVisible()
  await expect.poll(() => sim.calls('ScanPlate')).toHaveLength(1)
  await tap(page, '关闭')

  await sim.set({ network: 'off' })
  await tap(page, '下班')
  await page.getByRole('dialog', { name: '下班提示' }).getByRole('button', { name: '确认' }).click()
  await expect(page).toHaveURL(/warehouseAdmin\/home$/)
  // Going off duty stores an empty record, which the home removes once it has its list.
  const duty = await page.evaluate(() => [
    localStorage.work_type_pop,
    localStorage.wareWorkingInfoKey ?? '{}',
  ])
  // `undefined` means that the key of the shift is gone. A removed duty record and an empty one
  // both read as '{}', so either state passes.
  expect(duty).toEqual([undefined, '{}'])
})
