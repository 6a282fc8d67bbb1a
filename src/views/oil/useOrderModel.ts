import { watch } from 'vue'
import { usePage } from '@/composables/usePage'
import { useOilStore } from '@/store/oil'

/** Sets the store's order model, which a reload loses. Synchronous, so that the page's widgets see it. */
export function useOrderModel(isOld: boolean) {
  const oil = useOilStore()
  watch(usePage().query, () => oil.MU_setChangeOilSwitch(isOld ? 1 : 0), { immediate: true, flush: 'sync' })
}
