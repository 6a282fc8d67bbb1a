/*
 * Brings a page to a site's work view and makes scans there. goToWork comes first, since section,
 * weight and scan look for their targets on the page already open.
 */
import type { Page } from '@playwright/test'
import { button } from '../steps'
import { expect, type Surroundings } from '../support'

export const gate = /placeAdminProjectView$/

export const section = (page: Page, name: string) => page.getByRole('region', { name })
export const weight = (page: Page) => page.getByPlaceholder('请输入车重（吨）')

export async function goToWork(page: Page, site: string) {
  await page.goto('/')
  await page.getByText(site).click()
  await page.waitForURL(gate)
  await expect(section(page, '地磅')).toContainText('连接成功')
}

/** A tap right after another scan is ignored. */
export async function scan(page: Page, sim: Surroundings, name: string, qrCode: string) {
  await sim.set({ qrCode })
  const scans = async () => (await sim.calls('ScanQrCode')).length
  const before = await scans()
  await expect(async () => {
    // Taps only while the count is unchanged, so a slow scan isn't doubled: from 2, it must reach
    // exactly 3.
    if ((await scans()) === before) await button(page, name).click({ timeout: 2000 })
    await expect.poll(scans, { timeout: 1000 }).toBe(before + 1)
  }).toPass()
}
