/*
 * Turns the driver's trucks into card data and keeps the plate of the one he is driving in
 * localStorage under PLATE_CAR. loadTrucks writes that key from the fresh list, unbindTruck drops
 * it when it names the unbound truck, and selectTruck compares it with the picked truck before
 * clearing the trip filters.
 */
import type { DriverCarCard } from '@/api/endpoints/driver'
import { figuresFrom } from '@/components/statistics/figures'
import { isDrivenBy, isInUse, useDriverStore } from '@/store/driver'
import { useUserStore } from '@/store/user'
import { entriesOf, sameId, type Id } from '@/utils/loose'
import { filterKeys, PLATE_CAR } from '../storageKeys'

export const plateOf = (truck: DriverCarCard) => truck.car?.car_plate_number ?? ''

export const hasBoss = (truck: DriverCarCard) => entriesOf(truck.boss_info).length > 0

export const truckCard = (truck: DriverCarCard, userId: Id) => ({
  title: plateOf(truck) || '-',
  isActive: isDrivenBy(truck, userId),
  status: isInUse(truck) ? '上班中' : '未上班',
  figures: figuresFrom(truck, [
    { value: truck.todayCount, label: '今日完成(车)' },
    { value: truck.assignCount, label: '今日渣土场(车)' },
    { value: truck.notAssignCount, label: '今日自倒(车)' },
    { value: truck.allCount, label: '累计工单(车)' },
  ]),
  start: `当前上班司机：${truck.isWorking?.driver?.username || '-'}`,
})

export async function loadTrucks() {
  const driver = useDriverStore()
  const { id: userId, selectedRole: roleId } = useUserStore().info
  await driver.AC_getDriverCarList({ userId, roleId })
  // Matches on the driver who is at work with the truck, so a truck that a colleague is driving
  // doesn't count. Without a match the key is removed, or the plate of an earlier shift would
  // linger.
  const own = driver.homeList.find(({ isWorking }) => sameId(isWorking?.driver_user_id_FK, userId))
  const plate = own?.isWorking?.car_plate_number
  if (plate) localStorage.setItem(PLATE_CAR, plate)
  else localStorage.removeItem(PLATE_CAR)
}

export async function unbindTruck(plateNumber: string) {
  const { id: userId, selectedRole: roleId } = useUserStore().info
  await useDriverStore().AC_unbindCar({ userId, roleId, plateNumber })
  if (localStorage.getItem(PLATE_CAR) === plateNumber) localStorage.removeItem(PLATE_CAR)
}

/** Selects a truck. For the one that the user is driving, the trip filters are cleared. */
export function selectTruck(truck: DriverCarCard) {
  // With no plate stored, the truck is compared with itself and isDrivenBy alone decides.
  const isDriven = (localStorage.getItem(PLATE_CAR) ?? plateOf(truck)) === plateOf(truck)
  if (isDriven && isDrivenBy(truck, useUserStore().info.id))
    for (const key of Object.values(filterKeys)) localStorage.removeItem(key)
  useDriverStore().MU_set_selectedData(truck)
}
