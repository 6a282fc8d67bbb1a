import type { PriceRow } from '@/api/endpoints/muckplace'
import { filterData } from '@/components/form/amount'
import { listOf, toNumber, type Id } from '@/utils/loose'
import type { PriceCell } from './mergePrices'

/** A trip is priced by its dumping place, or by its muck type where the driver unloads where he likes. */
export const nouns = { muckplace: '渣土场', mucktype: '土类型' }
type Kind = keyof typeof nouns

export interface TripPrice extends PriceCell {
  kind: Kind
  subject: { id?: Id; title: string }
  carhopper: number
}

const keyed = (trip: Omit<TripPrice, 'key'>): TripPrice => ({
  ...trip,
  key: `${trip.kind}_${trip.carhopper}_${trip.subject.id}`,
})

/** A price as a number; an empty one stays empty. */
export const plainPrice = (price: PriceRow['price'] | null) =>
  String(price ?? '') === '' ? '' : toNumber(price, 0)

/** The server's rows, those of a size together. Of two for the same trip the later one holds. */
export function tripPricesOf(rows: PriceRow[] | null | undefined, kind: Kind): TripPrice[] {
  const trips = listOf(rows).flatMap(({ [kind]: named, carhopper, price }) => {
    // A price whose muck type is gone stays until the user deletes it.
    const subject = named ?? (kind === 'mucktype' ? { title: '' } : undefined)
    if (!subject) return []
    return keyed({ kind, subject, carhopper: toNumber(carhopper, 0), price: plainPrice(price) })
  })
  const sizes = new Set(trips.map(({ carhopper }) => carhopper))
  const grouped = [...sizes].flatMap((size) => trips.filter(({ carhopper }) => carhopper === size))
  return [...new Map(grouped.map((trip) => [trip.key, trip])).values()]
}

/** The rows that a table lacks for a size. */
export function missingTrips(
  trips: TripPrice[],
  kind: Kind,
  subjects: TripPrice['subject'][],
  carhopper: number,
) {
  const keys = new Set(trips.map(({ key }) => key))
  return subjects
    .map((subject) => keyed({ kind, subject, carhopper, price: 0 }))
    .filter(({ key }) => !keys.has(key))
}

/** Hopper sizes as their shortest texts, each once. */
export const distinctSizes = (sizes: Id[]) => [...new Set(sizes.map((size) => String(toNumber(size, 0))))]

/** What a field keeps of a typed price: 12345 becomes 1234. */
export function filterPrice(text: string) {
  const amount = filterData(text, Infinity)
  return Number(amount) > 9999.99 ? amount.slice(0, 4) : amount
}

/** The rows of a kind as they are sent. */
export const itemsOf = (trips: TripPrice[], kind: Kind) =>
  trips
    .filter((trip) => trip.kind === kind)
    .map(({ subject, price, carhopper }) => ({ id: subject.id, price, carhopper }))
