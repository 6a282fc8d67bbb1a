import { isLostNetwork } from './failure'

/**
 * Calls `reload` when the server has answered a request. A refusal counts too: it may mean that the last try has
 * arrived, though its answer was lost.
 */
export async function onceAnswered<Reply>(request: Promise<Reply>, reload: () => unknown) {
  try {
    const reply = await request
    void reload()
    return reply
  } catch (failure) {
    if (!isLostNetwork(failure)) void reload()
    throw failure
  }
}
