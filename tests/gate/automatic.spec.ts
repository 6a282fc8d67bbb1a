/*
 * Runs a gate where the exit camera starts the work and trucks leave without a tap. Trucks arrive
 * through sim.passTruck, and the page goes from scan to scanOut and back by itself.
 * openAutomaticGate has to finish first: it sets the mode for site 103, waits for four connected
 * devices and then for untilCheckIsOff.
 */
import type { Page } from '@playwright/test'
import { goToWork, holdRelease, namesOf, plateInForm, untilCheckIsOff } from './steps'
import { askServer } from '../steps'
import { expect, test, type Surroundings } from '../support'

async function openAutomaticGate(page: Page, sim: Surroundings) {
  await page.addInitScript(() => localStorage.setItem('isDIYConfingOption_103', '1'))
  await goToWork(page, sim, 103)
  await page.getByText('设备列表').click()
  await expect(page.getByText('状态：连接成功')).toHaveCount(4)
  await untilCheckIsOff(sim, 103)
}

/** The exit camera reads a waiting truck again and again. */
const untilTaken = (page: Page, sim: Surroundings, plate: string) =>
  expect(async () => {
    await sim.passTruck('exit', plate)
    // The short wait matters: a reading that wasn't taken is soon followed by another pass of the
    // truck, for up to 15 seconds.
    await expect(plateInForm(page)).toHaveText(plate, { timeout: 1000 })
  }).toPass({ timeout: 15_000 })

test('a camera at the exit lets the trucks out, one after another', async ({ page, sim }) => {
  await openAutomaticGate(page, sim)
  const letGo = await holdRelease(page)
  await sim.passTruck('exit', '粤B00007')
  await expect(page).toHaveURL(/siteAdmin\/scanOut$/)
  // Behind the first one: it isn't on the scale before that has left.
  await sim.passTruck('exit', '粤B00008')
  // Shows that the second truck was read while the first still had the form, before letGo ends
  // that.
  await expect.poll(async () => JSON.stringify(await sim.sent('saveData'))).toContain('粤B00008')
  await letGo()
  await expect(page).toHaveURL(/siteAdmin\/scan$/)
  await untilTaken(page, sim, '粤B00008')
  const oneTruck = [
    ...['queryOrderStatus', '/api/order/latestTime'],
    ...['outOrder', 'Print', 'cameraOpen', 'deleteCameraData'],
  ]
  // The calls come in the order they were made. The whole list twice in a row means that the
  // second truck began only after the first was done.
  await expect
    .poll(async () => namesOf(await sim.calls(...oneTruck)), { timeout: 30_000 })
    .toEqual([...oneTruck, ...oneTruck])
  await expect(page).toHaveURL(/siteAdmin\/scan$/)
  await page.getByText('推送列表').first().click()
  await expect(page.getByText('暂无数据')).toBeVisible()

  // The expected load comes from the first quickSelect entry of the project itself, so it follows
  // the server's data.
  const { quickSelect } = await askServer(page, '/api/project/getProjectInfo', { projectId: 103 })
  const [{ mucktype, muckplace, car_company }] = quickSelect
  for (const order of await sim.calls('outOrder'))
    expect(order.params).toMatchObject({
      mucktype: mucktype.title,
      muckplace: muckplace.title,
      carCompany: car_company.title,
      carhopper: 18,
    })
})

test('a truck whose form was lost with the app is taken again', async ({ page, sim }) => {
  await openAutomaticGate(page, sim)
  await holdRelease(page)
  await sim.passTruck('exit', '粤B00007')
  await expect(page).toHaveURL(/siteAdmin\/scanOut$/)
  // The reload drops the form before the truck was let out, so the same plate must be taken anew
  // and not passed over as already seen.
  await page.reload()
  await expect(page).toHaveURL(/siteAdmin\/scan$/)
  await untilTaken(page, sim, '粤B00007')
})
