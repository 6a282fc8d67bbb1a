import { useDiggerBossStore } from '@/store/diggerBoss'
import { useUserStore } from '@/store/user'
import { is } from '@/utils/loose'

/** In whose name the user manages people: an excavator administrator acts for his boss. */
export function actingBoss() {
  const { id, selectedRole } = useUserStore().info
  return is(selectedRole, 14)
    ? { userId: useDiggerBossStore().adminForBoss.id ?? '', roleId: 13 }
    : { userId: id, roleId: selectedRole }
}
