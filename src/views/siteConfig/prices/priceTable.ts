import type { Price, TonPrices, VolumePrices } from '@/api/endpoints/muckplace'
import { filterData } from '@/components/form/amount'
import type { PriceCell } from '@/components/prices/mergePrices'
import { entriesOf, toNumber } from '@/utils/loose'

export interface UnitPrice extends PriceCell {
  place: string
  muck: string
  /** None in the table of tons. */
  size?: string
  /** As the server has it. */
  saved: Price
}

/** The prices of one muck type at one place. */
export interface PriceLine {
  place: string
  muck: string
  isFirstOfPlace: boolean
  cells: UnitPrice[]
}

export const shortest = (price: Price['price']) => String(toNumber(price, 0))

/** A table's cells, in the server's order. Prices by volume lie one level deeper. */
export function cellsOf(table: VolumePrices | TonPrices | null | undefined, hasSizes: boolean): UnitPrice[] {
  return entriesOf<Record<string, object>>(table).flatMap(([place, types]) =>
    entriesOf(types).flatMap(([muck, prices]) => {
      const cellOf = (saved: Price, size?: string) => {
        const key = [place, muck, size].join('/')
        return { key, place, muck, size, saved, price: shortest(saved.price) }
      }
      return hasSizes
        ? entriesOf(prices as Record<string, Price>).map(([size, saved]) => cellOf(saved, size))
        : cellOf(prices)
    }),
  )
}

export function linesOf(cells: UnitPrice[]) {
  const lines: PriceLine[] = []
  for (const cell of cells) {
    const { place, muck } = cell
    const last = lines[lines.length - 1]
    if (last?.place === place && last.muck === muck) last.cells.push(cell)
    else lines.push({ place, muck, isFirstOfPlace: last?.place !== place, cells: [cell] })
  }
  return lines
}

/** Sizes sort as texts: 10.6, 18, 20, 9. */
export const inSizeOrder = (cells: UnitPrice[]) =>
  [...cells].sort(({ size: a = '' }, { size: b = '' }) => (a < b ? -1 : 1))

/** The price that a typed text means; none when it is out of range. */
export function readPrice(text: string) {
  const amount = filterData(text, Infinity)
  const isWrong = [Number(text), Number(amount)].some((price) => price < 0 || price > 99999.99)
  return isWrong ? undefined : shortest(amount)
}
