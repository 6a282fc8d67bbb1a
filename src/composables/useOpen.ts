import { onDeactivated, ref } from 'vue'

/** Whether a dialog of this page is open. It doesn't wait for the user when he leaves the page. */
export function useOpen() {
  const open = ref(false)
  onDeactivated(() => (open.value = false))
  return open
}
