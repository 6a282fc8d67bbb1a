import dayjs from 'dayjs'
import { minuteText } from '@/utils/time'

/** Both "YYYY-MM-DD HH:mm". */
export interface Period {
  start_time: string
  end_time: string
}

export const lastTwoHours = (): Period => ({
  start_time: minuteText(dayjs().subtract(2, 'hour')),
  end_time: minuteText(),
})

/** Why a track can't be asked for in this period. */
export function periodRefusal({ start_time, end_time }: Period, now = dayjs()) {
  if (!start_time) return '请选择开始时间'
  if (!end_time) return '请选择结束时间'
  const seconds = dayjs(end_time).diff(start_time, 'second')
  if (seconds < 0) return '开始时间需小于结束时间'
  if (seconds >= 86400) return '时间间隔需小于24小时'
  if (now.isBefore(end_time)) return '查询时间范围不正确'
}
