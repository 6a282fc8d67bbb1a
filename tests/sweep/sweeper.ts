import type { Page } from '@playwright/test'
import type { Surroundings } from '../support'
import { faultsOnScreen, type Network } from './faults'
import { changeNetworkAt, installHurry, navigate, store, takeRouter } from './inPage'
import type { Setting, Visit } from './plan'
import { PATIENCE, watch } from './watch'

/** Each visit begins here: the guards load user and site, as they have on any page before it. */
const BETWEEN = '/between'

/** What is wrong has this long to pass by itself. */
const GRACE = 2500

/** Opens one page after the other in one running app. */
export async function sweeper(page: Page, sim: Surroundings, origin: string, setting: Setting) {
  const { settled, takeErrors } = watch(page, origin)
  const toldCalls = new Set<string>()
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

  /** Whatever leads to the page has a fine network: it changes at the page's door. */
  async function arrive({ path, query = {}, via }: Visit, network: Network) {
    const search = new URLSearchParams(Object.entries(query).map(([name, value]) => [name, String(value)]))
    const [address, ...taps] = via ?? [`${path}?${search}`]

    await sim.set({ network: 'fine' })
    if (!isRunning) await start()
    await page.evaluate(navigate, setting.role ? BETWEEN : '/setting')
    await settled()
    // The start, or the page before, may have removed some.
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

  async function lastingFaults(visit: Visit, network: Network) {
    let faults = await faultsOnScreen(page, visit, network)
    for (const end = Date.now() + GRACE; faults.length && Date.now() < end;) {
      await settled()
      const still = await faultsOnScreen(page, visit, network)
      faults = faults.filter((fault) => still.includes(fault))
    }
    return faults
  }

  async function faultsOfTabs(visit: Visit, network: Network, known: string[]) {
    const faults: string[] = []
    for (const tab of await page.getByRole('tab', { selected: false }).elementHandles()) {
      // An inner tab goes with the tab that held it.
      if (!(await tab.evaluate((element) => element.isConnected))) continue
      const name = (await tab.innerText()).trim()
      await after(tab.dispatchEvent('click'))
      const isLocal = visit.isLocal || visit.localTabs?.includes(name)
      for (const fault of await lastingFaults({ ...visit, isLocal }, network))
        if (!known.includes(fault)) faults.push(`tab ${name}: ${fault}`)
    }
    return faults
  }

  async function lackingEndpoints() {
    const calls = (await sim.lacking()).filter(({ id }) => !toldCalls.has(id))
    for (const { id } of calls) toldCalls.add(id)
    return calls.map(({ name }) => `the simulator lacks ${name}`)
  }

  /** All that is wrong with a page and with each of its tabs. */
  return async function faultsOf(visit: Visit, network: Network) {
    const faults: string[] = []
    try {
      await arrive(visit, network)
      faults.push(...(await lastingFaults(visit, network)))
      faults.push(...(await faultsOfTabs(visit, network, faults)))
    } catch (error) {
      faults.push(String(error))
    }
    faults.push(...takeErrors(), ...(await lackingEndpoints()))
    // The next page isn't blamed for what this one has left.
    if (faults.length) isRunning = false
    return [...new Set(faults)]
  }
}
