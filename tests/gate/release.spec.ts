/*
 * Works through whole releases at the gate: a single scan, an entry followed by an exit, no
 * network, a return without a release, and a hasty second tap. The plates that the scanner will
 * read are queued with sim.set before goToWork, one for each scan. After operating the page, the
 * tests compare the recorded calls, since the order of the phone's and the server's calls matters
 * as much as their contents.
 */
import { scriptWith } from '../builtFiles'
import { goToWork, namesOf, plateInForm } from './steps'
import { askServer, choose } from '../steps'
import { expect, test } from '../support'

test('a truck leaves a site that scans it once', async ({ page, sim }) => {
  await sim.set({ plates: ['粤B2K956'] })
  await goToWork(page, sim, 101)
  await page.getByRole('button', { name: '扫描车牌' }).click()

  const release = page.getByRole('button', { name: '打印并放行' })
  // Pressed before anything is filled in. The form asks for one missing thing at a time, first the
  // photo and then, at the next press, the soil.
  await release.click()
  await expect(page.getByText('请添加车斗图片')).toBeVisible()
  await page.getByRole('button', { name: '确认' }).click()
  await expect(page.getByRole('button', { name: '查看车斗照' })).toBeVisible()
  await release.click()
  await expect(page.getByText('请先选择土类型')).toBeVisible()
  await choose(page, '黄土')
  await choose(page, '盐田码头')
  await page.getByPlaceholder('请输入（最多50个字）').fill('夜间运输')
  // A double click must still make one order: `steps` names outOrder and Print once each, and a
  // second release would break the comparison.
  await release.dblclick()

  await expect(page.getByText('【粤B2K956】放行成功!')).toBeVisible()
  await expect(page).toHaveURL(/siteAdmin\/scan$/)
  const steps = [
    ...['ScanPlate', 'queryLXDOrderOnly', '/api/order/latestTime'],
    ...['/api/driver/getDriverList', 'pickPhoto'],
    ...['outOrder', 'Print', 'saveCount', 'cameraOpen', '/api/order/plateNumberStatistics', '/native/order'],
  ]
  // Polled, because the upload to /native/order may follow after the success message is already on
  // the screen.
  await expect.poll(async () => namesOf(await sim.calls(...steps))).toEqual(steps)
  const [order] = await sim.calls('outOrder')
  expect(order.params).toMatchObject({
    plateNumber: '粤B2K956',
    driverName: '彭小龙',
    carCompany: '金龙物流',
    mucktype: '黄土',
    muckplace: '盐田码头',
    carhopper: 20,
    price: '420',
    orderRemark: '夜间运输',
    extraImg: [expect.stringMatching(/^uploader/)],
  })
  const [ticket] = await sim.calls('Print')
  for (const text of ['粤B2K956', '(20方)', '盐田码头', '金龙物流'])
    expect(JSON.stringify(ticket.params)).toContain(text)
})

test('a truck enters a site that scans it twice, and leaves', async ({ page, sim }) => {
  // The same plate twice, once for the way in and once for the way out.
  await sim.set({ plates: ['粤B00001', '粤B00001'] })
  await goToWork(page, sim, 102)
  const scan = page.getByRole('button', { name: '扫描车牌' })
  await scan.click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect(page).toHaveURL(/siteAdmin\/scanIn$/)
  await page.getByRole('button', { name: '添加车斗照' }).click()
  await choose(page, '梅林隧道')
  // The scale reports 14800 and the field shows 14.8, so the weight is divided by 1000 on its way
  // into the form.
  await sim.callPage('getWeight', { type: 1, connect: 0, weight: 14800 })
  await expect(page.getByLabel('进场车重')).toHaveValue('14.8')
  await page.getByRole('button', { name: '入场放行' }).dblclick()
  await expect(page.getByText('[粤B00001]入场成功')).toBeVisible()

  // Once the phone has uploaded the entry, the server knows that the truck is there.
  await expect.poll(() => sim.calls('/native/order')).toMatchObject([{ reply: {} }])
  await scan.click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect(page).toHaveURL(/siteAdmin\/scanOut$/)
  await sim.callPage('getWeight', { type: 2, connect: 0, weight: 38200 })
  // The net weight is exit less entry: 38.2 - 14.8 = 23.4, shown with two decimals.
  await expect(page.getByText('= 净重:23.40吨')).toBeVisible()
  await page.getByRole('button', { name: '添加车斗照' }).click()
  await choose(page, '淤泥')
  await choose(page, '11.6 方')
  await page.getByText('点击选择车队').click()
  await page.getByText('顺通运输').click()
  await page.getByRole('button', { name: '打印并放行' }).click()
  await expect(page.getByText('【粤B00001】放行成功!')).toBeVisible()

  const steps = ['/api/order/carInOutStatus', 'inOrder', '/api/order/carInOutStatus', 'outOrder', 'Print']
  // The holes skip the two status calls, leaving the second and fourth as entry and exit. If a
  // call is added to `steps`, these positions shift.
  const [, entry, , exit] = await sim.calls(...steps)
  await expect.poll(async () => namesOf(await sim.calls(...steps))).toEqual(steps)
  expect(entry.params).toMatchObject({ plateNumber: '粤B00001', muckplace: '梅林隧道', inWeight: 14.8 })
  // The exit has to carry the entry's time as tempCreateTime, along with its place and weight; so
  // the two halves of one visit are tied together.
  const { createTime } = entry.params as { createTime: string }
  expect(exit.params).toMatchObject({
    plateNumber: '粤B00001',
    tempCreateTime: createTime,
    in_muckplace: '梅林隧道',
    inWeight: 14.8,
    outWeight: 38.2,
  })
})

test('trucks leave without a network', async ({ page, sim }) => {
  await sim.set({ plates: ['粤B00001'] })
  // The pages of the gate are fetched in the background.
  const fetched = page.waitForResponse(scriptWith('请完成负责人签名'))
  await goToWork(page, sim, 101)
  // The wait was started before goToWork so that an early response is not missed. It has to end
  // before the network goes off, as the script could not be fetched any more after that.
  await fetched
  await sim.set({ network: 'off' })
  await page.getByRole('button', { name: '扫描车牌' }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await page.getByRole('button', { name: '添加车斗照' }).click()
  await choose(page, '黄土')
  await choose(page, '18 方')
  await page.getByText('点击选择车队').click()
  await page.getByText('顺通运输').click()
  await page.getByRole('button', { name: '打印并放行' }).click()
  await expect(page.getByText('【粤B00001】放行成功!')).toBeVisible()
  await expect(page).toHaveURL(/siteAdmin\/scan$/)
  // The ticket is printed while there is still no network; only the upload has to wait for its
  // return.
  await expect.poll(() => sim.calls('Print')).toHaveLength(1)
  await sim.set({ network: 'fine' })
  // The upload starts by itself once the network is back, and gets more time than a usual poll.
  await expect.poll(() => sim.calls('/native/order'), { timeout: 10000 }).toHaveLength(1)
})

test('who goes back releases nothing, and takes the next truck', async ({ page, sim }) => {
  await sim.set({ plates: ['粤BD12345', '粤B2K956'] })
  await goToWork(page, sim, 101)
  const scan = page.getByRole('button', { name: '扫描车牌' })
  await scan.click()
  await page.getByRole('button', { name: '添加车斗照' }).click()
  await choose(page, '石渣')
  // The second click must not go back one page too many, past the scan page.
  await page.getByRole('button', { name: '返回' }).dblclick()
  await expect(page).toHaveURL(/siteAdmin\/scan$/)

  await scan.click()
  await expect(plateInForm(page)).toHaveText('粤B2K956')
  // Soil and photo belonged to the truck that was given up, and must not pass over to the next
  // one.
  await expect(page.getByRole('radio', { name: '石渣' })).not.toBeChecked()
  await expect(page.getByRole('button', { name: '查看车斗照' })).toBeHidden()
  // Two steps lead from the form over the scan page to the home, so the abandoned release must
  // leave no extra entry in the history.
  await page.goBack()
  await page.goBack()
  await expect(page).toHaveURL(/siteAdmin\/home$/)
  expect(await sim.calls('outOrder')).toEqual([])
})

test('a second tap on the plate does not let the truck out', async ({ page, sim }) => {
  const config = { camera: { extra_picture_setting: 0 }, in_out: { soil_type: 0 }, work: { showWorkType: 1 } }
  await askServer(page, '/api/projectConfig/set', { projectId: 101, config: JSON.stringify(config) })
  // The scanner reads a plate ending in 0, and the guard picks the one ending in 6 from the
  // buttons offered.
  await sim.set({ plates: ['粤B2K950'] })
  await goToWork(page, sim, 101)
  await page.getByRole('button', { name: '扫描车牌' }).click()
  await page.getByRole('button', { name: '粤B2K956', exact: true }).click()
  const confirm = page.getByRole('button', { name: '确认' })
  // A trial click waits until the button is visible, still and not covered, but does not press it.
  // The position measured next is then final.
  await confirm.click({ trial: true })
  // By the page's own timer, which a busy machine delays no more than the app's.
  await confirm.evaluate(async (one) => {
    // Measured once, before the first tap. The second tap hits the same spot 150 ms later,
    // whatever lies there by then, such as a button of the form that has just opened.
    const { x, y } = one.getBoundingClientRect()
    const tapThere = () => (document.elementFromPoint(x + 20, y + 20) as HTMLElement).click()
    tapThere()
    await new Promise((later) => setTimeout(later, 150))
    tapThere()
  })

  await expect(plateInForm(page)).toHaveText('粤B2K956')
  await expect(page.getByText('金龙物流')).toBeVisible()
  // The form is open and no order has gone out, so the stray tap had no effect; the deliberate
  // press below has to work all the same.
  expect(await sim.calls('outOrder')).toEqual([])
  await page.getByRole('button', { name: '打印并放行' }).click()
  await expect(page.getByText('【粤B2K956】放行成功!')).toBeVisible()
})
