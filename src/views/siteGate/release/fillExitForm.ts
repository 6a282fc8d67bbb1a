import { isLoadingLinked } from '@/components/releaseForm/loadings/isLoadingLinked'
import type { ReleaseForm } from '@/components/releaseForm/useReleaseForm'
import type { GateFamily } from '@/composables/gate/useGateFamily'
import { useAppStore } from '@/store/app'
import { forThisTruck } from '@/store/order/forThisTruck'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { is, listOf } from '@/utils/loose'
import { findFleet } from './findFleet'
import { readKeptRemark } from './keptRemark'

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

/** What the phone and the server know of a new truck, besides what its order has held from the start. */
function fillIn(family: GateFamily) {
  const order = useOrderStore()
  const project = useProjectStore()
  const { id: projectId } = project.Selected
  const offerRemark = forThisTruck((remark?: string) => {
    if (remark && !order.orderInfo.remark) order.SET_OUT_REMARK(remark)
  })

  applyTemplates()
  void project.AC_getcustomizedListLast()
  order.awaitAnswer(findFleet(family))
  // The site's boss may have changed the prices since the gate was opened.
  order.awaitAnswer(order.AC_Site_getPriceList({ projectId, ...family.driverOut() }))
  order.awaitAnswer(readKeptRemark(projectId).then(offerRemark), 3000)
}

/**
 * Fills the exit form: once for each truck, and again where a setting changes while it is in hand. Whose choice
 * holds, when several know one, is decided by the order (`store/order/choices.ts`).
 */
export function fillExitForm({ family, onNewTruck, onNewSetting }: ReleaseForm, isAttended: () => boolean) {
  const order = useOrderStore()
  const settings = () => useProjectStore().Selected.projectConfig.in_out
  const linksFleet = () => is(settings().auto_related_captain, 1)
  const linksLoading = () => isLoadingLinked(settings())

  onNewTruck(() => fillIn(family))
  // A template that arrives late isn't applied once the user has started on the form.
  onNewSetting(templatesInUse, () => isAttended() || applyTemplates())
  onNewSetting(linksFleet, () => linksFleet() && order.awaitAnswer(findFleet(family)))
  onNewSetting(linksLoading, () => linksLoading() || unlinkLoading())
  onNewSetting(() => order.outConfigOptionId, order.MU_set_memory_data)
}
