import { computed, shallowReactive } from 'vue'
import { tellFailure } from '@/api/tellFailure'
import type { DiggerBossConfig } from '@/api/endpoints/diggerBoss'
import type { Asker } from '@/api/endpoints/digMachine'
import { onShown } from '@/composables/onShown'
import { useAnswer } from '@/composables/useAnswer'
import { asker } from '@/store/asker'
import { useDiggerBossStore } from '@/store/diggerBoss'
import type { ConfigPatch } from '@/store/diggerBoss/config'
import type { Id } from '@/utils/loose'
import { Role } from '@/utils/roles'

/** The boss whose configuration an administrator has opened, or else the user. */
export function configOwner(roleId: Id = Role.diggerBoss): Asker {
  const store = useDiggerBossStore()
  store.followUser()
  return store.bossId ? { userId: store.bossId, roleId } : asker()
}

/** The boss's configuration including the pending changes. A failed save shows a toast and is reverted. */
export function useConfigChanges(owner: () => Asker) {
  const store = useDiggerBossStore()
  const unsaved = shallowReactive(new Set<DiggerBossConfig>())

  return {
    config: computed<DiggerBossConfig>(() => Object.assign({}, store.config, ...unsaved)),
    /** True once it is saved. */
    async save(change: DiggerBossConfig, patch: ConfigPatch = change) {
      unsaved.add(change)
      try {
        await store.saveConfig(patch, owner())
        return true
      } catch (failure) {
        tellFailure(failure)
        return false
      } finally {
        unsaved.delete(change)
      }
    },
  }
}

/** For a page of one setting. Loads the configuration if it is missing, or with `fresh` at every showing. */
export function useSettings(owner: () => Asker = configOwner, { fresh = false } = {}) {
  const store = useDiggerBossStore()
  const answer = useAnswer(async () => {
    if (fresh || !store.holdsConfigOf(owner())) await store.loadConfig(owner())
    return { data: true }
  })
  onShown(() => void answer.reload({ keep: store.holdsConfigOf(owner()) }))
  return { answer, ...useConfigChanges(owner) }
}
