/*
 * Builds the calendar's quick ranges for today, this week and this month, reckoned anew from the
 * current time at each call.
 */
import dayjs from 'dayjs'
import type { QuickRange } from '@/components/calendar/options'

const whole = (unit: 'week' | 'month') => [dayjs().startOf(unit).toDate(), dayjs().endOf(unit).toDate()]

export const quickRanges = () =>
  ({
    today: { id: 1, txt: '今天', time: [new Date(), new Date()] },
    week: { id: 2, txt: '本周', time: whole('week') },
    month: { id: 3, txt: '本月', time: whole('month') },
  }) satisfies Record<string, QuickRange>
