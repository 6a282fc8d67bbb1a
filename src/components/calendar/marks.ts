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
import { toNumber } from '@/utils/loose'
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
  function ofDigger() {
    const { diggerInfo, AC_diggerDateTag } = useDigMachineStore()
    const isOne = Number(roleId) === 10 && !singleTypes
    return AC_diggerDateTag({
      ...query,
      userId,
      diggerId: (isOne && diggerInfo.digger_id) || '',
      ...(hasProjectId && { projectId: options.projectId }),
      ...(!singleTypes && { shift: isDiggerBoss(options) ? common.diggerWorkType : common.workType }),
    })
  }

  switch (Number(roleId)) {
    case 2:
      return common.AC_calendarOrderCount({ ...ofSite, captainId: userId })
    case 3:
      // A driver who acts for a site looks at its orders, but for the page of his truck.
      return pageFromType === 'carDriver' && currentRoute.name !== 'driverProjectView'
        ? common.AC_calendarOrderCount(ofSite)
        : ofTruck()
    case 10:
    case 13:
    case 14:
      return ofDigger()
    case 11:
    case 12:
      return ofYard()
    default:
      return common.AC_calendarOrderCount(ofSite)
  }
}

/** The days with orders. */
export async function loadMarks(options: CalendarOptions, [first, last]: Date[]): Promise<DayMarks> {
  const day = (date: Date) => dayjs(date).format('YYYY-MM-DD')
  const { data } = await askDays(options, { startDate: day(first), endDate: day(last) })
  const marked = (data ?? [])
    // Excavators are told without amounts.
    .map(({ date, orderAmount }) => [dayjs(date).format('YYYY/MM/DD'), toNumber(orderAmount, 1)] as const)
    .filter(([, amount]) => amount > 0)
  return Object.fromEntries(marked)
}
