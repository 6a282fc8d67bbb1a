import { showFailToast } from 'vant'
import { computed, ref, shallowRef } from 'vue'
import type { ApiReply } from '@/api/request'
import { latestOnly } from '@/utils/latestOnly'
import { is } from '@/utils/loose'
import { errorText } from '@/utils/validate'

type Id = number | string

/** Requests that are read whole; `PendingRows` draws them. `lostText` tells of a lost network. */
export function usePendingList<Row extends { id: Id; status?: Id }>(
  load: () => Promise<ApiReply<Row[] | null>>,
  lostText = '网络信号差，请检查!',
) {
  const rows = shallowRef<Row[]>([])
  const state = ref<'loading' | 'loaded' | 'failed'>('loading')
  const newest = latestOnly()

  function fail({ message, errmsg }: { message?: string; errmsg?: string }) {
    state.value = 'failed'
    showFailToast(errorText({ message }) ? lostText : errmsg || '网络信号差')
  }

  /** Old rows stay until the new ones are there, unless told otherwise. */
  async function reload({ keep = true } = {}) {
    const isNewest = newest()
    state.value = 'loading'
    if (!keep) rows.value = []
    try {
      const reply = await load()
      if (reply.status !== 0) throw reply
      if (!isNewest()) return
      rows.value = reply.data ?? []
      state.value = 'loaded'
    } catch (failure) {
      if (isNewest()) fail(failure as object)
    }
  }

  return {
    rows,
    state,
    /** How many wait for an answer. */
    waiting: computed(() => rows.value.filter(({ status }) => is(status, 0)).length),
    reload,
  }
}
