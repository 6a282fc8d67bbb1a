import { readdirSync } from 'node:fs'
import type { Page } from '@playwright/test'
import type { PageRoute } from '@/utils/route'
import { expect, test } from './support'

/** Who opens the pages of an area; the site administrator opens all others. */
const roles: Record<string, number> = {
  siteBoss: 1,
  carBoss: 2,
  driver: 3,
  oil: 6,
  place: 8,
  digMachine: 10,
  warehouse: 12,
  diggerBoss: 13,
}

const shown = (page: Page) => page.locator('#app > *').first()

const areas = readdirSync('src/views', { withFileTypes: true }).filter((entry) => entry.isDirectory())

for (const { name: area } of areas)
  test(`every page opens: ${area}`, async ({ page, sim }) => {
    const errors: string[] = []
    page.on('pageerror', (error) => errors.push(`${page.url()} ${error.stack}`))
    page.on('console', (line) => line.type() === 'error' && errors.push(`${page.url()} ${line.text()}`))

    await sim.signIn(roles[area] ?? 4)
    await page.goto('/#/setting')
    await shown(page).waitFor()
    const routes: PageRoute[] = (await import(`../src/views/${area}/routes.ts`)).default
    for (const { path } of routes) {
      const before = await shown(page).elementHandle()
      await page.evaluate((hash) => (location.hash = hash), path)
      // The page before stays until the next one is there.
      const text = () =>
        shown(page).evaluate((now, left) => (now === left ? '' : (now as HTMLElement).innerText), before)
      await expect.poll(text, { message: path, intervals: [20] }).toMatch(/\S/)
    }
    expect(errors).toEqual([])
  })
