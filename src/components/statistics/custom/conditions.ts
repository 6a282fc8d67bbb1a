import dayjs from 'dayjs'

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

/** Choosing what is chosen takes it back. */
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
export function periodFault({ startTime, endTime }: Pick<Conditions, 'startTime' | 'endTime'>) {
  if (startTime > endTime) return '开始时间不能大于结束时间'
  if (dayjs(endTime).diff(startTime) > 730 * 86_400_000) return '查询时间间隔不能超过两年'
}
