interface Role {
  /** Name of the role's picture under static/images/. */
  icon: string
  name: string
  routerHome: string
  /** Analytics event of every page view in this role. */
  method: string
}

const role = (icon: string, name: string, routerHome: string, event = icon): Role => ({
  icon,
  name,
  routerHome,
  method: `Um_event_${event}`,
})

export const roleInfo: Record<number, Role> = {
  1: role('siteboss', '工地老板', '/siteBoss/home', 'siteBoss'),
  2: role('carboss', '泥头车老板', '/carBoss/home'),
  3: role('driver', '泥头车司机', '/driver/home'),
  4: role('siteadmin', '工地管理员', '/siteAdmin/home', 'siteAdmin'),
  5: role('oilboss', '油站老板', '/oilBoss/home'),
  6: role('oiladmin', '油站管理员', '/oilAdmin/home'),
  7: role('plateBoss', '渣土场老板', '/placeBoss/home'),
  8: role('plateAdmin', '渣土场管理员', '/placeAdmin/home'),
  10: role('digmachine', '挖机司机', '/digMachine/home'),
  11: role('warehouseBoss', '料场老板', '/warehouseBoss/home'),
  12: role('warehouseAdmin', '料场管理员', '/warehouseAdmin/home'),
  13: role('diggerBoss', '挖机老板', '/diggerBoss/home'),
  14: role('diggerAdmin', '挖机管理员', '/diggerAdmin/home'),
}

/** Where a role starts; a user without one sees the site boss's home. */
export const homeOf = (selectedRole: unknown) => (roleInfo[Number(selectedRole)] ?? roleInfo[1]).routerHome
