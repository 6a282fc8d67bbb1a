import type { Router } from 'vue-router'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { parseJson } from '@/utils/json'

/** Roles share the keys for site and shift, so the old role's values are saved, the new role's restored. */
function swapDuty(userId: number, before: number, next: number) {
  const keys = [`work${userId}`, 'work_type_pop']
  const asideKey = (role: number) => `dutyAside_${userId}_${role}`
  const duty = parseJson<(string | null)[]>(localStorage.getItem(asideKey(next)), [])
  localStorage.removeItem(asideKey(next))
  localStorage.setItem(asideKey(before), JSON.stringify(keys.map((key) => localStorage.getItem(key))))
  keys.forEach((key, i) => (duty[i] ? localStorage.setItem(key, duty[i]) : localStorage.removeItem(key)))
  useUserStore().TO_WORK(parseJson(duty[0], {}))
}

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

/** Switches the role. The old role's duty continues when the user returns to that role. */
export async function changeRole(role: number, router: Router) {
  const user = useUserStore()
  const { id, selectedRole: before } = user.info
  if (before && before !== role) {
    swapDuty(id, before, role)
    closeWayBack(router)
  }
  await user.SetSelectRole(role)
  useProjectStore().MU_clear_pro_list()
}
