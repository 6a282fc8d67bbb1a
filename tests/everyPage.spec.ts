import { readdirSync } from 'node:fs'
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

const areas = readdirSync('src/views', { withFileTypes: true }).filter((entry) => entry.isDirectory())

for (const { name: area } of areas)
  test(`every page opens: ${area}`, async ({ page, sim }) => {
    const errors: string[] = []
    page.on('pageerror', (error) => errors.push(`${page.url()} ${error.stack}`))
    page.on('console', (line) => line.type() === 'error' && errors.push(`${page.url()} ${line.text()}`))

    await sim.signIn(roles[area] ?? 4)
    const routes: PageRoute[] = (await import(`../src/views/${area}/routes.ts`)).default
    await page.goto(`/#${routes[0].path}`)
    for (const { path } of routes) {
      // The page before stays until the next one shows.
      await page.evaluate((address) => {
        if (location.hash === `#${address}`) return
        document.querySelector('#app > *')?.setAttribute('data-left', '')
        location.hash = address
      }, path)
      const texts = () => page.locator('#app > :not([data-left])').allInnerTexts()
      await expect.poll(texts, { message: path, intervals: [20] }).toContainEqual(expect.stringMatching(/\S/))
    }
    expect(errors).toEqual([])
  })
