/*
 * Runs the camera, analysis, playback and time line helpers on fixed inputs around 6 May 2024 and
 * compares exact results. `on` and `at` give the same local time of that day as text and as
 * milliseconds, and `working` wraps two texts into a work segment.
 */
import dayjs from 'dayjs'
import { beforeEach, expect, test } from 'vitest'
import { simulate } from '../../../../sim/testPlatform'
import { clipOf, factsOf, imagesOf, reviewOf } from './analysis/analysis'
import { cameraState, filmedDays, videoBaseUrl, workFigures } from './camera'
import { clockText, cueAt, recordingsOf, sourceOf, timeAt } from './playback/recordings'
import { readTime } from './readTime'
import { powerBars, scaleOf, ticksOf, timeOf, workBars } from './timeLine/scale'

beforeEach(() => void simulate())

const on = (time: string) => `2024-05-06 ${time}`
const at = (time: string) => +dayjs(on(time))
const working = (start: string, end: string) => ({ state: 'working', time: [start, end] as [string, string] })

test.each([
  [{ plateform: 2, ip_address: '10.8.12.34:8080' }, 'https://1234.video.example.com/videos/'],
  [{ plateform: '5', ip_address: 'https://p/', machine_uuid: 'T1' }, 'https://p/api/phone/T1/video/'],
  [{ plateform: 5 }, ''],
])('the recordings of %o are at "%s"', (machine, address) => expect(videoBaseUrl(machine)).toBe(address))

test('each platform tells the state of its camera in its own way', () => {
  // One record carries fields of both kinds: platform 5 reads `status` and `battery`, the other
  // reads `device_info` and `power_status`.
  const camera = { status: 'connected', power_status: 1 }
  expect(cameraState({ plateform: 5 }, camera)).toEqual({ isOnline: true, isCharging: false })
  expect(cameraState({ plateform: 1 }, camera)).toEqual({ isOnline: false, isCharging: true })
})

test.each([
  ['2024-05-01 13:00:00', '2024-05-01'],
  ['2024-03-01 13:00:00', '2024-04-06'],
  ['', '2024-04-06'],
])('a camera bound at "%s" has days from %s', (startBindTime, first) => {
  expect(filmedDays({ startBindTime }, dayjs(on('12:00')))[0]).toEqual(dayjs(first).toDate())
})

test('without a total there is no share of working time', () => {
  expect(workFigures({ working_time: 120, total_time: 0 }).map(({ value }) => value)).toEqual([2, 0, 0])
})

test('a time reads the same in every form', () => {
  const time = at('08:00')
  // The second form is about 1.7e9, below the limit of 1e10, and is therefore read as seconds.
  const forms = [
    time,
    time / 1000,
    ` ${time / 1000} `,
    on('08:00:00'),
    new Date(time),
    new Date(time).toJSON(),
  ]
  expect(new Set(forms.map(readTime))).toEqual(new Set([time]))
  expect([undefined, '', {}].map(readTime)).toEqual([NaN, NaN, NaN])
})

test('the time line draws a day on three screens', () => {
  // Only two of these leave a bar: `soon` is no time, and the last record lies after the day.
  const records = [
    working(on('08:00:00'), on('08:00:05')),
    working('soon', on('09:00:00')),
    working(on('23:00:00'), '2024-05-07 02:00:00'),
    working('2024-05-07 03:00:00', '2024-05-07 04:00:00'),
  ]
  // A window of 375 px gives a scale of 3 x 375 = 1125 px, so 08:00 lies at a third of it, 375.
  const scale = scaleOf(records, 375)!
  // Five seconds would take 0.07 px and get the minimum of 2. The second bar is cut at midnight
  // and so counts 60分, although its title keeps the real end, 02:00.
  expect(workBars(scale, records)).toMatchObject([
    { left: 375, width: 2 },
    { left: 1078.1, width: 47, title: '23:00:00 - 02:00:00: 运行 (60分)' },
  ])
  expect(ticksOf(scale)[12]).toEqual({ label: '00:00', left: 1125, isMajor: true })
  expect(timeOf(scale, 562.5, '2024-05-06')).toBe(at('12:00'))
  // Three screens would be 6000 px, over the cap of 4800, which is still more than the minimum of
  // two screens.
  expect(scaleOf(records, 2000)!.width).toBe(4800)
  // The first record alone decides the day, here 5 May, even if it ends on the next.
  expect(scaleOf([working('2024-05-05 23:30:00', on('00:30:00'))], 375)!.end).toBe(at('00:00'))

  const power = powerBars(scale, [
    { start_time_utc: at('08:00'), start_time: on('00:00:00'), end_time: at('10:00'), power_status: '1' },
    { start_time: at('11:00'), end_time: at('12:00'), power_status: '1' },
    { start_time: at('00:00'), end_time: at('08:00'), power_status: '0' },
  ])
  // The bar without charging came last and is moved to the front. For the next one the UTC start,
  // 08:00, beats the other, 00:00. Its two hours take 94 px, more than the 60 that labels need;
  // the single hour takes 47.
  expect(power.map(({ isCharging, labels }) => [isCharging, ...labels])).toEqual([
    [false],
    [true, '开机08:00', '停机10:00'],
    [true],
  ])
  // Here the scale is 2460 px: an hour takes 103 px, but labels now need more than 131.
  const onTablet = scaleOf(records, 820)!
  const hour = { start_time: at('11:00'), end_time: at('12:00'), power_status: '1' }
  expect(powerBars(onTablet, [hour])[0].labels).toEqual([])
})

/**
 * The later file is given first to show the sorting; `a.mp4` becomes index 0.
 */
const recordings = recordingsOf(
  [
    { file_name: 'b.mp4?key=1', actual_start_time: on('10:00:00'), actual_end_time: on('11:00:00') },
    { file_name: 'a.mp4', actual_start_time_utc: at('08:00'), actual_end_time_utc: at('09:00') },
  ],
  '/',
)

// 07:00 lies before both files and starts the first at 0. 09:30 lies between them and leads to the
// end of the first, 3600 s.
test.each([
  ['07:00', 0, 0],
  ['08:00:59', 0, 59],
  ['09:30', 0, 3600],
  ['10:15', 1, 900],
])('a tap at %s plays file %i from second %i', (time, index, position) => {
  expect(cueAt(recordings, at(time))).toEqual({ index, position })
})

test('the player has its source, its clock and the real time', () => {
  expect(recordings.map(sourceOf)).toEqual(['/a.mp4?forceh265=1', '/b.mp4?key=1&forceh265=1'])
  expect([NaN, 59.9, 3599, 3600].map(clockText)).toEqual(['00:00', '00:59', '59:59', '01:00:00'])
  // Half of the file's length stands for half of the hour that it covers, so 08:30, plus the lead
  // of 2 s.
  expect(timeAt(recordings[0], 900, 1800)).toBe(at('08:30:02'))
  expect(timeAt(recordings[0], 0, NaN)).toBeUndefined()
})

test.each([
  [' ', '暂无作业分析。'],
  ['Two trucks were loaded.', '暂无作业分析。'],
  ['AI装车', 'AI装车'],
])('the review "%s" reads "%s"', (summary, shown) => expect(reviewOf({ summary })).toBe(shown))

// The host changes only for an http address together with a numbered IP; in the other rows the
// address stays as it was, apart from trimming.
test.each([
  ['HTTP://cam:81/c/1.mp4?t=1#x', '10.8.12.34:8080', 'https://1234video.video.example.com/c/1.mp4'],
  [{ url: ' c/1.mp4 ' }, '10.8.12.34', 'c/1.mp4'],
  ['http://cam/1.mp4', undefined, 'http://cam/1.mp4'],
  ['http://cam/1.mp4?t=1', 'http://phones.example.com/', 'http://cam/1.mp4?t=1'],
  ['https://cam/1.mp4', 'https://10.8.12.34/', 'https://cam/1.mp4'],
  [null, '10.8.12.34', ''],
])('the clip %o of %s plays from "%s"', (video_url, ip, address) => {
  expect(clipOf({ video_url }, ip)).toBe(address)
})

test('a loading shows what can be trusted', () => {
  // The time has no date and gets the one passed in. The blank between the commas yields no
  // picture.
  const loading = { car_plate_number: '无车牌', create_time: '08:15:00', img_url: 'a.png, ,http://b/c.png' }
  expect(Object.values(factsOf(loading, '2024-05-06'))).toEqual(['-', '-', '-', on('08:15:00')])
  expect(imagesOf(loading)).toEqual([`${window.AppBaseConfig.imgUrl}a.png`, 'http://b/c.png'])
})
