import dayjs from 'dayjs'
import type { StageEntry, WorkRecord, WorkValues } from '@/api/endpoints/digMachine'
import type { Id } from '../../src/utils/loose.ts'
import { timeText } from '../time.ts'

/** What clocking and approval add to a shift. */
export interface Paperwork {
  stages: StageEntry[]
  clocked?: Pick<
    WorkRecord,
    'address_on' | 'address_off' | 'up_schedule_time' | 'off_schedule_time' | 'img_on' | 'img_off' | 'remark'
  >
  /** Instead of stages, as for overtime: the ids of its kind and content of work. */
  work?: { type: Id; content?: Id }
  /** Not ended by the driver himself. */
  autoOff?: Id
  approval?: Pick<WorkValues, 'start_time' | 'end_time' | 'hours' | 'remark'> & {
    content?: Id
    by?: string
    create_time: string
  }
  prints?: WorkRecord['print_detail']
}

const address = '广东省深圳市坪山区汇德路6号'
const later = (time: string, seconds: number) => timeText(dayjs(time).add(seconds, 'second'))

/** Up to now, when there is no end. */
export const hoursFrom = (start: string, end?: string) =>
  Math.max(dayjs(end).diff(start, 'hour', true), 0).toFixed(2)

function stage(
  start_time: string,
  end_time: string,
  type: Id,
  contents: string,
  isSaved: boolean,
): StageEntry {
  return {
    start_item_id: type,
    end_item_id: contents,
    start_time,
    end_time,
    work_time_span: `${start_time.slice(11)}~${end_time.slice(11)}`,
    hours: hoursFrom(start_time, end_time),
    ...(isSaved && { create_time: start_time, url: `shift/stage${type}.png`, remark: '东侧基坑' }),
  }
}

/** The last two days wait for the boss. The second of them has no stages, the last were all entered at clock-off. */
export function paperworkOf(daysAgo: number, start_time: string, end_time?: string): Paperwork {
  const meter = 3260 - 10 * daysAgo
  const on = { address_on: address, up_schedule_time: meter, img_on: 'shift/on.png' }
  if (!end_time) return { stages: [], clocked: on }

  const clocked = {
    ...on,
    address_off: address,
    off_schedule_time: meter + 8.25,
    img_off: 'shift/off.png',
    remark: '',
  }
  if (daysAgo === 2) return { stages: [], clocked, work: { type: 841, content: 851 } }

  const noon = later(start_time, 4 * 3600)
  const stages = [
    stage(start_time, later(noon, -1), 841, '851', daysAgo < 5),
    stage(noon, end_time, 842, '852,853', daysAgo < 5),
  ]
  if (daysAgo === 1) return { stages, clocked }

  const create_time = later(end_time, 3600)
  return {
    stages,
    clocked,
    approval: { start_time, end_time, hours: hoursFrom(start_time, end_time), by: '高志远', create_time },
    prints: [1, 2].map((print_count) => ({ print_count, user: { username: '高志远' }, create_time })),
  }
}
