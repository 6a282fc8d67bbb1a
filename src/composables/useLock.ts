import { ref } from 'vue'

/** For a button that is shown as disabled for a while after its tap. */
export function useLock(milliseconds: number) {
  const isLocked = ref(false)

  function lock() {
    isLocked.value = true
    setTimeout(() => (isLocked.value = false), milliseconds)
  }
  return { isLocked, lock }
}

/** The printer needs its time, and a second tap would give a second ticket. */
export const usePrintLock = () => useLock(10_000)
