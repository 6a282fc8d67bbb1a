import { watch } from 'vue'
import { usePage } from '@/composables/usePage'
import { useOilStore } from '@/store/oil'

/** A page of one order model tells it to the store, which forgets it at a restart: before its widgets ask. */
export function useOrderModel(isOld: boolean) {
  const oil = useOilStore()
  watch(usePage().query, () => oil.MU_setChangeOilSwitch(isOld ? 1 : 0), { immediate: true, flush: 'sync' })
}
