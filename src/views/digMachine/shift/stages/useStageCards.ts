import dayjs from 'dayjs'
import { showToast } from 'vant'
import { ref } from 'vue'
import type { useForm } from '@/components/form/useForm'
import { useDigMachineStore, type WorkStage } from '@/store/digMachine'
import { timeText } from '@/utils/time'
import { endingAt, firstOverlap, isComplete, isStale, MOST_STAGES, newStage, startingAt } from './stages'
import { useStageFigures } from './useStageFigures'

/** A stage that still goes on sorts after all times. */
const endOf = ({ workEndTime }: WorkStage) => workEndTime || 'open'

/** The stages as the driver reviews them at clock-off. They are copies: a form that is left changes nothing. */
export function useStageCards(form: Pick<ReturnType<typeof useForm>, 'point' | 'mark'>) {
  const store = useDigMachineStore()
  const { refigure, countMissing, isCounting } = useStageFigures()
  const cards = ref<WorkStage[]>([])
  /** The latest time at which a stage may end. */
  const nowTime = ref('')
  const overlapping = ref<number>()

  const clockOn = () => store.WorkingInfo.start_time
  /** Not always the last card: the driver may add a forgotten stage of the morning. */
  const latest = () => cards.value.reduce((one, other) => (endOf(other) >= endOf(one) ? other : one))

  function endNow() {
    nowTime.value = timeText()
    void refigure(Object.assign(latest(), endingAt(nowTime.value, clockOn())))
  }

  function append(start: dayjs.ConfigType) {
    cards.value.push(
      newStage({ ...startingAt(start, clockOn()), create_time: store.stagingType ? timeText() : '' }),
    )
  }

  /** Whether two stages share a time. If so, the later one is marked. */
  function hasOverlap() {
    overlapping.value = firstOverlap(cards.value)
    if (overlapping.value) form.mark(`stage${overlapping.value}`)
    return !!overlapping.value
  }

  /** Whether a stage lacks its kind or content of work. If so, it also tells the driver. */
  function lacksWork(message: string) {
    const position = cards.value.map(isComplete).lastIndexOf(false)
    if (position >= 0) form.point(message, `stage${position}`)
    return position >= 0
  }

  return {
    cards,
    nowTime,
    overlapping,
    isCounting,
    refigure,
    countMissing: () => countMissing(cards.value),
    hasOverlap,
    lacksWork,

    build() {
      cards.value = store.stagingType ? store.stagingData.map(newStage) : []
      if (!cards.value.length) append(clockOn())
      // When the stage of the clock-on was lost, the next one was saved without a start.
      if (!cards.value[0].workStartTime) Object.assign(cards.value[0], startingAt(clockOn(), clockOn()))
      // A stage that was closed without a network has not been counted.
      for (const card of cards.value.slice(0, -1)) if (!card.order_count) void refigure(card)
      endNow()
    },
    add() {
      if (lacksWork('请完善工作详情再添加')) return
      if (cards.value.length >= MOST_STAGES) return
      append(dayjs(latest().workEndTime).add(1, 'second'))
      endNow()
    },
    remove(position: number) {
      cards.value.splice(position, 1)
      overlapping.value = undefined
    },
    setTime(card: WorkStage, side: 'start' | 'end', time: string) {
      void refigure(Object.assign(card, (side === 'start' ? startingAt : endingAt)(time, clockOn())))
      if (side === 'end') hasOverlap()
    },

    /** Whether the latest stage had to be brought up to now. */
    hadToCatchUp() {
      if (!isStale(latest())) return false
      endNow()
      showToast('已刷新最后阶段的工作时间')
      return true
    },
  }
}
