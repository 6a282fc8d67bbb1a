/*
 * Converts between a station's price setting, the two prices that are typed, and the change that
 * is sent. `priceChange` lays the typed prices over those of `pricesOf`, so a price left alone
 * must be absent from `typed`: a key holding `undefined` would still replace the station's price.
 */
import type { FeeHikeChange, FeeHikeSetting } from '@/api/endpoints/oil'
import type { Id } from '@/utils/loose'
import { sanitizeDecimalInput } from '@/utils/text'

export interface Prices {
  dealPrice: string
  externalPrice: string
}

export const pricesOf = (station?: FeeHikeSetting): Prices => ({
  dealPrice: sanitizeDecimalInput(station?.fee_hike?.deal_price ?? ''),
  externalPrice: sanitizeDecimalInput(station?.fee_hike?.external_price ?? ''),
})

/**
 * Exactly 1000 passes, while 1000.01 gives 999.99. Empty text counts as 0 and stays empty.
 */
export const limitPrice = (typed: string) => (Number(typed) > 1000 ? '999.99' : typed)

/** What isn't typed stays as the station has it. */
export const priceChange = (
  station: FeeHikeSetting,
  typed: Partial<Prices>,
  listingPrice: Id = '',
): FeeHikeChange => ({
  oilProjectId: station.id,
  listingPrice,
  ...pricesOf(station),
  ...typed,
  title: station.fee_hike?.title || '0#柴油',
})

/**
 * Returns a copy and leaves the given station as it was; other fields of `fee_hike`, such as the
 * title, are kept.
 */
export const withPrices = (station: FeeHikeSetting, change: FeeHikeChange): FeeHikeSetting => ({
  ...station,
  fee_hike: {
    ...station.fee_hike,
    listing_price: change.listingPrice,
    deal_price: change.dealPrice,
    external_price: change.externalPrice,
  },
})
