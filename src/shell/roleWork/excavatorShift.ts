import { useDigMachineStore } from '@/store/digMachine'
import { useDiggerBossStore } from '@/store/diggerBoss'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'

/** Once per page load, in every role: is the user on duty on an excavator? */
export async function restoreExcavatorShift() {
  const { info } = useUserStore()
  const digMachine = useDigMachineStore()
  const signedIn = info.id || info.token || localStorage.getItem('TOKEN')
  if (!signedIn || !digMachine.getDataFlag) return

  const query = { userId: info.id, roleId: Role.diggerDriver }
  void useDiggerBossStore().AC_Digger_config(query)
  const { data } = await digMachine.AC_getDiggerGetUserAttendanceStatus(query)
  digMachine.AC_Dig_workingStatus(
    data ? { ...data, diggerId: data.digger_id_FK, initFlag: 'truck' } : undefined,
  )
}
