import type { RecordedFile } from '@/api/endpoints/digMachine'
import { toNumber } from '@/utils/loose'
import { readTime } from '../readTime'

export interface Recording {
  name: string
  address: string
  /** Both in ms. */
  start: number
  end: number
  /** The real time that it covers; the file itself may be shorter. */
  seconds: number
}

/** Where to play: a file of the day, and a second of it. Each new one starts the player anew. */
export interface Cue {
  index: number
  position: number
}

export const startOf = (index: number): Cue => ({ index, position: 0 })

const secondsBetween = (start: number, end: number) => Math.max(0, Math.floor((end - start) / 1000)) || 0

export const minutesOf = ({ start, end }: Recording) => Math.floor(secondsBetween(start, end) / 60)

/** Oldest first. */
export const recordingsOf = (files: RecordedFile[], baseUrl: string): Recording[] =>
  files
    .map((file) => {
      const name = file.file_name ?? ''
      const start = readTime(file.actual_start_time_utc || file.actual_start_time)
      const end = readTime(file.actual_end_time_utc || file.actual_end_time)
      const seconds = toNumber(file.totalSeconds, 0) || secondsBetween(start, end)
      return { name, address: baseUrl + name, start, end, seconds }
    })
    .sort((a, b) => a.start - b.start)

export const sourceOf = ({ address }: Recording) =>
  address.includes('forceh265=1') ? address : `${address}${address.includes('?') ? '&' : '?'}forceh265=1`

/** A time that no file covers leads to the first one. */
export function cueAt(recordings: Recording[], time: number): Cue {
  const covering = recordings.findIndex(({ start, end }) => start <= time && time <= end)
  const index = Math.max(0, covering)
  const { start, end } = recordings[index]
  return { index, position: secondsBetween(start, Math.min(time, end)) }
}

/** The time in a camera's picture is this many ms ahead of its file's. */
const PICTURE_LEAD = 2000

/** The real time at a position of a file of this length. */
export const timeAt = ({ start, seconds }: Recording, position: number, length: number) =>
  start > 0 && seconds > 0 && length > 0
    ? start + (position / length) * seconds * 1000 + PICTURE_LEAD
    : undefined

/** "59:59", "01:00:00" */
export function clockText(seconds: number) {
  const text = new Date(Number.isFinite(seconds) ? seconds * 1000 : 0).toISOString().slice(11, 19)
  return text.replace(/^00:/, '')
}
