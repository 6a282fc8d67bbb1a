import { watch } from 'vue'
import type { usePage } from '@/composables/usePage'

/** Calls `show` at each showing of a page, and when its address names another order while it is shown. */
export function onOrderShown(page: ReturnType<typeof usePage>, show: () => void) {
  let isHere = () => false
  page.onShown(() => {
    isHere = page.visit()
    show()
  })
  watch(page.query, () => isHere() && show())
}
