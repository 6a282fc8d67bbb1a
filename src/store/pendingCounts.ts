import type { PendingCount } from '@/api/common'
import { toNumber } from '@/utils/loose'

type Id = number | string

export const nothingPending = () => ({
  /** Everything that waits for the user in his role. */
  pendingCount: 0,
  /** The same for the selected place: changes and notices, join applications, changed orders, hired trucks. */
  todobusinessCount: 0,
  approvalCount: 0,
  orderPendingCount: 0,
  truckPendingCount: 0,
})

const count = (value?: Id) => toNumber(value, 0)

/** What the badges of a role show, from what the server tells of that role. */
export function pendingCounts(role: number, ofRole: PendingCount & Record<Id, PendingCount>, place: Id = '') {
  if ([2, 13, 14].includes(role)) return { pendingCount: count(ofRole[0]?.all) }
  if (role === 11) {
    const places = Object.values<PendingCount>(ofRole)
    return { pendingCount: places.reduce((sum, { all }) => sum + count(all), 0) }
  }
  const ofPlace: PendingCount | undefined = ofRole[place]
  return {
    pendingCount: count(ofRole.all),
    todobusinessCount: count(ofPlace?.info),
    approvalCount: count(ofPlace?.approval),
    orderPendingCount: count(ofPlace?.order_update),
    truckPendingCount: count(ofPlace?.truckPendingCount),
  }
}
