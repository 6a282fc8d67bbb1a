/*
 * Checks, for a site and for a warehouse, that a shift once chosen is not asked for again on the
 * next visit, but is after sixteen hours.
 */
import { Role } from '../../src/utils/roles'
import { buttonWith } from '../steps'
import { expect, test } from '../support'
import { sites } from './steps'

for (const [role, place, station] of [
  [Role.siteAdmin, sites[101].title, /siteAdmin\/scan$/],
  [Role.wareAdmin, '石岩砂石料场', /warehouseScan$/],
] as const)
  test(`who never goes off duty is asked for his next shift: ${place}`, async ({ page, sim }) => {
    const card = page.getByRole('heading', { name: place })
    // Installed before the page loads, so that the app's own dates and timers follow the
    // fast-forward below.
    await page.clock.install()
    await sim.signIn(role)
    await page.goto('/')
    await card.click()
    await buttonWith(page, '晚班').click()
    await expect(page).toHaveURL(station)
    await page.goBack()
    await card.click()
    // Reached without any choice, since the shift from the first visit still counts.
    await expect(page).toHaveURL(station)

    await page.goBack()
    await expect(card).toBeVisible()
    await page.clock.fastForward('16:00:00')
    await card.click()
    await buttonWith(page, '白班').click()
    await expect(page).toHaveURL(station)
    expect(await page.evaluate(() => localStorage.getItem('work_type_pop'))).toBe('0')
  })
