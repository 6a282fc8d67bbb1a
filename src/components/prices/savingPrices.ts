import type { Ref } from 'vue'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'

/** Saving replaces all prices, so saving a table that failed to load would wipe them. */
export function checkLoaded({ state }: { state: Ref<string> }) {
  if (state.value !== 'ready') throw { errmsg: '价格尚未加载，请稍后再试' }
}

/** Reloads the gate's prices, including that of the truck whose form is open. */
export function refreshGatePrices() {
  const { id: projectId } = useProjectStore().Selected
  useOrderStore()
    .AC_Site_getPriceList({ projectId })
    .catch(() => {})
}

/** Blurs the field: on an iPhone, tapping a button doesn't do that. */
export function endTyping() {
  if (document.activeElement instanceof HTMLInputElement) document.activeElement.blur()
}
