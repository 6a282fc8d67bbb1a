import dayjs from 'dayjs'
import type { ListedShift, ShiftGroups } from '@/api/endpoints/digMachine'
import { listOf } from '@/utils/loose'
import { formatDecimalHours, isNextDay } from '@/utils/time'

const shifts: Record<string, string> = { 1: '白班', 2: '晚班' }

/** What stands for a missing value: it differs between clocked records and added ones. */
const clockedGaps = { time: '', shift: '加班', hours: '0' }
const addedGaps = { time: '-', shift: '-', hours: '-' }

function valuesOf(record: ListedShift, gaps: typeof clockedGaps, withDriver: boolean) {
  const { start_time, end_time } = record
  const time = (moment?: string | null) => (moment ? dayjs(moment).format('HH:mm') : gaps.time)
  const hours = (value: ListedShift['hours']) => (value ? formatDecimalHours(value) : gaps.hours)
  return Object.entries({
    ...(withDriver && { 挖机司机: record.driver?.username || '-', 挖机编号: record.digger?.number || '-' }),
    上班打卡: time(start_time),
    下班打卡: (isNextDay(start_time, end_time) ? '次日' : '') + time(end_time),
    工作类型: record.start_item?.work_items || '-',
    班次: shifts[String(record.work_type)] ?? gaps.shift,
    装车单: record.orderCount || 0,
    工作时长: hours(record.hours),
    有效工时: hours(record.ext?.hours),
  })
}

/** The records of a group in pairs; a pair is a list of lines, each a name and one or two values. */
export function attendancePairs({ addList, list }: ShiftGroups[string], withDriver = false) {
  function pairs(records: ListedShift[], gaps: typeof clockedGaps) {
    const columns = records.map((record) => valuesOf(record, gaps, withDriver))
    return columns.flatMap((left, i) =>
      i % 2 ? [] : [left.map(([name, value], line) => [name, value, columns[i + 1]?.[line][1]] as const)],
    )
  }
  return [...pairs(listOf(addList), addedGaps), ...pairs(listOf(list), clockedGaps)]
}
