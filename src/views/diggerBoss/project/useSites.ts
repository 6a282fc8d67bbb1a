import type { Asker } from '@/api/endpoints/digMachine'
import { useRows } from '@/composables/useRows'
import { asker } from '@/store/asker'
import { useDiggerBossStore } from '@/store/diggerBoss'

/**
 * All sites of an excavator boss or of his administrator, usually the user. Those that another page has
 * listed are there at once, while the server is asked again.
 */
export function useSites(whose: () => Asker = asker) {
  const store = useDiggerBossStore()
  const ask = () => store.AC_Digger_getProjectList({ ...whose(), isCount: 1 })
  const answer = useRows(ask, { subject: whose })
  return {
    ...answer,
    reload() {
      const known = store.knownSites(whose())
      if (known) answer.data.value = known
      return answer.reload({ keep: !!known })
    },
  }
}
