import type { PriceRow } from '@/api/endpoints/muckplace'
import { filterData } from '@/components/form/amount'
import { listOf, toNumber, type Id } from '@/utils/loose'

/** A dumping place, or a muck type that the driver unloads where he likes. */
export interface Subject {
  id?: Id
  title: string
}

export interface TripPrice {
  subject: Subject
  carhopper: number
  /** Empty when the user has emptied it. */
  price: number | string
}

export const keyOf = ({ carhopper, subject }: TripPrice) => `${carhopper}_${subject.id}`

/** The server's rows, those of a size together. Of two for the same trip the later one holds. */
export function tripPricesOf(rows: PriceRow[] | null, field: 'muckplace' | 'mucktype'): TripPrice[] {
  const trips = listOf(rows).flatMap(({ [field]: named, carhopper, price }) => {
    // A price whose muck type is gone stays until the user deletes it.
    const subject = named ?? (field === 'mucktype' ? { title: '' } : undefined)
    return subject ? [{ subject, carhopper: toNumber(carhopper, 0), price: price ?? '' }] : []
  })
  const sizes = new Set(trips.map(({ carhopper }) => carhopper))
  const grouped = [...sizes].flatMap((size) => trips.filter(({ carhopper }) => carhopper === size))
  return [...new Map(grouped.map((trip) => [keyOf(trip), trip])).values()]
}

/** The rows that a table lacks for a size. */
export function missingTrips(trips: TripPrice[], subjects: Subject[], carhopper: number): TripPrice[] {
  const keys = new Set(trips.map(keyOf))
  return subjects
    .map((subject) => ({ subject, carhopper, price: 0 }))
    .filter((trip) => !keys.has(keyOf(trip)))
}

/** Hopper sizes as their shortest texts, each once. */
export const distinctSizes = (sizes: Id[]) => [...new Set(sizes.map((size) => String(toNumber(size, 0))))]

/** What a field keeps of a typed price: 12345 becomes 1234. */
export function filterPrice(text: string) {
  const amount = filterData(text, Infinity)
  return Number(amount) > 9999.99 ? amount.slice(0, 4) : amount
}

export const itemsOf = (trips: TripPrice[]) =>
  trips.map(({ subject, price, carhopper }) => ({ id: subject.id, price, carhopper }))

/** Equal for two tables with the same rows and prices. */
export const fingerprint = (trips: TripPrice[]) =>
  trips.map((trip) => `${keyOf(trip)}:${toNumber(trip.price, 0)}`).join()
