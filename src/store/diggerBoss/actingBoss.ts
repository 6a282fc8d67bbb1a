import type { Asker } from '@/api/endpoints/digMachine'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { useDiggerBossStore } from '.'

/** The user in the role that he has chosen. */
export function ownIdentity(): Asker {
  const { id, selectedRole } = useUserStore().info
  return { userId: id, roleId: selectedRole }
}

/** In whose name the user acts: an excavator administrator in that of his boss, who is looked up if need be. */
export async function actingBoss(): Promise<Asker> {
  if (!useUserStore().actsAs(Role.diggerAdmin)) return ownIdentity()
  const store = useDiggerBossStore()
  store.followUser()
  if (!store.adminForBoss.id) await store.findBoss()
  const userId = store.adminForBoss.id
  if (!userId) throw { errmsg: '请先加入老板' }
  return { userId, roleId: Role.diggerBoss }
}
