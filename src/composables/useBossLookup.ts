import { showToast } from 'vant'
import { onDeactivated, ref, shallowRef, watch } from 'vue'
import type { ApiReply } from '@/api/request'
import { failureText } from '@/utils/failure'
import { latestOnly } from '@/utils/latestOnly'
import { isValidMobile } from '@/utils/validate'

/**
 * Finds a boss as soon as his whole mobile number is in the field. `find` answers, or rejects with, a status
 * other than 0 when there is none.
 */
export function useBossLookup<Boss extends object>(find: (mobile: string) => Promise<ApiReply<Boss | null>>) {
  const mobile = ref('')
  const boss = shallowRef<Boss | null>(null)
  /** `failed`: nobody knows, because the server gave no answer. */
  const state = ref<'idle' | 'searching' | 'found' | 'missing' | 'failed'>('idle')
  const newest = latestOnly()

  async function search() {
    const isNewest = newest()
    boss.value = null
    state.value = 'idle'
    if (!isValidMobile(mobile.value)) return

    state.value = 'searching'
    try {
      const reply = await find(mobile.value.trim())
      if (!isNewest()) return
      if (reply.status !== 0) throw reply
      boss.value = reply.data
      state.value = 'found'
    } catch (failure) {
      if (!isNewest()) return
      state.value = failure instanceof Error ? 'failed' : 'missing'
      showToast(failureText(failure, '查询失败，请重试'))
    }
  }

  watch(mobile, search, { flush: 'sync' })
  onDeactivated(() => (mobile.value = ''))

  return { mobile, boss, state, search }
}
