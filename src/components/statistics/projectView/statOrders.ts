import dayjs from 'dayjs'
import { useDetailOpening } from '@/composables/useReturnMark'
import { GO_BACK_PRO_VIEW } from '@/utils/local_key'

/** To dumping places, where the drivers liked, abnormal, changed, deleted; the user's own. */
export type StatOrders = 'ztc' | 'zd' | 'abnormal' | 'update' | 'del' | 'isMe' | 'myAbnormal'

/** Opens the orders behind a count, for the same days. The current page keeps its days for the return. */
export function useStatOrders(days: () => Date[]) {
  const openDetails = useDetailOpening(GO_BACK_PRO_VIEW)

  function open(path: string, type?: StatOrders) {
    const [startDate, endDate] = days().map((date) => dayjs(date).format('YYYY/MM/DD'))
    openDetails({ path, query: { startDate, endDate, type } })
  }

  return {
    openOrders: (type?: StatOrders) => open('/common/statOrderList', type),
    openEntries: () => open('/common/scanInList'),
  }
}
