import { expect, type Page } from '@playwright/test'

/** Pulls the page down to reload it, once it has stopped moving. */
export async function pull(page: Page) {
  const track = page.locator('.van-pull-refresh__track')
  const at = (clientY: number) => ({ touches: [{ identifier: 0, clientX: 100, clientY }] })
  await expect(track).toHaveCSS('transform', 'none')
  await track.dispatchEvent('touchstart', at(100))
  await track.dispatchEvent('touchmove', at(300))
  await track.dispatchEvent('touchend')
}

/** Pulls, and sees the outcome, which shows only for a moment. */
export async function pullAndRead(page: Page, outcome: string) {
  const seen = await page.evaluateHandle((text) => {
    const watch = { isSeen: false }
    const look = () => (watch.isSeen ||= document.body.innerText.includes(text))
    new MutationObserver(look).observe(document.body, { subtree: true, childList: true, characterData: true })
    return watch
  }, outcome)
  await pull(page)
  await expect.poll(() => seen.jsonValue(), outcome).toEqual({ isSeen: true })
}
