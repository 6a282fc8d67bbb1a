import { expect } from './support'
import { allBatches } from './sweep/plan'
import { sweeper } from './sweep/sweeper'
import { test } from './sweep/warmTab'

// A page that needs a role, a query or a record gets one line in sweep/visits/AREA.ts.

const networks = [
  ['fine', 'as it is'],
  ['off', 'without a network'],
  ['empty', 'with null data'],
] as const

for (const [index, { area, setting, visits }] of (await allBatches()).entries())
  for (const [network, condition] of networks) {
    const names = [...new Set(visits.map(({ name }) => name))].join(' ')
    const title = `${index + 1}. role ${setting.role}, ${condition}: ${names}`

    test(title, { tag: `@${area}` }, async ({ page, sim, baseURL, kept }) => {
      test.setTimeout(60_000 * visits.length)
      // A page that opens the native app by its address makes the browser ask, and then no tap gets through.
      if (setting.phone?.native === false) kept.testsLeft = 0
      const faultsOf = await sweeper(page, sim, baseURL!, setting)
      const found: string[] = []
      for (const visit of visits)
        for (const fault of await faultsOf(visit, network)) found.push(`${visit.name}: ${fault}`)
      expect(found).toEqual([])
    })
  }
