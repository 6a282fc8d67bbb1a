import type { CarEntry } from '@/api/endpoints/car'
import type { Captain } from '@/api/endpoints/carHailing'
import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import type { TruckDriver } from '@/api/endpoints/order'
import { useCarStore } from '@/store/car'
import { useCarHailingStore } from '@/store/carHailing'
import { forThisTruck } from '@/store/order/forThisTruck'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { is, toNumber, type Id } from '@/utils/loose'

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

/** The entry of a truck that is still on the site: the phone knows its own entries, the server those of others. */
async function findOpenEntry(): Promise<CarEntry | null> {
  const { plateNumber, projectId } = useOrderStore().orderInfo
  const held = await ask(jsbridge.queryOrderStatus, { plateNumber, projectId })
  if (succeeded(held) && is(held?.data?.index, 0)) {
    const { createTime, inWeight } = held?.data.orderInfo ?? {}
    return { create_time: createTime, in_weight: inWeight }
  }
  const reply = await useCarStore()
    .GetCarStatus({ plateNumber, projectId, timeout: 10000 })
    .catch(() => null)
  return reply?.status === 0 ? reply.data : null
}

/** Keeps the truck's entry for its exit: without its entry weight it would pay for its tare. */
export function noteEntry({ create_time, muckplace, in_weight }: CarEntry) {
  const order = useOrderStore()
  localStorage.setItem('tempCreateTime', create_time ?? '')
  localStorage.setItem('tempMuckplace', muckplace ?? '')
  // A known tare may have come first.
  if (!toNumber(order.orderInfo.in_weight, 0)) order.setOrderCarTons({ type: 'in', data: in_weight ?? '0' })
}

/** The exit form opens meanwhile. */
export function noteOpenEntry() {
  const { priceTonsChecked } = useProjectStore().Selected.projectConfig.in_out
  // Where tons are paid, the release waits as long as phone and server may take: 3 s and 10 s.
  const patience = priceTonsChecked.some((unit) => is(unit, 2)) ? 13000 : 8000
  const note = forThisTruck(noteEntry)
  const noted = findOpenEntry().then((entry) => entry && note(entry))
  useOrderStore().awaitAnswer(noted, patience)
  return noted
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
