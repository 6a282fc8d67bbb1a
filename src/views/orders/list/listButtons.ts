import dayjs from 'dayjs'
import type { NativeSiteOrder } from '@/api/endpoints/order'
import { hasExit, isHeldOrder } from '@/components/orders/siteOrder'
import { mayReprint } from '@/components/orders/useReprint'
import { is, type Id } from '@/utils/loose'
import { isRole, Role } from '@/utils/roles'

/** Who looks at which kind of list. */
export interface Viewer {
  role: Id
  /** The viewer gets the buttons of the site's administrator. */
  isAdmin: boolean
  /** The list holds the phone's orders. */
  isHeld: boolean
  isScan: boolean
  /** The site boss has told whether there are `modifyDays`. */
  isLimitKnown: boolean
  /** The site boss lets him change only the orders of so many days before today. */
  modifyDays?: number
  /** The deployment's setting that decides who sees tracks. */
  isTrackPermission: boolean
}

function isRecent({ finish_time = '' }: NativeSiteOrder, days?: number) {
  if (days === undefined) return true
  const age = dayjs().startOf('day').diff(dayjs(finish_time).startOf('day'), 'day')
  return age >= 0 && age <= days
}

/** What is offered under the card of an order. */
export function listButtons(order: NativeSiteOrder, viewer: Viewer) {
  const { role, isAdmin, isHeld, isScan, isLimitKnown, modifyDays } = viewer
  const isReleased = is(order.status, 4)
  const managesHeld = isAdmin && isHeld && !isScan && hasExit(order)
  const isWaiting = is(order.isupload, 0)
  const modifyHeld = managesHeld && isWaiting && is(order.uploaded, 0)

  return {
    adminTrack: isAdmin && !isHeld && !isHeldOrder(order) && isReleased && !viewer.isTrackPermission,
    modify: isAdmin && !isHeld && isReleased && isLimitKnown && isRecent(order, modifyDays),
    bossTrack: isRole(role, Role.siteBoss) || (isRole(role, Role.carBoss) && isReleased),
    uploadAgain: modifyHeld || (managesHeld && !isWaiting),
    modifyHeld,
    print: mayReprint(order, isAdmin && !isScan),
  }
}
