import { onActivated, onDeactivated, type Ref } from 'vue'

/** A scroller inside a page forgets its position while the page is hidden; this restores it. */
export function useScrollMemory(scroller: Ref<HTMLElement | null | undefined>) {
  let top = 0
  onDeactivated(() => (top = scroller.value?.scrollTop ?? 0))
  onActivated(() => {
    if (scroller.value) scroller.value.scrollTop = top
  })
}
