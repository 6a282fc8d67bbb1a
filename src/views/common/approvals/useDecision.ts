import { showFailToast, showToast } from 'vant'
import { onDeactivated, shallowReactive, shallowRef } from 'vue'
import { useCommonStore } from '@/store/common'
import { useUserStore } from '@/store/user'
import { failureText } from '@/utils/failure'

export type Verdict = 'agree' | 'refuse'

const results = { agree: '已同意', refuse: '已拒绝' }

interface Answer<Reply> {
  entry: object
  verdict: Verdict
  send: () => Promise<Reply>
  done: (reply: Reply) => void
  /** The homes show how many of these wait. */
  counted?: boolean
}

/** How all lists of requests are answered: one at a time, and each entry once. `DecisionBar` shows it. */
export function useDecision() {
  const running = shallowRef<{ entry: object; verdict: Verdict }>()
  // A reloaded list brings new records: these belong to the list on the screen.
  const answered = shallowReactive(new WeakMap<object, Verdict>())

  onDeactivated(() => (running.value = undefined))

  /** Shows the pressed button busy while the action runs; taps do nothing meanwhile. */
  async function run(entry: object, verdict: Verdict, action: () => Promise<void>) {
    if (running.value) return
    const mine = (running.value = { entry, verdict })
    await action().finally(() => {
      if (running.value === mine) running.value = undefined
    })
  }

  async function answer<Reply>({ entry, verdict, send, done, counted = true }: Answer<Reply>) {
    await run(entry, verdict, async () => {
      try {
        const reply = await send()
        answered.set(entry, verdict)
        if (counted) void useCommonStore().Ac_getPendingCount({ userId: useUserStore().info.id })
        showToast(results[verdict])
        done(reply)
      } catch (failure) {
        showFailToast(failureText(failure, '操作失败，请重试'))
      }
    })
  }

  return {
    run,
    answer,
    isRunning: (entry: object, verdict: Verdict) =>
      running.value?.entry === entry && running.value.verdict === verdict,
    /** What the user has answered, until the list is loaded again. */
    resultOf(entry: object) {
      const verdict = answered.get(entry)
      return verdict && results[verdict]
    },
  }
}

export type Decision = ReturnType<typeof useDecision>
