import type { Page } from '@playwright/test'
import type { Surroundings } from '../support'
import type { Network } from './faults'
import { changeNetworkAt, installHurry, navigate, store, takeRouter } from './inPage'
import type { Setting, Visit } from './plan'
import { PATIENCE, watch } from './watch'

/** Each visit begins here: the guards load user and site, as they have on any page before it. */
const BETWEEN = '/between'

/** Opens one page after the other in one running app. */
export async function walker(page: Page, sim: Surroundings, origin: string, setting: Setting) {
  const { settled, takeErrors } = watch(page, origin)
  const keys = { 'Project.Selected.id': setting.site, ...setting.stored }
  let isRunning = false
  let starts = 0
  page.setDefaultTimeout(PATIENCE)
  await page.addInitScript(installHurry)
  await page.addInitScript(store, keys)

  async function start() {
    await sim.signIn(setting.role)
    await sim.set(setting.phone ?? {})
    await page.goto(`/?start=${++starts}#/setting`)
    await page.locator('#app > *').first().waitFor()
    await page.addStyleTag({ content: '*, ::before, ::after { transition: none !important }' })
    await page.evaluate(takeRouter, BETWEEN)
    isRunning = true
  }

  /** Waits for all that follows from a step, but not for its timers. */
  async function after(step: Promise<unknown>) {
    await step
    await settled()
    await page.evaluate(() => window.hurry())
    await settled()
  }

  async function leave() {
    await sim.set({ network: 'fine' })
    if (!isRunning) await start()
    await page.evaluate(navigate, setting.role ? BETWEEN : '/setting')
    await settled()
  }

  /** The way to the page has a working network; `network` takes effect only when the page itself opens. */
  async function arrive({ path, query = {}, via }: Visit, network: Network) {
    const search = new URLSearchParams(Object.entries(query).map(([name, value]) => [name, String(value)]))
    const [address, ...taps] = via ?? [`${path}?${search}`]

    await leave()
    // Stores the keys again: the start-up or the previous page may have removed some.
    await page.evaluate(store, keys)
    await page.evaluate(changeNetworkAt, { path, network })

    let step: Promise<unknown> = page.evaluate(navigate, address)
    for (const text of taps) {
      await after(step)
      step = page.getByText(text).filter({ visible: true }).first().click()
    }
    await step
    const reached = page.waitForFunction(() => window.reached)
    await after(reached.catch(() => Promise.reject(`never reached: it stays at ${page.url()}`)))
  }

  function closeApp() {
    isRunning = false
  }

  return { arrive, leave, after, settled, takeErrors, closeApp }
}
