/*
 * Builds the app and an empty page, serves both, and prints a table for each section named on the
 * command line, or for all sections when none is named. The builds must come first, because they
 * put into `subjects` the addresses that the sections open. Sections that go through `compare` set
 * the app beside the empty page; the others get the app's address, or `serve` itself to build a
 * page of their own. One browser is shared by them all.
 */
import { resolve } from 'node:path'
import { measureData } from './bench/data.mjs'
import { measureDrawing } from './bench/drawing.mjs'
import { measureExport } from './bench/export.mjs'
import { measureLoading } from './bench/loading.mjs'
import { measureFirstTaps } from './bench/firstTaps.mjs'
import { median, openScales, short } from './bench/measure.mjs'
import { cheapPhone, openFirstPage } from './bench/phone.mjs'
import { measureRounds } from './bench/rounds.mjs'
import { measureShift } from './bench/shift.mjs'
import { findChromium } from './chromium.mjs'
import { installPackages } from './packages.mjs'

// Static imports are loaded before any statement runs, so these two packages are imported
// dynamically, after the installation.
installPackages()
const { build, preview } = await import('vite')
const { chromium } = await import('@playwright/test')

const visits = 9
const changesOfPage = 500

/**
 * The app, and beside it an empty page on the same libraries and platform scripts. Each has a first page,
 * a next one, and a far one that is downloaded only when it is opened.
 */
const subjects = {
  app: { first: '/siteAdmin/home', next: '/siteAdmin/scan', far: '/userCenter' },
  empty: {
    first: '/',
    next: '/next',
    far: '/far',
    config: { configFile: 'scripts/bench/vite.config.ts' },
  },
}

/**
 * Builds into a folder named after the subject, so that one build doesn't empty another's. The
 * returned address ends with a slash, and callers append paths straight to it. The server keeps
 * listening until the process exits.
 */
async function serve(name, config) {
  const outDir = resolve('node_modules/.cache/bench', name)
  const settings = { ...config, logLevel: 'error', build: { outDir, emptyOutDir: true } }
  await build(settings)
  const server = await preview({ ...settings, preview: { host: '127.0.0.1' } })
  return server.resolvedUrls.local[0]
}

/** Runs in the page: the kilobytes of one file type that the first page has waited for. */
async function sizeOf(extension) {
  // A time on the page's own performance clock, so it can be compared with `responseEnd` below.
  const shown = await window.firstPage
  // They come meanwhile, for the next pages.
  const later = [...document.querySelectorAll('link[fetchpriority=low]')].map(({ href }) => href)
  // Adds up compressed body sizes without headers: a file of 52,300 bytes counts as 52.3.
  return performance
    .getEntriesByType('resource')
    .filter(
      ({ name, responseEnd }) =>
        name.includes('/assets/') && name.endsWith(extension) && responseEnd < shown && !later.includes(name),
    )
    .reduce((size, { encodedBodySize }) => size + encodedBodySize / 1000, 0)
}

async function measureOpening(browser, subject, phone) {
  const page = await openFirstPage(browser, subject, phone)
  const tap = async (path) => {
    // Pauses like a real user; meanwhile the gate's pages are prefetched.
    await page.waitForTimeout(phone ? 2000 : 500)
    // Once the network is quiet, the prefetched files have come, so the next tap measures a page
    // that is there.
    await page.waitForLoadState('networkidle')
    return page.evaluate((to) => window.openPage(to), path)
  }
  // The entries are evaluated from top to bottom, so this is one walk: first page, next, far, and
  // back. Another order would change what is already loaded at each tap.
  const times = {
    'first page': await page.evaluate(() => window.firstPage),
    'tap to a page that is there': await tap(subject.next),
    'tap to a page to be downloaded': await tap(subject.far),
    'tap back to a kept page': await tap(subject.first),
  }
  // Reading the sizes after the taps is harmless: what the taps downloaded ended after the first
  // page was shown, and isn't counted.
  const sizes = {
    'JavaScript for the first page (kB, gzip)': await page.evaluate(sizeOf, '.js'),
    'CSS for the first page (kB, gzip)': await page.evaluate(sizeOf, '.css'),
  }
  await page.context().close()
  const rows = Object.entries(times).map(([what, ms]) => [`${phone ? 'cheap phone: ' : ''}${what} (ms)`, ms])
  // With a phone, `!phone && sizes` is false and spreads to nothing, so the sizes appear only in
  // the plain run.
  return { ...(!phone && sizes), ...Object.fromEntries(rows) }
}

async function measureMemory(browser, subject) {
  const page = await openFirstPage(browser, subject)
  const weigh = await openScales(page)
  // Odd steps open the next page and even ones the first. An even count therefore ends on the
  // first page, so both weighings see the same page.
  const change = async (times) => {
    for (let i = 1; i <= times; i++)
      await page.evaluate((path) => window.openPage(path), i % 2 ? subject.next : subject.first)
  }
  // Opens both pages a few times before the first weighing, so that their first loading doesn't
  // count as growth.
  await change(10)
  const before = await weigh()
  await change(changesOfPage)
  const after = await weigh()
  await page.context().close()
  return { 'memory (MB)': before, [`memory after ${changesOfPage} changes of page (MB)`]: after }
}

/** The app's medians beside the empty page's. They alternate, so that machine load slows both alike. */
async function compare(rounds, measure) {
  // Collects numbers by measurement and subject, such as { 'first page (ms)': { app: [300, …],
  // empty: [120, …] } }.
  const results = {}
  for (let round = 0; round < rounds; round++)
    for (const [name, subject] of Object.entries(subjects))
      for (const [what, number] of Object.entries(await measure(subject)))
        ((results[what] ??= {})[name] ??= []).push(number)

  // The ratio comes from the unrounded medians: 300 beside 120 gives 2.5.
  const rows = Object.entries(results).map(([what, numbers]) => {
    const [app, empty] = [median(numbers.app), median(numbers.empty)]
    return [what, { app: short(app), empty: short(empty), ratio: short(app / empty) }]
  })
  return Object.fromEntries(rows)
}

async function timed(name, work) {
  const start = performance.now()
  await work()
  console.log(`${name}: ${Math.round((performance.now() - start) / 1000)} s`)
}

await timed('builds', async () => {
  for (const [name, subject] of Object.entries(subjects)) subject.address = await serve(name, subject.config)
})
const browser = await chromium.launch({ executablePath: findChromium() })
const { address } = subjects.app

/**
 * The keys are the names accepted on the command line. The values are functions, so that a section
 * does no work until it is chosen.
 */
const sections = {
  opening: () => compare(visits, (subject) => measureOpening(browser, subject)),
  cheapPhone: () => compare(visits, (subject) => measureOpening(browser, subject, cheapPhone)),
  firstTaps: () => measureFirstTaps(browser, address),
  memory: () => compare(1, (subject) => measureMemory(browser, subject)),
  rounds: () => measureRounds(browser, address),
  shift: () => measureShift(browser, address),
  loading: () => measureLoading(browser, address),
  drawing: () => measureDrawing(browser, address),
  export: () => measureExport(browser, address),
  data: () => measureData(browser, serve),
}
const chosen = process.argv.slice(2)
for (const name of chosen.length ? chosen : Object.keys(sections)) {
  if (!sections[name]) throw new Error(`The sections are: ${Object.keys(sections).join(', ')}`)
  await timed(name, async () => console.table(await sections[name]()))
}
// The preview servers and the browser are still open and would keep the process alive.
process.exit()
