import { toNumber, type Id } from '@/utils/loose'

/** What is wrong with a reading of the hour meter. At clock-off it may not be below that of clock-on. */
export function meterFault(reading: string, atClockOn?: Id) {
  if (!reading.trim()) return '请输入码表时间'
  const hours = toNumber(reading, 0)
  if (hours < 0.01 || hours > 99999999.99) return '输入范围：0.01至99999999.99'
  if (hours < toNumber(atClockOn, 0)) return '小于上班时填写的码表值，请重新输入'
}
