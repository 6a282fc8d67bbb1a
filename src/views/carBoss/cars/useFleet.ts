import { showToast } from 'vant'
import { computed, ref } from 'vue'
import type { ApiReply } from '@/api/request'
import { useAnswer } from '@/composables/useAnswer'
import { useCreation } from '@/composables/useCreation'
import { usePage } from '@/composables/usePage'
import { usePagedList } from '@/composables/usePagedList'
import type { Id } from '@/utils/loose'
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

  function loadCars(how?: { keep: boolean }) {
    carPage = fleet().cars(groupId.value || '')
    void cars.reload(how)
  }

  onShown(() => {
    groupId.value = ALL_GROUPS
    loadCars()
    void overview.reload()
  })

  /** Sends a change, and shows the server's message. */
  async function change(send: (fleet: Fleet) => Promise<ApiReply>) {
    const { errmsg } = await send(fleet())
    showToast(errmsg || '操作成功')
  }

  return {
    isOwn: computed(() => isOwnFleet(query.value)),
    groupId,
    overview,
    groups: computed(() => overview.data.value?.groups ?? []),
    cars,
    /** Shows the trucks of one group. */
    narrow(group: Id) {
      groupId.value = group
      loadCars()
    },
    /** Reads all again, after a change. */
    reload() {
      loadCars({ keep: true })
      void overview.reload({ keep: true })
    },
    change,
    addGroup: useCreation((name: string) => change((fleet) => fleet.saveGroup(name)), String),
  }
}

export type ShownFleet = ReturnType<typeof useFleet>
