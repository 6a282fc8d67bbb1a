import { useOilStore } from '@/store/oil'

/** Begins a new order, and gives the page on which it is filled in. */
export function startOrder(type: 'scan' | 'serial' | 'extra') {
  const oil = useOilStore()
  oil.MU_set_oilOrderInit()
  return { path: '/oilAdmin/fuelScanOut', query: { type, id: oil.selectedOil.id } }
}
