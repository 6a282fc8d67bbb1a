import { useUserStore } from './user'

/** The current user's id and role, as most requests send them. */
export function asker() {
  const { id, selectedRole } = useUserStore().info
  return { userId: id, roleId: selectedRole }
}
