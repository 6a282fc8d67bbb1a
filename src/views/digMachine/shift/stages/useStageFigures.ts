import { computed, ref } from 'vue'
import { tellFailure } from '@/api/tellFailure'
import { asker } from '@/store/asker'
import { useDigMachineStore, type WorkStage } from '@/store/digMachine'
import { isOn, toNumber } from '@/utils/loose'
import { hoursOf } from './stages'

/** What a stage's loadings depend on; nothing when they aren't counted. */
const countedSpan = ({ show_count, workStartTime: startTime, workEndTime: endTime }: WorkStage) =>
  isOn(show_count) && startTime && endTime ? { startTime, endTime } : undefined

/** Works out a stage's hours, and asks the server for its loadings: undefined as long as they aren't known. */
export function useStageFigures() {
  const store = useDigMachineStore()
  const questions = ref(0)

  async function count(stage: WorkStage) {
    const span = countedSpan(stage)
    stage.order_count = span ? undefined : 0
    if (!span) return
    questions.value++
    try {
      const attendanceId = store.WorkingInfo.id!
      const { data } = await store.AC_getLoadCount({ ...asker(), attendanceId, ...span })
      const isSameSpan = JSON.stringify(countedSpan(stage)) === JSON.stringify(span)
      if (isSameSpan) stage.order_count = toNumber(data?.count, 0)
    } finally {
      questions.value--
    }
  }

  return {
    isCounting: computed(() => questions.value > 0),
    refigure(stage: WorkStage) {
      stage.hours = hoursOf(stage)
      return count(stage).catch(tellFailure)
    },
    /** One promise for each stage that isn't counted yet. */
    countMissing: (stages: WorkStage[]) =>
      stages.filter(({ order_count }) => order_count === undefined).map(count),
  }
}
