import { showFailToast, showToast } from 'vant'
import { computed } from 'vue'
import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import { offerCall } from '@/components/attendance/offerCall'
import { askQuestion, type Question } from '@/components/sheets/question'
import { stayWhile } from '@/composables/stayWhile'
import type { Answer } from '@/composables/useAnswer'
import { usePage } from '@/composables/usePage'
import { useSending } from '@/composables/useSending'
import { asker } from '@/store/asker'
import { useDriverStore } from '@/store/driver'
import { useUserStore } from '@/store/user'
import { is, sameId } from '@/utils/loose'
import { holderIn, type Duty } from './useDuty'

const questions = (plate: string): Record<Duty, Question> => ({
  here: { title: '下班提示', text: '您确定下班吗？' },
  off: { title: '上班提示', text: '您确定上班吗？' },
  elsewhere: {
    title: '上班提示',
    text: ['您当前正在驾驶其他车辆上班\n确定切换为', { text: plate, colour: 'main' }, '？'],
  },
})

/** The clock button of the selected truck. */
export function useClock(duty: Answer<Duty>) {
  const driver = useDriverStore()
  const user = useUserStore()
  const { router, visit } = usePage()
  const { sending, send } = useSending()
  const withPhoto = computed(() => is(driver.workConfig.is_photo, 1))
  // With a photo he has to leave for the page that takes it.
  stayWhile(computed(() => sending.value && !withPhoto.value))

  const openPhotoPage = (type: '1' | '2') =>
    router.push({ path: '/driver/driverMachineWork', query: { type } })

  async function goOffWork() {
    await (withPhoto.value ? openPhotoPage('2') : driver.AC_goOffWorkDriver(asker()))
  }

  async function clockIn(isHere: () => boolean) {
    const { car_id_FK: carId, captain_user_id_FK } = driver.selected
    const truck = { userId: user.info.id, carId }
    await driver.AC_carIsWorking(truck)
    if (!isHere()) return
    if (!withPhoto.value) return driver.AC_gotoWorkInner({ ...truck, captainId: captain_user_id_FK || '' })
    const position = await ask(jsbridge.GetLocation, undefined)
    if (isHere()) await (succeeded(position) ? openPhotoPage('1') : showToast('请开启位置权限'))
  }

  async function tryToClockIn() {
    const isHere = visit()
    await clockIn(isHere).catch((refusal) => {
      const holder = holderIn(refusal)
      if (!holder || !isHere()) throw refusal
      // He holds it himself when the answer to his last clock-in was lost.
      if (!sameId(holder.mobile, user.info.mobile)) void offerCall(holder, '司机', '车辆')
    })
  }

  async function clock() {
    if (duty.state.value === 'failed') {
      showFailToast('网络信号差!')
      return void duty.reload()
    }
    const now = duty.data.value
    if (!now || sending.value) return
    // The photo page serves as a confirmation, but it doesn't warn that he is on duty with another truck.
    const needsConsent = !withPhoto.value || now === 'elsewhere'
    if (needsConsent && !(await askQuestion({ ...questions(driver.plate)[now], confirmText: '确定' }))) return
    const isHere = visit()
    await send(now === 'here' ? goOffWork : tryToClockIn)
    // Also when the answer was lost: the server may have done it all the same.
    if (isHere()) void duty.reload()
  }

  return { clock, isBusy: computed(() => sending.value || duty.state.value === 'loading') }
}
