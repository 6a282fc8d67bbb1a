import { resolve } from 'node:path'
import { measureData } from './bench/data.mjs'
import { median, openScales, short } from './bench/measure.mjs'
import { measureShift } from './bench/shift.mjs'
import { findChromium } from './chromium.mjs'
import { installPackages } from './packages.mjs'

installPackages()
const { build, preview } = await import('vite')
const { chromium } = await import('@playwright/test')

const visits = 15
const changesOfPage = 500

/** The app, and beside it the least that a page made of the same libraries can be. */
const subjects = {
  app: { pages: ['/siteAdmin/home', '/siteAdmin/scan'], role: 4 },
  empty: { pages: ['/', '/next'], config: { root: 'scripts/bench', configFile: false } },
}

async function serve(name, config) {
  const outDir = resolve('node_modules/.cache/bench', name)
  const settings = { ...config, logLevel: 'error', build: { outDir, emptyOutDir: true } }
  await build(settings)
  const server = await preview({ ...settings, preview: { host: '127.0.0.1' } })
  return server.resolvedUrls.local[0]
}

/** Runs in the page, before its own scripts. */
function installStopwatch() {
  const shownPage = () => document.getElementById('app')?.firstElementChild
  /** Resolves with the time when another page than `previous` stands on the screen. */
  const pageAfter = (previous) =>
    new Promise((shown, failed) => {
      const timer = setTimeout(() => failed(new Error(`No other page shows at ${location.hash}`)), 20_000)
      const observer = new MutationObserver(() => {
        const page = shownPage()
        if (!page?.clientHeight || page === previous) return
        observer.disconnect()
        clearTimeout(timer)
        shown(performance.now())
      })
      observer.observe(document, { childList: true, subtree: true })
    })

  window.firstPage = pageAfter()
  window.openPage = async (path) => {
    const start = performance.now()
    const shown = pageAfter(shownPage())
    location.hash = path
    return (await shown) - start
  }
}

async function openFirstPage(browser, { address, pages, role }) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } })
  if (role) await context.request.post(`${address}sim/control/signIn`, { data: { role } })
  const page = await context.newPage()
  await page.addInitScript(installStopwatch)
  await page.goto(`${address}#${pages[0]}`)
  await page.evaluate(() => window.firstPage)
  return page
}

const scriptSize = () =>
  performance
    .getEntriesByType('resource')
    .filter(({ name }) => /\/assets\/.*\.js$/.test(name))
    .reduce((bytes, { encodedBodySize }) => bytes + encodedBodySize, 0) / 1000

async function measureOpening(browser, subject) {
  const page = await openFirstPage(browser, subject)
  const numbers = {
    'first page (ms)': await page.evaluate(() => window.firstPage),
    'JavaScript for it (kB, gzip)': await page.evaluate(scriptSize),
    'tap to next page (ms)': await page.evaluate((path) => window.openPage(path), subject.pages[1]),
  }
  await page.context().close()
  return numbers
}

async function measureMemory(browser, subject) {
  const page = await openFirstPage(browser, subject)
  const weigh = await openScales(page)
  const change = async (times) => {
    for (let i = 1; i <= times; i++)
      await page.evaluate((path) => window.openPage(path), subject.pages[i % 2])
  }
  await change(10)
  const before = await weigh()
  await change(changesOfPage)
  const after = await weigh()
  await page.context().close()
  return { 'memory (MB)': before, [`memory after ${changesOfPage} changes of page (MB)`]: after }
}

/** What is measured, by subject: a list of numbers. */
const results = {}

function note(subject, numbers) {
  for (const [what, number] of Object.entries(numbers)) ((results[what] ??= {})[subject] ??= []).push(number)
}

for (const [name, subject] of Object.entries(subjects)) subject.address = await serve(name, subject.config)
const browser = await chromium.launch({ executablePath: findChromium() })

// The subjects take turns, so that other work on the machine slows both.
for (let i = 0; i < visits; i++)
  for (const [name, subject] of Object.entries(subjects)) note(name, await measureOpening(browser, subject))
for (const [name, subject] of Object.entries(subjects)) note(name, await measureMemory(browser, subject))

const table = Object.entries(results).map(([what, numbers]) => {
  const [app, empty] = [median(numbers.app), median(numbers.empty)]
  return [what, { app: short(app), empty: short(empty), ratio: short(app / empty) }]
})
console.table(Object.fromEntries(table))
console.table(await measureShift(browser, subjects.app.address))
console.table(await measureData(browser, serve))
process.exit()
