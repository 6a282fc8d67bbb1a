/*
 * Answers requests about the cameras on machines: live addresses, camera state, recorded files and
 * the loadings seen in each working period. filmedMachine finds the machine for most handlers, and
 * segmentsOf gives the periods from which files and analyses are derived. The loading_ids of an
 * analysis are in the form that getLoadingByIds looks up, once joined by commas, and both answers
 * reverse the order of validLoadings.
 */
import dayjs from 'dayjs'
import type { RecordedFile } from '@/api/endpoints/digMachine'
import { is, sameId } from '../../../src/utils/loose.ts'
import { excavatorOf, validLoadings } from '../../data/excavators.ts'
import { devices, machineWith, segmentsOf } from '../../data/telematics.ts'
import { refuse } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { timeText } from '../../time.ts'
import type { World } from '../../world.ts'

/** The length of the clip that stands for every file, in seconds. */
const FILE_LENGTH = 600

/**
 * Throws instead of returning nothing, so callers can read the machine's fields at once.
 */
function filmedMachine(world: World, device: string) {
  const machine = machineWith(world, device)
  if (!machine) throw refuse('设备不在线或无权限', -2)
  return machine
}

/** A camera begins a file every ten minutes while its machine runs. */
function filesOf(periods: string[][]): RecordedFile[] {
  // Two periods that touch the same ten-minute slot produce the same start, and the set keeps it
  // from being listed twice.
  const starts = new Set<number>()
  // Starts are rounded down to a multiple of 600 seconds, so the first file may begin before the
  // machine does. A period from 1000 to 2500 gives 600, 1200, 1800 and 2400; a next one from 2700
  // starts at 2400 again, which the set drops.
  for (const [from, to] of periods.map((period) => period.map((time) => dayjs(time).unix())))
    for (let start = from - (from % FILE_LENGTH); start < to; start += FILE_LENGTH) starts.add(start)
  // Reversing puts the latest file first, provided the periods came in order of time. The start in
  // Unix seconds is unique within the list and so serves as the id.
  return [...starts].reverse().map((start) => ({
    id: start,
    file_name: `${dayjs.unix(start).format('YYYYMMDD_HHmmss')}.mp4`,
    actual_start_time: timeText(dayjs.unix(start)),
    actual_end_time: timeText(dayjs.unix(start + FILE_LENGTH)),
  }))
}

serve({
  '/api/digger/getYingshiVideoUrl': (world, { cameral_device_serial }) => ({
    url: `live://${cameral_device_serial}/1`,
    accessToken: `token-${filmedMachine(world, cameral_device_serial).id}`,
  }),
  '/diggerapi/digger/getLiveUrl': (world, { machine_uuid, cameral_device_serial }) => {
    // The camera's serial goes first; the terminal's id is used only when the serial is missing or
    // empty.
    const { number } = filmedMachine(world, cameral_device_serial || machine_uuid)
    // A phone whose video is set to failing gets an empty list of cameras, not a refusal.
    const cameras = world.phone.video === 'failing' ? [] : ['前方', '驾驶室', '后方']
    return cameras.map((camName, i) => ({ cam: i + 1, camName, liveWss: `wss://live/${number}/${i + 1}` }))
  },
  '/api/digger/getCamerasInfo': (world, { machine_uuid }) =>
    is(devices[filmedMachine(world, machine_uuid).id]?.plateform, 5)
      ? [{ status: 'connected', battery: { isCharging: 1 } }]
      : [{ device_info: { status: 1 }, power_status: 1 }],

  '/api/digger/getAnalysis': (world, { machine_uuid, date }) => {
    const periods = segmentsOf(world, filmedMachine(world, machine_uuid), date).map(({ time }) => time)
    // Flattening the pairs puts the day's first start and last end at the two ends. Periods from 8
    // to 10 and 13 to 17 give one power record from 8 to 17, without the gap.
    const times = periods.flat()
    const power = { start_time: times[0], end_time: times[times.length - 1], power_status: '1' }
    // A day without periods has no first or last time, so batteryStatus is then empty instead of
    // holding a record with undefined times.
    return { tasks: filesOf(periods), batteryStatus: times.length ? [power] : [] }
  },

  '/api/diggerDeviceLog/getLoadingAnalyzeList': (world, { digger_id, date }) => {
    // Not limited to the date here; the comparison with each working period below does that.
    const loadings = validLoadings(world).filter((one) => sameId(one.digger_related?.id, digger_id))
    const working = segmentsOf(world, excavatorOf(world, digger_id), date).filter(
      (one) => one.state === 'working',
    )
    return working.map(({ time: [start_time, end_time] }) => {
      // The start belongs to the period and the end does not, so a loading at the moment where two
      // periods meet counts only in the later one. Times are compared as text, which needs the
      // same format on both sides.
      const seen = loadings.filter(({ create_time }) => start_time <= create_time && create_time < end_time)
      return {
        start_time,
        end_time,
        loading_ids: seen.map(({ id }) => id).reverse(),
        summary: seen.length ? `挖机连续取土，装车 ${seen.length} 辆，车辆等候时间较短，作业平稳。` : '',
        video_url: `http://camera.local/clips/${dayjs(start_time).unix()}.mp4?from=camera`,
      }
    })
  },
  '/api/diggerDeviceLog/getLoadingByIds': (world, { ids }) =>
    validLoadings(world)
      .filter(({ id }) => ids.split(',').includes(String(id)))
      .reverse()
      .map((loading) => ({
        id: loading.id,
        driver_name: loading.driver_related?.username,
        car_plate_number: loading.car_plate_number,
        project_title: loading.project_related?.title,
        create_time: loading.create_time,
        img_url: loading.img_url,
      })),
})
