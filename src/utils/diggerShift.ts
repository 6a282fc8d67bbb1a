import type { Id } from './loose'

const names: Record<string, string> = { 1: '白班', 2: '晚班' }

/** The shift that an excavator driver has clocked on for. */
export const diggerShiftName = (workType?: Id | null) => names[String(workType)] ?? '加班'
