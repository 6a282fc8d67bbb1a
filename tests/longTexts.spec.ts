/*
 * Checks that oversized values neither break the layout nor hide the figures beside them. Server
 * answers pass through a route that swaps chosen fields for a huge number or a long name, or the
 * page's letters are enlarged. Then the rectangles of the visible texts are compared with each
 * other and with the window, or the page's scroll width is compared with the device's.
 */
import type { Page } from '@playwright/test'
import { Role } from '../src/utils/roles'
import { goToWork } from './gate/steps'
import { enlargeLetters } from './steps'
import { expect, test } from './support'
import { openStation, scanTruck } from './warehouse/atScale'

const longName = '欧阳'.repeat(12)

/** Lets the servers answer with other values for some fields. */
const change = (page: Page, fields: string, value: unknown) =>
  page.route('**/api/**', async (route) => {
    const response = await route.fetch()
    // Works on the raw text, so it finds a field at any depth: `"total":12.5` becomes
    // `"total":1234567.89`. Strings, unsigned numbers and null are replaced; a negative number, an
    // object or a list stays as it is.
    const body = (await response.text()).replace(
      RegExp(`"(${fields})":("[^"]*"|[\\d.]+|null)`, 'g'),
      (_all, name) => `"${name}":${JSON.stringify(value)}`,
    )
    await route.fulfill({ response, body })
  })

/** The texts that leave the page, or lie over one beside them. */
const colliding = (page: Page, texts: string) =>
  page.locator(texts).evaluateAll((all) => {
    const placed = all
      .filter((one) => one.checkVisibility())
      .map((one) => {
        // A range measures the text itself. The element's own box may be wider than its text, or
        // narrower when the text runs out of it.
        const range = document.createRange()
        range.selectNodeContents(one)
        const { left, right, top, bottom } = range.getBoundingClientRect()
        return { text: one.textContent, left, right, top, bottom }
      })
    // The comparisons are strict, so texts that merely touch at an edge don't count as colliding.
    const meet = (a: (typeof placed)[0], b: (typeof placed)[0]) =>
      a !== b && a.left < b.right && b.left < a.right && a.top < b.bottom && b.top < a.bottom
    return placed
      .filter((one) => one.left < 0 || one.right > innerWidth || placed.some((other) => meet(one, other)))
      .map(({ text }) => text)
  })

const devices = { phone: { width: 375, height: 667 }, tablet: { width: 820, height: 1180 } }

for (const [device, size] of Object.entries(devices)) {
  test(`large totals stay whole, on a ${device}`, async ({ page, sim }) => {
    await page.setViewportSize(size)
    await change(page, 'total|carCount|carHopperSum|carWeightSum', 1234567.89)
    await sim.signIn(Role.siteBoss)
    await page.goto('/#/siteBoss/home')
    await page.getByRole('button', { name: '详情' }).click()
    await expect(page.locator('dd', { hasText: '1234567.89' }).last()).toBeVisible()
    expect(await colliding(page, 'dd')).toEqual([])
  })

  test(`a long name is cut, and the time beside it stays, on a ${device}`, async ({ page, sim }) => {
    await page.setViewportSize(size)
    await change(page, 'driver_name|driver_user_name|car_company', longName)
    for (const [role, time, ...way] of [
      [Role.siteBoss, '最后出场', '滨江新城'],
      [Role.driver, '出场时间', '粤BD12345', '车辆流水'],
    ] as const) {
      await sim.signIn(role)
      await page.goto('/')
      for (const text of way) await page.getByText(text).first().click()
      const first = page.getByText(time).first()
      await first.scrollIntoViewIfNeeded()
      await expect(first).toBeInViewport({ ratio: 0.99 })
      // A name that isn't cut would make the document wider than the window, even if the time
      // beside it were still in view.
      expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(size.width)
    }
  })
}

test('large letters cut no weight and no time', async ({ page, sim }) => {
  await page.setViewportSize(devices.phone)
  await openStation(page, sim)
  await scanTruck(page, sim, '粤B90T37', '出料', '重量补充')
  await expect(page.getByText('-14.73吨')).toBeVisible()
  await enlargeLetters(page)
  expect(await colliding(page, '.columns b, .columns small')).toEqual([])

  await goToWork(page, sim, 101)
  await page.goto('/#/siteAdmin/orderModifylist')
  await expect(page.locator('time').last()).toBeVisible()
  await enlargeLetters(page)
  expect(await colliding(page, 'time')).toEqual([])
})
