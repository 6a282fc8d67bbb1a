import { showToast } from 'vant'
import { ref } from 'vue'
import { driverApi, type AtTheWheel } from '@/api/endpoints/driver'
import type { ApiReply } from '@/api/request'
import { useAnswer } from '@/composables/useAnswer'
import { usePage } from '@/composables/usePage'
import { asker } from '@/store/asker'
import { useDriverStore } from '@/store/driver'
import { useUserStore } from '@/store/user'
import { is, sameId } from '@/utils/loose'

/** With which truck the user is at work: the selected one, another, or none. */
export type Duty = 'here' | 'elsewhere' | 'off'

export async function askDuty(): Promise<Duty> {
  const driver = useDriverStore()
  const { data } = await driver.AC_driverIsWorking(asker())
  const work = Array.isArray(data) ? null : data
  if (sameId(work?.car?.car_plate_number, driver.plate)) return 'here'
  return work ? 'elsewhere' : 'off'
}

/** The driver who has the truck, as a refusal names him. */
export const holderIn = (refusal: unknown) => (refusal as ApiReply<AtTheWheel> | undefined)?.data?.user

/** Who works with the selected truck. The duty is known only together with the truck's way of clocking in. */
export function useDuty() {
  const driver = useDriverStore()
  const user = useUserStore()
  const { isAway } = usePage()
  /** The name of the truck's current driver. */
  const name = ref('')
  let configuredPlate = ''

  async function readConfig(isNewest: () => boolean) {
    if (configuredPlate !== driver.plate) driver.MU_set_workData({})
    configuredPlate = driver.plate
    const reply = await driverApi.workConfigByCar({ plateNumber: driver.plate })
    if (reply.status === 0 && isNewest()) driver.MU_set_workData(reply)
  }

  async function readDuty(isNewest: () => boolean) {
    const now = await askDuty()
    if (isNewest()) driver.MU_setWorkingText(now === 'here' ? '1' : '2')
    return now
  }

  async function tellOfForcedEnd() {
    const { data } = await driverApi.isForce()
    if (!Object.keys(data ?? {}).length || isAway()) return
    const byHand = is(data?.off_status, 1) && is(data?.is_hand_force, 1)
    const message = byHand ? '您已被强制下班，请注意休息!' : '泥头车老板已切换考勤模式，请重新打卡上班!'
    showToast({ message, duration: 5000 })
  }

  async function readName(isNewest: () => boolean) {
    name.value = ''
    const check = driver.AC_carIsWorking({ userId: user.info.id, carId: driver.selected.car_id_FK })
    const found = await check.then(
      () => '-',
      (refusal) => holderIn(refusal)?.username ?? '',
    )
    if (isNewest()) name.value = found
  }

  const duty = useAnswer(async (isNewest) => {
    const known = Promise.all([readConfig(isNewest), readDuty(isNewest)])
    tellOfForcedEnd().catch(() => {})
    void readName(isNewest)
    return { data: (await known)[1] }
  })

  return { duty, name }
}
