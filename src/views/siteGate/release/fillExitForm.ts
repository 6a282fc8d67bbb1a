import type { GateFamily } from '@/composables/useGateFamily'
import { useAppStore } from '@/store/app'
import { forThisTruck } from '@/store/order/forThisTruck'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { is } from '@/utils/loose'
import { findFleet } from './findFleet'
import { readKeptRemark } from './keptRemark'

/** With automatic release, the templates in use; of several the last one holds. */
function applyTemplates() {
  const order = useOrderStore()
  const { projectConfig, quickSelect = [] } = useProjectStore().Selected
  const isAutomatic = is(projectConfig.in_out.automatic_release, 2) && is(useAppStore().isDIYConfingOption, 1)
  if (!isAutomatic) return
  for (const template of quickSelect) if (is(template.isOpening, 1)) order.MU_set_DIY_option(template)
}

/** Fills the form of a new truck with what the phone and the server know. */
export async function fillExitForm(family: GateFamily, isFleetWanted: () => boolean) {
  const order = useOrderStore()
  const project = useProjectStore()
  const offerRemark = forThisTruck((remark?: string) => {
    if (remark && !order.orderInfo.remark) order.SET_OUT_REMARK(remark)
  })

  applyTemplates()
  order.AC_calcOrderPrice()
  void project.AC_getcustomizedListLast()
  void findFleet({ family, isWanted: isFleetWanted })
  offerRemark(await readKeptRemark(project.Selected.id))
}
