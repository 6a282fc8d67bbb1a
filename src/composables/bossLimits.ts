import dayjs from 'dayjs'
import { specialRight } from '@/api/user'
import { useUserStore } from '@/store/user'
import { isOn, toNumber, type Id } from '@/utils/loose'
import { bossRight } from './bossRight'

/** What the site boss has set for the administrators whom he names. */
interface Limits {
  limitSeeData?: boolean
  /** In days, like `limitModifyTime`. */
  limitTime?: Id
  limitModify?: boolean
  limitModifyTime?: Id
}

const days = (limit?: Id) => toNumber(limit, 0) || 30

/** How far back the site boss lets the user look, and change orders. Rejects when nobody could be asked. */
export async function askBossLimits(bossId: Id, more?: { roleId: Id }) {
  const { data } = await useUserStore().AC_getConfig({ userId: bossId, type: 'muck', ...more })
  const { limitSeeData, limitTime, limitModify, limitModifyTime }: Limits = data?.authority ?? {}

  return {
    /** The first day that he may see; empty when he may see all, undefined when the boss says nothing. */
    async firstDay() {
      if (!isOn(limitSeeData)) return undefined
      const isNamed = await bossRight(bossId, specialRight.limitDataRange)
      if (isNamed === undefined) return undefined
      return isNamed ? dayjs().startOf('day').subtract(days(limitTime), 'day').toDate() : ''
    },
    async modification() {
      if (!isOn(limitModify)) return undefined
      const bool = await bossRight(bossId, specialRight.limitModifyRange)
      return bool === undefined ? undefined : { bool, limitModifyTime: days(limitModifyTime) }
    },
  }
}
