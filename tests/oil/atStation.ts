import type { Page } from '@playwright/test'

export const oldStation = { id: 501, title: '南坪加油站' }
export const cardStation = { id: 502, title: '龙岗中心油站' }

/** Starts the app on a page of a station that was chosen earlier. */
export async function openAt(page: Page, station: object, path: string) {
  await page.addInitScript((text) => localStorage.setItem('selectedOil', text), JSON.stringify(station))
  await page.goto(`/#${path}`)
}
