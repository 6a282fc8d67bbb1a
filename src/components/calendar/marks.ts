import dayjs from 'dayjs'
import type { ApiReply } from '@/api/request'
import { useCommonStore } from '@/store/common'
import { useDigMachineStore } from '@/store/digMachine'
import { useDriverStore } from '@/store/driver'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { useWareStore } from '@/store/ware'
import { useWareAdminStore } from '@/store/wareAdmin'
import { currentRoute } from '@/utils/currentRoute'
import { listOf, toNumber } from '@/utils/loose'
import { isRole, Role } from '@/utils/roles'
import type { CalendarOptions } from './options'
import { isDiggerBoss } from './shifts'

/** Day ("YYYY/MM/DD") → its orders. */
export type DayMarks = Record<string, number>

type Days = Promise<ApiReply<{ date: string; orderAmount?: number | string }[] | null>>

/** Each role has orders of its own. */
function askDays(options: CalendarOptions, period: { startDate: string; endDate: string }): Days {
  const { hasProjectId, singleTypes, inOut = 1 } = options
  const { info, pageFromType } = useUserStore()
  const { id: userId, selectedRole: roleId } = info
  const common = useCommonStore()
  const query = { ...period, roleId }
  const ofSite = { ...query, ...(hasProjectId && { projectId: useProjectStore().Selected.id }) }

  function ofTruck() {
    const { car } = useDriverStore().selected
    return common.AC_calendarOrderCount({ ...query, driverId: userId, plateNumber: car?.car_plate_number })
  }
  function ofYard() {
    const projectId = useWareAdminStore().project.project_id_FK ?? ''
    const yard = { ...query, projectId, captainId: userId, type: inOut }
    return useWareStore().AC_ware_wareCountMaterialCalendarOrderCount(yard)
  }
  async function ofDigger() {
    const { diggerInfo, AC_diggerDateTag } = useDigMachineStore()
    const isOne = isRole(roleId, Role.diggerDriver) && !singleTypes
    const reply = await AC_diggerDateTag({
      ...query,
      userId,
      diggerId: (isOne && diggerInfo.digger_id) || '',
      ...(hasProjectId && { projectId: options.projectId }),
      ...(!singleTypes && { shift: isDiggerBoss(options) ? common.diggerWorkType : common.workType }),
    })
    // The days of excavators are told without amounts.
    return { ...reply, data: listOf(reply.data).map(({ date }) => ({ date, orderAmount: 1 })) }
  }

  switch (Number(roleId)) {
    case Role.carBoss:
      return common.AC_calendarOrderCount({ ...ofSite, captainId: userId })
    case Role.driver:
      // A driver who acts for a site looks at its orders, but for the page of his truck.
      return pageFromType === 'carDriver' && currentRoute.name !== 'driverProjectView'
        ? common.AC_calendarOrderCount(ofSite)
        : ofTruck()
    case Role.diggerDriver:
    case Role.diggerBoss:
    case Role.diggerAdmin:
      return ofDigger()
    case Role.wareBoss:
    case Role.wareAdmin:
      return ofYard()
    default:
      return common.AC_calendarOrderCount(ofSite)
  }
}

/** The days with orders. */
export async function loadMarks(options: CalendarOptions, [first, last]: Date[]): Promise<DayMarks> {
  const day = (date: Date) => dayjs(date).format('YYYY-MM-DD')
  const { data } = await askDays(options, { startDate: day(first), endDate: day(last) })
  const marked = listOf(data)
    .map(({ date, orderAmount }) => [dayjs(date).format('YYYY/MM/DD'), toNumber(orderAmount, 0)] as const)
    .filter(([, amount]) => amount > 0)
  return Object.fromEntries(marked)
}
