/*
 * Turns a machine's work data and counts into the labelled figures of its card, and tells whether
 * it has live video. The display mode, `window.effectiveTime`, is read at each call, so changed
 * settings show once the figures are computed again.
 */
import type { DiggerMachine } from '@/api/endpoints/diggerBoss'
import { is, sum, type Id } from '@/utils/loose'
import { formatDecimalHours, formatSeconds } from '@/utils/time'

/** Seconds added up and cut, never rounded: "1.03", or "1时2分" while the boss wants minutes shown. */
export function formatWorkTime(...parts: (Id | undefined)[]) {
  const seconds = sum(parts)
  // 36 seconds are a hundredth of an hour: 3725 / 36 is 103.47, cut to 103 and shown as 1.03.
  // Computing 1044 / 3600 × 100 instead would fall just below 29 and lose a hundredth.
  return window.effectiveTime
    ? String(formatSeconds(seconds, 'hm'))
    : (Math.floor(seconds / 36) / 100).toFixed(2)
}

/** What the terminal has counted, then what the drivers have. */
export function cardFigures({ device_work_data: work, count }: DiggerMachine) {
  // Minutes mode needs no unit in the label, as `formatWorkTime` then writes 时 and 分 itself.
  const unit = window.effectiveTime ? '' : '\n(小时)'
  return [
    { label: '今日终端工时', value: formatWorkTime(work?.today_working_time, work?.today_idle_time) },
    { label: `今日运行时长${unit}`, value: formatWorkTime(work?.today_working_time) },
    { label: '今日怠速时长', value: formatWorkTime(work?.today_idle_time) },
    { label: `历史终端工时${unit}`, value: formatWorkTime(work?.working_time, work?.idle_time) },
    { label: '今日工单(车)', value: count?.todayLoading },
    { label: `今日打卡工时${unit}`, value: formatDecimalHours(count?.todayHours) },
    { label: '总工单(车)', value: count?.allLoading },
    { label: `总打卡工时${unit}`, value: formatDecimalHours(count?.allHours) },
  ]
}

/**
 * An empty id means no video, even on a matching platform.
 */
export const hasLiveVideo = ({ plateform, machine_uuid, cameral_device_serial }: DiggerMachine) =>
  Boolean((is(plateform, 2) && machine_uuid) || (is(plateform, 3) && cameral_device_serial))
