import dayjs from 'dayjs'

/** How far a time lies from now, in whole units. */
export const diffFromNow = (time: string, unit: 'second' | 'minute' | 'day') =>
  Math.abs(dayjs(time).diff(dayjs().startOf('second'), unit))

/** Whether the phone's clock agrees with the server's: they may differ by a minute. */
export const agreesWithClock = (serverTime: string) => diffFromNow(serverTime, 'second') <= 60

/** The later of two times, of which either may be missing. */
export const later = (a: string, b: string) => (!a || dayjs(a).isBefore(b) ? b : a)
