import { showToast } from 'vant'
import type { JoinApplication } from '@/api/endpoints/common'
import { onShown } from '@/composables/onShown'
import { useCreation } from '@/composables/useCreation'
import { useRows } from '@/composables/useRows'
import { useCommonStore } from '@/store/common'
import { useUserStore } from '@/store/user'
import type { Id } from '@/utils/loose'
import type { Role } from '@/utils/roles'

/** The owner of the dumping site applied to, or the boss. */
export const approverOf = ({ muck_place, approval_step }: JoinApplication) =>
  muck_place?.user ?? approval_step?.[0]?.user

/** Applies to a boss for a role under him: the user's own, unless another is given. */
export function useJoining(role?: Role) {
  const common = useCommonStore()
  const user = useUserStore()
  const roleId = () => role ?? Number(user.info.selectedRole)

  const applications = (as: Id) => common.AC_listByUser({ userId: user.info.id, roleId: as, isDispose: 0 })
  const earlier = useRows(() => applications(roleId()))
  onShown(() => void earlier.reload())

  const create = useCreation('joining', {
    send: (application: Parameters<typeof common.Ac_apply>[0]) => common.Ac_apply(application),
    newest: async (sent) => (await applications(sent.roleId)).data,
    isIt: (application, { mobile }) => approverOf(application)?.mobile === mobile,
    earlier: { idOf: ({ id }) => id, shown: () => earlier.data.value },
  })

  return async (application: { mobile: string; remark: string; projectId?: string }) => {
    const userId = user.info.id
    const mobile = application.mobile.trim()
    await create({ ...application, mobile, userId, approvalSource: 1, roleId: roleId() })
    showToast('申请成功!')
    void common.Ac_getPendingCount({ userId })
  }
}
