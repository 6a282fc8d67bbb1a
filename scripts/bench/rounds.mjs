import { resolve } from 'node:path'
import { openScales, short } from './measure.mjs'

const rounds = [1, 2, 3]
const sideBySide = 6

/** The sweep knows how each page is opened. It is written in TypeScript, which Vite reads for us. */
async function importSweep() {
  const { createServer } = await import('vite')
  const { ssrLoadModule } = await createServer({
    configFile: false,
    server: { middlewareMode: true, ws: false, watch: null },
    optimizeDeps: { noDiscovery: true },
    resolve: { alias: { '@': resolve('src') } },
  })
  const files = ['tests/sweep/plan.ts', 'tests/sweep/walker.ts', 'tests/support.ts']
  return Object.assign({}, ...(await Promise.all(files.map((file) => ssrLoadModule(file)))))
}

/** One running app for each role, and one more where it needs another site or phone. The longest come first. */
function toursOf(batches) {
  const tours = {}
  for (const { setting, visits } of batches)
    (tours[JSON.stringify(setting)] ??= { setting, visits: [] }).visits.push(...visits)
  return Object.values(tours).sort((a, b) => b.visits.length - a.visits.length)
}

/** Runs in the page, before its own scripts. */
function countTimers() {
  const { setTimeout, setInterval, clearTimeout } = window
  const live = (window.liveTimers = new Set())
  const note = (id) => (live.add(id), id)
  window.setInterval = (...args) => note(setInterval(...args))
  window.setTimeout = (action, ...rest) => {
    const id = setTimeout((...args) => (live.delete(id), action(...args)), ...rest)
    return note(id)
  }
  window.clearTimeout = window.clearInterval = (id) => (live.delete(id), clearTimeout(id))
}

/** Returns a function that counts what the page holds after a garbage collection. */
async function openCounter(page) {
  const weigh = await openScales(page)
  const devtools = await page.context().newCDPSession(page)
  return async () => {
    const memory = await weigh()
    // The simulator's photos are SVG: the nodes of those that the browser has cached would count.
    await devtools.send('Network.clearBrowserCache')
    await devtools.send('Memory.simulatePressureNotification', { level: 'critical' })
    // A picture goes with the first collection, its nodes with the next.
    for (let i = 0; i < 2; i++) await devtools.send('HeapProfiler.collectGarbage')
    const { nodes, jsEventListeners } = await devtools.send('Memory.getDOMCounters')
    const timers = await page.evaluate(() => window.liveTimers.size)
    return { nodes, listeners: jsEventListeners, timers, 'memory (MB)': memory }
  }
}

/** Opens the pages of a tour round after round. For each round: the routes reached, and what is held after it. */
async function walk(browser, baseURL, { walker, Surroundings }, { setting, visits }) {
  const context = await browser.newContext({ baseURL, viewport: { width: 390, height: 844 }, hasTouch: true })
  const page = await context.newPage()
  await page.addInitScript(countTimers)
  const { arrive, leave } = await walker(page, new Surroundings(context), baseURL, setting)
  const count = await openCounter(page)

  const results = []
  for (const round of rounds) {
    const reached = []
    for (const visit of visits)
      try {
        await arrive(visit, 'fine')
        if (new URL(page.url()).hash.split('?')[0] !== `#${visit.path}`) throw new Error(page.url())
        reached.push(visit.name)
      } catch (error) {
        console.log(`Round ${round} has not reached ${visit.name}: ${String(error).split('\n')[0]}`)
      }
    await leave()
    results.push({ role: setting.role, round, reached, held: await count() })
  }
  await context.close()
  return results
}

/** The sums of some results, as "round 1 → round 2 → round 3". */
function rowOf(results) {
  const byRound = rounds.map((round) => results.filter((result) => result.round === round))
  const series = (figure) => byRound.map(figure).join(' → ')
  const sum = (what) => (some) => some.reduce((total, { held }) => total + held[what], 0)
  return {
    routes: series((some) => new Set(some.flatMap(({ reached }) => reached)).size),
    ...Object.fromEntries(['nodes', 'listeners', 'timers'].map((what) => [what, series(sum(what))])),
    'memory (MB)': series((some) => short(sum('memory (MB)')(some))),
  }
}

/** Every page is kept alive once it was opened: after the first round through all of them, nothing may grow. */
export async function measureRounds(browser, address) {
  const sweep = await importSweep()
  const tours = toursOf(await sweep.allBatches())
  const routes = new Set(tours.flatMap(({ visits }) => visits.map(({ name }) => name)))

  const results = []
  const work = async () => {
    while (tours.length) results.push(...(await walk(browser, address, sweep, tours.shift())))
  }
  await Promise.all(Array.from({ length: sideBySide }, work))

  const roles = [...new Set(results.map(({ role }) => role))].sort((a, b) => a - b)
  const rows = roles.map((role) => [`role ${role}`, rowOf(results.filter((result) => result.role === role))])
  return { ...Object.fromEntries(rows), [`all ${routes.size} routes`]: rowOf(results) }
}
