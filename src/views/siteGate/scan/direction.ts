import { ask, isUnanswered, jsbridge, succeeded } from '@/api/jsbridge'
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

/** Whether a truck enters or leaves, or whom to ask about that. */
export function whoKnows({ isOwnTruck, scanTimes, camera }: Surroundings): Direction | 'phone' | 'server' {
  if (isOwnTruck || is(scanTimes, 1)) return 'exit'
  if (is(camera, 1)) return 'entry'
  return is(camera, 2) ? 'phone' : 'server'
}

/** Any of it may be unknown. */
interface OpenEntry {
  time?: string | null
  weight?: Id | null
  source?: string | null
}

/** Saves the truck's entry data for the exit form. */
const entryNote = () =>
  forThisTruck(({ time, weight, source }: OpenEntry) => {
    localStorage.setItem('tempCreateTime', time ?? '')
    localStorage.setItem('tempMuckplace', source ?? '')
    useOrderStore().setOrderCarTons({ type: 'in', data: weight ?? '0' })
  })

const truck = () => ({
  plateNumber: useOrderStore().orderInfo.plateNumber,
  projectId: useProjectStore().Selected.id,
})

/** The camera has seen the truck leave; the phone may know when it came. */
async function askPhone(family: GateFamily): Promise<Direction> {
  const note = entryNote()
  const { orderInfo } = useOrderStore()
  const isInHand = () => useOrderStore().orderInfo === orderInfo
  const held = await ask(jsbridge.queryOrderStatus, truck())
  const entry = held?.data?.orderInfo
  if (succeeded(held)) note({ time: entry?.createTime, weight: entry?.inWeight })
  // The phone didn't answer, so ask the server: without its entry weight the truck would pay for its tare.
  if (isUnanswered(held) && isInHand()) await askServer(family).catch(() => {})
  return 'exit'
}

async function askServer({ isDriver }: GateFamily): Promise<Direction> {
  const note = entryNote()
  const query = { ...truck(), timeout: 20000, ...(isDriver && { driverOutId: '' }) }
  const { status, data } = await useCarStore().GetCarStatus(query)
  if (status === -3) return 'entry'
  note({
    time: data?.create_time,
    weight: data?.in_weight,
    source: isDriver ? undefined : data?.muckplace,
  })
  return 'exit'
}

/** Whether the current truck enters or leaves. Rejects when the request to the server fails. */
export async function findDirection(family: GateFamily, camera?: Id) {
  const isOwnTruck = family.isDriver && useUserStore().actsAs(Role.driver)
  const scanTimes = useProjectStore().Selected.projectConfig.in_out.scan_times_setting
  const known = whoKnows({ isOwnTruck, scanTimes, camera })
  if (known === 'phone') return askPhone(family)
  return known === 'server' ? askServer(family) : known
}
