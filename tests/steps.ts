import { expect, type Locator, type Page, type Route } from '@playwright/test'

export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
/** By a part of its name: an icon or a figure may belong to it. */
export const buttonWith = (page: Page, name: string | RegExp) => page.getByRole('button', { name })
export const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true })
export const tabWith = (page: Page, name: string) => page.getByRole('tab', { name })
export const switchOf = (page: Page, name: string) => page.getByRole('switch', { name })
export const checkbox = (page: Page, name: string) => page.getByRole('checkbox', { name })
export const card = (page: Page, text: string) => page.getByRole('article').filter({ hasText: text })
/** Of those in the open tab, the first. */
export const shownCard = (page: Page, text: string) =>
  page.locator('article:visible', { hasText: text }).first()
export const listItem = (page: Page, text: string) => page.getByRole('listitem').filter({ hasText: text })
export const fact = (page: Page, label: string) => page.locator(`dl > div:has(dt:text-is("${label}")) dd`)
/** The toast keeps its text after it has faded, until the next one comes. */
export const toast = (page: Page) => page.locator('.van-toast')

export const tap = (page: Page, name: string) => button(page, name).click()
export const choose = (page: Page, choice: string) => page.getByRole('radio', { name: choice }).click()

/** Some buttons ignore taps for a moment after each try. */
export async function tapUntil(page: Page, name: string, outcome: Locator) {
  await expect(button(page, name)).toBeVisible()
  await expect(async () => {
    if (await outcome.isHidden()) await button(page, name).click({ timeout: 1000 })
    await expect(outcome).toBeVisible({ timeout: 1000 })
  }).toPass()
}

/** Asks the main server, as another phone might. */
export async function askServer(page: Page, path: string, data: object) {
  const response = await page.request.post(`/sim/api${path}`, { data })
  return (await response.json()).data
}

/** Uncovers the buttons behind a card. */
export async function swipeLeft(row: Locator, y = 30) {
  const { mouse } = row.page()
  await row.hover({ position: { x: 300, y } })
  await mouse.down()
  await mouse.move(60, (await row.boundingBox())!.y + y, { steps: 4 })
  await mouse.up()
}

/** Into the dialog that asks for the code from an SMS. */
export async function typeCode(page: Page, digits = '123456') {
  await page.getByLabel('验证码').click()
  for (const digit of digits) await page.locator('.van-key').getByText(digit, { exact: true }).click()
}

/**
 * For `page.route`: the request arrives at the server, but its answer doesn't come back. With `route.abort()` it
 * wouldn't even leave the phone.
 */
export const loseAnswer = (route: Route) =>
  route.continue({ headers: { ...route.request().headers(), 'lose-answer': 'yes' } })

/** As on a phone with large letters. */
export const enlargeLetters = (page: Page) =>
  page.evaluate(() => {
    const { documentElement: root } = document
    root.style.fontSize = `${parseFloat(getComputedStyle(root).fontSize) * 1.3}px`
  })
