import type { Price, TonPrices, VolumePrices } from '@/api/endpoints/muckplace'
import { filterData } from '@/components/form/amount'
import { entriesOf, toNumber } from '@/utils/loose'

export interface PriceCell {
  /** None in the table of tons. */
  size?: string
  /** As the server has it. */
  saved: Price
  price: Price['price']
}

/** The prices of one muck type at one place. */
export interface PriceLine {
  place: string
  muck: string
  isFirstOfPlace: boolean
  cells: PriceCell[]
}

const cellOf = (saved: Price, size?: string): PriceCell => ({ size, saved, price: saved.price })

/** A table as lines, in the server's order. Prices by volume lie one level deeper. */
export function linesOf(table: VolumePrices | TonPrices | null, hasSizes: boolean): PriceLine[] {
  return entriesOf<Record<string, object>>(table).flatMap(([place, types]) =>
    entriesOf(types).map(([muck, prices], i) => ({
      place,
      muck,
      isFirstOfPlace: i === 0,
      cells: hasSizes
        ? entriesOf(prices as Record<string, Price>).map(([size, saved]) => cellOf(saved, size))
        : [cellOf(prices)],
    })),
  )
}

/** Sizes sort as texts: 10.6, 18, 20, 9. */
export const inSizeOrder = (cells: PriceCell[]) =>
  [...cells].sort(({ size: a = '' }, { size: b = '' }) => (a < b ? -1 : 1))

export const shortest = (price: Price['price']) => String(toNumber(price, 0))

export const isChanged = ({ price, saved }: PriceCell) => shortest(price) !== shortest(saved.price)

/** The price that a typed text means; none when it is out of range. */
export function readPrice(text: string) {
  const amount = filterData(text, Infinity)
  const isWrong = [Number(text), Number(amount)].some((price) => price < 0 || price > 99999.99)
  return isWrong ? undefined : shortest(amount)
}
