import { onDeactivated, shallowReactive } from 'vue'
import type { DiggerMachine } from '@/api/endpoints/diggerBoss'
import type { MachineLiveRecord } from '@/api/endpoints/digMachine'
import { usePage } from '@/composables/usePage'
import { useDigMachineStore } from '@/store/digMachine'
import { listOf } from '@/utils/loose'

/** This localStorage key is set while the list is shown. */
const SHOWN_KEY = 'workingType'

/** The live records of listed machines, by their numbers. */
export function useLiveStates() {
  const { onShown, visit } = usePage()
  const store = useDigMachineStore()
  const records = shallowReactive(new Map<string | undefined, MachineLiveRecord | undefined>())

  onShown(() => localStorage.setItem(SHOWN_KEY, '1'))
  onDeactivated(() => localStorage.removeItem(SHOWN_KEY))

  /** One terminal after another, until the page is left. `first` is the index at which their page begins. */
  async function follow(machines: DiggerMachine[], first: number) {
    const isHere = visit()
    if (!first) records.clear()
    for (const [i, { number, machine_uuid = '' }] of machines.filter((one) => one.machine_uuid).entries()) {
      if (!isHere()) return
      const reply = await store
        .AC_getRealTimeMachinesRecords({ machine_uuid, index: first + i })
        .catch(() => {})
      if (reply && isHere()) records.set(number, listOf(reply.data)[0])
    }
  }

  return { records, follow }
}
