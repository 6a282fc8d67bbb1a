import { computed } from 'vue'
import { useWareAdminStore } from '@/store/wareAdmin'
import type { Weighing, WeighingField } from '@/store/wareAdmin/weighing'

/** A field of the order being weighed, for a `v-model`. */
export function orderField<Key extends keyof Weighing>(key: Key) {
  const yard = useWareAdminStore()
  return computed({
    get: () => yard.orderInfo[key],
    set: (value) => yard.AC_Ware_setOrderInfoByKey({ key, value } as WeighingField),
  })
}
