/*
 * Gives each test the kept context and tab in place of new ones, and undoes afterwards what the
 * test has left on the tab. The simulated world is still new for each test.
 */
import { hasFailed, REST, test as base } from '../keptBrowser'
import { enterNewWorld, type Surroundings } from '../support'

/**
 * Must include each event a test listens to on the tab, or its listeners would go on collecting in
 * the next test.
 */
const WATCHED = [
  'request',
  'response',
  'requestfinished',
  'requestfailed',
  'websocket',
  'pageerror',
  'console',
]

/** The sweep's many starts reuse the idle tab itself, which has the app's files compiled already. */
export const test = base.extend<{ sim: Surroundings }>({
  context: ({ kept }, use) => use(kept.context),
  async page({ kept: { tab, devtools } }, use) {
    const { addInitScript } = tab
    const scripts: ReturnType<typeof addInitScript>[] = []
    // Playwright has no call that lists init scripts, so their handles are gathered here for
    // disposal.
    tab.addInitScript = (...args) => {
      const script = addInitScript.apply(tab, args as Parameters<typeof addInitScript>)
      scripts.push(script)
      return script
    }
    await use(tab)
    // After a failure the tab is not restored.
    if (hasFailed()) return

    tab.addInitScript = addInitScript
    // A script left behind would store this test's keys again at the next test's start.
    for (const script of await Promise.all(scripts)) await script.dispose()
    for (const event of WATCHED) tab.removeAllListeners(event)
    await tab.goto(REST)
    await devtools.send('Page.resetNavigationHistory')
  },
  sim: async ({ context, baseURL }, use) => use(await enterNewWorld(context, baseURL)),
})
