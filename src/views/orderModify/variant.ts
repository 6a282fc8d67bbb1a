import { computed } from 'vue'
import { useReleaseFields } from '@/components/releaseForm/useReleaseForm'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { isOn } from '@/utils/loose'
import { Role } from '@/utils/roles'

/** What differs between the administrator's page, which drivers who act for a site use too, and the driver's own. */
export function useVariant() {
  const { isDriver: isDriverPage } = useReleaseFields().family
  const project = useProjectStore()
  const isStandIn = !isDriverPage && useUserStore().actsAs(Role.driver)

  return {
    isDriverPage,
    hasShift: !isStandIn,
    /** Undefined until it is known. */
    needsPhoto: computed(() => (isDriverPage || isStandIn ? false : project.modifyNeedImg)),
    needsApproval: computed(() => !isStandIn && isOn(project.Selected.projectConfig.work.editProjectInfo)),
  }
}
