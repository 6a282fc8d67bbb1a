import { ref, shallowRef } from 'vue'
import { tellFailure } from '@/api/tellFailure'
import { failureText, type Wording } from '@/utils/failure'
import { latestOnly } from '@/utils/latestOnly'

export interface Loading {
  /** The page's own failure messages. */
  wording?: Wording
  /** Also shows a failure as a toast. */
  toast?: boolean
}

export interface Asking extends Loading {
  /** Identifies what is requested. While it stays the same, a reload keeps showing the old answer. */
  subject?: () => unknown
}

/**
 * One request with its loading state; `AnswerFrame` renders it. `ask` gives a reply, `{ data }` made of
 * several, or nothing when a store keeps the answer. Only the newest request counts: check `isNewest()`
 * before any side effect.
 */
export function useAnswer<Data>(
  ask: (isNewest: () => boolean) => Promise<{ data: Data | null | undefined; status?: number } | void>,
  { wording = '加载失败，请重试', toast = false, subject }: Asking = {},
) {
  const data = shallowRef<Data>()
  const state = ref<'loading' | 'ready' | 'failed'>('loading')
  const cause = shallowRef<unknown>()
  const failure = ref('')
  const newest = latestOnly()
  let outcome: Promise<boolean>
  let lastSubject: string | undefined

  async function load(isNewest: () => boolean): Promise<boolean> {
    try {
      const reply = await ask(isNewest)
      if (reply?.status) throw reply
      if (isNewest()) {
        data.value = reply?.data ?? undefined
        state.value = 'ready'
      }
    } catch (error) {
      if (isNewest()) {
        cause.value = error
        failure.value = failureText(error, wording)
        state.value = 'failed'
        if (toast) tellFailure(error, wording)
      }
    }
    return isNewest() ? state.value === 'ready' : outcome
  }

  return {
    data,
    state,
    /** What went wrong, while the state is 'failed': as a message, and as the thrown value. */
    failure,
    cause,
    /** Never rejects: true once the newest answer is there. `keep` leaves the old one on the screen meanwhile. */
    reload({ keep = false } = {}) {
      state.value = 'loading'
      const asked = JSON.stringify(subject?.())
      if (!keep && !(asked && asked === lastSubject)) data.value = undefined
      lastSubject = asked
      return (outcome = load(newest()))
    },
  }
}

/** What `AnswerFrame` needs. */
export type Answer<Data> = Omit<ReturnType<typeof useAnswer<Data>>, 'cause'>
