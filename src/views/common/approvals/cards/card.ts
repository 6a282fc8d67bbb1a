import type { Contact } from '@/api/endpoints/common'
import type { colouredText } from '@/components/sheets/colouredText'
import { hostedUrl } from '@/utils/page'

/** What a list shows of one request. */
export interface Card {
  /** Who wants what. */
  head: Parameters<typeof colouredText>
  /** Under the head, in small letters. */
  subtitle?: string
  picture?: string
  /** Whom the phone icon calls. */
  person?: Contact
  facts: [label: string, text: unknown][]
  links?: [text: string, open: () => void][]
}

export type RequestCard = Card & {
  /** The status text that replaces the buttons; undefined while the user has to decide. */
  label?: string
}

/** Somebody's own picture, or the one of his role. */
export const pictureOf = (person: Contact | undefined, role?: string) =>
  person?.avatar ? hostedUrl(person.avatar) : role && `static/images/${role}.png`
