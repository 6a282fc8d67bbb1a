import type { SiteOrder } from '@/api/endpoints/order'
import { mayTrack } from '@/components/maps/tracks/orderTracks'
import { useUserStore } from '@/store/user'
import { is } from '@/utils/loose'
import { Role } from '@/utils/roles'
import { Operation, changesOf, operationsOf, printsOf } from './history/history'

/** What a page shows of an order below its card. */
export interface OrderHost {
  /** Who sees the inline track; without them everybody does, for every order. */
  trackRoles?: Role[]
  /** Who sees the changes and the prints; without them everybody does. */
  recordRoles?: Role[]
  changes: Parameters<typeof changesOf>[1]
  prints: typeof printsOf
  signature: boolean
  /** The photos of a held order's changes are read from the phone. */
  heldChangePhotos: boolean
}

const { changed, changedByAdmin, madeNormal, printed } = Operation

const orderList: OrderHost = {
  trackRoles: [Role.siteBoss, Role.carBoss, Role.driver, Role.siteAdmin],
  recordRoles: [Role.siteBoss, Role.driver, Role.siteAdmin],
  changes: { types: [changed, changedByAdmin, madeNormal], withoutPrints: true },
  prints: printsOf,
  signature: true,
  heldChangePhotos: true,
}

export const hosts = {
  orderList,
  driverOrderList: {
    ...orderList,
    trackRoles: [Role.siteBoss, Role.carBoss, Role.siteAdmin],
    recordRoles: [Role.siteBoss, Role.siteAdmin],
    changes: { types: [changed, madeNormal], withoutPrints: true },
    heldChangePhotos: false,
  },
  orderDetails: {
    ...orderList,
    changes: { types: [changed, changedByAdmin, madeNormal] },
    heldChangePhotos: false,
  },
  scanQrcodeDetails: {
    changes: { types: [changed] },
    prints: (order: SiteOrder) => operationsOf(order, printed),
    signature: false,
    heldChangePhotos: false,
  },
} satisfies Record<string, OrderHost>

/** Only a truck that has left has a track, and only the server knows it. */
export function showsTrack({ trackRoles }: OrderHost, order: SiteOrder, query?: Record<string, string>) {
  if (!trackRoles) return true
  const hasTrack = query?.type !== 'nat' && !!order.id && !is(order.status, 1)
  return hasTrack && useUserStore().actsAs(...trackRoles) && mayTrack()
}
