import dayjs from 'dayjs'

/** Negative when the second time is the earlier one; 0 when one is missing. */
export const secondsBetween = (from?: string, to?: string) =>
  (from && to && dayjs(to).diff(from, 'second')) || 0

/** Empty for no time at all. */
export function transitTime(seconds: number) {
  if (seconds <= 0) return ''
  const [h, m, s] = [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60, seconds % 60]
  const isWholeMinutes = h && m && !s
  return [h && `${h}小时`, m && `${m}分`, !isWholeMinutes && `${s}秒`].filter(Boolean).join('')
}
