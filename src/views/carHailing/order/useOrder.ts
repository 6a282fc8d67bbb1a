import { computed, reactive } from 'vue'
import { onOrderShown } from '@/components/orders/onOrderShown'
import { useAnswer } from '@/composables/useAnswer'
import { usePage } from '@/composables/usePage'
import { useReturnMark } from '@/composables/useReturnMark'
import { useCarHailingStore } from '@/store/carHailing'
import { carHailingCreateOrderLOC } from '@/utils/local_key'
import { roleAndSite } from '../roleAndSite'
import { useAcceptedBosses } from '../useAcceptedBosses'
import { formOf, type Mode, type OrderForm } from './orderForm'

const modes: Record<string, Mode> = { 1: 'view', 2: 'edit' }

/** The form of the order that the address names, or the unfinished one. */
export function useOrder() {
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
  const bosses = useAcceptedBosses(() => query.value.taskSn)

  /** Whose form it is: another order, role or site gets another one. */
  const subject = () => JSON.stringify([query.value, roleAndSite()])
  let loaded: string | undefined

  // What was typed outlives only a look at a page that was opened with `openDetails`.
  const { openDetails } = useReturnMark(carHailingCreateOrderLOC, {
    onFresh: () => (loaded = undefined),
  })
  onOrderShown(page, () => {
    if (loaded === subject()) return
    loaded = subject()
    void order.reload()
    if (query.value.taskSn) void bosses.reload()
  })

  return { mode, order, bosses, openDetails }
}
