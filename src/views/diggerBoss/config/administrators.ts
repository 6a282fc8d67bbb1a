/*
 * Fetches the users with the digger administrator role, asking in the user's selected role, and
 * returns them as a list.
 */
import { useDigMachineStore } from '@/store/digMachine'
import { useUserStore } from '@/store/user'
import { listOf } from '@/utils/loose'
import { Role } from '@/utils/roles'

export async function findAdministrators() {
  const roleId = useUserStore().info.selectedRole
  const { data } = await useDigMachineStore().AC_getUserByRoleList({ roleId, type: Role.diggerAdmin })
  return listOf(data)
}
