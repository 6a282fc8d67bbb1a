import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import type { Switch } from '@/utils/config'
import { listOf, sameId, toNumber, type Id } from '@/utils/loose'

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

/** The truck's tare as the form holds it. Empty for a truck that the server knows only by its hopper or fleet. */
export const knownTare = (trucks?: { weight?: Id }[] | null) =>
  String(toNumber(listOf(trucks)[0]?.weight, 0) || '')
