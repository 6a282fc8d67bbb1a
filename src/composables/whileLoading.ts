import { closeToast, showLoadingToast } from 'vant'
import { nextTick } from 'vue'

/** Says what is going on, and takes no other taps, until an action has ended. */
export async function whileLoading<T>(message: string, action: () => Promise<T>) {
  showLoadingToast({ message, duration: 0, forbidClick: true })
  try {
    return await action()
  } finally {
    // There is only one toast: what the action has said in it meanwhile must stay.
    await nextTick()
    if (document.querySelector('.van-toast--loading')) closeToast()
  }
}
