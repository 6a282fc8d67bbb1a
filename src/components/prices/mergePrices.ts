import type { Price } from '@/api/endpoints/muckplace'

export interface PriceCell {
  /** Names the same cell on every phone. */
  key: string
  /** Empty when the user has emptied it. */
  price: NonNullable<Price['price']>
}

/** A table's prices at one moment, by key. */
export type Prices = Map<string, string>

export const pricesOf = (cells: PriceCell[]): Prices =>
  new Map(cells.map(({ key, price }) => [key, String(price)]))

/** Whether the user's table differs from one that the server may have. */
export const isChanged = (mine: PriceCell[], known: Prices[]) =>
  known.some((prices) => String([...prices]) !== String([...pricesOf(mine)]))

/**
 * The server's table with the user's own changes: where his differs from one of the `known` tables, which the
 * server has given him or may have taken from him. A cell that others have deleted stays deleted.
 */
export function mergePrices<Cell extends PriceCell>(server: Cell[], mine: Cell[], known: Prices[]): Cell[] {
  const served = pricesOf(server)
  const own = new Map(mine.map((cell) => [cell.key, cell]))
  const added = mine.filter(({ key }) => !served.has(key) && known.some((prices) => !prices.has(key)))
  const others = server.flatMap((cell) => {
    const { price } = own.get(cell.key) ?? {}
    if (price === undefined) return known.some((prices) => prices.has(cell.key)) ? [] : cell
    // An added row begins at 0: that alone doesn't replace the price of another who has added it too.
    const isTyped = known.some((prices) => (prices.get(cell.key) ?? '0') !== String(price))
    return isTyped ? { ...cell, price } : cell
  })
  return [...added, ...others]
}
