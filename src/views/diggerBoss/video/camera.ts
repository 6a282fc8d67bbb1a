/*
 * Works out, from a machine's platform and address, where its recordings are, whether its camera
 * is online or charging, which days can have recordings and how long it worked. Platform 5 has its
 * own URL form and status fields; other machines get a host name built from the numbers of their
 * address.
 */
import dayjs from 'dayjs'
import type { DiggerMachine } from '@/api/endpoints/diggerBoss'
import type { CameraStatus, MachineWorkDay } from '@/api/endpoints/digMachine'
import { is, toNumber } from '@/utils/loose'

type Machine = Partial<DiggerMachine>

const isPhoneCamera = ({ plateform }: Machine) => is(plateform, 5)

/** The camera at 10.8.12.34:8080 is named 1234. An address without numbers names none. */
export function cameraHost(ipAddress = '', suffix = '') {
  // The lookahead demands a port or the end after the fourth number, and the anchor rejects an
  // address that starts with a scheme.
  const [isNumbered, ...name] = /^\d+\.\d+\.(\d+)\.(\d+)(?=:|$)/.exec(ipAddress) ?? []
  const { videoHost = '' } = window.AppBaseConfig
  return isNumbered ? videoHost.replace('{device}', name.join('') + suffix) : ''
}

/** What stands before the name of a recorded file. */
export function videoBaseUrl(machine: Machine) {
  const { ip_address, machine_uuid = '' } = machine
  // Without this, a phone's URL could start with the word `undefined`.
  if (!ip_address) return ''
  return isPhoneCamera(machine)
    ? `${ip_address}api/phone/${machine_uuid}/video/`
    : `${cameraHost(ip_address)}/videos/`
}

export const cameraState = (machine: Machine, camera: CameraStatus = {}) =>
  isPhoneCamera(machine)
    ? { isOnline: camera.status === 'connected', isCharging: is(camera.battery?.isCharging, 1) }
    : { isOnline: is(camera.device_info?.status, 1), isCharging: is(camera.power_status, 1) }

/** The first and the last day of which there can be recordings. */
export function filmedDays({ startBindTime }: Machine, now = dayjs()) {
  // From 6 May, 30 days back is 6 April. A binding on 1 May is later and wins; one on 1 March
  // doesn't.
  const oldest = now.subtract(30, 'day')
  const first = startBindTime && oldest.isBefore(startBindTime) ? dayjs(startBindTime) : oldest
  return [first.startOf('day').toDate(), now.endOf('day').toDate()]
}

export function workFigures(day: MachineWorkDay = {}) {
  const [working, idle, total] = [day.working_time, day.idle_time, day.total_time].map((seconds) =>
    toNumber(seconds, 0),
  )
  // A total of 0 is passed on as the share, which avoids dividing by zero.
  return [
    { label: '总工作时长', value: Math.round(working / 60), unit: '分' },
    { label: '总怠速时长', value: Math.round(idle / 60), unit: '分' },
    { label: '工作时长占比', value: total && Math.round((working / total) * 100), unit: '%' },
  ]
}
