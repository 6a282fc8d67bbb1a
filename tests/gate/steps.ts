import type { Page } from '@playwright/test'
import { Role } from '../../src/utils/roles'
import { choose } from '../steps'
import { expect, type Surroundings } from '../support'

export const sites = {
  101: { title: '滨江新城一期土石方工程', latitude: 22.5431, longitude: 114.0579 },
  102: { title: '前海湾地铁站基坑工程', latitude: 22.5312, longitude: 113.8994 },
  103: { title: '龙华科技园地块平整', latitude: 22.6197, longitude: 114.0314 },
  104: { title: '光明湖水库清淤工程', latitude: 22.7763, longitude: 113.9112 },
  105: { title: '坪山文化中心基坑工程', latitude: 22.7089, longitude: 114.3506 },
}

/** A new phone switches the plate check on once the site has loaded; until then it asks about every plate. */
export async function untilGateIsReady(page: Page, sim: Surroundings, site: number) {
  await expect(page.getByText('MP-58 已连接')).toBeVisible()
  const switchedOn = { params: { key: `SMART_PLATE_SETTING_${site}`, value: '1' }, reply: expect.anything() }
  await expect
    .poll(() => sim.calls('saveData'), { timeout: 15_000 })
    .toContainEqual(expect.objectContaining(switchedOn))
}

/** An automatic gate has no use for the plate check. */
export const untilCheckIsOff = (sim: Surroundings, site: number) =>
  expect.poll(() => sim.sent('saveData')).toContainEqual({ key: `SMART_PLATE_SETTING_${site}`, value: '0' })

/** Signs in as an administrator, or as a truck driver, and goes to work at a site. */
export async function goToWork(
  page: Page,
  sim: Surroundings,
  site: keyof typeof sites,
  role: Role = Role.siteAdmin,
  shift = '白班',
) {
  const { title, ...position } = sites[site]
  await sim.signIn(role)
  await sim.set({ position })
  await page.goto(role === Role.driver ? '/#/siteCarDriver/home' : '/')
  await page.getByText(title).click()
  if (role === Role.siteAdmin && shift) await page.getByRole('button', { name: shift }).click()
  await untilGateIsReady(page, sim, site)
}

/** Lets the next truck out of a site that scans it once. */
export async function releaseTruck(page: Page) {
  const button = (name: string) => page.getByRole('button', { name }).first()
  await button('扫描车牌').click()
  await button('添加车斗照').click()
  await expect(button('查看车斗照')).toBeVisible()
  await choose(page, '黄土')
  await choose(page, '盐田码头')
  await button('打印并放行').click()
  await expect(page.getByText('】放行成功!')).toBeVisible()
  await expect(page).toHaveURL(/siteAdmin\/scan$/)
}

/** The phone accepts no release until the returned function is called, so the truck stays on the form. */
export async function holdRelease(page: Page) {
  await page.evaluate(`{
    const { invoke } = NativeBridge
    const held = new Promise((letGo) => (window.letReleaseGo = letGo))
    NativeBridge.invoke = (...call) => (call[1] === 'outOrder' ? held.then(() => invoke(...call)) : invoke(...call))
    null
  }`)
  return () => page.evaluate('letReleaseGo()')
}

export const plateInForm = (page: Page) => page.locator('strong').filter({ hasText: /^粤/ })

export const namesOf = (calls: { name: string }[]) => calls.map(({ name }) => name)
