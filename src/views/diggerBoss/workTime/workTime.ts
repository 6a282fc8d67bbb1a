import dayjs from 'dayjs'
import type { MachineWorkDay } from '@/api/endpoints/digMachine'
import { useDiggerBossStore } from '@/store/diggerBoss'
import { useDigMachineStore } from '@/store/digMachine'
import { listOf, toNumber, type Id } from '@/utils/loose'
import { dayText, formatSeconds } from '@/utils/time'

/** This localStorage key is set while the work times are those of the live map's machine. */
export const MACHINEWORK = 'MACHINEWORK'

/** The machine of the live map, or else the one that was opened from the list. */
export function handedOver() {
  const { diggerRecords, diggerInfo } = useDiggerBossStore()
  return (localStorage.getItem(MACHINEWORK) ? diggerRecords.digger : diggerInfo) ?? {}
}

/** Seconds as "1h2m". */
export const shortDuration = (seconds?: Id) =>
  formatSeconds(toNumber(seconds, 0), 'hm', { keepZero: true, units: { hUnit: 'h', mUnit: 'm' } })

export function shareOf(part?: Id, total?: Id) {
  const whole = toNumber(total, 0)
  return whole ? `${((100 * toNumber(part, 0)) / whole).toFixed(2)}%` : 0
}

/** Today is still counted by the terminal, so it can't be asked for together with other days. */
export function rangeFault([first, last]: Date[], today = dayText()) {
  const isToday = dayText(first) === today && dayText(last) === today
  if (!isToday && dayText(last) >= today) return '跨天筛选不能包含当天'
  if (dayjs(last).diff(first, 'day') > 30) return '查询时间不能超过一个月'
}

/** Today's record comes from the terminal, those of earlier days from the machine's history. */
export async function loadWorkDays(
  { id, machine_uuid }: { id?: Id; machine_uuid?: string },
  first = dayText(),
  last = first,
): Promise<MachineWorkDay[]> {
  const store = useDigMachineStore()
  if (first === dayText()) {
    if (!machine_uuid) return []
    const { data } = await store.AC_getWorkTimeMachinesRecords({ work_date: first, machine_uuid })
    return listOf(data).slice(0, 1)
  }
  if (!id) return []
  const range = { diggerId: id, work_date_start: first, work_date_end: last }
  return listOf((await store.AC_getWorkTimeMachinesManyList(range)).data)
}

/** Like `loadWorkDays` for one day, in the form that `useAnswer` takes. */
export const loadWorkDay = async (machine: Parameters<typeof loadWorkDays>[0], day?: string) => ({
  data: (await loadWorkDays(machine, day))[0] as MachineWorkDay | undefined,
})
