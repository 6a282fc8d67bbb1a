import type { Router } from 'vue-router'
import { useOilStore } from '@/store/oil'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'

const step = (): number => window.history.state?.position ?? 0
let removeGuard = () => {}

/** Redirects the history entries of the previous role to the new home, so the back key can't reach them. */
function closeWayBack(router: Router) {
  let firstStep = step()
  removeGuard()
  removeGuard = router.beforeEach(() => {
    if (step() >= firstStep) return true
    firstStep = step()
    return { path: '/', replace: true }
  })
}

export async function changeRole(role: number, router: Router) {
  const user = useUserStore()
  const { selectedRole: before } = user.info
  if (before && before !== role) closeWayBack(router)
  await user.SetSelectRole(role)
  useProjectStore().MU_clear_pro_list()
  useOilStore().MU_clear_oli_list()
}
