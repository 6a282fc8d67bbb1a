import type { Id } from '@/utils/loose'

export interface OilPage<Row> {
  data?: Row[]
  current_page?: number
  last_page?: number
  to?: number
  total?: number
}

export interface StationDays {
  oilId?: Id
  startDate: string
  endDate: string
  /** For stock changes: in or out; empty or absent for both. */
  type?: string
}

export type DayCounts = { date: string; orderAmount?: Id; stockAmount?: Id }[] | null

export type Asker = { userId: Id; roleId: Id }
