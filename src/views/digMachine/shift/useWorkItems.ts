import { computed, reactive } from 'vue'
import { useAnswer } from '@/composables/useAnswer'
import { asker } from '@/store/asker'
import { useDigMachineStore } from '@/store/digMachine'
import { listOf } from '@/utils/loose'

/** The boss's kinds and contents of work; with `status` 1 only those in use. A list that fails stays as it was. */
export function useWorkItems({ status, toast }: { status?: 1; toast?: boolean } = {}) {
  const store = useDigMachineStore()
  const lists = [1, 2].map((type) =>
    useAnswer(() => store.AC_diggerItemsList({ ...asker(), status, type }), {
      toast,
      subject: asker,
    }),
  )

  return reactive({
    workTypeList: computed(() => listOf(lists[0].data.value)),
    workContentList: computed(() => listOf(lists[1].data.value)),
    /** True until the first of the lists has loaded or failed. */
    isLoading: computed(() => lists.every(({ state }) => state.value === 'loading')),
    failure: computed(() => lists.find(({ state }) => state.value === 'failed')?.failure.value),
    reload: () => lists.forEach((list) => void list.reload()),
  })
}

export type WorkItems = ReturnType<typeof useWorkItems>
