import { showToast } from 'vant'
import { computed, ref } from 'vue'
import type { ApiReply } from '@/api/request'
import { useAnswer } from '@/composables/useAnswer'
import { usePage } from '@/composables/usePage'
import { usePagedList } from '@/composables/usePagedList'
import type { Id } from '@/utils/loose'
import { onceAnswered } from '@/utils/onceAnswered'
import { fleetOf, isOwnFleet, type Fleet } from './fleets'

export const ALL_GROUPS = 0

/** The groups and the trucks of the fleet that the page is opened for, read anew at each showing. */
export function useFleet() {
  const { query, onShown } = usePage()
  const fleet = () => fleetOf(query.value)
  const groupId = ref<Id>(ALL_GROUPS)
  let carPage: ReturnType<Fleet['cars']>

  const overview = useAnswer(async () => ({ data: await fleet().overview() }), { toast: true })
  const cars = usePagedList((page) => carPage(page))

  function reload({ keep = true } = {}) {
    carPage = fleet().cars(groupId.value || '')
    void cars.reload()
    void overview.reload({ keep })
  }

  onShown(() => {
    groupId.value = ALL_GROUPS
    reload({ keep: false })
  })

  return {
    isOwn: computed(() => isOwnFleet(query.value)),
    groupId,
    overview,
    groups: computed(() => overview.data.value?.groups ?? []),
    cars,
    reload,
    /** Sends a change, shows the server's message, and reloads everything. */
    async change(send: (fleet: Fleet) => Promise<ApiReply>) {
      const { errmsg } = await onceAnswered(send(fleet()), reload)
      showToast(errmsg || '操作成功')
    },
  }
}

export type ShownFleet = ReturnType<typeof useFleet>
