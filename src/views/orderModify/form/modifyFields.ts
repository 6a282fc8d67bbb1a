import type { NativeSiteOrder } from '@/api/endpoints/order'
import { isLoadingLinked } from '@/components/releaseForm/loadings/isLoadingLinked'
import { recordOfOrder } from '@/store/order/orderToModify'
import type { ReleaseOrder } from '@/store/order/releaseOrder'
import type { SiteConfig } from '@/utils/config'
import { is, isOn } from '@/utils/loose'

/** The phone keeps other things in this record too, also when there is no loading order. */
export const ownLoading = ({ diggerLoadingInfo }: NativeSiteOrder) =>
  diggerLoadingInfo?.digger_loading_number ? diggerLoadingInfo : undefined

/** The fields that depend on the site and the order. */
export function modifyFields(in_out: SiteConfig['in_out'], order: NativeSiteOrder, form: ReleaseOrder) {
  return {
    linkedLoading: isLoadingLinked(in_out) && !isOn(form.diggerId) && !is(order.type_system, 1),
    digger: is(in_out.isDigger, 1) && !ownLoading(order) && !isOn(in_out.link_digger),
    customContent: isOn(recordOfOrder(order).customizedId),
    weights: is(in_out.show_weight, 1) && !is(form.unitType, 2),
    fleet: is(in_out.add_motorcade, 1),
  }
}

/** What the order was released with stays on offer, though the site may have dropped it. */
export function keptChoices(order: NativeSiteOrder) {
  const { mucktypeId, mucktype, muckplaceId, muckplace, customizedId, customizedTitle } = recordOfOrder(order)
  const choice = (id: ReleaseOrder['mucktypeId'], title?: string) => ({ id: id ?? 0, title: title ?? '' })
  return {
    muckType: choice(mucktypeId, mucktype),
    place: choice(muckplaceId, muckplace),
    customContent: choice(customizedId, customizedTitle),
  }
}
