/*
 * Defines the tabs of the order stream with the query fields that each adds, and picks those a
 * role may see. An address's `type` is looked up among the visible tabs only, so a hidden tab
 * cannot be opened that way.
 */
import type { OrderStreamQuery } from '@/api/endpoints/admin'
import type { TabType } from '@/components/orders/OrderIntroList.vue'
import type { Id } from '@/utils/loose'
import { isRole, Role } from '@/utils/roles'

export interface StreamTab {
  title: string
  filter: Pick<OrderStreamQuery, 'isAssign' | 'normal' | 'isUpdate' | 'status'>
  tabType?: TabType
  /** The values of the address's `type` that open it. */
  openedBy: string[]
  hiddenFrom?: Role[]
}

/**
 * The first entry is the fallback for an unknown or missing `type`, so it has to stay visible to
 * every role.
 */
const tabs: StreamTab[] = [
  { title: '全部', filter: {}, openedBy: [] },
  { title: '渣土场', filter: { isAssign: 1 }, openedBy: ['ztc'] },
  { title: '自倒', filter: { isAssign: 0 }, openedBy: ['zd'] },
  {
    title: '异常',
    filter: { normal: -1 },
    tabType: 'ab',
    openedBy: ['abnormal', 'myAbnormal'],
    hiddenFrom: [Role.carBoss],
  },
  {
    title: '有修改',
    filter: { isUpdate: 1 },
    tabType: 'mf',
    openedBy: ['update'],
    hiddenFrom: [Role.carBoss, Role.driver, Role.diggerBoss],
  },
  { title: '已删除', filter: { status: -1 }, tabType: 'del', openedBy: ['del'] },
]

export const tabsOf = (role: Id) => tabs.filter(({ hiddenFrom = [] }) => !isRole(role, ...hiddenFrom))

/** How the stream begins when it is opened from a count. */
export const opening = (role: Id, type = '') => ({
  tab: tabsOf(role).find(({ openedBy }) => openedBy.includes(type)) ?? tabs[0],
  isOwn: ['isMe', 'myAbnormal'].includes(type),
})

/**
 * False for `isAssign` 0 as well as for a tab without it, so only the second tab can be narrowed
 * to a place.
 */
export const hasPlaces = ({ filter }: StreamTab) => filter.isAssign === 1
