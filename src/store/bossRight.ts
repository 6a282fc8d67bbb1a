import { useUserStore } from './user'
import { sameId, type Id } from '@/utils/loose'
import { Role } from '@/utils/roles'

/**
 * Whether the site boss has named the user for one of the `specialRight`s; undefined without such a list.
 * Rejects when the request fails.
 */
export async function bossRight(bossId: Id, type: number) {
  const user = useUserStore()
  const { data } = await user.AC_getSpecialUser({ userId: bossId, roleId: `${Role.siteBoss}`, type })
  return Array.isArray(data?.ids) ? data.ids.some((id) => sameId(id, user.info.id)) : undefined
}
