/*
 * Holds the chosen site, group and filter text of the truck list and reloads the trucks when the
 * site or the group changes. Choosing a site resets the group and fetches the new site's groups,
 * while choosing a group reloads the trucks alone. A visit may start with just a site's title, and
 * its id is then looked up in the list of sites.
 */
import { ref, shallowRef } from 'vue'
import { usePage } from '@/composables/usePage'
import { useRows } from '@/composables/useRows'
import { useCarBossStore } from '@/store/carBoss'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { listOf, type Id } from '@/utils/loose'

interface Choice {
  id: Id
  title: string
}

export const ALL_SITES: Choice = { id: 0, title: '全部项目' }
const ALL_TEAMS: Choice = { id: 0, title: '全部' }

/** The site and the group whose trucks are shown, and what else can be chosen. */
export function useFleetChoice(loadCars: (change: { ofNewSite: boolean }) => unknown) {
  const page = usePage()
  const user = useUserStore()
  const site = shallowRef(ALL_SITES)
  const team = shallowRef(ALL_TEAMS)
  const filter = ref('')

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
    // Drops groups without an id, as 0 already stands for all.
    const groups = listOf(data).filter(({ id }) => id)
    const choices = groups.map(({ id, car_group_name }) => ({ id, title: car_group_name }))
    return { data: choices.length ? [ALL_TEAMS, ...choices] : [] }
  })

  function showSite(chosen: Choice) {
    // Set before the reload, since the request for groups reads site.
    site.value = chosen
    void teams.reload()
    loadCars({ ofNewSite: true })
  }

  function chooseSite(chosen: Choice) {
    team.value = ALL_TEAMS
    filter.value = ''
    showSite(chosen)
  }

  function chooseTeam(chosen: Choice) {
    team.value = chosen
    filter.value = ''
    loadCars({ ofNewSite: false })
  }

  /** Begins a visit with the site of this title, or with all. */
  async function startWith(title?: string) {
    filter.value = ''
    team.value = ALL_TEAMS
    const loading = sites.reload()
    if (!title) return showSite(ALL_SITES)
    const isHere = page.visit()
    // Shows the title with a provisional id of 0 until the list is there. The shallowRef keeps
    // this very object, so the check after the wait tells whether another site was chosen
    // meanwhile.
    const awaited = (site.value = { id: 0, title })
    await loading
    if (isHere() && site.value === awaited)
      showSite(sites.rows.value.find((one) => one.title === title) ?? ALL_SITES)
  }

  return { site, team, filter, sites, teams, chooseSite, chooseTeam, startWith }
}
