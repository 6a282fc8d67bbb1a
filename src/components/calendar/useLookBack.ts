import dayjs from 'dayjs'
import { ref } from 'vue'
import { askBossLimits } from '@/composables/boss/bossLimits'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { currentRoute } from '@/utils/currentRoute'
import { latestOnly } from '@/utils/latestOnly'
import type { Id } from '@/utils/loose'
import { Role } from '@/utils/roles'
import { selectableDays } from './ranges'

const twoYears = () => selectableDays(24)

/** The days that can be chosen. A site boss may limit how far back his administrators can look. */
export function useLookBack() {
  const project = useProjectStore()
  const user = useUserStore()
  const days = ref(twoYears())
  const newest = latestOnly()

  function reset() {
    newest()
    days.value = twoYears()
    project.MU_Calendar_min_date('')
    user.SET_MODIFY_BTN({ bool: false, limitModifyTime: 0 })
  }

  /** Without an id it is the boss of the site where the user is at work. */
  async function limit(bossId: Id = project.create_user.id ?? '') {
    reset()
    const isAdministrator = user.actsAs(Role.siteAdmin)
    if (!isAdministrator || !bossId || currentRoute.path === '/siteBoss/projectDetail') return
    const isNewest = newest()
    const limits = await askBossLimits(bossId)
    const seeing = limits.firstDay().then((first) => {
      if (!first || !isNewest()) return
      days.value = [first, dayjs().endOf('day').toDate()]
      project.MU_Calendar_min_date(first)
    })
    const changing = limits.modification().then((limited) => {
      if (limited && isNewest()) user.SET_MODIFY_BTN(limited)
    })
    await Promise.all([seeing, changing])
  }

  return {
    days,
    /** If the request fails, no limit is applied. */
    limit: (bossId?: Id) => limit(bossId).catch(() => {}),
  }
}
