import { carBossApi } from '@/api/endpoints/carBoss'
import { useCarBossStore } from '@/store/carBoss'
import { useUserStore } from '@/store/user'
import { show_work_day } from '@/utils/local_key'

/** Loads whether the fleet boss's drivers clock in with a photo. Never rejects: false when loading fails. */
export async function readFleetWorkConfig(isWanted = () => true) {
  const userId = String(useUserStore().info.id)
  const reply = await carBossApi.captainWorkConfig({ userId }).catch(() => undefined)
  if (reply?.status !== 0 || !isWanted()) return false
  localStorage.setItem(show_work_day, '1')
  useCarBossStore().Mu_set_show_work(reply.data?.is_photo ?? '')
  return true
}
