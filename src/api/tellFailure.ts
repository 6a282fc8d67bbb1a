import { showToast, type ToastPosition } from 'vant'
import { failureText, type Wording } from '@/utils/failure'

const told = new WeakSet<object>()

/**
 * Shows a failure as a toast, at most once per failure object. An action with its own message can `throw
 * tellFailure(failure, '…')`, and the calling page shows no second toast.
 */
export function tellFailure(failure: unknown, wording?: Wording, position: ToastPosition = 'middle') {
  const record = typeof failure === 'object' && failure ? failure : {}
  if (!told.has(record)) showToast({ message: failureText(record, wording), position })
  told.add(record)
  return record
}

/** Thrown by an action that the user has called off himself: he needn't be told. */
export const calledOff = {}
told.add(calledOff)
