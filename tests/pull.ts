import { expect, type Page } from '@playwright/test'

/** Pulls the page down to reload it, once it has come to rest. */
export async function pull(page: Page) {
  const track = page.locator('.van-pull-refresh__track')
  const at = (clientY: number) => ({ touches: [{ identifier: 0, clientX: 100, clientY }] })
  await expect(track).toHaveCSS('transform', 'none')
  await track.dispatchEvent('touchstart', at(100))
  await track.dispatchEvent('touchmove', at(300))
  await track.dispatchEvent('touchend')
}
