export const cheapPhone = { latency: 150, bitsPerSecond: 1.6e6, slowdown: 4 }

/** Runs in the page, before its own scripts. */
function installStopwatch() {
  const shownPage = () => document.getElementById('app')?.firstElementChild
  /** Resolves with the time when another page than `previous` stands on the screen. */
  const pageAfter = (previous) =>
    new Promise((shown, failed) => {
      const timer = setTimeout(() => failed(new Error(`No other page shows at ${location.hash}`)), 20_000)
      const observer = new MutationObserver(() => {
        const page = shownPage()
        if (!page?.clientHeight || page === previous) return
        observer.disconnect()
        clearTimeout(timer)
        shown(performance.now())
      })
      observer.observe(document, { childList: true, subtree: true })
    })

  window.firstPage = pageAfter()
  window.openPage = async (path) => {
    const start = performance.now()
    const shown = pageAfter(shownPage())
    location.hash = path
    return (await shown) - start
  }
}

async function slowDown(page, { latency, bitsPerSecond, slowdown }) {
  const devtools = await page.context().newCDPSession(page)
  const bytes = bitsPerSecond / 8
  await devtools.send('Network.enable')
  await devtools.send('Network.emulateNetworkConditions', {
    offline: false,
    latency,
    downloadThroughput: bytes,
    uploadThroughput: bytes,
  })
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: slowdown })
}

/** On a phone where somebody of that role has worked before, with an empty cache. */
export async function openFirstPage(browser, { address, first, role = 4 }, phone) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } })
  await context.request.post(`${address}sim/control/signIn`, { data: { role } })
  // No map: the simulated one would distort the measurement.
  await context.request.post(`${address}sim/control/phone`, { data: { hasMap: false } })
  const page = await context.newPage()
  await page.addInitScript((chosen) => localStorage.setItem('selectedRole', chosen), String(role))
  await page.addInitScript(installStopwatch)
  if (phone) await slowDown(page, phone)
  await page.goto(`${address}#${first}`, { waitUntil: 'commit' })
  await page.waitForFunction(() => window.firstPage)
  return page
}
