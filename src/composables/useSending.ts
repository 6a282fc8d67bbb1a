import { ref } from 'vue'

/** One tap, one request: while an action runs, `sending` is true and further taps do nothing. */
export function useSending() {
  const sending = ref(false)

  async function send(action: () => Promise<unknown>) {
    if (sending.value) return
    sending.value = true
    try {
      await action()
    } finally {
      sending.value = false
    }
  }
  return { sending, send }
}
