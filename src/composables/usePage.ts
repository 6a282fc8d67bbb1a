import { onActivated, onDeactivated, onUnmounted, shallowRef, watch } from 'vue'
import { useRoute, useRouter, type LocationQuery } from 'vue-router'
import { onShown } from './onShown'

/**
 * Pages are kept alive while hidden. This gives a page its own query (a hidden page's `useRoute()` follows
 * the visible one), and timers and delayed navigations that stop when it is left.
 */
export function usePage() {
  const route = useRoute()
  const router = useRouter()
  const name = route.name
  const query = shallowRef<Record<string, string>>({})
  let showing = 0
  const timers = new Set<ReturnType<typeof setTimeout>>()

  const texts = (all: LocationQuery) =>
    Object.fromEntries(Object.entries(all).map(([key, value]) => [key, String([value].flat()[0] ?? '')]))

  watch(
    () => route.query,
    (all) => {
      if (route.name === name) query.value = texts(all)
    },
    { immediate: true, flush: 'sync' },
  )

  let life: 'shown' | 'hidden' | 'gone' = 'shown'
  // On a return the route changes before `onActivated` fires, so the route is checked too.
  const isAway = () => life === 'gone' || (life === 'hidden' && route.name !== name)

  function rest(next: typeof life) {
    life = next
    showing++
    timers.forEach(clearTimeout)
    timers.clear()
  }
  onActivated(() => (life = 'shown'))
  onDeactivated(() => rest('hidden'))
  onUnmounted(() => rest('gone'))

  /** Runs once after a while, unless the user has left by then. */
  const later = (milliseconds: number, action: () => void) => {
    if (isAway()) return
    const timer = setTimeout(() => {
      timers.delete(timer)
      action()
    }, milliseconds)
    timers.add(timer)
  }

  return {
    /** The page's query as texts; absent members are undefined. */
    query,
    router,
    isAway,
    later,
    /** Runs again and again until the user leaves; start it in `onShown`. */
    every(milliseconds: number, action: () => void) {
      const again = () => {
        action()
        later(milliseconds, again)
      }
      later(milliseconds, again)
    },
    /** Each time the page is shown: the first time and on every return. */
    onShown,
    /** Guards code after an `await`: `const isHere = visit()` before it, `if (isHere()) …` after it. */
    visit() {
      const mine = isAway() ? undefined : showing
      return () => mine === showing
    },
  }
}
