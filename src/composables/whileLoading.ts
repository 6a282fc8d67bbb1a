import { closeToast, showLoadingToast } from 'vant'

/** Says what is going on, and takes no other taps, until an action has ended. */
export async function whileLoading<T>(message: string, action: () => Promise<T>) {
  showLoadingToast({ message, duration: 0, forbidClick: true })
  try {
    return await action()
  } finally {
    closeToast()
  }
}
