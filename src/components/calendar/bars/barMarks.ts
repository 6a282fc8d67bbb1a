/*
 * Finds the days that the date bar marks, with an amount for each. The path of the page is looked
 * at first: yard stock pages get no marks, fuel stock pages ask for stock counts, and the rest ask
 * by the role of the user. The answers go through `marksOf`, which turns them into a map from day
 * to amount.
 */
import { useCommonStore } from '@/store/common'
import { useDiggerBossStore } from '@/store/diggerBoss'
import { useDigMachineStore } from '@/store/digMachine'
import { useOilStore } from '@/store/oil'
import { usePlaceStore } from '@/store/place'
import { useUserStore } from '@/store/user'
import { currentRoute } from '@/utils/currentRoute'
import type { Id } from '@/utils/loose'
import { isRole, Role } from '@/utils/roles'
import { diggerDays, marksOf, type DayMarks, type Period } from '@/components/calendar/marks'
import { dayRange } from '@/components/calendar/ranges'

const yardStockPages = ['/warehouseBoss/stockBossList', '/stockBossList/stockBoss']
const fuelStockPages = ['/oilBoss/oilStock', '/oilBoss/oldOilStock']

function askDays(period: Period, site: { projectId?: Id }) {
  const { id: userId, selectedRole: roleId } = useUserStore().info
  // `switch` compares strictly, so without `Number` a role held as text would end up in the
  // default case.
  switch (Number(roleId)) {
    case Role.placeBoss:
    case Role.placeAdmin: {
      const place = usePlaceStore()
      const query = { ...period, roleId, userId, muckplace_id: place.project.id }
      return place.AC_Place_muckplaceCalendarOrderCount(query)
    }
    case Role.diggerDriver:
    case Role.diggerAdmin:
    case Role.diggerBoss: {
      const machines = useDigMachineStore()
      const isDriver = isRole(roleId, Role.diggerDriver)
      const diggerId = isDriver ? machines.diggerInfo.digger_id : useDiggerBossStore().diggerInfo.id
      const shift = useCommonStore().workType
      // `marksOf` drops days without an amount, so `diggerDays` first gives each listed day an
      // amount of 1.
      return diggerDays(machines.AC_diggerDateTag({ userId, diggerId, ...site, roleId, shift }))
    }
    default: {
      const oil = useOilStore()
      return oil.AC_oilCountCalendarOrderCount({ oilId: oil.selectedOil.id, ...period })
    }
  }
}

/** Loads the days to mark in the `CalendarBar`: stock pages have their own source, others go by the role. */
export async function loadBarMarks(days: Date[], earlier: DayMarks, site: { projectId?: Id }) {
  const period = dayRange(days)
  if (yardStockPages.includes(currentRoute.path)) return {}
  // Only on these other pages do the earlier marks stay, and a newly loaded day replaces an
  // earlier one with the same key.
  if (!fuelStockPages.includes(currentRoute.path))
    return { ...earlier, ...(await marksOf(askDays(period, site))) }
  const oil = useOilStore()
  return marksOf(
    oil.AC_oilCountCalendarStockCount({ oilId: oil.selectedOil.id, ...period, type: oil.inoutReper }),
  )
}
