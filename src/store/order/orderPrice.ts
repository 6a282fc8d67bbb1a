/*
 * Looks up the price of a trip in the site's table, by weight per ton or by volume per hopper
 * size. Place and muck select the entry in both cases, and a gap at any level of the table ends in
 * 0.
 */
import type { SitePrices } from '@/api/endpoints/muckplace'
import { is, toNumber } from '@/utils/loose'
import type { ReleaseOrder } from './releaseOrder'

type PricedOrder = Pick<
  ReleaseOrder,
  'unitType' | 'isAssign' | 'muckplace' | 'mucktype' | 'carhopper' | 'in_weight' | 'out_weight'
>

// The epsilon fixes floating-point rounding: 18.15 × 0.1 gives 1.8149999….
const toCents = (amount: number) => Math.round(amount * 100 + 1e-6) / 100

/** Yuan for one trip; 0 where the site has no price. */
export function orderPrice(prices: SitePrices, order: PricedOrder): number {
  // Self dump wins over a place that is still in the record from an earlier choice.
  const place = is(order.isAssign, 0) ? '自倒' : order.muckplace || '自倒'
  const muck = order.mucktype ?? ''

  if (is(order.unitType, 2)) {
    const perTon = toNumber(prices[2]?.[place]?.[muck]?.price, 0)
    const tons = toNumber(order.out_weight, 0) - toNumber(order.in_weight, 0)
    // Swapped weights give a negative load: (10 − 30) × 0.1 = −2, charged as 2.
    return toCents(Math.abs(perTon * tons))
  }
  const size = toNumber(order.carhopper, 0)
  // The size is a number by now, so "10.60" finds the key "10.6".
  const perTrip = size ? prices[1]?.[place]?.[muck]?.[size] : undefined
  return Math.abs(toNumber(perTrip?.price, 0))
}
