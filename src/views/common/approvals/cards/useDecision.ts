import { showToast } from 'vant'
import { shallowReactive, shallowRef } from 'vue'
import { useSending } from '@/composables/useSending'
import { useCommonStore } from '@/store/common'
import { useUserStore } from '@/store/user'
import type { Wording } from '@/utils/failure'

export type Verdict = 'agree' | 'refuse'

const results = { agree: '已同意', refuse: '已拒绝' }

interface Answer {
  entry: object
  verdict: Verdict
  send: () => Promise<unknown>
  /** These requests count towards the badge on the home page. */
  counted?: boolean
}

/**
 * How all lists of requests are answered: one at a time, and each entry once. `DecisionBar` shows it. `reload` reads
 * the list again: somebody else may have answered.
 */
export function useDecision({ reload }: { reload: () => unknown }) {
  const { sending, send: once } = useSending({ reload })
  const pressed = shallowRef<{ entry: object; verdict: Verdict }>()
  // Keyed by row object, so that the verdicts are dropped when the list is reloaded.
  const answered = shallowReactive(new WeakMap<object, Verdict>())

  /** Shows the pressed button busy while the action runs. */
  const run = (entry: object, verdict: Verdict, action: () => Promise<void>, wording?: Wording) =>
    once(() => {
      pressed.value = { entry, verdict }
      return action()
    }, wording)

  const answer = ({ entry, verdict, send, counted = true }: Answer) =>
    run(entry, verdict, async () => {
      await send()
      answered.set(entry, verdict)
      if (counted) void useCommonStore().Ac_getPendingCount({ userId: useUserStore().info.id })
      showToast(results[verdict])
    })

  return {
    run,
    answer,
    isRunning: (entry: object, verdict: Verdict) =>
      sending.value && pressed.value?.entry === entry && pressed.value.verdict === verdict,
    /** What the user has answered, until the list is loaded again. */
    resultOf(entry: object) {
      const verdict = answered.get(entry)
      return verdict && results[verdict]
    },
  }
}

export type Decision = ReturnType<typeof useDecision>
