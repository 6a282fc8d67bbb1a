import { showToast } from 'vant'
import type { JoinApplication } from '@/api/endpoints/common'
import { useCreation } from '@/composables/useCreation'
import { useCommonStore } from '@/store/common'
import { useUserStore } from '@/store/user'
import type { Role } from '@/utils/roles'

/** The owner of the dumping site applied to, or the boss. */
export const approverOf = ({ muck_place, approval_step }: JoinApplication) =>
  muck_place?.user ?? approval_step?.[0]?.user

/** Applies to a boss for a role under him: the user's own, unless another is given. */
export function useJoining(role?: Role) {
  const common = useCommonStore()
  const user = useUserStore()
  const create = useCreation(common.Ac_apply, ({ mobile, projectId }) => `${mobile} ${projectId}`)

  return async (application: { mobile: string; remark: string; projectId?: string }) => {
    const { id: userId, selectedRole } = user.info
    const mobile = application.mobile.trim()
    await create({ ...application, mobile, userId, approvalSource: 1, roleId: role ?? Number(selectedRole) })
    showToast('申请成功!')
    void common.Ac_getPendingCount({ userId })
  }
}
