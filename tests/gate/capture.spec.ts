/*
 * Checks what is asked and told, and in which order, between the picture of a truck and its open
 * form. Three sites differ: 101 scans only at the exit, 102 scans twice, and at 103 a camera reads
 * the plate. Each test picks the names in steps out of sim.calls, so a call that isn't listed
 * there goes unnoticed.
 */
import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { plateInForm, untilGateIsReady } from './steps'
import { expect, test, type Surroundings } from '../support'

/** What the gate asks and tells about a truck, from its picture to the open form. */
const steps = [
  'ScanPlate',
  'uploadPic',
  'getPic',
  'speak',
  '/api/order/plateNumberCheck',
  '/api/order/carInOutStatus',
  'queryOrderStatus',
  'queryLXDOrderOnly',
  '/api/order/latestTime',
]

/** The scan page of an administrator who works at a site. */
async function openGate(page: Page, sim: Surroundings, site: number) {
  // The function runs in the browser and can't see the variables here, so the site is passed along
  // as an argument.
  await page.addInitScript((id) => localStorage.setItem('Project.Selected.id', String(id)), site)
  await page.goto('/#/siteAdmin/scan')
  await untilGateIsReady(page, sim, site)
}

test('a site that scans its trucks only when they leave', async ({ page, sim }) => {
  await sim.signIn(Role.siteAdmin)
  // The scanner reads an 8 where the truck has a 3. The plate is spoken as it was read, 粤BD12845,
  // but the later lookup must use the corrected 粤BD12345.
  await sim.set({ plates: ['粤BD12845'] })
  await openGate(page, sim, 101)
  await page.getByRole('button', { name: '扫描车牌' }).click()
  await page.getByRole('button', { name: '粤BD12345', exact: true }).click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect(page).toHaveURL(/siteAdmin\/scanOut$/)
  await expect(plateInForm(page)).toHaveText('粤BD12345')

  const calls = await sim.calls(...steps)
  // '/api/order/carInOutStatus' must be missing here: with scans only at the exit, the page
  // doesn't ask whether the truck comes or leaves.
  expect(calls.map(({ name }) => name)).toEqual([
    'ScanPlate',
    'speak',
    '/api/order/plateNumberCheck',
    'queryLXDOrderOnly',
    '/api/order/latestTime',
  ])
  expect(calls[0].params).toEqual({ projectName: '滨江新城一期土石方工程（放行照）', notUploadnow: '0' })
  expect(calls[1].params).toEqual({ speakContent: '粤BD12845' })
  expect(calls[4].params).toMatchObject({ plateNumber: '粤BD12345', projectId: 101 })
})

test('a site that scans its trucks twice', async ({ page, sim }) => {
  await sim.signIn(Role.siteAdmin)
  // One plate for each of the two scans: the first truck gets the entry form, the second the exit
  // form.
  await sim.set({ plates: ['粤BD12345', '粤B2K956'] })
  await openGate(page, sim, 102)
  const scan = page.getByRole('button', { name: '扫描车牌' })
  await scan.click()
  await expect(page).toHaveURL(/siteAdmin\/scanIn$/)
  await expect(plateInForm(page)).toHaveText('粤BD12345')

  await page.goBack()
  await scan.click()
  await expect(page).toHaveURL(/siteAdmin\/scanOut$/)
  await expect(plateInForm(page)).toHaveText('粤B2K956')

  const calls = await sim.calls(...steps)
  // The entry makes five calls, so the exit starts at index 5. Both share the first four, and the
  // status in the fourth decides which form opens.
  const [comes, leaves] = [calls.slice(0, 5), calls.slice(5)]
  const decided = ['ScanPlate', 'speak', '/api/order/plateNumberCheck', '/api/order/carInOutStatus']
  expect(comes.map(({ name }) => name)).toEqual([...decided, 'queryOrderStatus'])
  expect(leaves.map(({ name }) => name)).toEqual([...decided, 'queryLXDOrderOnly', '/api/order/latestTime'])
  // leaves[3] is the answer about the status. Its create_time must be the one that is kept in the
  // browser for the exit.
  const { create_time } = (leaves[3].reply as { data: { create_time: string } }).data
  await expect.poll(() => page.evaluate(() => localStorage.getItem('tempCreateTime'))).toBe(create_time)
})

test('a truck that the camera at the exit has read', async ({ page, sim }) => {
  await sim.signIn(Role.siteAdmin)
  await openGate(page, sim, 103)
  await page.getByText('设备列表').click()
  await expect(page.getByText('状态：连接成功')).toHaveCount(4)

  await sim.passTruck('exit', '粤BD12345')
  await expect(page).toHaveURL(/siteAdmin\/scanOut$/)
  await expect(plateInForm(page)).toHaveText('粤BD12345')

  const calls = await sim.calls(...steps)
  const names = calls.map(({ name }) => name)
  // These four depend on each other and have a fixed order. The rest may arrive in any order, so
  // it is sorted before it is compared.
  expect(names.slice(0, 4)).toEqual(['uploadPic', 'getPic', 'speak', '/api/order/plateNumberCheck'])
  // Its entry and its last exit are looked up side by side.
  expect(names.slice(4).sort()).toEqual([
    '/api/order/carInOutStatus',
    '/api/order/latestTime',
    'queryLXDOrderOnly',
    'queryOrderStatus',
  ])
  // The path given to the upload must be the very one that getPic asks for afterwards.
  const { path } = calls[0].params as { path: string }
  expect(calls[1].params).toEqual({ path })
})
