import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'

/** Requests always carry the selected site, even a fleet boss's. */
export const roleAndSite = () => ({
  roleId: useUserStore().info.selectedRole,
  projectId: useProjectStore().Selected.id,
})
