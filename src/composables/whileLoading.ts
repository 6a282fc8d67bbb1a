import { closeToast, showLoadingToast } from 'vant'
import { nextTick } from 'vue'

/** Shows a loading toast, which blocks taps, until the action has ended. */
export async function whileLoading<T>(message: string, action: () => Promise<T>) {
  showLoadingToast({ message, duration: 0, forbidClick: true })
  try {
    return await action()
  } finally {
    // Vant has a single toast: close it only if the action hasn't replaced it with its own message.
    await nextTick()
    if (document.querySelector('.van-toast--loading')) closeToast()
  }
}
