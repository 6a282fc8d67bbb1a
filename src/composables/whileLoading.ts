import { closeToast, showLoadingToast } from 'vant'
import { nextTick, watch } from 'vue'
import { currentRoute } from '@/utils/currentRoute'
import { latestOnly } from '@/utils/latestOnly'

const newest = latestOnly()

/**
 * Shows a loading toast until the action has ended or the page changes. It blocks taps; where something is only
 * read, `{ forbidClick: false }` lets the user go on.
 */
export async function whileLoading<T>(
  message: string,
  action: () => Promise<T>,
  { forbidClick = true } = {},
) {
  const isNewest = newest()
  /** Vant has a single toast, which may show another message by now. */
  function close() {
    if (isNewest() && document.querySelector('.van-toast--loading')) closeToast()
  }
  showLoadingToast({ message, duration: 0, forbidClick })
  const unwatch = watch(currentRoute, close)
  try {
    return await action()
  } finally {
    unwatch()
    await nextTick()
    close()
  }
}
