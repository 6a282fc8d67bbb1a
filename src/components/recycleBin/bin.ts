import dayjs from 'dayjs'
import type { RecycledItem } from '@/api/endpoints/siteBoss'
import type { Loading } from '@/composables/useAnswer'
import type { Id } from '@/utils/loose'

/** What differs between the recycle bins. */
export interface Bin {
  /** What it holds: "工地". */
  noun: string
  /** What stands below a row's title. */
  line(item: RecycledItem): string
  /** Instead of "恢复成功". */
  done?: string
  /** Instead of the usual question before the ticked ones are restored. */
  tickedQuestion?: string
  icon?: string
  /** How a failed load is told. */
  loading?: Loading
  /** After a restoring: one page back, instead of to the home page. */
  goesBack?: boolean
  /** Neighbours with the same `heading` stand under it together. */
  load(): Promise<{ data: (RecycledItem & { heading?: string })[]; status?: number }>
  /** `ids` in the order in which they were ticked. Without it nothing can be ticked. */
  restore?(ids: Id[]): Promise<unknown>
  /** Where a single row has a request of its own. */
  restoreOne?(id: Id): Promise<unknown>
}

/** The day of the deletion is the first one. */
export function countTime(deleted: string) {
  const seconds = dayjs().unix() - dayjs(deleted).unix()
  return Math.trunc(seconds / (24 * 3600)) + 1
}

/** `state` stands between the time of the deletion and the days since. */
export function deletionLine({ delete_time: time }: RecycledItem, state: string, dayUnit = '天') {
  if (!time || !dayjs(time).isValid()) return '-'
  return `${dayjs(time).format('YYYY-MM-DD HH:mm')} ${state} ${countTime(time)}${dayUnit}`
}
