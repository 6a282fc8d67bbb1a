import { isLoadingLinked } from '@/components/releaseForm/loadings/isLoadingLinked'
import type { GateFamily } from '@/composables/gate/useGateFamily'
import { useAppStore } from '@/store/app'
import { forThisTruck } from '@/store/order/forThisTruck'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { is, listOf } from '@/utils/loose'
import { findFleet } from './findFleet'
import { readKeptRemark } from './keptRemark'
import { useChangedSetting } from './useNewTruck'

/** With automatic release, the templates in use; of several the last one holds. */
function templatesInUse() {
  const templates = useAppStore().releasesByItself ? listOf(useProjectStore().Selected.quickSelect) : []
  return templates.filter(({ isOpening }) => is(isOpening, 1))
}

function applyTemplates() {
  const order = useOrderStore()
  for (const template of templatesInUse()) order.MU_set_DIY_option(template)
  order.priceUnlessTyped()
}

function unlinkLoading() {
  const order = useOrderStore()
  order.setOrderLinkDigger(undefined)
  order.setOrderLinkDiggerInfo(undefined)
  order.setOrderBindType(undefined)
}

/** Updates the form when settings change while the current truck is on it. */
export function followSettings(family: GateFamily, isAttended: () => boolean) {
  const order = useOrderStore()
  const settings = () => useProjectStore().Selected.projectConfig.in_out
  const linksFleet = () => is(settings().auto_related_captain, 1)
  const linksLoading = () => isLoadingLinked(settings())

  // A template that arrives late isn't applied once the user has started on the form.
  useChangedSetting(templatesInUse, () => isAttended() || applyTemplates())
  useChangedSetting(linksFleet, () => linksFleet() && findFleet(family))
  useChangedSetting(linksLoading, () => linksLoading() || unlinkLoading())
  useChangedSetting(() => order.outConfigOptionId, order.MU_set_memory_data)
}

/** Fills the form of a new truck with what the phone and the server know. */
export async function fillExitForm(family: GateFamily) {
  const order = useOrderStore()
  const project = useProjectStore()
  const { id: projectId } = project.Selected
  const offerRemark = forThisTruck((remark?: string) => {
    if (remark && !order.orderInfo.remark) order.SET_OUT_REMARK(remark)
  })

  applyTemplates()
  // The gate may have had no network.
  if (!order.priceSiteId) order.AC_Site_getPriceList({ projectId, ...family.driverOut() }).catch(() => {})
  void project.AC_getcustomizedListLast()
  void findFleet(family)
  offerRemark(await readKeptRemark(projectId))
}
