import type { Id } from '@/utils/loose'

/** What a page asks of its calendar. */
export interface CalendarOptions {
  /** The first and the last day that the page shows. */
  default_date?: Date[]
  showWorkType?: boolean
  /** Offers a custom period, to the minute. */
  showCustom?: boolean
  /** '13': an excavator boss, whose choice of a shift is kept apart. */
  userType?: string
  /** Begins with whole days, whatever shift was chosen before. */
  rangeTypes?: boolean
  /** Begins with a single day, for pages without shifts. */
  singleTypes?: boolean
  /** Marks the days of one site instead of all that the user has. */
  hasProjectId?: boolean
  /** That site, for people with excavators; the others have selected theirs. */
  projectId?: Id
  /** What a material yard counts: 1 what comes in, 2 what goes out. */
  inOut?: number
}

/** What the user has confirmed: first and last day, one day of a shift, or the ends of his own period. */
export interface CalendarChoice {
  date: Date | Date[]
  workType: { id: string; txt: string }
}

/** Days with a button of their own, like "本周". */
export interface QuickRange {
  id: Id
  txt: string
  /** The first and the last day. */
  time: Date[]
}

/** The first and the last day that the user has confirmed, and the quick range that they are. */
export interface RangeChoice {
  date: Date[]
  workType: QuickRange | ''
}
