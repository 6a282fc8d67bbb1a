import dayjs from 'dayjs'
import type { RecycledItem } from '@/api/endpoints/siteBoss'
import type { Id } from '@/utils/loose'

/** What differs between the recycle bins. */
export interface Bin {
  /** What it holds: "工地". */
  noun: string
  /** Stands between the time of the deletion and the days since. */
  state: string
  load(): Promise<{ data: RecycledItem[]; status?: number }>
  /** `ids` in the order in which they were ticked. */
  restore(ids: Id[]): Promise<unknown>
}

/** The day of the deletion is the first one. */
export function countTime(deleted: string) {
  const seconds = dayjs().unix() - dayjs(deleted).unix()
  return Math.trunc(seconds / (24 * 3600)) + 1
}

export function deletionLine({ delete_time: time }: RecycledItem, state: string) {
  if (!time || !dayjs(time).isValid()) return '-'
  return `${dayjs(time).format('YYYY-MM-DD HH:mm')} ${state} ${countTime(time)}天`
}
