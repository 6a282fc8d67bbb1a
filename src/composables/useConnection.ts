import { onDeactivated, onUnmounted, ref } from 'vue'
import { onShown } from './onShown'

/**
 * Whether the device is offline, for a page that reacts to it. A hidden page doesn't: the user may have another
 * role by then. It learns of a lost connection when it is shown again.
 */
export function useConnection({ onLost, onBack }: { onLost(): void; onBack(): void }) {
  const isOffline = ref(false)

  function lose() {
    isOffline.value = true
    onLost()
  }
  function regain() {
    isOffline.value = false
    onBack()
  }
  function rest() {
    removeEventListener('offline', lose)
    removeEventListener('online', regain)
  }

  onShown(() => {
    addEventListener('offline', lose)
    addEventListener('online', regain)
    if (navigator.onLine) isOffline.value = false
    else lose()
  })
  onDeactivated(rest)
  onUnmounted(rest)

  return isOffline
}
