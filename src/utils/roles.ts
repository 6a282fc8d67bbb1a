import { is, type Id } from './loose.ts'

/** The roles, by the numbers that the servers give them. */
export const Role = {
  siteBoss: 1,
  carBoss: 2,
  driver: 3,
  siteAdmin: 4,
  oilBoss: 5,
  oilAdmin: 6,
  placeBoss: 7,
  placeAdmin: 8,
  diggerDriver: 10,
  wareBoss: 11,
  wareAdmin: 12,
  diggerBoss: 13,
  diggerAdmin: 14,
} as const

export type Role = (typeof Role)[keyof typeof Role]

/** Whether a role, which may arrive as a text, is one of these. For the user's own: `user.actsAs(…)`. */
export const isRole = (role: Id | null | undefined, ...roles: Role[]) => roles.some((one) => is(role, one))

interface RoleInfo {
  /** Name of the role's picture under static/images/. */
  icon: string
  name: string
  routerHome: string
  /** Analytics event of every page view in this role. */
  method: string
}

const role = (icon: string, name: string, routerHome: string, event = icon): RoleInfo => ({
  icon,
  name,
  routerHome,
  method: `Um_event_${event}`,
})

export const roleInfo: Record<number, RoleInfo> = {
  [Role.siteBoss]: role('siteboss', '工地老板', '/siteBoss/home', 'siteBoss'),
  [Role.carBoss]: role('carboss', '泥头车老板', '/carBoss/home'),
  [Role.driver]: role('driver', '泥头车司机', '/driver/home'),
  [Role.siteAdmin]: role('siteadmin', '工地管理员', '/siteAdmin/home', 'siteAdmin'),
  [Role.oilBoss]: role('oilboss', '油站老板', '/oilBoss/home'),
  [Role.oilAdmin]: role('oiladmin', '油站管理员', '/oilAdmin/home'),
  [Role.placeBoss]: role('plateBoss', '渣土场老板', '/placeBoss/home'),
  [Role.placeAdmin]: role('plateAdmin', '渣土场管理员', '/placeAdmin/home'),
  [Role.diggerDriver]: role('digmachine', '挖机司机', '/digMachine/home'),
  [Role.wareBoss]: role('warehouseBoss', '料场老板', '/warehouseBoss/home'),
  [Role.wareAdmin]: role('warehouseAdmin', '料场管理员', '/warehouseAdmin/home'),
  [Role.diggerBoss]: role('diggerBoss', '挖机老板', '/diggerBoss/home'),
  [Role.diggerAdmin]: role('diggerAdmin', '挖机管理员', '/diggerAdmin/home'),
}

/** Where a role starts; a user without one sees the site boss's home. */
export const homeOf = (selectedRole: unknown) =>
  (roleInfo[Number(selectedRole)] ?? roleInfo[Role.siteBoss]).routerHome
