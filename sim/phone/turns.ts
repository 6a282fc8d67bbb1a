const fail = (target: EventTarget) => target.dispatchEvent(new ProgressEvent('error'))

/**
 * Calls go over several connections and may overtake each other. So each gets a sequence number (a request
 * in a header), by which the log restores their order.
 */
export function numberCalls(first: number, isOffline: () => boolean) {
  let turn = first
  const nextTurn = () => ++turn

  window.XMLHttpRequest = class extends XMLHttpRequest {
    send(body?: XMLHttpRequestBodyInit) {
      // Nothing leaves the phone.
      if (isOffline()) return void setTimeout(() => [this.upload, this].forEach(fail))
      this.setRequestHeader('turn', String(nextTurn()))
      super.send(body)
    }
  }
  return nextTurn
}
