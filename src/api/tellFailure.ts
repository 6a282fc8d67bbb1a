import { showToast, type ToastPosition } from 'vant'
import { failureText, type Wording } from '@/utils/failure'

const told = new WeakSet<object>()

/**
 * Shows a failure as a toast, but each one only once. So an action with words of its own can
 * `throw tellFailure(failure, '…')`, and the page that called it says nothing more.
 */
export function tellFailure(failure: unknown, wording?: Wording, position: ToastPosition = 'middle') {
  const record = typeof failure === 'object' && failure ? failure : {}
  if (!told.has(record)) showToast({ message: failureText(record, wording), position })
  told.add(record)
  return record
}
