/*
 * Picks the contact for a request by the number of the user's role, and gives undefined where the
 * record names nobody.
 */
import type { HailingApplication } from '@/api/carHailing'
import type { Contact, JoinApplication } from '@/api/common'
import type { WorkApplication } from '@/api/digMachine'
import type { FuelOrderRequest } from '@/api/oil'

/** Whom the phone icon of a request calls: the other side, seen from the user's role. */
export const otherSideOf = {
  // An empty approval_step gives undefined; the applicant is the fallback only when the field
  // itself is missing.
  join(role: number, { approval_step, muck_place, user }: JoinApplication) {
    if (role === 8) return muck_place?.user
    return [2, 3, 4, 6, 10, 13, 14].includes(role) && approval_step ? approval_step[0]?.user : user
  },
  // Roles 3 and 6 get the auditor even if there is none; 2 and 4 need his mobile number, else they
  // get the user.
  change(role: number, { auditor, user }: { auditor?: Contact; user?: Contact }) {
    if ([3, 6].includes(role)) return auditor
    return [2, 4].includes(role) && auditor?.mobile ? auditor : user
  },
  fuelOrder(role: number, { auditor, user }: FuelOrderRequest) {
    return { 5: user, 6: auditor }[role]
  },
  hailing: (role: number, { user_related, main_related }: HailingApplication) =>
    role === 1 ? user_related : main_related?.user_related,
  work: (role: number, { apply_user, user }: WorkApplication) => (role === 10 ? apply_user : user),
}
