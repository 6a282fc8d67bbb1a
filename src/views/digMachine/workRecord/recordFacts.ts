/*
 * Turns raw work records into what pages show and send: labelled facts for the cards, a flat photo
 * list, table rows for the stages, and the starting values of an approval. The functions share no
 * state and leave the record unchanged. Older records build on the place facts and swap in a
 * highlighted machine number. The row and form types are derived from what the functions return,
 * so changing a returned field changes the type too.
 */
import type { RecordedStage, WorkRecord, WorkValues } from '@/api/endpoints/digMachine'
import type { Fact, Facts } from '@/components/orders/card/fact'
import { pathsOf } from '@/components/orders/pictures/pictures'
import { diggerShiftName } from '@/utils/diggerShift'
import { toMinute } from '@/utils/hours'
import { listOf, toNumber, type Id } from '@/utils/loose'

/**
 * Null, undefined and an empty string all give an empty string instead of a coloured blank. A 0 is
 * kept, because the text "0" is truthy.
 */
const highlighted = (value?: Id | null): Fact['value'] =>
  String(value ?? '') && [{ text: String(value), colour: 'main' }]

export const placeFacts = (record: WorkRecord, number: Fact['value'] = record.digger?.number): Facts => [
  { label: '工地项目', value: record.project?.title },
  { label: '挖机编号', value: number },
  { label: '挖机司机', value: record.user?.username },
  { label: '上班定位', value: record.address_on },
  { label: '下班定位', value: record.address_off },
]

export function shiftFacts(record: WorkRecord): Facts {
  const on = toNumber(record.up_schedule_time, 0)
  // NaN marks an end reading that isn't there, so that a real 0 still counts as one. Until it is
  // read, the end and the running time stay blank, while a missing start shows as 0.
  const off = toNumber(record.off_schedule_time, NaN)
  const isRead = !Number.isNaN(off)
  return [
    { label: '班次', value: diggerShiftName(record.work_type) },
    { label: '装车单', value: record.loading_count },
    { label: '上班打卡', value: toMinute(record.start_time) },
    { label: '下班打卡', value: toMinute(record.end_time) },
    { label: '上班码表时间', value: on },
    { label: '下班码表时间', value: isRead ? off : '' },
    { label: '运行时长', value: isRead ? Number(Math.abs(off - on).toFixed(2)) : '' },
  ]
}

/** The head of a record without stages. */
export const olderFacts = (record: WorkRecord): Facts => [
  ...placeFacts(record, highlighted(record.digger?.number)),
  { label: '班次', value: highlighted(diggerShiftName(record.work_type)) },
  { label: '工作类型', value: record.start_item?.work_items },
  { label: '装车单', value: record.loading_count },
]

/** A record's values before or after the approval; the two use different field names. */
export const valueFacts = (values: WorkValues, [start, end, hours]: string[]): Facts => [
  { label: '工作内容', value: highlighted(values.end_item?.work_items ?? values.end_item_name) },
  values.remark && { label: '', value: values.remark },
  { label: start, value: toMinute(values.start_time) },
  { label: end, value: toMinute(values.end_time) },
  { label: hours, value: highlighted(values.hours) },
]

export function photosOf({ img_on, img_off, digger_attendance_before }: WorkRecord) {
  const lists = pathsOf(
    img_on,
    img_off,
    listOf(digger_attendance_before).map(({ url }) => url),
  )
  // One entry may hold several paths joined by commas. Joining everything and splitting again
  // flattens them: "a,b" and "c" become a, b and c.
  return pathsOf(lists.join().split(','))
}

/** Stages as they are shown. */
export const getTableList = (stages?: RecordedStage[] | null) =>
  listOf(stages).map((stage) => {
    // "08:00~12:00" gives both ends. Without a span, both are empty strings.
    const [workStart = '', workEnd = ''] = (stage.work_time_span ?? '').split('~')
    // Any value other than an array counts as no contents. The ids and names below come from this
    // one list, so they keep the same order.
    const contents = Array.isArray(stage.end_item) ? listOf(stage.end_item) : []
    return {
      workStart,
      workEnd,
      hours: stage.hours,
      selectWorkTypeId: stage.start_item_id,
      selectWorkContentIds: contents.map(({ id }) => id),
      type: stage.start_item?.work_items,
      contents: contents.map(({ work_items }) => work_items),
      create_time: stage.create_time ?? '',
      remark: stage.remark ?? '',
    }
  })

export type StageRow = ReturnType<typeof getTableList>[number]

/** What an approval sends, unless the approver corrects it. */
export const formItemOf = (record: WorkRecord) => ({
  endItemId: record.end_item?.id,
  end_item: record.end_item?.work_items,
  remark: record.remark ?? '',
  startTime: toMinute(record.start_time),
  endTime: toMinute(record.end_time),
  hours: record.hours,
})

export type FormItem = Partial<ReturnType<typeof formItemOf>>
