import { isLostNetwork } from './failure'

/**
 * Sends what can be done only once, as ending a shift. The server may have done it although its answer was
 * lost: then the next try asks first, because it would be refused.
 */
export function unlessDone(isDone: () => Promise<boolean>) {
  let isAnswerLost = false

  return async <Reply>(send: () => Promise<Reply>) => {
    if (isAnswerLost && (await isDone())) {
      isAnswerLost = false
      return
    }
    try {
      const reply = await send()
      isAnswerLost = false
      return reply
    } catch (failure) {
      isAnswerLost ||= isLostNetwork(failure)
      throw failure
    }
  }
}
