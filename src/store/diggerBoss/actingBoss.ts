import type { Asker } from '@/api/endpoints/digMachine'
import { asker } from '@/store/asker'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'
import { useDiggerBossStore } from '.'

/** The user id for requests: an excavator administrator sends his boss's, which is looked up if needed. */
export async function actingBoss(): Promise<Asker> {
  if (!useUserStore().actsAs(Role.diggerAdmin)) return asker()
  const store = useDiggerBossStore()
  store.followUser()
  if (!store.adminForBoss.id) await store.findBoss()
  const userId = store.adminForBoss.id
  if (!userId) throw { errmsg: '请先加入老板' }
  return { userId, roleId: Role.diggerBoss }
}
