import { computed } from 'vue'
import { jsbridge } from '@/api/jsbridge'
import { offerCall } from '@/components/attendance/offerCall'
import { showNotice } from '@/components/sheets/question'
import { usePage } from '@/composables/usePage'
import { asker } from '@/store/asker'
import { useDigMachineStore } from '@/store/digMachine'
import { useUserStore } from '@/store/user'
import { latestOnly } from '@/utils/latestOnly'
import { sameId } from '@/utils/loose'
import { timeText } from '@/utils/time'
import { JUST_CLOCKED_ON, MOST_STAGES } from '../shift/stages/stages'
import type { BossConfig } from './useBossConfig'

const Clock = { on: 1, off: 2, stage: 4 }

/** Going on and off duty on the chosen machine. */
export function useShift(config: BossConfig) {
  const user = useUserStore()
  const machines = useDigMachineStore()
  const { router } = usePage()
  const newest = latestOnly()

  const isStageDue = computed(() => !!machines.stagingType && machines.stagingData.length < MOST_STAGES)

  async function startStages() {
    const fresh = await config.read()
    if (!fresh) return
    machines.AC_setstaging({ type: fresh.stagingType })
    localStorage.removeItem(JUST_CLOCKED_ON)
  }

  async function loadAttendance() {
    const isNewest = newest()
    const known = machines.WorkingInfo
    const who = asker()
    const reply = await machines.AC_diggerGetUserAttendanceStatus(who).catch(() => null)
    if (!isNewest() || who.userId !== user.info.id) return
    // A slow reply must not undo a clock-on or clock-off that happened during the request.
    const isOutdated = String(known.diggerId) !== String(machines.WorkingInfo.diggerId)
    if (reply && !isOutdated) {
      const { data } = reply
      machines.AC_Dig_workingStatus(data?.id ? { ...data, diggerId: data.digger_id_FK } : undefined)
    }
    if (localStorage.getItem(JUST_CLOCKED_ON) !== null) await startStages()
  }

  const openClock = (type: number) => router.push({ path: '/digMachine/digMachineWork', query: { type } })

  function clock() {
    // Warms up the GPS, so that the clock page gets its position sooner.
    jsbridge.GetLocation(undefined, () => {})
    machines.setWorkOffTime('')
    if (machines.isOnDutyHere) {
      if (isStageDue.value) return openClock(Clock.stage)
      machines.setWorkOffTime(timeText())
      return openClock(Clock.off)
    }
    if (machines.WorkingInfo.diggerId) {
      const text = '您当前正在驾驶其他挖机上班\n请先下班后再选择此挖机上班'
      return showNotice({ title: '上班提示', text, confirmText: '确定' })
    }
    const worker = machines.diggerInfo.work_status_related
    const isTaken = worker?.user_id_FK && !sameId(worker.user_id_FK, user.info.id)
    return isTaken ? offerCall(worker, '挖机司机', '挖机') : openClock(Clock.on)
  }

  return { isStageDue, loadAttendance, clock }
}
