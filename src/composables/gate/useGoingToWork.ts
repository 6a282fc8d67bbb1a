import dayjs from 'dayjs'
import { ref } from 'vue'
import { jsbridge } from '@/api/jsbridge'
import type { BuildingProject, SiteBoss, StoredSiteConfig } from '@/api/endpoints/project'
import { tellFailure } from '@/api/tellFailure'
import { specialRight } from '@/api/endpoints/user'
import { useAdminStore } from '@/store/admin'
import { bossRight } from '@/store/bossRight'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { parseJson } from '@/utils/json'
import { latestOnly } from '@/utils/latestOnly'
import { is, sameId, toNumber, type Id } from '@/utils/loose'
import { handOverDevices } from './openGate'
import { useGateFamily } from './useGateFamily'
import { usePage } from '@/composables/usePage'

type IsWanted = () => boolean

/** What the boss himself has set for the site, without any defaults. */
export const ownConfigOf = ({ projectConfig }: BuildingProject): StoredSiteConfig =>
  Array.isArray(projectConfig) ? {} : (projectConfig ?? {})

export const isWorking = () => toNumber(useUserStore().working.projectId, 0) > 0

interface BossSettings {
  /** `not_data` -1: administrators whom he limits see no figures at all. */
  authority?: { not_data?: Id }
}

const newestChoice = latestOnly()

/** From a tap on a site to its gate. */
export function useGoingToWork() {
  const family = useGateFamily()
  const page = usePage()
  const project = useProjectStore()
  const user = useUserStore()
  /** The tapped site, until its gate opens. */
  const opening = ref<Id>()

  page.onShown(() => (opening.value = undefined))

  /** When nobody can tell, the gate opens without the figures. */
  async function isLimited({ id, config }: Partial<SiteBoss>) {
    const { authority } = parseJson<BossSettings>(config, {})
    if (!is(authority?.not_data, -1)) return false
    return !!(await bossRight(id ?? '', specialRight.limitDataRange).catch(() => true))
  }

  /** Takes over the site's boss. */
  function takeBoss(site: BuildingProject, seesNoFigures: boolean) {
    project.MU_set_plateConfigList(ownConfigOf(site).plateConfigList)
    project.MU_set_create_user(site.create_user ?? {})
    window.TRV_SCAN_PAGE = seesNoFigures
    localStorage.setItem('TRV_SCAN_PAGE', seesNoFigures ? '1' : '')
    // Tells the gate's panels to clear their plate search.
    localStorage.setItem('PLATE_SEARCH_VALUE', '1')
  }

  function start(site: BuildingProject) {
    const { id: projectId } = site
    const { id: userId, selectedRole: roleId } = user.info
    const isArriving = !isWorking()

    void user.ToWork({ projectId, worktime: dayjs().format('YYYY/MM/DD HH:mm:ss') })
    project.setSelectProject(site)
    if (!family.isDriver)
      useAdminStore()
        .AC_goToWork({ userId, projectId, roleId })
        .catch(() => {})
    const opened = page.router.push(family.scanPage())
    if (!family.isDriver && isArriving) jsbridge.speak({ speakContent: `您已进入${site.title},请开始上班` })
    handOverDevices()
    // The router shows its own message when a page can't be loaded.
    return opened.catch(() => {})
  }

  /** `agree` asks the user the questions that come before work; if he declines, he stays on this page. */
  async function goToWork(site: BuildingProject, agree: (isWanted: IsWanted) => Promise<boolean>) {
    if (sameId(opening.value, site.id)) return
    const isNewest = newestChoice()
    const isHere = page.visit()
    const isWanted = () => isNewest() && isHere()

    opening.value = site.id
    try {
      // How far away the last site was.
      if (!sameId(user.working.projectId, site.id)) project.MU_set_deviant(0)
      const seesNoFigures = await isLimited(site.create_user ?? {})
      if (isWanted() && (await agree(isWanted)) && isWanted()) {
        takeBoss(site, seesNoFigures)
        await start(site)
      }
    } catch (failure) {
      if (isWanted())
        tellFailure(failure, { fallback: '进入工地失败，请重试', fields: ['errmsg', 'msg', 'message'] })
    }
    if (isNewest()) opening.value = undefined
  }

  return { opening, goToWork }
}
