import { Role } from '@/utils/roles'
import type { PlaceKind } from '../changes/changeKinds'

interface RoleNotices {
  /** Applications for a role: those that others make, the user's own, or both. */
  joins: 'others' | 'own' | 'both'
  /** The kind of place that the role runs, whose details can be changed on request. */
  place?: PlaceKind
  tabs: ('changes' | 'siteOrders' | 'fuelOrders' | 'hailing' | 'work')[]
}

/** What each role finds among its notifications. */
export const roleNotices: Record<number, RoleNotices> = {
  [Role.siteBoss]: { joins: 'others', place: 'site', tabs: ['changes', 'siteOrders', 'hailing'] },
  [Role.carBoss]: { joins: 'both', tabs: ['hailing'] },
  [Role.driver]: { joins: 'own', tabs: [] },
  [Role.siteAdmin]: { joins: 'own', place: 'site', tabs: ['changes', 'siteOrders'] },
  [Role.oilBoss]: { joins: 'others', place: 'fuelStation', tabs: ['changes', 'fuelOrders'] },
  [Role.oilAdmin]: { joins: 'own', place: 'fuelStation', tabs: ['changes', 'fuelOrders'] },
  [Role.placeBoss]: { joins: 'others', place: 'dumpingSite', tabs: ['changes'] },
  [Role.placeAdmin]: { joins: 'own', place: 'dumpingSite', tabs: ['changes'] },
  [Role.diggerDriver]: { joins: 'own', tabs: ['work'] },
  [Role.wareBoss]: { joins: 'others', tabs: [] },
  [Role.wareAdmin]: { joins: 'own', tabs: [] },
  [Role.diggerBoss]: { joins: 'both', tabs: ['work'] },
  [Role.diggerAdmin]: { joins: 'own', tabs: ['work'] },
}
