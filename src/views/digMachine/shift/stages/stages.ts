/*
 * Holds the rules for the stages of a shift, without any state of its own. A stage carries each
 * time twice: as full text for comparing and calculating, and as a short form that marks the day
 * after the clock-on. The forms build stages with these helpers, check them for gaps and overlaps,
 * and `dealData` finally turns the list into the text that is sent.
 */
import dayjs, { type ConfigType } from 'dayjs'
import type { StageEntry, WorkItem } from '@/api/endpoints/digMachine'
import type { StageEnd, WorkStage } from '@/store/digMachine'
import { hoursBetween } from '@/utils/hours'
import { isOn, listOf, sameId, sumOf } from '@/utils/loose'
import { isNextDay, timeOfDay, timeText } from '@/utils/time'

export const MOST_STAGES = 5

/** A time of the shift that began at `clockOn`. */
const shownTime = (time: ConfigType, clockOn: ConfigType) =>
  (isNextDay(clockOn, time) ? '次日' : '') + timeOfDay(time)

export const startingAt = (time: ConfigType, clockOn: ConfigType) => ({
  workStartTime: timeText(time),
  workStart: shownTime(time, clockOn),
})

export const endingAt = (time: ConfigType, clockOn: ConfigType) => ({
  workEndTime: timeText(time),
  workEnd: shownTime(time, clockOn),
})

/**
 * Fields of `known` win over the blanks, so a stored stage that lacks some becomes complete.
 */
export const newStage = (known?: WorkStage): WorkStage => ({
  selectWorkTypeId: '',
  selectWorkContentIds: [],
  workStartTime: '',
  workEndTime: '',
  workStart: '',
  workEnd: '',
  hours: 0,
  order_count: 0,
  create_time: '',
  remark: '',
  imgs: [],
  ...known,
})

export const ofType = ({ id, show_hours, show_count }: WorkItem): WorkStage => ({
  selectWorkTypeId: id,
  show_hours: show_hours ?? false,
  show_count: show_count ?? false,
})

export function toggledContent({ selectWorkContentIds }: WorkStage, { id }: WorkItem): WorkStage {
  const chosen = listOf(selectWorkContentIds)
  const others = chosen.filter((one) => !sameId(one, id))
  // A shorter list means that the item was chosen and has just been dropped; otherwise it is
  // appended.
  return { selectWorkContentIds: others.length < chosen.length ? others : [...chosen, id] }
}

export const isComplete = (stage: WorkStage) =>
  !!stage.selectWorkTypeId && !!stage.selectWorkContentIds?.length

/**
 * A kind that doesn't show hours counts 0, as does a stage without a start or an end.
 */
export const hoursOf = ({ show_hours, workStartTime, workEndTime }: WorkStage) =>
  isOn(show_hours) && workStartTime && workEndTime ? hoursBetween(workStartTime, workEndTime) : 0

export const loadingsOf = (stages: WorkStage[]) => sumOf(stages, 'order_count')

/** The position of the first stage that shares a second with an earlier one. */
export function firstOverlap(stages: WorkStage[]) {
  const times = stages.map((stage) => ({ start: stage.workStartTime, end: stage.workEndTime }))
  // Compares the times as text, with equality counted: 10:00:00 as end and as next start is an
  // overlap. A missing time overlaps nothing.
  const precedes = (start?: string, end?: string) => !!start && !!end && start <= end
  for (const [i, one] of times.entries()) {
    // As `j` must exceed `i`, the result is never 0, and callers may test it for truth.
    const later = times.findIndex(
      (other, j) => j > i && precedes(one.start, other.end) && precedes(other.start, one.end),
    )
    if (later >= 0) return later
  }
}

/** Whether the stage's end is over three minutes away. It lies ahead when the phone's clock has been set right. */
export const isStale = ({ workEndTime }: StageEnd) => Math.abs(dayjs().diff(workEndTime, 'second')) > 180

/**
 * The staging fields are left out altogether, not sent empty, when the boss wants no stages.
 */
function entryOf(stage: WorkStage, isStaging: boolean): StageEntry {
  const { create_time = '', order_count = 0, remark = '' } = stage
  return {
    start_item_id: stage.selectWorkTypeId ?? '',
    end_item_id: listOf(stage.selectWorkContentIds).join(),
    work_time_span: [stage.workStart, stage.workEnd].join('~'),
    start_time: stage.workStartTime ?? '',
    end_time: stage.workEndTime ?? '',
    hours: stage.hours ?? 0,
    ...(isStaging && { url: listOf(stage.imgs).join(), create_time, order_count, remark }),
  }
}

/** The stages as the server takes them. */
export const dealData = (stages: WorkStage[], isStaging: boolean) =>
  JSON.stringify(stages.map((stage) => entryOf(stage, isStaging)))
