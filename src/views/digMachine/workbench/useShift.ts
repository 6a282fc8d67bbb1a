/*
 * Decides where clocking leads for the chosen machine: the clock page in one of three modes, a
 * notice, or an offer to call the driver who holds the machine. The choice rests on the shift and
 * machine in the store, so loadAttendance has to refresh the shift before clock can judge it
 * rightly. isStageDue takes part in that choice and is also handed to the page.
 */
import { computed } from 'vue'
import { jsbridge } from '@/api/jsbridge'
import { offerCall } from '@/components/attendance/offerCall'
import { showNotice } from '@/components/sheets/question'
import { usePage } from '@/composables/usePage'
import { asker } from '@/store/asker'
import { useDigMachineStore } from '@/store/digMachine'
import { useUserStore } from '@/store/user'
import { sameId } from '@/utils/loose'
import { timeText } from '@/utils/time'
import { saveFirstStage } from '../shift/stages/saveStages'
import { MOST_STAGES } from '../shift/stages/stages'

const Clock = { on: 1, off: 2, stage: 4 }

/** Going on and off duty on the chosen machine. */
export function useShift() {
  const user = useUserStore()
  const machines = useDigMachineStore()
  const { router } = usePage()

  const isStageDue = computed(() => !!machines.stagingType && machines.stagingData.length < MOST_STAGES)

  async function loadAttendance() {
    // A failed lookup is swallowed, so saveFirstStage still runs, though not before the lookup has
    // settled.
    await machines.findShift(asker()).catch(() => {})
    await saveFirstStage()
  }

  const openClock = (type: number) => router.push({ path: '/digMachine/digMachineWork', query: { type } })

  function clock() {
    // Warms up the GPS, so that the clock page gets its position sooner.
    jsbridge.GetLocation(undefined, () => {})
    machines.setWorkOffTime('')
    if (machines.isOnDutyHere) {
      // A due stage goes first and leaves the work-off time empty; only the path to going off duty
      // fills it.
      if (isStageDue.value) return openClock(Clock.stage)
      machines.setWorkOffTime(timeText())
      return openClock(Clock.off)
    }
    if (machines.WorkingInfo.diggerId) {
      const text = '您当前正在驾驶其他挖机上班\n请先下班后再选择此挖机上班'
      return showNotice({ title: '上班提示', text, confirmText: '确定' })
    }
    const worker = machines.diggerInfo.work_status_related
    // A machine without a user id is free, and one held under the driver's own id does not count
    // as taken.
    const isTaken = worker?.user_id_FK && !sameId(worker.user_id_FK, user.info.id)
    return isTaken ? offerCall(worker, '挖机司机', '挖机') : openClock(Clock.on)
  }

  return { isStageDue, loadAttendance, clock }
}
