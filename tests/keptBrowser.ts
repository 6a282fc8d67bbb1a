import { test as base, type BrowserContext } from '@playwright/test'

/** A page without scripts: an idle tab stays here, to keep the renderer process alive. */
export const REST = '/app.txt'

/** A context is replaced after this many tests, so that its memory doesn't pile up. */
const MOST_TESTS = 40

/** These calls change a context permanently, so it can't be reused after them. */
const LASTING = {
  context: [
    'addInitScript',
    'exposeBinding',
    'exposeFunction',
    'grantPermissions',
    'route',
    'routeWebSocket',
    'setExtraHTTPHeaders',
    'setGeolocation',
    'setOffline',
  ],
  clock: ['fastForward', 'install', 'pauseAt', 'runFor', 'setFixedTime', 'setSystemTime'],
}

function onCall(object: object, methods: string[], listener: () => void) {
  for (const name of methods) {
    const method = Reflect.get(object, name).bind(object)
    Reflect.set(object, name, (...args: unknown[]) => (listener(), method(...args)))
  }
}

async function keep(context: BrowserContext, options: string) {
  const tab = await context.newPage()
  await tab.goto(REST)
  const kept = { context, options, tab, devtools: await context.newCDPSession(tab), testsLeft: MOST_TESTS }
  onCall(context, LASTING.context, () => (kept.testsLeft = 0))
  onCall(context.clock, LASTING.clock, () => (kept.testsLeft = 0))
  return kept
}

type Kept = Awaited<ReturnType<typeof keep>>
let kept: Kept | undefined

/** The page then stays as it is for the report, and the next test gets a new worker. */
export const hasFailed = () => ['failed', 'timedOut'].includes(base.info().status!)

async function wipe({ context, tab, devtools }: Kept) {
  context.removeAllListeners('page')
  for (const page of context.pages().filter((one) => one !== tab)) {
    await page.unrouteAll({ behavior: 'ignoreErrors' })
    // A page that is only closed runs on for a moment and may still write. The frame's `goto` skips `keepPace`.
    await page.mainFrame().goto('about:blank')
    await page.close()
  }
  // Through the tab, so that it comes after the last writes of their shared process.
  await tab.evaluate(() => [localStorage, sessionStorage].forEach((storage) => storage.clear()))
  const { origin } = new URL(tab.url())
  await devtools.send('Storage.clearDataForOrigin', { origin, storageTypes: 'all' })
  await context.clearCookies()
}

/**
 * Starting a process costs more than most journeys. So a worker keeps its context, with one idle tab whose
 * process the pages share (`--renderer-process-limit`), and wipes it after each test.
 */
export const test = base.extend<{ kept: Kept }>({
  // An option that a `test.use` changes must be named here.
  async kept({ browser, viewport, userAgent, hasTouch }, use) {
    const options = JSON.stringify([viewport, userAgent, hasTouch])
    if (kept?.options !== options || kept.tab.isClosed()) {
      await kept?.context.close()
      kept = await keep(await browser.newContext(), options)
    }
    kept.testsLeft--
    await use(kept)

    const { context, testsLeft } = kept
    if (hasFailed() || !testsLeft) await context.close()
    // The app may be reloading itself just now.
    else await wipe(kept).catch(() => context.close())
  },
  async context({ kept: { context, tab, devtools } }, use) {
    await devtools.send('Network.clearBrowserCache')
    await use(context)
    // The report of a failure describes the first tab.
    if (hasFailed()) await tab.close()
  },
})
