import type { Contact } from '@/api/endpoints/common'
import { useUserStore } from '@/store/user'
import { sameId } from '@/utils/loose'

/** Whom the phone icon of a request calls: the applicant or else the approver, but never the user himself. */
export const otherSide = (...people: [applicant?: Contact, approver?: Contact]) =>
  people.find((person) => person?.mobile && !sameId(person.mobile, useUserStore().info.mobile))
