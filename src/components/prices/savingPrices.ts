import type { Ref } from 'vue'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'

/** Prices are saved all at once: a table that this visit hasn't loaded would wipe them. */
export function checkLoaded({ state }: { state: Ref<string> }) {
  if (state.value !== 'ready') throw { errmsg: '价格尚未加载，请稍后再试' }
}

/** Also for the truck whose form is open. */
export function refreshGatePrices() {
  const { id: projectId } = useProjectStore().Selected
  useOrderStore()
    .AC_Site_getPriceList({ projectId })
    .catch(() => {})
}

/** On an iPhone a tap on a button doesn't leave the field. */
export function endTyping() {
  if (document.activeElement instanceof HTMLInputElement) document.activeElement.blur()
}
