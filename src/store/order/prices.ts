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
  /** The site that the prices belong to. */
  priceSiteId: 0 as Id,
  /** Settles when the first prices have loaded or timed out. */
  pricesAwaited: Promise.resolve() as Promise<unknown>,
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
    if (!sameId(this.priceSiteId, query.projectId)) this.MU_Site_orderPriceList()
    this.priceSiteId = query.projectId
    const read = dualRead({
      key: `${PROJECT_PRICE_LIST}_${query.projectId}`,
      server: () => muckplaceApi.getPriceListByMuck(query),
      apply: (prices) => {
        this.MU_Site_orderPriceList(prices)
        this.priceUnlessTyped()
      },
      isWanted: () => sameId(useProjectStore().Selected.id, query.projectId),
      copyDecides: true,
    })
    if (!Object.keys(this.orderPriceList).length) this.pricesAwaited = read.catch(() => {})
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
    if (!isReleased(this.orderInfo) && is(price, listPrice)) this.AC_calcOrderPrice()
  },
}
