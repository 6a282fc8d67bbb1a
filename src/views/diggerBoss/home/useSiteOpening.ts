/*
 * Handles a tap on a site: notes the site in the store, fetches its map data, stores that too and
 * goes to the project page of the boss or of his administrator. `opening` holds the site's id
 * meanwhile. A later tap overrides an earlier one.
 */
import { ref } from 'vue'
import { diggerBossApi } from '@/api/endpoints/diggerBoss'
import type { BuildingProject } from '@/api/endpoints/project'
import { tellFailure } from '@/api/tellFailure'
import { usePage } from '@/composables/usePage'
import { asker } from '@/store/asker'
import { useDiggerBossStore } from '@/store/diggerBoss'
import { latestOnly } from '@/utils/latestOnly'
import { TRV_DIGGER_BOSS_ID } from '@/utils/local_key'
import type { Id } from '@/utils/loose'

/** A site's page opens once the machines at work there are known. */
export function useSiteOpening(isAdmin: boolean) {
  const store = useDiggerBossStore()
  const { router, visit } = usePage()
  const opening = ref<Id>()
  const newestTap = latestOnly()

  // `useLiveMachines` reads this id back for an administrator.
  async function noteBoss() {
    const boss = await store.findBoss()
    if (boss?.id) localStorage.setItem(TRV_DIGGER_BOSS_ID, String(boss.id))
  }

  async function open(site: BuildingProject) {
    // Both are taken before the first wait, so that they stand for this tap and this visit.
    const [isNewest, isHere] = [newestTap(), visit()]
    store.MU_Dig_setSelectedProject(site)
    opening.value = site.id
    try {
      const { data } = await diggerBossApi.getMapDataByWorkUser({ ...asker(), projectId: site.id })
      if (!isNewest() || !isHere()) return
      // Not awaited: the page opens without it, and its failure is told separately.
      if (isAdmin) noteBoss().catch(tellFailure)
      store.SET_mapPointData(data)
      await router.push(isAdmin ? '/diggerAdmin/projectView' : '/diggerBoss/diggerProjectView')
    } catch (failure) {
      if (isNewest() && isHere()) tellFailure(failure)
    } finally {
      // An overtaken tap must not clear `opening`, which names the newer site by then.
      if (isNewest()) opening.value = undefined
    }
  }

  return { opening, open }
}
