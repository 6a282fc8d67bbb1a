import { dualRead } from '@/api/dualRead'
import { muckplaceApi, type SitePrices } from '@/api/endpoints/muckplace'
import { useProjectStore } from '@/store/project'
import { PROJECT_PRICE_LIST } from '@/utils/local_key'
import { is, sameId, type Id } from '@/utils/loose'
import { orderPrice } from './orderPrice'
import { isReleased, type ReleaseOrder } from './releaseOrder'

/** Part of the order store: the site's prices, and the current order's price. */
export const pricesState = () => ({
  orderPriceList: {} as SitePrices,
  /** The site whose prices these are; empty until the server or the phone has told them. */
  priceSiteId: 0 as Id,
  /** Resolves when the server has told the site's prices for the first time, or has failed to. */
  pricesAwaited: Promise.resolve() as Promise<unknown>,
  endPriceWait: () => {},
  /** Always false, since prices are looked up locally; the forms still read it. */
  calcOrderPriceLoading: false,
})

interface Prices extends ReturnType<typeof pricesState> {
  orderInfo: ReleaseOrder
  MU_set_order_price(price: ReleaseOrder['price']): void
  MU_Site_orderPriceList(prices?: SitePrices | null): void
  AC_calcOrderPrice(): void
  priceUnlessTyped(): void
}

export const pricesActions = {
  MU_Site_orderPriceList(this: Prices, prices?: SitePrices | null) {
    this.orderPriceList = prices ?? {}
  },

  AC_Site_getPriceList(this: Prices, query: { projectId: Id; driverOutId?: Id }) {
    const { projectId } = query
    const areKnown = sameId(this.priceSiteId, projectId)
    if (!areKnown) Object.assign(this, { priceSiteId: 0, orderPriceList: {} })
    const read = dualRead({
      key: `${PROJECT_PRICE_LIST}_${projectId}`,
      server: () => muckplaceApi.getPriceListByMuck(query),
      apply: (prices, from) => {
        this.priceSiteId = projectId
        this.MU_Site_orderPriceList(prices)
        // A released order that is being modified keeps its price.
        if (!isReleased(this.orderInfo)) this.priceUnlessTyped()
        if (from === 'server') this.endPriceWait()
      },
      isWanted: () => sameId(useProjectStore().Selected.id, projectId),
    })
    if (!areKnown) {
      const told = new Promise<void>((end) => (this.endPriceWait = end))
      // A question that was asked before may still be the one that is answered.
      this.pricesAwaited = Promise.race([told, Promise.allSettled([this.pricesAwaited, read])])
    }
    return read
  },
  AC_calcOrderPrice(this: Prices) {
    const hasPrices = Object.keys(this.orderPriceList).length > 0
    if (is(this.orderInfo.isAssign, -1) || !hasPrices) return
    this.orderInfo.listPrice = orderPrice(this.orderPriceList, this.orderInfo)
    this.MU_set_order_price(this.orderInfo.listPrice)
  },
  /** Recalculates the price unless the user has typed one. For replies that may come late. */
  priceUnlessTyped(this: Prices) {
    const { price, listPrice = 0 } = this.orderInfo
    if (is(price ?? 0, listPrice)) this.AC_calcOrderPrice()
  },
}
