import type { PlateScan } from '@/api/jsbridge'
import { useOilStore } from '@/store/oil'
import { dayText } from '@/utils/time'

/** Begins a new order, and gives the page on which it is filled in. */
export function startOrder(type: 'scan' | 'serial' | 'extra', truck?: PlateScan) {
  const oil = useOilStore()
  const { outcome, plateNumber, time } = oil.oilOrder
  // Whoever went to look whether an unanswered order has arrived finds its form as it was, on the same day.
  const isSameTruck = plateNumber === truck?.plateNumber && time.startsWith(dayText())
  if (outcome !== 'unanswered' || !isSameTruck) oil.MU_set_oilOrderInit()
  if (truck) oil.MU_set_oilOrderInfo(truck)
  return { path: '/oilAdmin/fuelScanOut', query: { type, id: oil.selectedOil.id } }
}
