import { resolve } from 'node:path'

/** How long the stores and tickets take with the data of a big site, in a page of their own. */
export async function measureData(browser, serve) {
  const address = await serve('data', {
    root: 'scripts/bench/data',
    configFile: false,
    publicDir: resolve('public'),
    resolve: { alias: { '@': resolve('src') } },
  })
  const page = await browser.newPage()
  await page.goto(address)
  await page.waitForFunction(() => window.measurements)
  const numbers = Object.entries(await page.evaluate(() => window.measurements))
  await page.close()
  return Object.fromEntries(numbers.map(([what, ms]) => [what, { ms: Number(ms.toPrecision(2)) }]))
}
