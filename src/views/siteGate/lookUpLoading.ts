import { useProjectStore } from '@/store/project'
import { isFollowedPlate } from '@/store/order/order_data'
import { useUserStore } from '@/store/user'

/** For trucks that are followed to their unloading place. The release goes on whatever the server answers. */
export async function lookUpLoading(carPlate: string) {
  const project = useProjectStore()
  if (!carPlate || !isFollowedPlate(project.plateConfigList, carPlate)) return
  const { id: userId, selectedRole: roleId } = useUserStore().info
  const query = { userId, roleId, carPlate, projectId: project.Selected.id }
  await project.AC_getCarPlateLoading(query).catch(() => {})
}
