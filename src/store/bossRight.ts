import { useUserStore } from './user'
import { sameId, type Id } from '@/utils/loose'
import { Role } from '@/utils/roles'

/**
 * Whether a boss has named the user for one of the `specialRight`s; undefined without such a list.
 * Rejects when the request fails.
 */
export async function bossRight(bossId: Id, type: number, role: Role = Role.siteBoss) {
  const user = useUserStore()
  const { data } = await user.AC_getSpecialUser({ userId: bossId, roleId: `${role}`, type })
  return Array.isArray(data?.ids) ? data.ids.some((id) => sameId(id, user.info.id)) : undefined
}
