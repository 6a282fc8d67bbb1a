import type { PlaceKind } from './changeKinds'

interface RoleNotices {
  /** Applications for a role: those that others make, the user's own, or both. */
  joins: 'others' | 'own' | 'both'
  /** What the role runs, which can be changed. */
  place?: PlaceKind
  tabs: ('changes' | 'siteOrders' | 'fuelOrders' | 'hailing' | 'work')[]
}

/** What each role finds among its notifications. */
export const roleNotices: Record<number, RoleNotices> = {
  1: { joins: 'others', place: 'site', tabs: ['changes', 'siteOrders', 'hailing'] },
  2: { joins: 'both', tabs: ['hailing'] },
  3: { joins: 'own', tabs: [] },
  4: { joins: 'own', place: 'site', tabs: ['changes', 'siteOrders'] },
  5: { joins: 'others', place: 'fuelStation', tabs: ['changes', 'fuelOrders'] },
  6: { joins: 'own', place: 'fuelStation', tabs: ['changes', 'fuelOrders'] },
  7: { joins: 'others', place: 'dumpingSite', tabs: ['changes'] },
  8: { joins: 'own', place: 'dumpingSite', tabs: ['changes'] },
  10: { joins: 'own', tabs: ['work'] },
  11: { joins: 'others', tabs: [] },
  12: { joins: 'own', tabs: [] },
  13: { joins: 'both', tabs: ['work'] },
  14: { joins: 'own', tabs: ['work'] },
}
