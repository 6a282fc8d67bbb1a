import { actingBoss } from '@/store/diggerBoss/actingBoss'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'

/** Whose register it is: an administrator names his boss, a boss names nobody. */
export const bossOfAdmin = async () =>
  useUserStore().actsAs(Role.diggerAdmin) ? { userId: (await actingBoss()).userId } : undefined
