import dayjs from 'dayjs'
import { showToast } from 'vant'
import { ref } from 'vue'
import { useDigMachineStore, type WorkStage } from '@/store/digMachine'
import { timeText } from '@/utils/time'
import { endingAt, firstOverlap, isComplete, isStale, MOST_STAGES, newStage, startingAt } from './stages'
import { useStageFigures } from './useStageFigures'

/** The stages as the driver reviews them at clock-off. They are copies: a form that is left changes nothing. */
export function useStageCards(pointAt: (position: number) => void) {
  const store = useDigMachineStore()
  const { refigure, isCounting } = useStageFigures()
  const cards = ref<WorkStage[]>([])
  /** The latest time at which a stage may end. */
  const nowTime = ref('')
  const overlapping = ref<number>()

  const clockOn = () => store.WorkingInfo.start_time
  const last = () => cards.value[cards.value.length - 1]

  function endNow() {
    nowTime.value = timeText()
    void refigure(Object.assign(last(), endingAt(nowTime.value, clockOn())))
  }

  function append(start: dayjs.ConfigType) {
    cards.value.push(
      newStage({ ...startingAt(start, clockOn()), create_time: store.stagingType ? timeText() : '' }),
    )
  }

  function checkInfo() {
    overlapping.value = firstOverlap(cards.value)
    if (overlapping.value) pointAt(overlapping.value)
    return !!overlapping.value
  }

  return {
    cards,
    nowTime,
    overlapping,
    isCounting,
    refigure,
    checkInfo,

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
      if (!cards.value.every(isComplete)) return showToast('请完善工作详情再添加')
      if (cards.value.length >= MOST_STAGES) return
      append(dayjs(last().workEndTime).add(1, 'second'))
      endNow()
    },
    remove(position: number) {
      cards.value.splice(position, 1)
      overlapping.value = undefined
    },
    setTime(card: WorkStage, side: 'start' | 'end', time: string) {
      void refigure(Object.assign(card, (side === 'start' ? startingAt : endingAt)(time, clockOn())))
      if (side === 'end') checkInfo()
    },

    /** False when a stage lacks its kind or content of work; the driver has then been told. */
    validateWorkStage() {
      const position = cards.value.map(isComplete).lastIndexOf(false)
      if (position < 0) return true
      pointAt(position)
      showToast('请完善工作详情再打卡！')
      return false
    },
    /** True when the last stage had to be brought up to now. */
    updateData() {
      if (!isStale(last())) return false
      endNow()
      showToast('已刷新最后阶段的工作时间')
      return true
    },
  }
}
