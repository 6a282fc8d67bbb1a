import type { Authority } from '@/api/endpoints/user'

export const dayOptions = [1, 3, 7, 30, 120, 365].map((days) => ({ id: days, title: `${days}天` }))

/** A number of days that a boss sets, and where his `authority` holds it. */
export interface DayLimit {
  options: typeof dayOptions
  note: string
  read(authority: Authority): number
  /** The members that change. */
  write(days: number, authority: Authority): Authority
}
