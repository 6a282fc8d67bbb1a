/*
 * Turns the choices made for custom statistics into the server's query. `choiceGroups` lays out
 * the options under field names, and `statisticsFilter` reads the chosen ones back by the same
 * names, so the two must change together. A field without a choice is sent as a single space,
 * except the unloading place, which stays undefined.
 */
import type { StatisticsOptions } from '@/api/endpoints/common'
import { groupOf, type Conditions } from '@/components/statistics/custom/conditions'
import { listOf, type Id } from '@/utils/loose'

/** What the server takes for "any". */
const NOTHING = ' '

const shifts = [
  { id: '24', title: '24小时' },
  { id: 'day', title: '白班' },
  { id: 'night', title: '晚班' },
  { id: 'all', title: '白晚班' },
]

export function choiceGroups(lists: StatisticsOptions = {}) {
  const managers = listOf(lists.managerList).map((one) => ({ id: one.user_id_FK, title: one.ManagerName }))
  // A size is its own id: "11.6" is both shown and sent.
  const sizes = listOf(lists.carhopperList).map(({ carhopper }) => ({ id: carhopper, title: carhopper }))
  return [
    groupOf('班次', 'workType', shifts),
    groupOf('管理员', 'managerId', managers),
    groupOf('车队', 'carTeamId', lists.carList),
    groupOf('倒土点', 'muckplaceId', lists.muckPlaceList),
    groupOf('土类型', 'mucktypeId', lists.muckTypeList),
    groupOf('车斗大小', 'carhopper', sizes),
  ]
}

export interface CustomStatisticsFilter {
  /** "YYYY-MM-DD HH:mm" */
  startTime: string
  endTime: string
  workType: string
  managerId: string
  carTeamId: string
  /** "0": the drivers chose where to unload. */
  muckplaceId?: string
  mucktypeId: string
  carhopper: string
  projectId?: Id
  /**
   * Set only together with place "0"; for another place, or none, it is undefined.
   */
  isAssign?: 0
}

export function statisticsFilter(
  { startTime, endTime, chosen }: Conditions,
  projectId?: Id,
): CustomStatisticsFilter {
  const valueOf = (field: string) => chosen[field]?.value ?? NOTHING
  // Read without the blank, because "0" also decides `isAssign` below.
  const muckplaceId = chosen.muckplaceId?.value
  return {
    startTime,
    endTime,
    workType: valueOf('workType'),
    managerId: valueOf('managerId'),
    carTeamId: valueOf('carTeamId'),
    muckplaceId,
    mucktypeId: valueOf('mucktypeId'),
    carhopper: valueOf('carhopper'),
    projectId,
    isAssign: muckplaceId === '0' ? 0 : undefined,
  }
}
