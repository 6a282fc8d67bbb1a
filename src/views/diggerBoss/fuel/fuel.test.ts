/*
 * Feeds small hand-written records to the fuel chart and the fuel figures and checks the numbers
 * and texts that come out, above all at the edges and in rounding.
 */
import { expect, test } from 'vitest'
import { fuelChart, type FuelDay } from './fuelChart'
import { levelOf, oilsOf } from './fuelFigures'

test('the edges of a segment take the level before them, and the axis runs on to midnight', () => {
  const at = (clock: string) => `2026-03-02 ${clock}:00`
  const day: FuelDay = {
    segments: [{ state: 'working', time: [at('08:30'), at('08:45')] }],
    readings: [
      { present_ts: at('09:00'), percentage: 0.38, volume: 152.9 },
      { present_ts: at('08:00'), percentage: 0.4, volume: 160 },
    ],
  }
  const { xAxis, series, tooltip } = fuelChart(day)
  expect(xAxis.data.slice(0, 5)).toEqual(['08:00', '08:30', '08:45', '09:00', '09:01'])
  expect(xAxis.data.pop()).toBe('23:59')
  // The two edges carry on the 40 of 08:00. The line has four values and stops at the last
  // reading, although the axis runs on.
  expect(series.data).toEqual([40, 40, 40, 38])
  expect(tooltip.formatter([{ dataIndex: 2 }])).toBe('时间：08:45<br>油量：160L<br>比例：40%<br>状态：运行')
  // The volume 152.9 is cut to 152, and 09:00 lies outside the segment that ended at 08:45.
  expect(tooltip.formatter([{ dataIndex: 3 }])).toBe('时间：09:00<br>油量：152L<br>比例：38%<br>状态：静止')
})

test('the level is that of the main tank, and 0.29 is 29%', () => {
  const fuel_info = [
    { tank_id: 0, fuel_percentage: 0.29, fuel_volume: 116 },
    { tank_id: 1, fuel_percentage: 0.9 },
  ]
  // In floating point 100 × 0.29 falls just short of 29, so cutting instead of rounding would give
  // 28.
  expect(levelOf({ fuel_info })).toEqual({ percent: 29, litres: 116, time: '' })
})

// 5400 seconds are 1.5 hours, and 30.5 / 1.5 is 20.33. Ten seconds would project to 10980 litres
// an hour, and 0 is expected instead.
test.each([
  [10, 0],
  [5400, 20.33],
])('30.5 litres in %s seconds are %s an hour', (seconds, litres) => {
  expect(oilsOf({ consumption_from_terminal: 30.5 }, seconds).hourFeeOil).toBe(litres)
})
