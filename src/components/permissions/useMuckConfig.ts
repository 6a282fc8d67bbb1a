/*
 * Reads the user's `muck` record and saves changes to its `authority`, with queued saves and
 * failures left to `useSavedChoice`.
 */
import { computed } from 'vue'
import type { Authority, BossConfig } from '@/api/endpoints/user'
import { useUserStore } from '@/store/user'
import { useSavedChoice } from './useSavedChoice'

/** The boss's own configuration, of which his permission pages change the `authority`. */
export function useMuckConfig({ keep = false } = {}) {
  const user = useUserStore()
  const { answer, shown, save } = useSavedChoice<BossConfig>(
    async () => ({ ...(await user.AC_getConfig({ userId: user.info.id, type: 'muck' })).data }),
    (muck) => user.AC_setConfig({ userId: user.info.id, muck }),
    { skipsOvertaken: true, keep },
  )
  const authority = computed<Authority>(() => ({ ...shown.value?.authority }))

  return {
    answer,
    authority,
    // `AC_setConfig` gets the whole record, so a change is laid over what is shown, which includes
    // a choice that is still being saved.
    saveAuthority: (change: Authority) =>
      save({ ...shown.value, authority: { ...authority.value, ...change } }),
  }
}
