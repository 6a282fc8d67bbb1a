import type { Segment } from '@/components/sheets/colouredText'

export interface Fact {
  label: string
  /** An empty one is shown as "-". */
  value: string | number | null | undefined | Segment[]
  /** Cut to that many lines; a tap shows the whole. */
  lines?: number
}

/** What `condition && { … }` gives when the condition fails: such a line is left out. */
type Unmet = false | 0 | '' | null | undefined

export type Facts = (Fact | Unmet)[]
