/*
 * Checks the time axes and meter facts with tables of cases, mainly at the edges: shifts past
 * midnight, a shift without an end, seconds beyond a full hour, and empty readings.
 */
import { expect, test } from 'vitest'
import { segmentsToBars } from '@/components/workTime/segments'
import { shiftFacts } from './recordFacts'
import { daysOf, dealDemoData, sensorAxis } from './timeAxes'

/**
 * An empty time stays empty instead of becoming a bare date prefix, which lets a case describe a
 * shift that still lasts.
 */
const at = (time: string) => time && `2026-05-${time}`
const shift = (start: string, end: string) => ({ id: 1, start_time: at(start), end_time: at(end) })

test.each([
  ['12 08:00:00', '12 17:00:00', ['12']],
  ['12 22:10:00', '13 06:30:00', ['12', '13']],
  ['12 22:10:00', '', ['12', '13']],
])('a shift from %s to "%s" asks the terminal for the days %o', (start, end, days) => {
  expect(daysOf(shift(start, end))).toEqual(days.map(at))
})

test.each([
  ['12 08:20:00', '12 10:00:00', '08:00,09:00'],
  ['12 08:20:00', '12 10:00:05', '08:00,09:00,10:00'],
  ['12 23:20:00', '13 00:30:00', '23:00,00:00'],
])('a machine that ran from %s to %s is drawn over %s', (start, end, labels) => {
  const segments = [{ time: [at(start), at(end)] as [string, string] }]
  const axis = dealDemoData(segments)
  expect(axis.labels.join()).toBe(labels)
  // Both starts lie 20 minutes after the first full hour: 1200 seconds times 45/3600 gives 15.
  expect(segmentsToBars(segments, axis.origin, 45 / 3600)).toMatchObject([{ left: 15, colour: '#FA8B15' }])
})

test.each([
  ['12 14:00:00', '12 16:00:00', '14:00,15:00,16:00', []],
  ['12 22:10:00', '12 23:55:00', '22:00,23:00,24:00', []],
  ['12 22:10:00', '13 01:30:00', '22:00,23:00,00:00,01:00,02:00', [[110, 140]]],
])('the sensor axis from %s to %s', (start, end, labels, timePeriod) => {
  // In the last case 23:50 falls in column 1, giving 60 + 50 = 110, and 00:20 in column 2, giving
  // 120 + 20 = 140. The other axes have no column for hour 0, so the period's end is NaN and it is
  // dropped.
  const digger_work_status = [{ start_time: at('12 23:50:00'), end_time: at('13 00:20:00') }]
  expect(sensorAxis({ ...shift(start, end), digger_work_status })).toEqual({
    lineTime: labels.split(','),
    timePeriod,
  })
})

test.each([
  ['100.50', '108.25', [100.5, 108.25, 7.75]],
  ['', '', [0, '', '']],
])('the meter readings "%s" and "%s" show as %o', (up_schedule_time, off_schedule_time, values) => {
  const facts = shiftFacts({ id: 1, up_schedule_time, off_schedule_time })
  expect(facts.slice(-3)).toMatchObject(values.map((value) => ({ value })))
})
