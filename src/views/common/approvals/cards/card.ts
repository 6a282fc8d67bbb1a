import type { Contact } from '@/api/endpoints/common'
import type { colouredText } from '@/components/sheets/colouredText'

/** What a list tells of one request. */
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
  /** In place of the buttons; missing while the user has to decide. */
  label?: string
}

/** Somebody's own picture, or the one of his role. */
export const pictureOf = (person: Contact | undefined, role?: string) =>
  person?.avatar ? window.AppBaseConfig.imgUrl + person.avatar : role && `static/images/${role}.png`
