/*
 * Loads a terminal's work time for the one or two days of a shift into the store, from which the
 * computed segments and total are read. The result is therefore shared by all users of the store.
 */
import { computed } from 'vue'
import type { WorkRecord } from '@/api/endpoints/digMachine'
import { segmentsOf } from '@/components/workTime/segments'
import { useDigMachineStore } from '@/store/digMachine'
import { latestOnly } from '@/utils/latestOnly'
import { listOf } from '@/utils/loose'
import { daysOf } from './timeAxes'

/** What the machine's terminal has counted on the days of a shift. */
export function useMachineTime() {
  const store = useDigMachineStore()
  const newest = latestOnly()

  // A failed request gives undefined, so the other day's result still gets through.
  const dayOf = (machine_uuid: string, work_date: string) =>
    store.AC_getWorkTimeMachinesRecords({ machine_uuid, work_date }).then(
      ({ data }) => listOf(data)[0],
      () => undefined,
    )

  return {
    segments: computed(() => [store.machineWorkInfo.start, store.machineWorkInfo.end].flatMap(segmentsOf)),
    total: computed(() => store.machineWorkInfo.total),
    async load(record?: WorkRecord) {
      // Taken before the early return, so that switching to a record without a terminal also
      // discards a pending answer.
      const isNewest = newest()
      store.SetMachineWorkInfo({})
      const terminal = record?.digger?.machine_uuid
      if (!terminal) return
      const [start, end] = await Promise.all(daysOf(record).map((day) => dayOf(terminal, day)))
      if (isNewest()) store.SetMachineWorkInfo({ start, end })
    },
  }
}
