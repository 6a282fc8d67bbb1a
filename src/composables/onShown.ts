import { nextTick, onActivated, onMounted } from 'vue'

/**
 * Each time a page or widget is shown, the first time included. `onActivated` alone misses the first time of a
 * widget that appears later than its page.
 */
export function onShown(action: () => void) {
  let isActivated = false
  onActivated(() => {
    isActivated = true
    action()
  })
  onMounted(() => nextTick(() => isActivated || action()))
}
