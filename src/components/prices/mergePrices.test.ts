/*
 * Checks how a user's price table is merged with the server's present one, given the tables that
 * were known before. What he has changed is kept, and elsewhere the server's price wins.
 */
import { expect, test } from 'vitest'
import { isChanged, mergePrices, pricesOf } from './mergePrices'

type Table = Record<string, number | string>
const cellsOf = (table: Table) => Object.entries(table).map(([key, price]) => ({ key, price }))
const tableOf = (cells: { key: string; price: number | string }[]) =>
  Object.fromEntries(cells.map(({ key, price }) => [key, price]))

const loaded = { A: 300, B: 300 }

// Each case starts from `loaded`, with 300 for A and B. Where both have added C, his 0 counts as
// no price and gives way to 400, while his 350 wins. An emptied price is a change and stays empty.
test.each<[what: string, mine: Table, server: Table, saved: Table]>([
  ['a typed price', { A: 320, B: 300 }, { A: 300, B: 999 }, { A: 320, B: 999 }],
  ['a price that both have typed', { A: 320, B: 300 }, { A: 350, B: 300 }, { A: 320, B: 300 }],
  ['an emptied price', { A: '', B: 300 }, { A: 300, B: 999 }, { A: '', B: 999 }],
  ['a deleted row', { B: 300 }, { A: 999, B: 999 }, { B: 999 }],
  ['an added row', { C: 0, A: 300, B: 300 }, { A: 300, B: 999 }, { C: 0, A: 300, B: 999 }],
  [
    'a row that others have added',
    { A: 320, B: 300 },
    { A: 300, B: 300, C: 400 },
    { A: 320, B: 300, C: 400 },
  ],
  [
    'a row that both have added, he without a price',
    { C: 0, ...loaded },
    { ...loaded, C: 400 },
    { ...loaded, C: 400 },
  ],
  [
    'a row that both have added, he with a price',
    { C: 350, ...loaded },
    { ...loaded, C: 400 },
    { ...loaded, C: 350 },
  ],
  ['a price in a row that others have deleted', { A: 320, B: 300 }, { B: 999 }, { B: 999 }],
])('%s', (_what, mine, server, saved) => {
  const known = [pricesOf(cellsOf(loaded))]
  expect(isChanged(cellsOf(mine), known)).toBe(true)
  const merged = mergePrices(cellsOf(server), cellsOf(mine), known)
  // Compared as entries, because the order of the rows counts too.
  expect(Object.entries(tableOf(merged))).toEqual(Object.entries(saved))
})

test.each<[what: string, failed: Table, mine: Table]>([
  ['a price', { A: 320, B: 300 }, loaded],
  ['a deletion', { B: 300 }, loaded],
  ['an addition', { C: 400, ...loaded }, loaded],
])(
  '%s is taken back after a save that seemed to fail, whether it has arrived or not',
  (_what, failed, mine) => {
    const known = [loaded, failed].map((table) => pricesOf(cellsOf(table)))
    // `mine` equals `loaded` and still counts as changed: the failed table is known as well, and
    // may be the one on the server.
    expect(isChanged(cellsOf(mine), known)).toBe(true)
    for (const server of [loaded, failed])
      expect(tableOf(mergePrices(cellsOf(server), cellsOf(mine), known))).toEqual(mine)
  },
)
