import { Role } from '@/utils/roles'

/** The roles in the language of the controls. */
export const jobs: Record<Role, string> = {
  [Role.siteBoss]: 'site boss',
  [Role.carBoss]: 'fleet boss',
  [Role.driver]: 'truck driver',
  [Role.siteAdmin]: 'site admin',
  [Role.oilBoss]: 'fuel station boss',
  [Role.oilAdmin]: 'fuel station admin',
  [Role.placeBoss]: 'dumping site boss',
  [Role.placeAdmin]: 'dumping site admin',
  [Role.diggerDriver]: 'excavator driver',
  [Role.wareBoss]: 'yard boss',
  [Role.wareAdmin]: 'yard admin',
  [Role.diggerBoss]: 'excavator boss',
  [Role.diggerAdmin]: 'excavator admin',
}
