import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'

/** A fleet boss sends the selected site too, whichever it is. */
export const asker = () => ({
  roleId: useUserStore().info.selectedRole,
  projectId: useProjectStore().Selected.id,
})
