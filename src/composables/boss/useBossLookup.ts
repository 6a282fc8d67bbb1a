import { computed, onDeactivated, ref, watch } from 'vue'
import type { ApiReply } from '@/api/request'
import type { Wording } from '@/utils/failure'
import { isValidMobile } from '@/utils/validate'
import { useAnswer } from '@/composables/useAnswer'

/**
 * Finds a boss as soon as his whole mobile number is in the field. `find` answers, or rejects with, a status
 * other than 0 when there is none.
 */
export function useBossLookup<Boss extends object>(
  find: (mobile: string) => Promise<ApiReply<Boss | null>>,
  wording: Wording = '查询失败，请重试',
) {
  const mobile = ref('')
  const isWhole = computed(() => isValidMobile(mobile.value))

  const ask = async () => (isWhole.value ? find(mobile.value.trim()) : undefined)
  const answer = useAnswer(ask, { wording, toast: true })
  const boss = computed(() => answer.data.value ?? null)
  const search = () => answer.reload()

  /** 'failed': the server gave no answer, so it is unknown whether the boss exists. */
  const state = computed(() => {
    if (!isWhole.value) return 'idle'
    if (answer.state.value === 'loading') return 'searching'
    if (boss.value) return 'found'
    return answer.cause.value instanceof Error ? 'failed' : 'missing'
  })

  watch(mobile, search, { flush: 'sync' })
  onDeactivated(() => (mobile.value = ''))

  return { mobile, boss, state, search }
}
