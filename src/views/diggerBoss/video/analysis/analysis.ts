/*
 * Prepares a day's video analysis for display: counts of loadings, periods, reviews, clip
 * addresses, facts and pictures. The functions keep no state, and several put a dash, a fixed
 * sentence or an empty address where the server's data is missing or unusable.
 */
import type { AnalysedLoading, AnalysisSegment } from '@/api/endpoints/digMachine'
import { pathsOf, photoUrl } from '@/components/orders/pictures/pictures'
import { listOf } from '@/utils/loose'
import { timeOfDay, timeText } from '@/utils/time'
import { isValidPlate } from '@/utils/validate'
import { cameraHost } from '../camera'

export const loadingCount = (segments: AnalysisSegment[]) =>
  segments.reduce((sum, { loading_ids }) => sum + listOf(loading_ids).length, 0)

export const periodText = ({ start_time, end_time }: AnalysisSegment) =>
  [start_time, end_time].map(timeOfDay).join(' ~ ')

/** A review in English is hidden: the users read Chinese. */
export function reviewOf({ summary }: AnalysisSegment) {
  // Only a to z count as Latin. In `AI装车` they are 2 of 4 characters, not more than half, so the
  // text is shown.
  const latin = summary?.match(/[a-z]/gi)?.length ?? 0
  return summary?.trim() && latin <= summary.length / 2 ? summary : '暂无作业分析。'
}

/** The camera's own URL points into its private network, so the host is replaced. */
export function clipOf({ video_url }: AnalysisSegment, ipAddress?: string) {
  // When the host is replaced only the path is kept: query and fragment are dropped. Without a
  // usable host or an http address, the address stays whole.
  const address = (typeof video_url === 'string' ? video_url : video_url?.src || video_url?.url || '').trim()
  const [withHost, path] = /^https?:\/\/[^/?#]*([^?#]*)/i.exec(address) ?? []
  const host = cameraHost(ipAddress, 'video')
  return withHost && host ? host + path : address
}

/**
 * `08:15:00` has no space, so it gets the date in front, whereas a full date and time goes to
 * `timeText`.
 */
function loadingTime(time: string, date: string) {
  return time.includes(' ') && time.includes(':') ? timeText(time) : `${date} ${time}`
}

export const factsOf = (loading: AnalysedLoading, date: string) => ({
  '挖机司机：': loading.driver_name || '-',
  '装车车牌：': isValidPlate(loading.car_plate_number ?? '') ? loading.car_plate_number : '-',
  '所在工地：': loading.project_title || '-',
  '装车时间：': loading.create_time ? loadingTime(loading.create_time, date) : '-',
})

export const imagesOf = ({ img_url }: AnalysedLoading) =>
  pathsOf(typeof img_url === 'string' ? img_url.split(',').map((path) => path.trim()) : img_url).map(photoUrl)
