/*
 * Lets the phone answer late or not at all and checks that trucks still leave, each with the right
 * data. The helpers bring a site to a known state while all answers come promptly, and most tests
 * then set `late` through sim.set, just before the step that has to suffer from it. The orders
 * recorded at the end show which values survived: the guard's, those of the last truck or those of
 * a template.
 */
import type { Page } from '@playwright/test'
import type { PhoneState } from '../../sim/world'
import { goToWork, plateInForm, untilCheckIsOff } from './steps'
import { askServer, choose } from '../steps'
import { expect, test } from '../support'

/**
 * Takes the last match, so that a name which occurs more than once on the page does not make the
 * click fail.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name }).last().click()

/** A message that may have to wait for a deadline or two. */
const released = (page: Page, plate: string) =>
  expect(page.getByText(`【${plate}】放行成功!`)).toBeVisible({ timeout: 20000 })

/** At a site that asks for neither photos nor fleets, the first truck is ready to leave. */
async function fillInFirstTruck(page: Page, sim: Parameters<typeof goToWork>[1], next: string, in_out = {}) {
  // The caller's in_out is spread last, so it adds to car_company: 0 or replaces it.
  const config = {
    camera: { extra_picture_setting: 0 },
    in_out: { car_company: 0, ...in_out },
    work: { showWorkType: 1 },
  }
  await askServer(page, '/api/projectConfig/set', { projectId: 101, config: JSON.stringify(config) })
  await sim.set({ plates: ['粤B2K956', next] })
  // Only the first of the two plates is used up here; `next` waits for the caller's own scan.
  await goToWork(page, sim, 101)
  await press(page, '扫描车牌')
  await choose(page, '黄土')
  await choose(page, '盐田码头')
}

/** At a site whose cameras read the trucks. */
async function atCameras(page: Page, sim: Parameters<typeof goToWork>[1]) {
  await goToWork(page, sim, 103)
  await page.getByText('设备列表').click()
  await expect(page.getByText('状态：连接成功')).toHaveCount(4)
}

// One message may take 20 seconds and some tests wait for two of them, so each test gets a minute.
test.describe.configure({ timeout: 60000 })

test('without a network or the stored prices, the next truck still has its price', async ({ page, sim }) => {
  await fillInFirstTruck(page, sim, '粤B00001')
  // Set only now, when the first form is filled in: the first truck has been able to get its
  // price, and the second has to do without network and stored list.
  await sim.set({ network: 'off', late: { 'getData PROJECT_PRICE_LIST': 'never' } })
  await press(page, '打印并放行')
  await released(page, '粤B2K956')

  await press(page, '扫描车牌')
  await press(page, '确认')
  await expect(page.getByRole('radio', { name: '黄土' })).toBeChecked()
  await press(page, '打印并放行')
  await released(page, '粤B00001')
  // Exactly two orders, both with the price as the text '420'.
  await expect.poll(() => sim.calls('outOrder')).toMatchObject(Array(2).fill({ params: { price: '420' } }))
})

test('late settings of the last truck fill in only what the guard has left open', async ({ page, sim }) => {
  await fillInFirstTruck(page, sim, '粤B00001')
  await press(page, '打印并放行')
  await released(page, '粤B2K956')

  // Delays both the settings kept for this plate and those of the last scan out, so that the
  // guard's two choices below can be made before they arrive.
  await sim.set({ late: { 'getData 粤B00001': 2500, 'getData LAST_SCAN_OUT_CONFIG': 2500 } })
  await press(page, '扫描车牌')
  await press(page, '确认')
  await choose(page, '石渣')
  await choose(page, '18 方')
  // Nobody has chosen a place, so its being checked shows that the late settings have come. Only
  // now can the test tell whether they left 石渣 and 18 方 alone.
  await expect(page.getByRole('radio', { name: '盐田码头' })).toBeChecked({ timeout: 10000 })
  await press(page, '打印并放行')
  await released(page, '粤B00001')
  const [, { params }] = await sim.calls('outOrder')
  expect(params).toMatchObject({ mucktype: '石渣', carhopper: 18, muckplace: '盐田码头' })
})

/**
 * Three kinds of trouble: remembered data that comes late, remembered data that does not come, and
 * queries and a picture that stay unanswered.
 */
const slowPhones: PhoneState['late'][] = [
  { getData: 600 },
  { getData: 'never' },
  { queryLXDOrderOnly: 'never', queryOrderStatus: 'never', getPic: 'never' },
]

for (const late of slowPhones)
  test(`an automatic gate releases each truck once: ${JSON.stringify(late)}`, async ({ page, sim }) => {
    // Runs before the page's own scripts, so the app finds the option on its first look. The
    // ending 103 has to be the site that atCameras enters.
    await page.addInitScript(() => localStorage.setItem('isDIYConfingOption_103', '1'))
    await atCameras(page, sim)
    await sim.set({ late })
    // The second truck shows that the gate is ready again after the first, whatever is still
    // unanswered.
    for (const plate of ['粤B00007', '粤BD12345']) {
      await sim.passTruck('exit', plate)
      await released(page, plate)
      await expect(page).toHaveURL(/siteAdmin\/scan$/)
    }
    const byTemplate = { params: { mucktype: '淤泥', muckplace: '西山受纳场', carhopper: 18 } }
    // The array has to match in length too, so a truck released twice would fail the test as a
    // third order.
    await expect.poll(() => sim.calls('outOrder')).toMatchObject([byTemplate, byTemplate])
  })

test('a plate corrected by hand keeps the template, and gets its owner', async ({ page, sim }) => {
  const config = {
    camera: { extra_picture_setting: 0 },
    in_out: { automatic_release: 2 },
    work: { showWorkType: 1 },
  }
  await askServer(page, '/api/projectConfig/set', { projectId: 101, config: JSON.stringify(config) })
  await page.addInitScript(() => localStorage.setItem('isDIYConfingOption_101', '1'))
  // The first plate is what the scanner reads at first, the second what it reads on 重扫.
  await sim.set({ plates: ['粤B00001', '粤B2K956'] })
  await goToWork(page, sim, 101)
  await untilCheckIsOff(sim, 101)
  await sim.set({ late: { getData: 600 } })
  await press(page, '扫描车牌')
  await press(page, '修改')
  await press(page, '重扫')
  await expect(page.getByRole('button', { name: '粤B2K956' })).toBeVisible()
  await press(page, '确认')
  await expect(plateInForm(page)).toHaveText('粤B2K956')
  // Until the remembered settings have come.
  await sim.answered('getData')
  await press(page, '打印并放行')
  await released(page, '粤B2K956')
  // Soil, place and volume come from the template, while captainName has to fit the corrected
  // plate and not the one read first.
  const order = { mucktype: '淤泥', muckplace: '西山受纳场', carhopper: 18, captainName: '黄志强' }
  await expect.poll(() => sim.calls('outOrder')).toMatchObject([{ params: order }])
})

test('the photos of a truck get their watermark although the app is killed', async ({ page, sim }) => {
  const signCardWatermark = { enable: 1, items: { plateNumber: { enabled: 1, x: 10, y: 10 } } }
  await fillInFirstTruck(page, sim, '粤B00001', { signCardWatermark })
  // With no answer to the order, the watermark is still undrawn when the page is reloaded. The
  // work left to do must therefore be kept somewhere that outlives the page.
  await sim.set({ late: { outOrder: 'never' } })
  await press(page, '打印并放行')
  await expect.poll(() => sim.calls('outOrder')).toHaveLength(1)
  expect(await sim.calls('drawWatermark')).toEqual([])
  await page.reload()
  // Exactly one drawing: the photo is neither forgotten nor done twice.
  await expect.poll(() => sim.calls('drawWatermark')).toHaveLength(1)
})

test('the push list outlives a silent phone', async ({ page, sim }) => {
  await atCameras(page, sim)
  await sim.set({ late: { 'getData plateRecordkey': 'never' } })
  // This truck opens the exit form, and the next one passes while the form is still open. So the
  // second has to be kept in the push list.
  await sim.passTruck('exit', '粤BD12345')
  await expect(page).toHaveURL(/siteAdmin\/scanOut$/)
  await sim.passTruck('exit', '粤B00008')
  await press(page, '取消')

  await page.getByText('推送列表').first().click()
  // The message comes only after the app has given up waiting for the phone, hence the longer
  // limit.
  await expect(page.getByText('手机没有响应，请重试')).toBeVisible({ timeout: 15000 })
  await sim.set({ late: {} })
  await page.getByRole('button', { name: '重试' }).click()
  // An array with one pattern asks for exactly one entry: the truck that passed during the silence
  // is there, and the one whose form was cancelled is not.
  await expect(page.getByRole('button', { name: /推送时间/ })).toHaveText([/粤B00008/])
})
