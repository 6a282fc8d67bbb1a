import dayjs from 'dayjs'
import { parseJson } from '@/utils/json'
import { userValue } from '@/utils/ownValue'
import { Role } from '@/utils/roles'
import { shiftDateRange } from '@/utils/shift'

export const WHOLE_DAY = '24小时'

/** The shifts of the period picker, and what requests call them. */
const shiftIds: Record<string, string> = { [WHOLE_DAY]: '24', 白班: 'day', 晚班: 'night', 白晚班: 'all' }
export const shifts = Object.keys(shiftIds)

/** What the period picker remembers. */
export interface PeriodChoice {
  /** The shift. */
  selectWorkItem: string
  /** A quick choice; empty for a custom period. */
  selectDateItem: string
  /** "YYYY-MM-DD HH:mm"; empty with a shift. */
  startdatetime: string
  enddatetime: string
  /** "YYYY-MM-DD"; empty without a shift. */
  selectTime: string
}

/** Whole days "YYYY-MM-DD" with a shift, else "YYYY-MM-DD HH:mm". */
export interface Period {
  start: string
  end: string
  shift: string
}

/** The first day of each quick choice, and how many follow. Weeks begin on Monday, whatever the locale. */
function quickDays() {
  const today = dayjs()
  const monday = today.subtract((today.day() + 6) % 7, 'day')
  return {
    今天: { first: today, more: 0 },
    昨天: { first: today.subtract(1, 'day'), more: 0 },
    本周: { first: monday, more: 6 },
    上周: { first: monday.subtract(7, 'day'), more: 6 },
  }
}

type QuickChoice = keyof ReturnType<typeof quickDays>

export const quickChoicesOf = (shift: string): QuickChoice[] =>
  shift === WHOLE_DAY ? ['今天', '昨天', '本周', '上周'] : ['今天', '昨天']

/** From the first to the last minute; an unknown choice means today. */
function timesOf(choice: string) {
  const days = quickDays()
  const { first, more } = days[choice as QuickChoice] ?? days.今天
  return {
    startdatetime: first.format('YYYY-MM-DD 00:00'),
    enddatetime: first.add(more, 'day').format('YYYY-MM-DD 23:59'),
  }
}

const dayOf = (time: string) => time.slice(0, 10)

/** The quick choice whose first and last day these are; empty when there is none. */
export function quickChoiceOf(start: string, end: string) {
  const isChoice = (choice: QuickChoice) => {
    const { startdatetime, enddatetime } = timesOf(choice)
    return dayOf(start) === dayOf(startdatetime) && dayOf(end) === dayOf(enddatetime)
  }
  return quickChoicesOf(WHOLE_DAY).find(isChoice) ?? ''
}

export function problemOf({ startdatetime, enddatetime }: PeriodChoice) {
  if (startdatetime > enddatetime) return '开始时间不能大于结束时间'
  if (dayjs(enddatetime).diff(startdatetime, 'day') > 730) return '查询时间不超过两年'
}

export function quickChoice(shift: string, choice: string): PeriodChoice {
  const times = timesOf(choice)
  return { selectWorkItem: shift, selectDateItem: choice, ...times, selectTime: dayOf(times.startdatetime) }
}

/** Bosses and the people at the gate remember their choices apart. */
const choiceOf = (role: number) =>
  userValue(role === Role.siteBoss ? 'siteBoss_dateSelect' : 'siteAdmin_dateSelect')

export function rememberChoice(role: number, choice: PeriodChoice) {
  const unused =
    choice.selectWorkItem === WHOLE_DAY ? { selectTime: '' } : { startdatetime: '', enddatetime: '' }
  choiceOf(role).set(JSON.stringify({ ...choice, ...unused }))
}

/** A quick choice is counted from the current day; a shift keeps its day. */
export function rememberedChoice(role: number): PeriodChoice {
  const choice = parseJson<PeriodChoice | null>(choiceOf(role).get(), null)
  if (!choice) return quickChoice(WHOLE_DAY, '今天')
  const isQuick = choice.selectWorkItem === WHOLE_DAY && choice.selectDateItem
  return isQuick ? { ...choice, ...timesOf(choice.selectDateItem) } : choice
}

export function periodOf({
  selectWorkItem: shift,
  startdatetime,
  enddatetime,
  selectTime,
}: PeriodChoice): Period {
  if (shift === WHOLE_DAY) return { start: startdatetime, end: enddatetime, shift }
  const { startTime, endTime } = shiftDateRange(shift, selectTime)
  return { start: startTime, end: endTime, shift }
}

/** The period as the count requests take it. */
export function periodForRequest({ start, end, shift }: Period) {
  const workType = shiftIds[shift] ?? ''
  return shift === WHOLE_DAY ? { workType, start: `${start}:00`, end: `${end}:59` } : { workType, start, end }
}
