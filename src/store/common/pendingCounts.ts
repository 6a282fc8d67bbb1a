import type { PendingCount, RolePendingCount } from '@/api/endpoints/common'
import { sumOf, toNumber, type Id } from '@/utils/loose'
import { isRole, Role } from '@/utils/roles'

export const nothingPending = () => ({
  /** Everything that waits for the user in his role. */
  pendingCount: 0,
  /** Counts at the selected place: changes and notices, join applications, changed orders, hired trucks. */
  todobusinessCount: 0,
  approvalCount: 0,
  orderPendingCount: 0,
  truckPendingCount: 0,
})

const count = (value?: Id) => toNumber(value, 0)

/** What the badges of a role show, from what the server tells of that role. */
export function pendingCounts(role: number, ofRole: RolePendingCount, place: Id = '') {
  if (isRole(role, Role.carBoss, Role.diggerBoss, Role.diggerAdmin))
    return { pendingCount: count(ofRole[0]?.all) }
  if (role === Role.wareBoss) {
    const places = Object.values(ofRole) as PendingCount[]
    return { pendingCount: sumOf(places, 'all') }
  }
  const ofPlace: PendingCount | undefined = ofRole[place as number]
  return {
    pendingCount: count(ofRole.all),
    todobusinessCount: count(ofPlace?.info),
    approvalCount: count(ofPlace?.approval),
    orderPendingCount: count(ofPlace?.order_update),
    truckPendingCount: count(ofPlace?.truckPendingCount),
  }
}
