import { useUserStore } from './user'

/** Who asks, as the servers want to know it. */
export function asker() {
  const { id, selectedRole } = useUserStore().info
  return { userId: id, roleId: selectedRole }
}
