import type { Page } from '@playwright/test'

/** Answers the question that is open, and waits until it has gone. */
export async function answer(page: Page, name = '确定') {
  await page.getByRole('dialog').getByRole('button', { name }).click()
  await page.getByRole('dialog').getByRole('button', { name }).waitFor({ state: 'hidden' })
}
