/*
 * Loads the fuel data of the machine held in the store: today's figures first, then the work
 * record and the fuel readings of the chosen day. Both run inside the one `curve` request, so
 * `show` only has to set the date and reload. `lacksFigures` lets a new choice of day skip figures
 * that are already there. `level` and `oils` are computed from the answers kept in shallow refs.
 */
import { computed, ref, shallowRef } from 'vue'
import { diggerBossApi, type FuelConsumption } from '@/api/endpoints/diggerBoss'
import { digMachineApi, type MachineLiveRecord, type MachineWorkDay } from '@/api/endpoints/digMachine'
import { segmentsOf } from '@/components/workTime/segments'
import { useAnswer } from '@/composables/useAnswer'
import { usePage } from '@/composables/usePage'
import { useDiggerBossStore } from '@/store/diggerBoss'
import { isOn, listOf } from '@/utils/loose'
import { dayText } from '@/utils/time'
import type { FuelDay } from './fuelChart'
import { levelOf, oilsOf } from './fuelFigures'

/** The fuel of the opened machine: today's figures, and the curve of a day. Each showing begins with today. */
export function useFuel() {
  const { onShown, visit } = usePage()
  const store = useDiggerBossStore()

  const date = ref(dayText())
  const live = shallowRef<MachineLiveRecord>()
  const consumption = shallowRef<FuelConsumption>()
  const work = shallowRef<MachineWorkDay>()
  // Stays true when a load is cut short, so the next reload asks for the figures again.
  let lacksFigures = true

  async function loadFigures(machine_uuid: string, isHere: () => boolean) {
    const today = { work_date: dayText(), machine_uuid }
    const { data: records } = await digMachineApi.getRealTimeMachinesRecords(today)
    // Only leaving the page stops these figures, not a newer choice of day: they are asked for
    // today whatever `date` is.
    if (!isHere()) return
    live.value = listOf(records)[0] ?? {}
    const { status, data } = await diggerBossApi.getMachinesOilConsumption(today)
    if (!isHere()) return
    // Another status leaves `consumption` absent, and `oils` with it, yet the figures count as
    // loaded until the next showing.
    if (status === 0) consumption.value = data ?? {}
    lacksFigures = false
  }

  const curve = useAnswer<FuelDay>(async (isNewest) => {
    const { bind_status, machine_uuid = '' } = store.diggerInfo
    if (!isOn(bind_status)) return
    const isHere = visit()
    const isWanted = () => isHere() && isNewest()
    // Read before the first wait, so that the work record and the readings belong to the same day
    // even if `date` changes meanwhile.
    const day = { work_date: date.value, machine_uuid }

    if (lacksFigures) await loadFigures(machine_uuid, isHere)
    if (!isWanted()) return
    const { data: days } = await digMachineApi.getWorkTimeMachinesRecords(day)
    if (!isWanted()) return
    work.value = listOf(days)[0] ?? {}
    const readings = listOf((await diggerBossApi.getMachinesFuelRecords(day)).data)
    if (readings.length && isWanted()) return { data: { segments: segmentsOf(work.value), readings } }
  })

  function show(day: string) {
    date.value = day
    void curve.reload()
  }

  onShown(() => {
    // The store may hold another machine by now, so what the last showing left is dropped before
    // anything is asked.
    live.value = consumption.value = work.value = undefined
    lacksFigures = true
    show(dayText())
  })

  return {
    date,
    curve,
    show,
    /** Absent until there are answers. */
    level: computed(() => live.value && levelOf(live.value)),
    oils: computed(() => consumption.value && work.value && oilsOf(consumption.value, work.value.total_time)),
  }
}
