import { reactive, ref, shallowRef } from 'vue'
import type { WaitingTruck } from '@/api/endpoints/digMachine'
import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import { usePage } from '@/composables/usePage'
import { useSending } from '@/composables/useSending'
import { recentLoadedPlates, useDigMachineStore } from '@/store/digMachine'
import { useUserStore } from '@/store/user'
import { failureText } from '@/utils/failure'
import { listOf, toNumber } from '@/utils/loose'
import { timeText } from '@/utils/time'
import { announceLoading } from '../announceLoading'
import { driverOnSite, machineOnSite, readUnsent } from './machineOnSite'

/** Absent until they have been counted. */
const noCounts: Partial<Record<'mine' | 'all' | 'unsent', number>> = {
  mine: undefined,
  all: undefined,
  unsent: undefined,
}
const ignore = () => {}

/** The trucks that wait for the machine, read again every two seconds, and how many it has loaded. */
export function useWaitingTrucks() {
  const machines = useDigMachineStore()
  const { onShown, every, visit } = usePage()
  /** Absent until the first answer. */
  const trucks = shallowRef<WaitingTruck[]>()
  const failure = ref('')
  const counts = reactive({ ...noCounts })
  /** Loaded plates are also kept here and passed to every read: overlapping saves could drop one. */
  const loadedHere: Record<string, string> = {}

  /** The server goes on listing a truck until the phone has uploaded its loading. */
  async function withoutLoaded(listed: WaitingTruck[]) {
    const loaded = window.trv_app ? await recentLoadedPlates(loadedHere).catch(() => ({})) : {}
    return listed.filter(({ plateNumber }) => !(plateNumber in loaded))
  }

  // Takes every reply, not only the newest: when replies are slower than the polling, none is the newest.
  async function loadTrucks() {
    const isHere = visit()
    try {
      const { data } = await machines.AC_Dig_getInList(driverOnSite())
      const waiting = await withoutLoaded(listOf(data?.list))
      if (!isHere()) return false
      trucks.value = waiting
      failure.value = ''
      return true
    } catch (error) {
      if (isHere()) failure.value = failureText(error, '加载失败，请重试')
      return false
    }
  }

  async function countUnsent() {
    counts.unsent = (await readUnsent()).length
  }

  async function countLoaded() {
    const isHere = visit()
    const { count } = await machines.AC_MyTodayList(driverOnSite())
    if (!isHere()) return
    counts.mine = toNumber(count?.myTodayCount, 0)
    counts.all = toNumber(count?.diggerTodayCount, 0)
  }

  function poll() {
    countUnsent().catch(ignore)
    return loadTrucks()
  }

  function reload() {
    countLoaded().catch(ignore)
    return poll()
  }

  onShown(() => {
    trucks.value = undefined
    failure.value = ''
    Object.assign(counts, noCounts)
    void reload()
    every(2000, () => void poll())
  })

  async function record({ plateNumber, diggerOrderSn = '', manual, inImg }: WaitingTruck) {
    const reply = await ask(jsbridge.opencamera, {
      ...machineOnSite(),
      type: 'add',
      diggerOrderSn,
      plateNumber,
      manual: manual ?? 0,
      digger_user: useUserStore().info.name,
      inImg: inImg ?? '',
    })
    const plate = reply?.data?.plateNumber || plateNumber
    if (!succeeded(reply)) return announceLoading('danger', `${plate}装土失败`, `【${plate}】装土失败`)

    announceLoading('success', `${plate}装土成功`, `【${plate}】装土成功!`)
    trucks.value = trucks.value?.filter((truck) => ![plateNumber, plate].includes(truck.plateNumber))
    loadedHere[plate] = reply?.data?.create_time || timeText()
    await recentLoadedPlates(loadedHere).catch(ignore)
    await reload()
  }

  const { send } = useSending({ pause: 2000 })

  function load(truck: WaitingTruck) {
    const { plateNumber: plate } = truck
    const tell = (error: unknown) =>
      announceLoading('danger', `${plate}装土失败`, `【${plate}】${String(error)}`)
    // Not awaited: a camera that never answers must not lock the list.
    void send(() => void record(truck).catch(tell))
  }

  return { trucks, failure, counts, reload, load }
}
