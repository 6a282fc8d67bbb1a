import type { Asker } from '@/api/endpoints/digMachine'
import { useDigMachineStore } from '@/store/digMachine'
import { workQueue } from '@/store/digMachine/workQueue'
import { useDiggerBossStore } from '@/store/diggerBoss'
import { useUserStore } from '@/store/user'
import { isLostNetwork } from '@/utils/failure'
import { Role } from '@/utils/roles'

const RETRY_DELAY = 60_000

/** Once per page load and user, in every role: is the user on duty on an excavator? */
export async function restoreExcavatorShift() {
  const { info } = useUserStore()
  const digMachine = useDigMachineStore()
  const signedIn = info.id || info.token || localStorage.getItem('TOKEN')
  if (!signedIn) return
  digMachine.followUser()
  // Runs on every call, since the user may switch to this role later.
  if (useUserStore().actsAs(Role.diggerDriver)) void workQueue.resume()
  if (!digMachine.getDataFlag) return

  const query = { userId: info.id, roleId: Role.diggerDriver }
  void useDiggerBossStore().AC_Digger_config(query)
  await askAttendance(query)
}

/** Without an answer the position upload of a running shift wouldn't begin, so a lost question is asked again. */
async function askAttendance(query: Asker) {
  const digMachine = useDigMachineStore()
  const isSameUser = () => useUserStore().info.id === query.userId
  try {
    await digMachine.AC_getDiggerGetUserAttendanceStatus(query)
  } catch (failure) {
    if (isLostNetwork(failure)) setTimeout(() => isSameUser() && void askAttendance(query), RETRY_DELAY)
    return
  }
  // The page may have been loaded anew on the workbench, in the middle of a shift.
  if (digMachine.WorkingInfo.id) await digMachine.AC_getAppData()
}
