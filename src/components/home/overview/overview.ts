import type { Id } from '@/utils/loose'

type Counts = Record<string, Id | undefined>

/** What the card at the top of a home counts. */
export interface Overview {
  title: string
  labels: Record<string, string>
  /** Gives a count for each label. */
  count(query: { roleId: number; workType: string; start: string; end: string }): Promise<Counts>
}
