import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { choose, tap } from '../steps'
import { expect, type Surroundings } from '../support'

export const station = /warehouseAdmin\/warehouseScan$/

/** Goes on duty at the busy yard, and waits for its choices and order numbers. */
export async function openStation(page: Page, sim: Surroundings, shift = '白班') {
  await sim.signIn(Role.wareAdmin)
  const choices = page.waitForResponse('**/api/config/list')
  await page.goto('/')
  await choices
  await page.getByText('石岩砂石料场').click()
  await page.getByRole('button', { name: shift }).click()
  await expect(page).toHaveURL(station)
  await page.waitForFunction(() => /RL.*CL/.test(localStorage.getItem('WARE_ORDER_SN_2') ?? ''))
}

/** Scans a truck and confirms its plate. */
export async function scanTruck(
  page: Page,
  sim: Surroundings,
  plate: string,
  word = '入料',
  step = '信息登记',
) {
  await sim.set({ plates: [plate] })
  const dialog = page.getByRole('dialog', { name: `${word}车牌确认` })
  // A tap right after another scan is ignored.
  await expect(async () => {
    if (await dialog.isHidden()) await tap(page, `${word}扫描`)
    await expect(dialog).toBeVisible({ timeout: 2000 })
  }).toPass()
  await tap(page, word + step)
  await dialog.getByRole('button', { name: '确认' }).click()
  await expect(dialog).toBeHidden()
}

export async function chooseAll(page: Page, ...choices: string[]) {
  for (const choice of choices) await choose(page, choice)
}

/** Holds back the answers of an endpoint until the returned function is called. */
export async function holdBack(page: Page, path: string) {
  let release = () => {}
  const released = new Promise<void>((resolve) => (release = resolve))
  await page.route(`**${path}`, (route) => released.then(() => route.continue()), { times: 1 })
  return async () => {
    const answer = page.waitForResponse(`**${path}`)
    release()
    await (await answer).finished()
  }
}
