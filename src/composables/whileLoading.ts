import { closeToast, showLoadingToast } from 'vant'
import { nextTick, watch } from 'vue'
import { currentRoute } from '@/utils/currentRoute'

/** Vant has a single toast, which may show another message by now. */
function closeLoading() {
  if (document.querySelector('.van-toast--loading')) closeToast()
}

/**
 * Shows a loading toast until the action has ended or the page changes. It blocks taps; where something is only
 * read, `{ forbidClick: false }` lets the user go on.
 */
export async function whileLoading<T>(
  message: string,
  action: () => Promise<T>,
  { forbidClick = true } = {},
) {
  showLoadingToast({ message, duration: 0, forbidClick })
  const unwatch = watch(currentRoute, closeLoading)
  try {
    return await action()
  } finally {
    unwatch()
    await nextTick()
    closeLoading()
  }
}
