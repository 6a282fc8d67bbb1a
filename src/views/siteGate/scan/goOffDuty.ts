/*
 * Resets the duty state on the phone and tells the server on the side, so a request that fails
 * holds nothing up.
 */
import { useAdminStore } from '@/store/admin'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { chosenShift } from '@/utils/chosenShift'

/** Goes off duty at once, without waiting for the server. */
export function goOffDuty({ keepsLinks }: { keepsLinks: boolean }) {
  const admin = useAdminStore()
  const user = useUserStore()
  // Taken out before the calls below, so the request names this user and role whatever they
  // change.
  const { id: userId, selectedRole: roleId } = user.info
  admin.ClearAdminCache()
  void user.ToWork({})
  admin.AC_goOffWork({ userId, roleId, projectId: useProjectStore().Selected.id }).catch(() => {})
  chosenShift.remove()
  if (keepsLinks) return
  for (const { ws } of [admin.wagonIn, admin.wagonOut, admin.carCameraIn, admin.carCameraOut]) ws?.close()
}
