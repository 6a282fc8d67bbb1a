/*
 * Shows waiting loadings one at a time from pages of ten, beside a separate paged list of
 * releases. A step within the page moves the index; a step over its edge sets the wanted page and
 * reloads, and the answer then picks the loading to select. The current page follows the wanted
 * one only when the newest answer has arrived.
 */
import { computed, ref, shallowRef } from 'vue'
import type { ShownLoading } from '@/components/loadings/shownLoading'
import { useAnswer } from '@/composables/useAnswer'
import { usePagedList } from '@/composables/usePagedList'
import { asker } from '@/store/asker'
import { useDigMachineStore } from '@/store/digMachine'
import { listOf, sameId, toNumber } from '@/utils/loose'

/** The loadings that no release is linked to, one at a time, and the releases that lack a loading. */
export function useWaitingLoadings() {
  const machines = useDigMachineStore()

  const selected = shallowRef<ShownLoading>()
  const index = ref(0)
  /** The page of the selected loading, and the one to be read. */
  let page = 1
  let wanted = 1
  let lastPage = 0

  const answer = useAnswer(async (isNewest) => {
    const { buildingproject_related: site, digger_id: diggerId } = machines.diggerInfo
    const asked = { ...asker(), projectId: site?.id, isPage: 1 as const, diggerId, pageSize: 10 }
    const { data } = await machines.AC_getLoadingNotRelated({ ...asked, page: wanted })
    const loadings = listOf(data?.data)
    // An overtaken answer must not touch the index, selection and page, which all requests share.
    if (!isNewest()) return
    // Page 2 is empty once 11 loadings have become 10, so start over at page 1. An empty page 1 is
    // accepted, which ends the recursion.
    if (!loadings.length && wanted > 1) return void turnTo(1)
    const same = loadings.findIndex(({ id }) => sameId(id, selected.value?.id))
    // Going back from page 3 to 2 lands on the last row, going forward on the first. A selected
    // loading that is still listed overrides both.
    const nearest = wanted < page ? loadings.length - 1 : 0
    index.value = same < 0 ? nearest : same
    selected.value = loadings[index.value]
    page = wanted
    lastPage = toNumber(data?.last_page, page)
    return { data: loadings }
  })
  const items = computed(() => answer.data.value ?? [])

  const releases = usePagedList(async (next) => {
    const projectId = machines.diggerInfo.project_id_FK
    const { data } = await machines.AC_getOrderNotRelated({ projectId, ...asker(), page: next, isPage: 0 })
    // A bare array is the whole list, so it is wrapped as the only page.
    return Array.isArray(data) ? { data, last_page: 1 } : data
  })

  function turnTo(next: number, how?: { keep: boolean }): Promise<boolean> {
    wanted = next
    return answer.reload(how)
  }

  return {
    answer,
    items,
    index,
    selected,
    releases,
    /** Starts again from the newest loading. `keep` stays at the selected one if it still waits. */
    async reload({ keep = false } = {}) {
      if (!keep) {
        page = 1
        selected.value = undefined
      }
      return (await Promise.all([turnTo(page, { keep }), releases.reload({ keep })])).every(Boolean)
    },
    step({ type }: { type: 'last' | 'next' }) {
      if (!items.value.length) return
      const by = type === 'next' ? 1 : -1
      // Undefined beyond either end of the page, which leads to turning the page below.
      const neighbour = items.value[index.value + by]
      if (neighbour) {
        index.value += by
        selected.value = neighbour
      } else if (page + by >= 1 && page + by <= lastPage) void turnTo(page + by)
    },
  }
}
