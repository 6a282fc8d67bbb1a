/*
 * Turns a machine's recorded work day into segments, and these into coloured bars on a time axis.
 */
import dayjs, { type ConfigType } from 'dayjs'
import type { MachineWorkDay, WorkSegment } from '@/api/endpoints/digMachine'
import { parseJson } from '@/utils/json'
import { listOf } from '@/utils/loose'

/**
 * Entries without a time array are dropped, because the functions below take its start and end
 * apart unchecked.
 */
export const segmentsOf = (day?: MachineWorkDay | null) =>
  listOf(parseJson<WorkSegment[]>(day?.work_records, [])).filter(({ time }) => Array.isArray(time))

export const isRunning = ({ state }: WorkSegment) => state === 'working'

/**
 * Whole seconds, with fractions cut off. An undefined end counts as now, so such a segment grows
 * with each call.
 */
export const secondsOf = ({ time: [start, end] }: WorkSegment) => dayjs(end).diff(start, 'second')

/** Where segments lie on an axis that begins at `origin`, in the unit of `perSecond`. */
export const segmentsToBars = (segments: WorkSegment[], origin: ConfigType, perSecond: number) =>
  segments.map((segment) => ({
    left: dayjs(segment.time[0]).diff(origin, 'second') * perSecond,
    width: secondsOf(segment) * perSecond,
    colour: isRunning(segment) ? '#1677ff' : '#FA8B15',
  }))
