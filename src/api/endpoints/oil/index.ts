import { cardOrdersApi } from './cardOrders'
import { recordedOrdersApi } from './recordedOrders'
import { stationsApi } from './stations'
import { stockApi } from './stock'

export * from './cardOrders'
export * from './recordedOrders'
export * from './records'
export * from './stations'
export * from './stock'

/** The letter case of the paths matters: "oilorder" and "Oilorder" are two services. */
export const oilApi = {
  ...cardOrdersApi,
  ...recordedOrdersApi,
  ...stockApi,
  ...stationsApi,
}
