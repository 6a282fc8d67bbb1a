import type { Id } from '@/utils/loose'

/** A person, as other records embed him. */
export interface Contact {
  id?: Id
  username?: string
  mobile?: string
  avatar?: string
}

export interface Titled {
  id?: Id
  title?: string
}

export interface Period {
  startDate: string
  endDate: string
}
