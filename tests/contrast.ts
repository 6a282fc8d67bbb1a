import { readFileSync } from 'node:fs'
import type { Page } from '@playwright/test'
import type axe from 'axe-core'

const axeScript = readFileSync('node_modules/axe-core/axe.min.js', 'utf8')

/** The texts now on the page that are too faint to read, each with its colours and its contrast. */
export async function faintTexts(page: Page): Promise<string[]> {
  if (!(await page.evaluate(() => 'axe' in window))) await page.evaluate(axeScript)
  return page.evaluate(async () => {
    // What is fading in is measured as it will be. Spinners never finish.
    for (const animation of document.getAnimations())
      if (animation.effect?.getComputedTiming().endTime !== Infinity) animation.finish()

    const { violations } = await (window as unknown as { axe: typeof axe }).axe.run({
      runOnly: ['color-contrast'],
      resultTypes: ['violations'],
      elementRef: true,
      // Also checks large text and single characters, which are as hard to read in sunlight.
      checks: {
        'color-contrast': {
          options: {
            ignoreLength: true,
            contrastRatio: { normal: { expected: 4.5 }, large: { expected: 4.5 } },
          },
        },
      },
    } as axe.RunOptions)
    return violations
      .flatMap(({ nodes }) => nodes)
      .map(({ element, any: [{ data }] }) => {
        const text = element?.textContent?.trim().slice(0, 30)
        return `${text}: ${data.fgColor} on ${data.bgColor}, ${data.contrastRatio}:1`
      })
  })
}
