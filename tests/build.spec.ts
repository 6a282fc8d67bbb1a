import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from './support'

/** Those of the words that stand in the files of a folder. */
function wordsIn(folder: string, words: string[]) {
  const texts = readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((name) => /\.(ts|js|css|html)$/.test(name))
    .map((name) => readFileSync(`${folder}/${name}`, 'utf8'))
  return words.filter((word) => texts.some((text) => text.includes(word)))
}

test('the build holds nothing of the simulator', () => {
  const words = ['/sim/', 'simulated', '王小敏']
  expect(wordsIn('sim', words)).toEqual(words)
  expect(wordsIn('dist', words)).toEqual([])
})

test('the first page needs at most 150 kB of JavaScript', async ({ page, sim }) => {
  await sim.signIn(4)
  await page.goto('/')
  await expect(page).toHaveURL(/siteAdmin\/home/)
  const sizes = await page.evaluate(() =>
    (performance.getEntriesByType('resource') as PerformanceResourceTiming[])
      .filter(({ name }) => /\/assets\/.*\.js$/.test(name))
      .map(({ encodedBodySize }) => encodedBodySize),
  )
  const kilobytes = sizes.reduce((sum, size) => sum + size, 0) / 1000
  expect(kilobytes).toBeGreaterThan(10)
  expect(kilobytes).toBeLessThan(150)
})
