import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import type { Switch } from '@/utils/config'
import { sameId, toNumber, type Id } from '@/utils/loose'

/** How the boss of a site binds the weights of empty trucks to their plates. */
interface TareRule {
  bindPiZhong?: Switch
  /** JSON text of a list. */
  siteIds?: string
  /** The entry weight of a truck without a known tare may be typed. */
  modifybindPiZhong?: Switch
}

export async function findTareRule(whose: { driverOutId?: Id } = {}): Promise<TareRule> {
  const userId = useProjectStore().create_user.id ?? ''
  const { data } = await useUserStore().AC_getConfig({ userId, type: 'other', ...whose })
  return (data ?? {}) as TareRule
}

export function namesSelectedSite(siteIds: string) {
  const ids: unknown = JSON.parse(siteIds)
  if (!Array.isArray(ids)) throw new Error('no list of sites')
  return ids.some((id) => sameId(id, useProjectStore().Selected.id))
}

/** A known tare as the form holds it. */
export const tareText = ({ weight }: { weight?: Id }) => String(toNumber(weight, 0) || '')
