import dayjs from 'dayjs'
import { specialRight } from '@/api/endpoints/user'
import { bossRight } from '@/store/bossRight'
import { useUserStore } from '@/store/user'
import { isOn, toNumber, type Id } from '@/utils/loose'

export const limitDays = (limit?: Id) => toNumber(limit, 0) || 30

/** Asks how far back the site boss lets the user view and change orders. Rejects when the request fails. */
export async function askBossLimits(bossId: Id, more?: { roleId: Id }) {
  const { data } = await useUserStore().AC_getConfig({ userId: bossId, type: 'muck', ...more })
  const { limitSeeData, limitTime, limitModify, limitModifyTime } = data?.authority ?? {}

  return {
    /** The first day that he may see; empty when he may see all, undefined when the boss says nothing. */
    async firstDay() {
      if (!isOn(limitSeeData)) return undefined
      const isNamed = await bossRight(bossId, specialRight.limitDataRange)
      if (isNamed === undefined) return undefined
      return isNamed ? dayjs().startOf('day').subtract(limitDays(limitTime), 'day').toDate() : ''
    },
    async modification() {
      if (!isOn(limitModify)) return undefined
      const bool = await bossRight(bossId, specialRight.limitModifyRange)
      return bool === undefined ? undefined : { bool, limitModifyTime: limitDays(limitModifyTime) }
    },
  }
}

/** The first and the last moment that the boss lets the user see; nothing when there is no limit, or no answer. */
export async function dataRangeLimit(bossId: Id): Promise<[Date, Date] | undefined> {
  const first = await askBossLimits(bossId)
    .then((limits) => limits.firstDay())
    .catch(() => undefined)
  return first ? [first, dayjs().endOf('day').toDate()] : undefined
}
