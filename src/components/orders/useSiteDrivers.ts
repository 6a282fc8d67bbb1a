import { computed } from 'vue'
import { useAnswer } from '@/composables/useAnswer'
import { useCommonStore } from '@/store/common'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { listOf } from '@/utils/loose'
import { Role } from '@/utils/roles'

/** The truck drivers who may act for the selected site, for the cards. Without an answer there are none. */
export function useSiteDrivers() {
  const drivers = useAnswer(async () => {
    if (!useUserStore().actsAs(Role.siteBoss, Role.driver, Role.siteAdmin)) return
    return useCommonStore().AC_getuserList({ projectId: useProjectStore().Selected.id, roleId: Role.driver })
  })
  return { userList: computed(() => listOf(drivers.data.value)), loadDrivers: () => void drivers.reload() }
}
