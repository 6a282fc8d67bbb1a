/** The tabs that there are for a site's figures. */
export const tabNames = {
  car: '车辆',
  place: '渣土场',
  zd: '自倒',
  carNum: '车牌',
  cards: '卡牌',
  carTeam: '车队',
  motorcade: '车队',
  muckType: '土类型',
  order_NA: '放行记录',
  digmachine: '挖机',
  /** The machines of excavator owners. */
  digmachine_I: '挖机',
}

export type TabName = keyof typeof tabNames

/** Tabs that only a site with this setting has. */
export const tabSettings: Partial<Record<TabName, 'isDigger' | 'diggerManage'>> = {
  digmachine: 'isDigger',
  digmachine_I: 'diggerManage',
}

/** How the figures differ for the people who look at them. */
export interface SiteDataVariant {
  /** In their order. */
  tabs: TabName[]
  /** The tabs that keep their old figures while they reload; by default all do. */
  keptTabs?: TabName[]
  /** The boss's look-back limit: 'asked' requests it, 'known' uses the value that other pages have loaded. */
  limit: 'asked' | 'known' | 'none'
  /** Milliseconds to wait before the trucks are requested, so that a just-released order can upload first. */
  pause: number
  /** Muck types and excavators are counted for the user's role. */
  sendsRole: boolean
  /** Muck types can be shown by dumping place, too. */
  hasMuckModes: boolean
  showsOnDuty: boolean
  showsEntries: boolean
}

export const administratorData: SiteDataVariant = {
  tabs: ['car', 'place', 'zd', 'carNum', 'cards', 'carTeam', 'muckType', 'order_NA', 'digmachine'],
  limit: 'asked',
  pause: 0,
  sendsRole: false,
  hasMuckModes: true,
  showsOnDuty: true,
  showsEntries: true,
}

/** For a truck driver who acts for the site. */
export const driverData: SiteDataVariant = {
  tabs: ['car', 'place', 'zd', 'carNum', 'carTeam', 'muckType', 'order_NA', 'digmachine'],
  limit: 'known',
  pause: 1000,
  sendsRole: true,
  hasMuckModes: false,
  showsOnDuty: false,
  showsEntries: false,
}

export const bossData: SiteDataVariant = {
  ...administratorData,
  tabs: ['car', 'muckType', 'cards', 'carNum', 'place', 'zd', 'motorcade', 'digmachine', 'digmachine_I'],
  keptTabs: ['muckType', 'digmachine'],
  limit: 'none',
}
