import type { Id } from '@/utils/loose'
import { Role } from '@/utils/roles'
import { useUserStore } from './user'

/** The current user's id and role, as most requests send them. */
export function asker() {
  const { id, selectedRole } = useUserStore().info
  return { userId: id, roleId: selectedRole }
}

/** Goes with what a truck driver does for a site: the server has to know who acts there. */
export function driverOut(): { driverOutId?: Id } {
  const user = useUserStore()
  return user.actsAs(Role.driver) ? { driverOutId: user.info.id } : {}
}
