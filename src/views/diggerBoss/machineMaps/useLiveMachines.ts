/*
 * Supplies a boss's machines, the sites to narrow them by, and the one machine that is selected.
 * Each showing copies the site and machine recorded in the store into local state, then loads
 * sites and machines side by side. The machine request reads `site` when it runs, so a new choice
 * has to be set before `reload`.
 */
import { computed, ref, shallowRef } from 'vue'
import { diggerBossApi } from '@/api/endpoints/diggerBoss'
import type { BuildingProject } from '@/api/endpoints/project'
import { useAnswer } from '@/composables/useAnswer'
import { usePage } from '@/composables/usePage'
import { useRows } from '@/composables/useRows'
import { asker } from '@/store/asker'
import { useDiggerBossStore } from '@/store/diggerBoss'
import { actingBoss } from '@/store/diggerBoss/actingBoss'
import { useUserStore } from '@/store/user'
import { TRV_DIGGER_BOSS_ID, TRV_IS_SITE_DIGGER } from '@/utils/local_key'
import { sameId, type Id } from '@/utils/loose'
import { Role } from '@/utils/roles'
import { startedFirst } from '../home/sites'

/** A boss's machines on one site or on all, and the one that is selected. They begin as they were handed over. */
export function useLiveMachines() {
  const { onShown } = usePage()
  const store = useDiggerBossStore()
  const user = useUserStore()

  const site = shallowRef<{ id?: Id; title?: string }>({})
  const sites = shallowRef<BuildingProject[]>([])
  const selectedId = ref<Id>()

  async function bossId() {
    // Unless the flag is '1', the boss is that of the recorded machine, or '' without one. With
    // the flag, an administrator's stored id is preferred, and the acting boss is asked for only
    // when there is none.
    if (localStorage.getItem(TRV_IS_SITE_DIGGER) !== '1') return store.diggerRecords.digger?.boss_id ?? ''
    const stored = user.actsAs(Role.diggerAdmin) && localStorage.getItem(TRV_DIGGER_BOSS_ID)
    return stored || (await actingBoss()).userId
  }

  const machines = useRows(
    async () =>
      diggerBossApi.getProjectDiggerList({
        project_id: site.value.id || undefined,
        digger_boss_id: await bossId(),
      }),
    { toast: true },
  )

  const siteAnswer = useAnswer(async (isNewest) => {
    const { data } = await store.AC_Digger_getProjectList({ ...asker(), isCount: 1 })
    if (!isNewest()) return
    sites.value = startedFirst(data)
    // The id is read after the answer has come, so a site chosen meanwhile is the one looked up.
    // No match gives an empty object.
    store.MU_Dig_setSelectedMapProject(data.find(({ id }) => sameId(id, site.value.id)) ?? {})
  })

  onShown(() => {
    const { project, digger } = store.diggerRecords
    // An absent project spreads to an empty object, which means all sites.
    site.value = { ...project }
    selectedId.value = digger?.id
    void siteAnswer.reload()
    void machines.reload()
  })

  // An id that isn't among the rows falls back on the first row, so a filled list always has a
  // selected machine.
  const selected = computed(() => {
    const rows = machines.rows.value
    return rows.length ? (rows.find(({ id }) => sameId(id, selectedId.value)) ?? rows[0]) : undefined
  })

  return {
    site,
    sites,
    machines,
    selected,
    select: ({ id }: { id: Id }) => void (selectedId.value = id),
    /** Choosing no site, or the selected one again, shows all sites. */
    chooseSite(tapped?: BuildingProject) {
      site.value = tapped && !sameId(tapped.id, site.value.id) ? tapped : {}
      store.MU_Dig_setSelectedMapProject(tapped ?? {})
      // The machine selected before may not be on this site; without an id the first row is taken.
      selectedId.value = undefined
      void machines.reload()
    },
  }
}
