import { ref } from 'vue'

/** The swipe threshold, as a fraction of the element's width. */
const FAR_ENOUGH = 0.3

/** Follows a finger sideways. A swipe to the left is a step of 1, to the right of -1. */
export function useSwipe(onSwipe: (step: number) => void) {
  /** How far the finger has moved, in widths of the element. */
  const offset = ref(0)
  let start: { x: number; y: number; width: number } | undefined

  function pointerdown({ clientX: x, clientY: y, currentTarget }: PointerEvent) {
    start = { x, y, width: (currentTarget as HTMLElement).offsetWidth }
  }

  function pointermove({ clientX, clientY }: PointerEvent) {
    if (!start) return
    const across = clientX - start.x
    offset.value = Math.abs(across) > Math.abs(clientY - start.y) ? across / start.width : 0
  }

  function pointercancel() {
    start = undefined
    offset.value = 0
  }

  function pointerup() {
    if (Math.abs(offset.value) > FAR_ENOUGH) onSwipe(-Math.sign(offset.value))
    pointercancel()
  }

  return {
    offset,
    listeners: { pointerdown, pointermove, pointerup, pointerleave: pointerup, pointercancel },
  }
}
