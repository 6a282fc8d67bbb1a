import { ref, shallowRef } from 'vue'
import type { ApiReply } from '@/api/request'
import { latestOnly } from '@/utils/latestOnly'

/** Figures that come with a single reply. `AnswerFrame` draws them. */
export function useAnswer<Data>(ask: () => Promise<ApiReply<Data>>) {
  const data = shallowRef<Data>()
  const state = ref<'loading' | 'failed' | 'done'>('loading')
  const newest = latestOnly()

  return {
    data,
    state,
    /** `keep` leaves the old figures on the screen until the new ones are there. */
    async reload({ keep = false } = {}) {
      const isNewest = newest()
      state.value = 'loading'
      if (!keep) data.value = undefined
      try {
        const reply = await ask()
        if (!isNewest()) return
        data.value = reply.data
        state.value = 'done'
      } catch {
        if (isNewest()) state.value = 'failed'
      }
    },
  }
}
