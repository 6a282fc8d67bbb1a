import { computed } from 'vue'
import { useOilStore } from '@/store/oil'
import { useUserStore } from '@/store/user'
import { is } from '@/utils/loose'
import { Role } from '@/utils/roles'

/** The boss always sees money; attendants only where the station lets them. */
export function useShowsPrices() {
  const user = useUserStore()
  const oil = useOilStore()
  return computed(() => user.actsAs(Role.oilBoss) || is(oil.showPrice, 1))
}
