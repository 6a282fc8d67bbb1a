/*
 * Asks the servers on which days there was work and turns the answer into marks for a calendar.
 * `loadMarks` chooses the way: excavator roles ask for the days of machines, where being listed is
 * enough, and the others ask for order counts with a query that fits their role. Both ways end in
 * `marksOf`, which keeps the days with a positive amount. User, site and shift are read from the
 * stores at the moment of the call.
 */
import dayjs from 'dayjs'
import { useCommonStore } from '@/store/common'
import { useDigMachineStore } from '@/store/digMachine'
import { useDriverStore } from '@/store/driver'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { useWareStore } from '@/store/ware'
import { useWareAdminStore } from '@/store/wareAdmin'
import { currentRoute } from '@/utils/currentRoute'
import { listOf, toNumber, type Id } from '@/utils/loose'
import { isRole, Role } from '@/utils/roles'
import type { CalendarOptions } from './options'
import { dayRange } from './ranges'
import { isDiggerBoss } from './shifts'

/** Day ("YYYY/MM/DD") → its orders. */
export type DayMarks = Record<string, number>
export type Period = ReturnType<typeof dayRange>

type Days = Promise<{ data: { date: string; orderAmount?: Id; stockAmount?: Id }[] | null }>

export async function marksOf(days: Days): Promise<DayMarks> {
  const marks: DayMarks = {}
  for (const { date, orderAmount, stockAmount } of listOf((await days).data)) {
    // An order count of zero, or none, gives way to the stock count: 0 orders and a stock of 3
    // make a mark of 3.
    const amount = toNumber(orderAmount, 0) || toNumber(stockAmount, 0)
    // The key is written with slashes, so "2024-05-01" becomes "2024/05/01". If a day is listed
    // twice, the later positive amount replaces the earlier one; they are not added up.
    if (amount > 0) marks[dayjs(date).format('YYYY/MM/DD')] = amount
  }
  return marks
}

/** The excavators' endpoint lists days without order counts. */
export const diggerDays = async (days: Days): Days => ({
  data: listOf((await days).data).map(({ date }) => ({ date, orderAmount: 1 })),
})

/** Each role has orders of its own. A driver's are those of his truck, unless he is `atSite`. */
export function askOrderDays(
  { hasProjectId, inOut = 1 }: CalendarOptions,
  period: Period,
  atSite = false,
): Days {
  const { id: userId, selectedRole: roleId } = useUserStore().info
  const common = useCommonStore()
  const query = { ...period, roleId }
  // Spreading `undefined` or `false` adds nothing, so without `hasProjectId` the query has no
  // `projectId` key at all.
  const ofSite = { ...query, ...(hasProjectId && { projectId: useProjectStore().Selected.id }) }

  if (isRole(roleId, Role.carBoss)) return common.AC_calendarOrderCount({ ...ofSite, captainId: userId })
  if (isRole(roleId, Role.driver) && !atSite) {
    const { car } = useDriverStore().selected
    return common.AC_calendarOrderCount({ ...query, driverId: userId, plateNumber: car?.car_plate_number })
  }
  if (isRole(roleId, Role.wareBoss, Role.wareAdmin)) {
    // The yard's query carries a site whatever `hasProjectId` says, and it is the one of the yard
    // administrator's store, not the selected project.
    const projectId = useWareAdminStore().project.project_id_FK ?? ''
    const yard = { ...query, projectId, captainId: userId, type: inOut }
    return useWareStore().AC_ware_wareCountMaterialCalendarOrderCount(yard)
  }
  return common.AC_calendarOrderCount(ofSite)
}

/**
 * A machine is named only for an excavator driver whose calendar has shifts; otherwise `diggerId`
 * is sent as an empty string. The site comes from the options here, unlike in `askOrderDays`. With
 * `singleTypes` no shift is sent, and an excavator boss's calendar reads the shift that is kept
 * apart for him.
 */
function askLoadingDays(options: CalendarOptions, period: Period) {
  const { hasProjectId, projectId, singleTypes } = options
  const { id: userId, selectedRole: roleId } = useUserStore().info
  const { diggerInfo, AC_diggerDateTag } = useDigMachineStore()
  const common = useCommonStore()
  const isOne = isRole(roleId, Role.diggerDriver) && !singleTypes
  return AC_diggerDateTag({
    ...period,
    roleId,
    userId,
    diggerId: (isOne && diggerInfo.digger_id) || '',
    ...(hasProjectId && { projectId }),
    ...(!singleTypes && { shift: isDiggerBoss(options) ? common.diggerWorkType : common.workType }),
  })
}

/** The marks of the calendar with shifts. */
export function loadMarks(options: CalendarOptions, days: Date[]) {
  const user = useUserStore()
  if (user.actsAs(Role.diggerDriver, Role.diggerBoss, Role.diggerAdmin))
    return marksOf(diggerDays(askLoadingDays(options, dayRange(days))))
  // A driver who acts for a site sees the site's orders, except on his own truck's page.
  const atSite = user.pageFromType === 'carDriver' && currentRoute.name !== 'driverProjectView'
  return marksOf(askOrderDays(options, dayRange(days), atSite))
}
