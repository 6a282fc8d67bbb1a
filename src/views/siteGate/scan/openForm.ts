import { showToast } from 'vant'
import type { Router } from 'vue-router'
import type { CarInfo } from '@/components/plates/carInfo'
import { wrongClock } from '@/components/plates/wrongClock'
import { isClockRight, noteOpenEntry } from '@/components/releaseForm/truck/truckLookups'
import { showNotice } from '@/components/sheets/question'
import type { GateFamily } from '@/composables/gate/useGateFamily'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { lookUpLoading } from '../lookUpLoading'
import { findDirection } from './direction'

interface Gate {
  family: GateFamily
  router: Router
  /** Whether the user is still on the page, and no other truck has been captured since. */
  goesOn: () => boolean
}

/** Begins the order of a truck whose plate is sure, and opens its entry or exit form. */
export async function openForm(carInfo: CarInfo, { family, router, goesOn }: Gate) {
  const order = useOrderStore()
  order.setOrderInfoByScan(carInfo)
  void order.AC_fetchWatermarkVehicleCount()
  await lookUpLoading(carInfo.plateNumber)
  if (!goesOn()) return
  order.MU_set_memory_data()

  if (!useProjectStore().isConfigLoaded) {
    // The site's configuration failed to load: warn, but go on, since the truck has to get out.
    showToast('获取工地配置失败')
    void noteOpenEntry()
    return router.push(family.exitPage)
  }
  const direction = await findDirection(family, carInfo.type).catch(() => null)
  if (!goesOn()) return
  if (!direction) return showToast('网络信号差，请重试。')
  const isRight = direction === 'entry' || (await isClockRight())
  if (!goesOn()) return
  if (!isRight) return void showNotice(wrongClock)
  order.changInOutType(direction === 'exit' ? 0 : 1)
  await router.push(direction === 'exit' ? family.exitPage : family.entryPage)
}
