import dayjs from 'dayjs'
import { listOf, type Id } from '@/utils/loose'

export interface Option {
  value: string
  label: string
}

/** Options of which one at most is chosen. */
export interface ChoiceGroup {
  title: string
  /** The member of the request that the choice fills. */
  field: string
  options: Option[]
}

/** Rows without a title are left out. */
export const groupOf = (title: string, field: string, options?: { id?: Id; title?: Id }[]): ChoiceGroup => ({
  title,
  field,
  options: listOf(options)
    .filter((option) => option.title)
    .map((option) => ({ value: String(option.id ?? ''), label: String(option.title) })),
})

/** What custom statistics are limited to. */
export interface Conditions {
  /** "YYYY-MM-DD HH:mm", or empty. */
  startTime: string
  endTime: string
  /** By field. */
  chosen: Record<string, Option | undefined>
  /** What the user has set, by title, in the order in which he first set it. */
  labels: Record<string, string>
}

export const noConditions = (): Conditions => ({ startTime: '', endTime: '', chosen: {}, labels: {} })

export function withTime(conditions: Conditions, end: 'startTime' | 'endTime', time: string): Conditions {
  const changed = { ...conditions, [end]: time }
  return { ...changed, labels: { ...changed.labels, 时间: `${changed.startTime} - ${changed.endTime}` } }
}

/** Choosing the selected option again deselects it. */
export function withChoice(
  conditions: Conditions,
  { title, field }: ChoiceGroup,
  tapped: Option,
): Conditions {
  const option = conditions.chosen[field]?.value === tapped.value ? undefined : tapped
  return {
    ...conditions,
    chosen: { ...conditions.chosen, [field]: option },
    labels: { ...conditions.labels, [title]: option?.label ?? '' },
  }
}

/** Why a period can't be counted. */
export function periodFault(
  { startTime, endTime }: Pick<Conditions, 'startTime' | 'endTime'>,
  { anyLength = false } = {},
) {
  if (startTime && !endTime) return '请选择结束时间'
  if (endTime && !startTime) return '请选择开始时间'
  if (startTime > endTime) return '开始时间不能大于结束时间'
  if (!anyLength && dayjs(endTime).diff(startTime) > 730 * 86_400_000) return '查询时间间隔不能超过两年'
}

/** What can be chosen unless a boss has set a limit. */
export const widestBounds = () => [
  dayjs().subtract(120, 'month').startOf('day').toDate(),
  dayjs().add(1, 'month').endOf('day').toDate(),
]
