import type { Shortcut } from '@/components/statistics/projectView/ShortcutTiles.vue'

/** What differs between the four pages of a station. */
interface StationView {
  /** Attendants record the orders; else drivers pay them by card. */
  isOld: boolean
  /** Only the boss has these. */
  shortcuts?: Shortcut[]
  /** Only attendants have this. */
  configPage?: string
}

const ofBothModels: Shortcut[] = [
  { text: '详细信息', icon: 'description-o', to: '/oilBoss/createOil?modify=1' },
  { text: '人员管理', icon: 'friends-o', to: '/common/staffmanage' },
]
const stock = (to: string): Shortcut => ({ text: '库存管理', icon: 'balance-list-o', to })

/** By route name. */
export const stationViews: Record<string, StationView> = {
  oilBossProjectView: {
    isOld: false,
    shortcuts: [
      ...ofBothModels,
      stock('/oilBoss/oilStock'),
      { text: '工作配置', icon: 'setting-o', to: '/oilBoss/oilWorkConfig' },
    ],
  },
  oilBossOldProjectView: { isOld: true, shortcuts: [...ofBothModels, stock('/oilBoss/oldOilStock')] },
  oilAdminProjectView: { isOld: false, configPage: '/oilAdmin/OilConfig' },
  oilAdminOldProjectView: { isOld: true, configPage: '/oilAdmin/oldOilConfig' },
}
