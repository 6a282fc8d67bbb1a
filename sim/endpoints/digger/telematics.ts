/*
 * Answers requests about the terminals on machines: live and daily records, places, fuel levels
 * and refuelling. Most handlers are wrapped in ofTerminal, which turns the terminal's id into a
 * machine before the handler runs. Refuelling is stored nowhere but computed from machine id and
 * day, so the consumption view and the refuelling list agree on today's volume.
 */
import dayjs from 'dayjs'
import { excavatorOf, excavatorsOf, type Excavator } from '../../data/excavators.ts'
import {
  devices,
  fuelLevels,
  liveRecordOf,
  machineWith,
  placeOf,
  segmentsOf,
  workDayOf,
  workDaysOf,
} from '../../data/telematics.ts'
import { pageOf } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { timeText } from '../../time.ts'
import type { World } from '../../world.ts'

/** An answer about a terminal's day; an unknown terminal has no records. */
const ofTerminal =
  <Data>(answer: (world: World, machine: Excavator, day: string) => Data) =>
  (world: World, { machine_uuid, work_date = '' }: { machine_uuid: string; work_date?: string }) => {
    // The wrapped handlers run only when a machine was found, so they need no check of their own.
    const machine = machineWith(world, machine_uuid)
    return machine ? answer(world, machine, work_date) : null
  }

/**
 * Gives the same volume for the same machine and day offset. Machine 3 two days ago gets 140.25 +
 * (3 + 34) % 45 = 177.25, with a custom_volume of 177; at offsets divisible by three, today
 * included, custom_volume is 0.
 */
function refuelling({ id, number }: Excavator, daysAgo: number) {
  const volume = 140.25 + ((id + daysAgo * 17) % 45)
  const create_time = timeText(dayjs().subtract(daysAgo, 'day').startOf('day'))
  return { digger_number: number, volume, custom_volume: daysAgo % 3 ? Math.round(volume) : 0, create_time }
}

// For places, each working segment takes three step numbers that no other segment uses. With four
// segments the first takes 12, 11 and 10 and the last 3, 2 and 1, so the steps count down towards
// the end of the day.
serve({
  '/api/diggerDeviceWork/getRealTimeMachinesRecords': ofTerminal((world, machine) => [
    liveRecordOf(world, machine),
  ]),
  '/api/diggerDeviceWork/getWorkTimeMachinesRecords': ofTerminal((world, machine, day) => {
    const record = workDayOf(world, machine, day)
    // A known terminal without a record for the day answers an empty list, unlike the null for an
    // unknown one.
    return record ? [record] : []
  }),
  '/api/diggerDeviceWork/getWorkTimeMachinesManyList': (
    world,
    { diggerId, work_date_start, work_date_end },
  ) => workDaysOf(world, excavatorOf(world, diggerId), work_date_start, work_date_end),
  '/api/diggerDeviceWork/getMachineLocationRecords': ofTerminal((world, machine, day) =>
    segmentsOf(world, machine, day).map(({ state, time: [start_time, end_time] }, i, { length }) => ({
      start_time,
      end_time,
      location_info: state === 'working' ? [0, 1, 2].map((n) => placeOf(machine, 3 * (length - i) - n)) : [],
    })),
  ),

  '/diggerapi/digger/getMachinesFuelRecords': ofTerminal((world, machine, day) =>
    fuelLevels(segmentsOf(world, machine, day)),
  ),
  '/diggerapi/digger/getMachinesOilConsumption': ofTerminal((world, machine, day) => {
    const volumes = fuelLevels(segmentsOf(world, machine, day)).map(({ volume }) => volume)
    const { volume, create_time } = refuelling(machine, 0)
    // The length check gives a consumption of 0 when there are no levels; without it, Math.max
    // over nothing would turn the result into NaN.
    return {
      consumption_from_terminal: volumes.length && Math.max(...volumes) - volumes[0],
      todayRefuelVolume: volume,
      lastRefuelRecord: { volume, create_time },
    }
  }),
  '/diggerapi/digger/getMachinesRefuelRecord'(world, { number = '', ...paging }) {
    // Machines without a terminal are left out. The number matches in part, and an empty one
    // matches every machine.
    const machines = excavatorsOf(world).machines.filter(
      (machine) => devices[machine.id]?.machine_uuid && machine.number.includes(number),
    )
    // Goes day by day from today backwards, so flattening leaves the newest first: 3 machines make
    // 42 rows, the first 3 of them from today. Paging comes after that.
    const days = Array.from({ length: 14 }, (_, daysAgo) => machines.map((one) => refuelling(one, daysAgo)))
    return pageOf(days.flat(), paging)
  },
})
