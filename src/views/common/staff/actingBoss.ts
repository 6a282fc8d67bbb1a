import { useDiggerBossStore } from '@/store/diggerBoss'
import { useUserStore } from '@/store/user'
import { isRole, Role } from '@/utils/roles'

/** In whose name the user manages people: an excavator administrator acts for his boss. */
export function actingBoss() {
  const { id, selectedRole } = useUserStore().info
  return isRole(selectedRole, Role.diggerAdmin)
    ? { userId: useDiggerBossStore().adminForBoss.id ?? '', roleId: Role.diggerBoss }
    : { userId: id, roleId: selectedRole }
}
