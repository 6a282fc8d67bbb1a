/*
 * Loads the trucks of a yard one day at a time, each answer naming the date for the next request.
 * restart must run before anything is loaded, as it sets the direction that getCarList reads. The
 * holder goes along with each request, and cancel calls whatever it finds there.
 */
import type { CallOptions } from '@/api/request'
import { useDays } from '@/components/statistics/useDays'
import { useWareAdminStore } from '@/store/wareAdmin'
import { useWareBossStore } from '@/store/wareBoss'
import { listOf } from '@/utils/loose'
import type { Direction } from '@/utils/yard'
import { formatBillsList } from './trucks'

/** The trucks of the chosen yard in one direction, day by day into the past. */
export function useYardDays() {
  const boss = useWareBossStore()
  const yard = useWareAdminStore()
  const holder: CallOptions['holder'] = {}
  let direction: Direction

  async function getCarList(dateTime?: string) {
    const params = { projectId: yard.project.project_id_FK!, dateTime }
    const { data } = await boss[`AC_Ware_${direction}OrderGetOrderByday`]({ params, that: holder })
    if (!data?.date || !data.list || !data.nextDateTime) return {}
    const day = { date: data.date, direction, ...data.count, trucks: formatBillsList(listOf(data.list)) }
    return { day, next: data.nextDateTime }
  }

  const days = useDays({ fetch: getCarList })
  const cancel = () => holder.cancel?.()

  return {
    days,
    cancel,
    restart(chosen: Direction) {
      // The earlier request is cancelled first, then the direction changes, and reload comes last
      // because it already needs the new one.
      cancel()
      direction = chosen
      return days.reload()
    },
  }
}
