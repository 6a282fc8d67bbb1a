import { watch, type Ref } from 'vue'

/**
 * Closes a sheet after its request: `const close = closing()` before the `await`, `close()` after it. That does
 * nothing once the sheet has been opened anew, for something else.
 */
export function useClosing(show: Ref<boolean>) {
  let opening = 0
  watch(show, (isOpen) => isOpen && opening++)

  return () => {
    const mine = opening
    return () => {
      if (mine === opening) show.value = false
    }
  }
}
