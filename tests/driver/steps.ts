import type { Page } from '@playwright/test'

export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
export const toast = (page: Page) => page.locator('.van-toast')
export const truck = (page: Page, plate: string) => page.getByRole('article').filter({ hasText: plate })

/** Answers the question that is open, and waits until it has gone. */
export async function answer(page: Page, name = '确定') {
  await page.getByRole('dialog').getByRole('button', { name }).click()
  await page.getByRole('dialog').getByRole('button', { name }).waitFor({ state: 'hidden' })
}
