import { computed, ref, shallowRef } from 'vue'
import type { ShownLoading } from '@/components/loadings/shownLoading'
import { useAnswer } from '@/composables/useAnswer'
import { usePagedList } from '@/composables/usePagedList'
import { asker } from '@/store/asker'
import { useDigMachineStore } from '@/store/digMachine'
import { listOf, toNumber } from '@/utils/loose'

/** The loadings that no release is linked to, one at a time, and the releases that lack a loading. */
export function useWaitingLoadings() {
  const machines = useDigMachineStore()

  const selected = shallowRef<ShownLoading>()
  const index = ref(0)
  let page = 1
  let lastPage = 0
  let isStepBack = false

  const answer = useAnswer(async (isNewest) => {
    const { buildingproject_related: site, digger_id: diggerId } = machines.diggerInfo
    const asked = { ...asker(), projectId: site?.id, isPage: 1 as const, diggerId, pageSize: 10, page }
    const { data } = await machines.AC_getLoadingNotRelated(asked)
    const loadings = listOf(data?.data)
    if (isNewest() && (loadings.length || page === 1)) {
      lastPage = toNumber(data?.last_page, page)
      index.value = isStepBack ? loadings.length - 1 : 0
      selected.value = loadings[index.value]
    }
    return { data: loadings }
  })
  const items = computed(() => answer.data.value ?? [])

  const releases = usePagedList(async (next) => {
    const projectId = machines.diggerInfo.project_id_FK
    const { data } = await machines.AC_getOrderNotRelated({ projectId, ...asker(), page: next, isPage: 0 })
    return Array.isArray(data) ? { data, last_page: 1 } : data
  })

  function turnTo(next: number, how?: { keep: boolean }) {
    isStepBack = next < page
    page = next
    return answer.reload(how)
  }

  return {
    answer,
    items,
    index,
    selected,
    releases,
    /** Starts again from the newest loading. `keep` leaves the old ones on the screen meanwhile. */
    async reload({ keep = false } = {}) {
      page = 1
      if (!keep) selected.value = undefined
      return (await Promise.all([turnTo(1, { keep }), releases.reload({ keep })])).every(Boolean)
    },
    step({ type }: { type: 'last' | 'next' }) {
      if (!items.value.length) return
      const by = type === 'next' ? 1 : -1
      const neighbour = items.value[index.value + by]
      if (neighbour) {
        index.value += by
        selected.value = neighbour
      } else if (page + by >= 1 && page + by <= lastPage) void turnTo(page + by)
    },
  }
}
