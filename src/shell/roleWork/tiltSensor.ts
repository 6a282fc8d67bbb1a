import { useDigMachineStore } from '@/store/digMachine'
import { useDiggerBossStore } from '@/store/diggerBoss'
import { useUserStore } from '@/store/user'
import { is } from '@/utils/loose'

/** The arm's last angle, whether it moves, and the timer of the samples while they run. */
let lastAngle: unknown = ''
let moving = false
let timer: ReturnType<typeof setInterval> | undefined

/** Only on duty, and for a boss who counts hours with the sensor. */
const isSampling = () =>
  !!useDigMachineStore().WorkingInfo.start_time && is(useDiggerBossStore().config.workHourType, 2)

/** Times closer than a minute count as one, the latest. */
export function noteActivityTime(times: number[], now = Date.now()) {
  const last = times[times.length - 1]
  if (last !== undefined && Math.floor((now - last) / 1000) < 60) times.pop()
  times.push(now)
}

function stopSampler() {
  clearInterval(timer)
  timer = undefined
  useDigMachineStore().setworkStatus({ type: 'stop', data: [] })
}

function takeSample() {
  const digMachine = useDigMachineStore()
  const last = digMachine.workStatus[digMachine.workStatus.length - 1]
  const status = !last ? '' : last.angel === lastAngle ? 'stop' : 'work'
  digMachine.setworkStatus({ type: 'start', data: { angel: lastAngle, status } })
  if (last && moving) {
    const attId = digMachine.WorkingInfo.id!
    digMachine.AC_driverRaces({ attId, userId: useUserStore().info.id, type: 1 }).catch(() => {})
  }
  if (!isSampling()) stopSampler()
}

function startSensorSampler() {
  if (!isSampling()) return stopSampler()
  timer ??= setInterval(takeSample, 60000)
}

/** The native app sends the excavator's tilt angle continually. */
export function appActivity(angle: unknown) {
  if (!isSampling()) return stopSampler()
  const digMachine = useDigMachineStore()
  const moved = angle !== lastAngle
  if (moved !== moving) noteActivityTime(digMachine.ineffectiveTime)
  moving = moved
  lastAngle = angle

  const usable = typeof angle !== 'object' && angle !== '' && !Number.isNaN(Number(angle))
  digMachine.setsupportSensor(usable)
  if (usable) startSensorSampler()
}
