import { noteEntry, noteOpenEntry } from '@/components/releaseForm/truck/truckLookups'
import type { GateFamily } from '@/composables/gate/useGateFamily'
import { useCarStore } from '@/store/car'
import { forThisTruck } from '@/store/order/forThisTruck'
import { useOrderStore } from '@/store/order'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import type { Switch } from '@/utils/config'
import { is, type Id } from '@/utils/loose'
import { Role } from '@/utils/roles'

export type Direction = 'entry' | 'exit'

interface Surroundings {
  /** A truck driver releases his own truck. */
  isOwnTruck: boolean
  /** 1: the site scans its trucks only when they leave. */
  scanTimes: Switch
  /** 1 entry camera, 2 exit camera; absent for the phone's own pictures. */
  camera?: Id
}

/** Whether a truck enters or leaves, or whom to ask about that: the phone about the entry of one that leaves. */
export function whoKnows({ isOwnTruck, scanTimes, camera }: Surroundings): Direction | 'phone' | 'server' {
  if (is(scanTimes, 1)) return 'exit'
  if (isOwnTruck || is(camera, 2)) return 'phone'
  return is(camera, 1) ? 'entry' : 'server'
}

async function askServer({ isDriver }: GateFamily): Promise<Direction> {
  const note = forThisTruck(noteEntry)
  const { plateNumber, projectId } = useOrderStore().orderInfo
  const query = { plateNumber, projectId, timeout: 20000, ...(isDriver && { driverOutId: '' }) }
  const { status, data } = await useCarStore().GetCarStatus(query)
  if (status === -3) return 'entry'
  note({ ...data, ...(isDriver && { muckplace: '' }) })
  return 'exit'
}

/** Whether the current truck enters or leaves. Rejects when the request to the server fails. */
export async function findDirection(family: GateFamily, camera?: Id) {
  const isOwnTruck = family.isDriver && useUserStore().actsAs(Role.driver)
  const scanTimes = useProjectStore().Selected.projectConfig.in_out.scan_times_setting
  const known = whoKnows({ isOwnTruck, scanTimes, camera })
  if (known === 'phone') void noteOpenEntry()
  if (known === 'server') return askServer(family)
  return known === 'entry' ? 'entry' : 'exit'
}
