import dayjs from 'dayjs'
import type { StatisticsOptions } from '@/api/endpoints/common'
import type { ChoiceGroup, Conditions } from '@/components/statistics/custom/conditions'
import { listOf, type Id } from '@/utils/loose'

/** What the server takes for "any". */
const NOTHING = ' '

const shifts = [
  { id: '24', title: '24小时' },
  { id: 'day', title: '白班' },
  { id: 'night', title: '晚班' },
  { id: 'all', title: '白晚班' },
]

const group = (title: string, field: string, options?: { id?: Id; title?: Id }[]): ChoiceGroup => ({
  title,
  field,
  options: listOf(options)
    .filter((option) => option.title)
    .map((option) => ({ value: String(option.id ?? ''), label: String(option.title) })),
})

export function choiceGroups(lists: StatisticsOptions = {}) {
  const managers = listOf(lists.managerList).map((one) => ({ id: one.user_id_FK, title: one.ManagerName }))
  const sizes = listOf(lists.carhopperList).map(({ carhopper }) => ({ id: carhopper, title: carhopper }))
  return [
    group('班次', 'workType', shifts),
    group('管理员', 'managerId', managers),
    group('车队', 'carTeamId', lists.carList),
    group('倒土点', 'muckplaceId', lists.muckPlaceList),
    group('土类型', 'mucktypeId', lists.muckTypeList),
    group('车斗大小', 'carhopper', sizes),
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
  isAssign?: 0
}

export function statisticsFilter(
  { startTime, endTime, chosen }: Conditions,
  projectId?: Id,
): CustomStatisticsFilter {
  const valueOf = (field: string) => chosen[field]?.value ?? NOTHING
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

/** What can be chosen unless the site boss has set a limit. */
export const widestBounds = () => [
  dayjs().subtract(120, 'month').startOf('day').toDate(),
  dayjs().add(1, 'month').endOf('day').toDate(),
]
