import dayjs from 'dayjs'

/** Whole hours; 0 without a readable start. */
export const hoursSince = (start?: string) => dayjs().diff(dayjs(start ?? null), 'hour') || 0

/** Both ends of a shift as "HH:mm"; with their dates when it runs past midnight. */
export function clockTimes(start?: string, end?: string) {
  const isOvernight = start && end && !dayjs(start).isSame(end, 'day')
  return [start, end].map((time) => {
    const clock = time?.slice(-8, -3) ?? ''
    return isOvernight ? `${dayjs(time).format('MM/DD')} ${clock}` : clock
  })
}
