import { onDeactivated, onUnmounted, ref } from 'vue'
import { onShown } from './onShown'

/**
 * Tracks whether the device is offline. The callbacks don't run while the page is hidden, since the user may
 * have another role by then; a lost connection is reported when the page is shown again.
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
