import type { HailingApplication } from '@/api/endpoints/carHailing'
import type { Contact, JoinApplication } from '@/api/endpoints/common'
import type { WorkApplication } from '@/api/endpoints/digMachine'
import type { FuelOrderRequest } from '@/api/endpoints/oil'
import { isRole, Role } from '@/utils/roles'

/** Whom the phone icon of a request calls: the other side, seen from the user's role. */
export const otherSideOf = {
  join(role: number, { approval_step, muck_place, user }: JoinApplication) {
    if (role === Role.placeAdmin) return muck_place?.user
    return isRole(
      role,
      Role.carBoss,
      Role.driver,
      Role.siteAdmin,
      Role.oilAdmin,
      Role.diggerDriver,
      Role.diggerBoss,
      Role.diggerAdmin,
    ) && approval_step
      ? approval_step[0]?.user
      : user
  },
  change(role: number, { auditor, user }: { auditor?: Contact; user?: Contact }) {
    if (isRole(role, Role.driver, Role.oilAdmin)) return auditor
    return isRole(role, Role.carBoss, Role.siteAdmin) && auditor?.mobile ? auditor : user
  },
  fuelOrder(role: number, { auditor, user }: FuelOrderRequest) {
    return { [Role.oilBoss]: user, [Role.oilAdmin]: auditor }[role]
  },
  hailing: (role: number, { user_related, main_related }: HailingApplication) =>
    role === Role.siteBoss ? user_related : main_related?.user_related,
  work: (role: number, { apply_user, user }: WorkApplication) =>
    role === Role.diggerDriver ? apply_user : user,
}
