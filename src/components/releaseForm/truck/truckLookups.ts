import type { Captain } from '@/api/endpoints/carHailing'
import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import type { TruckDriver } from '@/api/endpoints/order'
import { useCarStore } from '@/store/car'
import { useCarHailingStore } from '@/store/carHailing'
import { forThisTruck } from '@/store/order/forThisTruck'
import { useOrderStore } from '@/store/order'
import { is, type Id } from '@/utils/loose'

/** Lookups for the current truck. A late answer is ignored once the form shows the next truck. */

interface Family {
  driverOutId?: Id
}

const plateInHand = () => useOrderStore().orderInfo.plateNumber || undefined

/** Puts the driver who is on duty into the order; of several the last one. */
export async function findDriver(family: Family = {}) {
  const order = useOrderStore()
  const setDriver = forThisTruck((driver: TruckDriver) => order.MU_set_order_driver(driver))
  const drivers = await order
    .AC_getDriverList_api({ plateNumber: plateInHand(), ...family })
    .catch(() => null)
  const driver = drivers?.filter(({ work_status }) => is(work_status, 1)).pop()
  if (driver) setDriver(driver)
}

/** Puts the truck's owner into the order, and resolves with him. */
export async function findCaptain(more: Family & { projectId?: Id } = {}) {
  const order = useOrderStore()
  const setCaptain = forThisTruck((captain?: Captain | null) =>
    order.MU_set_order_captainId({
      captainId: captain?.id ?? 0,
      name: captain?.username ?? '',
      carRemark: captain?.car_remark ?? '',
    }),
  )
  const reply = await useCarHailingStore()
    .AC_getCarNumberInfo({ plateNumber: plateInHand(), ...more })
    .catch(() => null)
  if (!reply?.data) return
  const { captainUser } = reply.data
  setCaptain(captainUser)
  return captainUser
}

/** Notes when the truck came in: the phone knows its own entries, the server those of others. */
export async function findEntryTime() {
  const { plateNumber, projectId } = useOrderStore().orderInfo
  const setEntryTime = forThisTruck((time?: string) => localStorage.setItem('tempCreateTime', time ?? ''))

  const held = await ask(jsbridge.queryOrderStatus, { plateNumber, projectId })
  if (succeeded(held)) {
    if (is(held?.data?.index, 0)) setEntryTime(held?.data.orderInfo?.createTime)
    return
  }
  const query = { plateNumber, projectId, timeout: 10000 }
  const reply = await useCarStore()
    .GetCarStatus(query)
    .catch(() => null)
  if (reply?.status === 0) setEntryTime(reply.data?.create_time)
}

/**
 * Whether the phone's clock is right, asked before every exit. It also tells the order when the truck was last
 * released, so that the user is asked about one that has just left.
 */
export function isClockRight() {
  const order = useOrderStore()
  const { plateNumber, projectId } = order.orderInfo
  return order.AC_latestTime({ plateNumber, projectId: Number(projectId), timeout: 1000 }).then(
    () => true,
    () => false,
  )
}
