import { approverOf } from '@/composables/boss/useJoining'
import { useCreation } from '@/composables/useCreation'
import { useCommonStore } from '@/store/common'
import { is } from '@/utils/loose'
import { placeOf } from '../approvals/joining/joinApplication'
import type { applicationOf } from './invited'

/** Sends the application that follows from an invitation: once, also when its link is opened again. */
export function useAcceptance() {
  const common = useCommonStore()
  const apply = useCreation('invitation', {
    send: (application: ReturnType<typeof applicationOf>) => common.Ac_apply(application),
    newest: async ({ userId, roleId }) => (await common.AC_listByUser({ userId, roleId, isDispose: 0 })).data,
    // Who was refused, or whose application has expired, may apply again.
    isIt: (row, { mobile, projectId }) =>
      !is(row.status, 3) &&
      !is(row.status, 5) &&
      approverOf(row)?.mobile === mobile &&
      String(placeOf(row)?.id ?? '') === projectId,
    earlier: { idOf: ({ id }) => id },
  })

  return (application: ReturnType<typeof applicationOf>) =>
    apply(application, [application.mobile, application.roleId, application.projectId].join())
}
