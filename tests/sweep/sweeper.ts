import type { Page } from '@playwright/test'
import type { Surroundings } from '../support'
import { faultsOnScreen, type Network } from './faults'
import type { Setting, Visit } from './plan'
import { walker } from './walker'

/** A fault is reported only if it lasts this many milliseconds. */
const GRACE = 2500

/** Looks at one page after the other in one running app. */
export async function sweeper(page: Page, sim: Surroundings, origin: string, setting: Setting) {
  const { arrive, after, settled, takeErrors, closeApp } = await walker(page, sim, origin, setting)
  const toldCalls = new Set<string>()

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
      // An inner tab disappears when the tab that held it is closed.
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
    // Restarts the app, so that the next page isn't blamed for this one's leftovers.
    if (faults.length) closeApp()
    return [...new Set(faults)]
  }
}
