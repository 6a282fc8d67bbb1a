import dayjs from 'dayjs'
import type { RecycledItem } from '@/api/endpoints/siteBoss'
import type { Loading } from '@/composables/useAnswer'
import type { Id } from '@/utils/loose'
import { minuteText } from '@/utils/time'

/** What differs between the recycle bins. */
export interface Bin {
  /** What it holds: "工地". */
  noun: string
  /** What stands below a row's title. */
  line(item: RecycledItem): string
  /** Replaces the success toast "恢复成功". */
  done?: string
  /** Instead of the usual question before the ticked ones are restored. */
  tickedQuestion?: string
  icon?: string
  /** The messages for a failed load. */
  loading?: Loading
  /** After a restore, go one page back instead of to the home page. */
  goesBack?: boolean
  /** Neighbours with the same `heading` stand under it together. */
  load(): Promise<{ data: (RecycledItem & { heading?: string })[]; status?: number }>
  /** `ids` in the order in which they were ticked. Without it nothing can be ticked. */
  restore?(ids: Id[]): Promise<unknown>
  /** For bins that have a separate request for a single row. */
  restoreOne?(id: Id): Promise<unknown>
}

/** The days since the deletion, counting that day as the first. */
function countTime(deleted: string) {
  const seconds = dayjs().unix() - dayjs(deleted).unix()
  return Math.trunc(seconds / (24 * 3600)) + 1
}

/** `state` stands between the time of the deletion and the days since. */
export function deletionLine({ delete_time: time }: RecycledItem, state: string, dayUnit = '天') {
  if (!time || !dayjs(time).isValid()) return '-'
  return `${minuteText(time)} ${state} ${countTime(time)}${dayUnit}`
}
