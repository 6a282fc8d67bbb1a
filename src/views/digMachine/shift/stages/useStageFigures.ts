import { computed, ref } from 'vue'
import { tellFailure } from '@/api/tellFailure'
import { asker } from '@/store/asker'
import { useDigMachineStore, type WorkStage } from '@/store/digMachine'
import { isOn, toNumber } from '@/utils/loose'
import { hoursOf } from './stages'

/** What a stage's loadings depend on; nothing when they aren't counted. */
const countedSpan = ({ show_count, workStartTime: startTime, workEndTime: endTime }: WorkStage) =>
  isOn(show_count) && startTime && endTime ? { startTime, endTime } : undefined

/** Works out a stage's hours, and asks the server for its loadings. */
export function useStageFigures() {
  const store = useDigMachineStore()
  const questions = ref(0)

  async function refigure(stage: WorkStage) {
    stage.hours = hoursOf(stage)
    const span = countedSpan(stage)
    if (!span) return void (stage.order_count = 0)

    questions.value++
    try {
      const { data } = await store.AC_getLoadCount({
        ...asker(),
        attendanceId: store.WorkingInfo.id!,
        ...span,
      })
      const isSameSpan = JSON.stringify(countedSpan(stage)) === JSON.stringify(span)
      if (isSameSpan) stage.order_count = toNumber(data?.count, 0)
    } catch (failure) {
      tellFailure(failure)
    } finally {
      questions.value--
    }
  }

  return { refigure, isCounting: computed(() => questions.value > 0) }
}
