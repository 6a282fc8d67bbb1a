import { onUnmounted, ref } from 'vue'

const measure = () => 1.2 * parseFloat(getComputedStyle(document.documentElement).fontSize)

/** The height of a wheel's row in pixels. Vant measures a rem only once, but a tablet can be turned. */
export function useWheelRow() {
  const height = ref(measure())
  const fit = () => (height.value = measure())
  window.addEventListener('resize', fit)
  onUnmounted(() => window.removeEventListener('resize', fit))
  return height
}
