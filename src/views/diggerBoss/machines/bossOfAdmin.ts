import { actingBoss } from '@/store/diggerBoss/actingBoss'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'

/** Whose machines are listed: an administrator sends his boss's id, a boss sends none. */
export const bossOfAdmin = async () =>
  useUserStore().actsAs(Role.diggerAdmin) ? { userId: (await actingBoss()).userId } : undefined
