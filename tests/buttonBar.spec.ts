/*
 * Checks the bar of buttons at the bottom of a page in two tight places, by changing the window's
 * height and by rewriting the style sheets as they arrive.
 */
import type { Locator } from '@playwright/test'
import { Role } from '../src/utils/roles'
import { buttonWith } from './steps'
import { expect, test } from './support'

async function edgesOf(element: Locator) {
  const { y, height } = (await element.boundingBox())!
  return { top: y, bottom: y + height }
}

test('an Android keyboard leaves the remark above the buttons; when it closes, the page stays', async ({
  page,
  sim,
}) => {
  await page.setViewportSize({ width: 393, height: 786 })
  await sim.signIn(Role.oilAdmin)
  await page.goto('/')
  await page.getByText('南坪加油站').click()
  await buttonWith(page, '扫描车牌').last().click()
  const remark = page.getByLabel('备注')
  await remark.click()

  // Lowering the window from 786 to 450 acts as the keyboard that takes space from the page.
  await page.setViewportSize({ width: 393, height: 450 })
  const buttons = await edgesOf(page.locator('footer'))
  // The page may take a moment to scroll the remark up, so its edge is polled.
  await expect.poll(async () => (await edgesOf(remark)).bottom).toBeLessThan(buttons.top)

  await page.evaluate(() => scrollTo(0, 0))
  await page.setViewportSize({ width: 393, height: 786 })
  // One frame passes, so that a late jump of the page would show.
  await page.evaluate(() => new Promise(requestAnimationFrame))
  expect(await page.evaluate(() => scrollY)).toBe(0)
})

test('on an iPhone with a home bar the buttons reach down to the edge', async ({ page, sim }) => {
  await page.setViewportSize({ width: 375, height: 667 })
  await page.route('**/*.css', async (route) => {
    const response = await route.fetch()
    // A fixed 34px replaces the inset; the expected 46px leaves 12px beyond it.
    const body = (await response.text()).replace(/env\(safe-area-inset-bottom\)/g, '34px')
    await route.fulfill({ response, body })
  })
  await sim.signIn(Role.siteAdmin)
  await page.goto('/#/common/joinProject')
  const buttons = page.locator('footer')
  await expect(buttons).toHaveCSS('padding-bottom', '46px')
  expect((await edgesOf(buttons)).bottom).toBe(667)
})
