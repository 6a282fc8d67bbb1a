/*
 * Maps one choice in a list to two stored settings, the number of days and `not_data`, and back.
 */
import { dayOptions, type DayLimit } from '@/components/permissions/dayLimit'
import { limitDays } from '@/composables/boss/bossLimits'
import { is } from '@/utils/loose'

const NOTHING = -1

/** How far back a limited administrator may look. */
export const dataRange: DayLimit = {
  options: [...dayOptions, { id: NOTHING, title: '不允许查看任何数据' }],
  note: '注：限制管理员仅支持查看选择时间范围内的数据（默认可查看30天内的数据）',
  // The ban outranks the days, which `write` keeps beside it.
  read: ({ not_data, limitTime }) => (is(not_data, NOTHING) ? NOTHING : limitDays(limitTime)),
  write: (days, { limitTime }) =>
    days === NOTHING
      ? { limitTime: limitDays(limitTime), not_data: NOTHING }
      : { limitTime: days, not_data: 1 },
}
