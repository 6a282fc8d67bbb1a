import type { FeeHikeSetting } from '@/api/endpoints/oil'
import type { Id } from '@/utils/loose'

export interface Prices {
  dealPrice: string
  externalPrice: string
}

export const limitPrice = (typed: string) => (Number(typed) > 1000 ? '999.99' : typed)

export const priceChange = ({ id, fee_hike }: FeeHikeSetting, prices: Prices, listingPrice: Id = '') => ({
  oilProjectId: id,
  listingPrice,
  ...prices,
  title: fee_hike?.title || '0#柴油',
})
