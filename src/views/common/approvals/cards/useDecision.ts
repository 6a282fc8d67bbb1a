import { showToast } from 'vant'
import { shallowReactive, shallowRef } from 'vue'
import { useSending } from '@/composables/useSending'
import { useCommonStore } from '@/store/common'
import { useUserStore } from '@/store/user'
import type { Wording } from '@/utils/failure'
import { sameId, type Id } from '@/utils/loose'

export type Verdict = 'agree' | 'refuse'

const results = { agree: '已同意', refuse: '已拒绝' }

export interface Entry {
  id: Id
  create_time?: string
}

interface Answer {
  entry: Entry
  verdict: Verdict
  send: () => Promise<unknown>
  /** Whether the pending requests are counted again after an answer. */
  counted?: boolean
}

/** Whoever applies again after a refusal may get the same id. */
const keyOf = ({ id, create_time }: Entry) => `${id} ${create_time}`

/**
 * How all lists of requests are answered: one at a time, and each entry once. `DecisionBar` shows it. `reload` reads
 * the list again: somebody else may have answered.
 */
export function useDecision({ reload }: { reload: () => unknown }) {
  const { sending, send: once } = useSending({ reload })
  const pressed = shallowRef<{ entry: Entry; verdict: Verdict }>()
  // Not by the entry itself: a list that was asked for before the answer may still replace it.
  const answered = shallowReactive(new Map<string, Verdict>())

  /** Shows the pressed button busy while the action runs. */
  const run = (entry: Entry, verdict: Verdict, action: () => Promise<void>, wording?: Wording) =>
    once(() => {
      pressed.value = { entry, verdict }
      return action()
    }, wording)

  const answer = ({ entry, verdict, send, counted = true }: Answer) =>
    run(entry, verdict, async () => {
      await send()
      answered.set(keyOf(entry), verdict)
      if (counted) void useCommonStore().Ac_getPendingCount({ userId: useUserStore().info.id })
      showToast(results[verdict])
    })

  return {
    run,
    answer,
    isRunning: ({ id }: Entry, verdict: Verdict) =>
      sending.value && sameId(pressed.value?.entry.id, id) && pressed.value?.verdict === verdict,
    /** What the user has answered. */
    resultOf(entry: Entry) {
      const verdict = answered.get(keyOf(entry))
      return verdict && results[verdict]
    },
  }
}

export type Decision = ReturnType<typeof useDecision>
