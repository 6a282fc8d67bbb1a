/*
 * Checks what the build has produced: by searching the files in dist, by running the style helper
 * on a sample import, and by opening each role's home to weigh its first files. Several checks
 * read minified code with patterns, so they also make sure that the patterns still find something.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { sheetFor } from '../scripts/build/vant'
import { roleInfo, type Role } from '../src/utils/roles'
import { expect, test } from './support'

/** Those of the words that stand in the files of a folder. */
function wordsIn(folder: string, words: string[]) {
  const texts = readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((name) => /\.(ts|js|css|html)$/.test(name))
    .map((name) => readFileSync(`${folder}/${name}`, 'utf8'))
  return words.filter((word) => texts.some((text) => text.includes(word)))
}

test('the build holds nothing of the simulator', () => {
  const words = ['/sim/', 'simulated', '王小敏', 'leaflet']
  // Finding each word in the simulator's folder first proves that the search works; otherwise a
  // misspelt word would pass the check on dist.
  expect(wordsIn('sim', words)).toEqual(words)
  expect(wordsIn('dist', words)).toEqual([])
})

const html = () => readFileSync('dist/index.html', 'utf8')

/** The scripts that every start loads, as one text. */
const startScripts = () =>
  [...html().matchAll(/"\.\/(assets\/[^"]+\.js)"/g)].map(([, file]) => readFileSync(`dist/${file}`)).join()

test('the shell reaches only four stores', () => {
  // The dots stand for whichever quotation mark the minifier has chosen around a store's name.
  const stores = [...startScripts().matchAll(/\(.(\w+).,\{state:/g)].map(([, name]) => name)
  expect(stores.sort()).toEqual(['app', 'common', 'project', 'user'])
})

test('no page is made of many files', () => {
  const scripts = startScripts()
  // Vite lists the file names once, and each __vite__mapDeps call holds indexes into that list.
  const names = /m\.f=\[(.+?)\]/.exec(scripts)![1].split(',')
  const lists = [...scripts.matchAll(/__vite__mapDeps\(\[([\d,]+)\]\)/g)]
  // Those of every start are there already.
  const more = lists.map(([, files]) =>
    files.split(',').filter((file) => /\/pages/.test(names[Number(file)])),
  )
  // Math.max of nothing is -Infinity, which would pass the next check, so enough lists must be
  // found first.
  expect(lists.length).toBeGreaterThan(200)
  expect(Math.max(...more.map(({ length }) => length))).toBeLessThanOrEqual(30)
})

test("the sheets of Vant's components come with their imports, in Vant's order", () => {
  // The sample has an alias and several lines, so the helper must go by the imported name and not
  // by Counter.
  const sheet = sheetFor("import {\n  showImagePreview,\n  Stepper as Counter,\n  Field,\n} from 'vant'")
  const present = (rules: string[]) => rules.filter((rule) => sheet.includes(`.van-${rule}{`))
  // The brace in the search keeps step from being found inside stepper.
  expect(present(['stepper', 'step', 'image-preview', 'calendar'])).toEqual(['stepper', 'image-preview'])
  // In each pair the second rule overrides the first, so their order matters.
  expect(sheet).toMatch(/\.van-cell\{.*\.van-field\{/s)
  expect(sheet).toMatch(/\.van-popup\{.*\.van-image-preview\{/s)
})

/** Runs in the page: the app's files that have arrived when the first page is drawn. */
function noteFirstFiles() {
  const firstFiles = new Promise((resolve) => {
    new MutationObserver(() => {
      // A missing element gives undefined and an undrawn one 0, and both mean waiting for the next
      // change.
      if (!document.querySelector('#app > *')?.clientHeight) return
      const files = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
      // What comes meanwhile for the next pages isn't waited for.
      const later = [...document.querySelectorAll<HTMLLinkElement>('link[fetchpriority=low]')]
      const waitedFor = files.filter(({ name }) => !later.some(({ href }) => href === name))
      // Changes after the first drawing call this again, but a promise keeps its first value.
      resolve(
        waitedFor.map(({ name, encodedBodySize }) => [new URL(name).pathname.slice(1), encodedBodySize]),
      )
    }).observe(document, { childList: true, subtree: true })
  })
  Object.assign(window, { firstFiles })
}

for (const [role, { routerHome }] of Object.entries(roleInfo))
  test(`${routerHome} is a light first page, and its files come side by side`, async ({ page, sim }) => {
    await sim.signIn(Number(role) as Role)
    await page.addInitScript(noteFirstFiles)
    await page.goto('/')
    // Evaluating the global's name waits for its promise, so the list is the one taken at the
    // first drawing.
    const files = await page.evaluate<[string, number][]>('firstFiles')
    await expect(page).toHaveURL(`/#${routerHome}`)

    const ofKind = (kind: string) => files.filter(([name]) => new RegExp(`^assets/.*\\.${kind}$`).test(name))
    const kilobytes = (kind: string) => ofKind(kind).reduce((sum, [, bytes]) => sum + bytes / 1000, 0)
    // The lower bounds catch a measurement that has missed the files, which would otherwise look
    // like a very light page.
    expect(kilobytes('js')).toBeGreaterThan(50)
    expect(kilobytes('js')).toBeLessThanOrEqual(135)
    expect(kilobytes('css')).toBeGreaterThan(5)
    expect(kilobytes('css')).toBeLessThanOrEqual(30)
    // A file named in index.html can be requested at once; one that is not would wait until some
    // script has run.
    expect(ofKind('(js|css)').filter(([name]) => !html().includes(name))).toEqual([])
  })
