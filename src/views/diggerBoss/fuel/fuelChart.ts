/*
 * Turns a day's fuel readings and work segments into chart options: a line of the level in percent
 * over bands for running and idling. fuelPoints merges readings and segment edges into one sorted
 * list of minutes, and the axis, the line and the tooltip all refer to positions in it. Times are
 * compared as HH:mm text, which sorts correctly only within a single day.
 */
import dayjs, { type ConfigType } from 'dayjs'
import type { FuelLevelRecord } from '@/api/endpoints/diggerBoss'
import type { WorkSegment } from '@/api/endpoints/digMachine'
import { isRunning } from '@/components/workTime/segments'
import { toNumber } from '@/utils/loose'

export const FUEL_COLOURS = {
  running: 'rgba(168, 204, 255, 0.6)',
  idling: 'rgba(255, 200, 142, 0.6)',
  level: '#00cc70',
}

export interface FuelDay {
  segments: WorkSegment[]
  /** The newest first; at least one. */
  readings: FuelLevelRecord[]
}

const twoDigits = (number: number) => String(number).padStart(2, '0')
const MINUTES = Array.from(
  { length: 1440 },
  (_, i) => `${twoDigits(Math.floor(i / 60))}:${twoDigits(i % 60)}`,
)
const minuteOf = (time: ConfigType) => dayjs(time).format('HH:mm')

/**
 * The share is rounded and the volume cut: 0.29 gives 29 percent, 152.9 gives 152 litres.
 */
const levelIn = ({ percentage, volume }: FuelLevelRecord) => ({
  percent: Math.round(100 * toNumber(percentage, 0)),
  litres: Math.trunc(toNumber(volume, 0)),
})

/** The level at each reading and at each edge of a segment; an edge takes the last level before it. */
function fuelPoints({ segments, readings }: FuelDay) {
  // Copied first, because reverse works in place and would turn the caller's list round. When two
  // readings fall in one minute, the later one wins in the map.
  const oldestFirst = [...readings].reverse()
  const levels = new Map(oldestFirst.map((reading) => [minuteOf(reading.present_ts), levelIn(reading)]))
  const edges = segments.flatMap(({ time }) => time.map(minuteOf))
  // Edges before the first reading take that reading's level, which is why there must be at least
  // one.
  let carried = levelIn(oldestFirst[0])
  // The set merges a minute that is both an edge and a reading into one point.
  return [...new Set([...edges, ...levels.keys()])].sort().map((minute) => {
    const own = levels.get(minute)
    // A reading of 0 percent is shown at its own minute but not carried on, so later edges keep
    // the last level above zero.
    if (own?.percent) carried = own
    return { minute, percent: own?.percent ?? carried.percent, litres: own?.litres || carried.litres }
  })
}

export function fuelChart(day: FuelDay) {
  const points = fuelPoints(day)
  const minutes = points.map(({ minute }) => minute)
  // The points must come first, so that index 2 means the same minute on the axis and in the line.
  // After a last point at 09:00, the axis goes on minute by minute from 09:01 to 23:59.
  const axis = [...minutes, ...MINUTES.filter((minute) => minute > minutes[minutes.length - 1])]
  const bands = day.segments.map((segment) => ({
    from: minuteOf(segment.time[0]),
    to: minuteOf(segment.time[1]),
    ...(isRunning(segment)
      ? { state: '运行', color: FUEL_COLOURS.running }
      : { state: '怠速', color: FUEL_COLOURS.idling }),
  }))

  function tip([{ dataIndex }]: { dataIndex: number }[]) {
    // The minutes added after the last point have no level, so they get no tooltip.
    if (!points[dataIndex]) return ''
    const { minute, litres, percent } = points[dataIndex]
    // Both ends belong to a band, so 08:45 still counts as running in a segment that ends then.
    // Where two bands meet, the first in the list gives the state; outside them all the machine is
    // at rest.
    const state = bands.find(({ from, to }) => from <= minute && minute <= to)?.state ?? '静止'
    return [`时间：${minute}`, `油量：${litres}L`, `比例：${percent}%`, `状态：${state}`].join('<br>')
  }

  const dark = 'rgba(46, 45, 61, 0.9)'
  return {
    grid: { left: '2%', right: 24, bottom: '5%', top: '10%', containLabel: true },
    tooltip: {
      trigger: 'axis',
      confine: true,
      formatter: tip,
      backgroundColor: dark,
      borderColor: dark,
      borderWidth: 1,
      borderRadius: 4,
      textStyle: { color: '#fff', fontSize: 12 },
    },
    xAxis: {
      type: 'category',
      data: axis,
      axisLabel: { interval: axis.length > 4 ? Math.floor(axis.length / 4) : 'auto', showMaxLabel: true },
      splitLine: { show: true, lineStyle: { type: 'dashed', color: 'var(--card)' } },
    },
    yAxis: { type: 'value', max: 100, splitLine: { lineStyle: { type: 'dashed' } } },
    series: {
      name: '油位',
      type: 'line',
      smooth: true,
      symbol: 'none',
      color: FUEL_COLOURS.level,
      data: points.map(({ percent }) => percent),
      markArea: {
        silent: true,
        data: bands.map(({ from, to, color }) => [{ xAxis: from, itemStyle: { color } }, { xAxis: to }]),
      },
    },
  }
}
