/** A camera's time in ms, from Unix seconds, milliseconds, a date or a text; NaN for anything else. */
export function readTime(time: unknown): number {
  if (time instanceof Date) return time.getTime()
  if (typeof time === 'number') return time < 1e10 ? time * 1000 : time
  if (typeof time !== 'string') return NaN
  const text = time.trim()
  if (text && !Number.isNaN(Number(text))) return readTime(Number(text))
  // Safari reads a local time only with slashes.
  return Date.parse(text.includes('T') ? text : text.replace(/-/g, '/'))
}
