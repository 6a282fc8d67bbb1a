import { showToast } from 'vant'
import { driverOut } from '@/store/asker'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'

/** Tells how a save went, and reloads the gate's prices, including that of the truck whose form is open. */
export function tellSaved(hasChanged: boolean, unchanged: string) {
  if (!hasChanged) return showToast(unchanged)
  showToast('保存成功')
  const { id: projectId } = useProjectStore().Selected
  useOrderStore()
    .AC_Site_getPriceList({ projectId, ...driverOut() })
    .catch(() => {})
}
