/*
 * Times an export in the app's own page, with the order list answered by `haveOrders` in pages of
 * 300: 20,000 orders take 67 reads.
 */
import { haveOrders } from './bigSite.mjs'
import { short } from './measure.mjs'

const orders = 20_000

/** Runs in the page: exports, and notes the longest time for which a tap would have had to wait. */
async function timeExport() {
  const shows = (text) => document.body.textContent.includes(text)
  const start = performance.now()
  let [last, longest, hasBegun] = [start, 0, false]
  document.querySelector('footer button').click()
  // The progress text may not show right after the tap, so its absence ends the loop only once it
  // has been seen.
  while (!hasBegun || shows('数据生成中')) {
    await new Promise((next) => setTimeout(next, 10))
    hasBegun ||= shows('数据生成中')
    // The gap between two checks includes the 10 ms pause, so even an idle page shows about that
    // much.
    longest = Math.max(longest, performance.now() - last)
    last = performance.now()
    if (shows('下载失败') || last - start > 120_000) throw new Error('The export has failed')
  }
  return { whole: last - start, longest }
}

/** From the tap to the recorded spreadsheet. */
export async function measureExport(browser, address) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } })
  await context.request.post(`${address}sim/control/signIn`, { data: { role: 4 } })
  const page = await context.newPage()
  await page.addInitScript(() => localStorage.setItem('Project.Selected.id', '101'))
  await haveOrders(page, orders)
  await page.goto(`${address}#/siteAdmin/scan`)
  await page.getByText('全部工单').waitFor()
  // Changing only the hash moves to the export page without reloading the running app.
  await page.evaluate(() => (location.hash = '/common/exportData'))
  await page.getByText('确认导出').waitFor()
  const { whole, longest } = await page.evaluate(timeExport)
  await context.close()
  return {
    [`export of ${orders} orders`]: { ms: short(whole) },
    'longest standstill of the page meanwhile': { ms: short(longest) },
  }
}
