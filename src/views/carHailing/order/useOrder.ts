import { computed, reactive, watch } from 'vue'
import { useAnswer } from '@/composables/useAnswer'
import { usePage } from '@/composables/usePage'
import { useReturnMark } from '@/composables/useReturnMark'
import { useCarHailingStore } from '@/store/carHailing'
import { carHailingCreateOrderLOC } from '@/utils/local_key'
import { roleAndSite } from '../roleAndSite'
import { useAcceptedBosses } from '../useAcceptedBosses'
import { formOf, type Mode, type OrderForm } from './orderForm'

const modes: Record<string, Mode> = { 1: 'view', 2: 'edit' }

/** The form of the order that the address names, or the unfinished one. `onShow` runs for each visit. */
export function useOrder(onShow: () => void) {
  const hailing = useCarHailingStore()
  const page = usePage()
  const { query } = page
  const mode = computed(() => modes[query.value.type] ?? 'publish')

  const order = useAnswer<OrderForm>(async () => {
    const { roleId, projectId } = roleAndSite()
    if (mode.value === 'publish') {
      hailing.MU_set_carHailing_projectId(projectId)
      return { data: reactive({ ...hailing.orderInfo }) }
    }
    const { taskSn } = query.value
    const read = mode.value === 'view' ? 1 : undefined
    const { data } = await hailing.AC_carHailing_orderDetail({ taskSn, read, roleId })
    return { data: data && reactive(formOf({ ...data, task_sn: data.task_sn || taskSn })) }
  })
  const carBossOrderList = useAcceptedBosses(() => query.value.taskSn)

  const subject = () => JSON.stringify([query.value, roleAndSite()])
  let loaded: string | undefined
  let isHere = () => false

  function show({ keep = false } = {}) {
    isHere = page.visit()
    if (!keep || loaded !== subject()) {
      loaded = subject()
      void order.reload()
      if (query.value.taskSn) void carBossOrderList.reload()
    }
    onShow()
  }

  const { openDetails } = useReturnMark(carHailingCreateOrderLOC, {
    onFresh: show,
    onReturn: () => show({ keep: true }),
  })
  // A link to another order only changes the query of the open page.
  watch(query, () => isHere() && show())

  /** Opens another page, and keeps the typed form for the user's return. */
  function lookAt(name: string, asked: object) {
    openDetails({ name, query: { ...asked } })
  }

  return { mode, order, carBossOrderList, lookAt }
}
