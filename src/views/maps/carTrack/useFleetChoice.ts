import { computed, shallowRef } from 'vue'
import { useRows } from '@/composables/useRows'
import { useCarBossStore } from '@/store/carBoss'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { listOf, type Id } from '@/utils/loose'

export interface Choice {
  id: Id
  title: string
}

export const ALL_SITES: Choice = { id: 0, title: '全部项目' }
export const ALL_TEAMS: Choice = { id: 0, title: '全部' }

/** The site and the group whose trucks are shown, and what else can be chosen. */
export function useFleetChoice() {
  const user = useUserStore()
  const site = shallowRef(ALL_SITES)
  const team = shallowRef(ALL_TEAMS)

  const sites = useRows(async () => ({
    data: await useProjectStore().getProjectListAll({ isCount: 0, isCache: 0, isPage: 0 }),
  }))

  const teams = useRows(async () => {
    const { data } = await useCarBossStore().AC_carTeamList({
      teamUserId: user.info.id,
      noProjectId: 1,
      roleId: user.info.selectedRole,
      projectId: site.value.id ? String(site.value.id) : undefined,
    })
    const groups = listOf(data).filter(({ id }) => id)
    const choices = groups.map(({ id, car_group_name }) => ({ id, title: car_group_name }))
    return { data: choices.length ? [ALL_TEAMS, ...choices] : [] }
  })

  return { site, team, sites, teams, siteChoices: computed(() => [ALL_SITES, ...sites.rows.value]) }
}
