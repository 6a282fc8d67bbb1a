import { median, short } from './measure.mjs'
import { cheapPhone, openFirstPage } from './phone.mjs'

const rounds = 5

/** A home, and a page that is opened as soon as it shows. */
const taps = {
  'site administrator: gate': { role: 4, first: '/siteAdmin/home', next: '/siteAdmin/scan' },
  'excavator driver: workbench': {
    role: 10,
    first: '/digMachine/home',
    next: '/digMachine/digMachineProjectView',
  },
  'yard administrator: station': {
    role: 12,
    first: '/warehouseAdmin/home',
    next: '/warehouseAdmin/warehouseScan',
  },
  'fuel attendant: station': { role: 6, first: '/oilAdmin/home', next: '/oilAdmin/oilAdminProjectView' },
  'fleet boss: vehicle data': { role: 2, first: '/carBoss/home', next: '/carBoss/vehicledetails' },
  'excavator boss: machines': { role: 13, first: '/diggerBoss/home', next: '/diggerBoss/diggerManage' },
}

/** Runs in the page: how many of the app's files have come. */
const countFiles = () =>
  new Set(
    performance.getEntriesByType('resource').flatMap(({ name }) => (name.includes('/assets/') ? name : [])),
  ).size

/** On a cheap phone with nothing cached: the first page, and a tap right after it. */
export async function measureFirstTaps(browser, address) {
  const rows = {}
  for (const [what, { next, ...visit }] of Object.entries(taps)) {
    const results = []
    for (let round = 0; round < rounds; round++) {
      const page = await openFirstPage(browser, { address, ...visit }, cheapPhone)
      const first = await page.evaluate(() => window.firstPage)
      const firstFiles = await page.evaluate(countFiles)
      const tap = await page.evaluate((path) => window.openPage(path), next)
      results.push([first, firstFiles, tap, (await page.evaluate(countFiles)) - firstFiles])
      await page.context().close()
    }
    const [first, firstFiles, tap, files] = [0, 1, 2, 3].map((one) => median(results.map((all) => all[one])))
    rows[what] = {
      'first page (ms)': short(first),
      files: firstFiles,
      'then at once (ms)': short(tap),
      'more files': files,
    }
  }
  return rows
}
