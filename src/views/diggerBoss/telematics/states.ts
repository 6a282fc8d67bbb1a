/*
 * Turns a machine's live record into what a telematics view shows: a wording with its theme
 * colour, sometimes an icon, and a badge picture. Each lookup takes one state field as its key and
 * tolerates a missing record. An unknown key gives `undefined` from `machineState` and
 * `sensorState`, so callers must handle that, while `terminalState` and `machinePicture` have
 * fallbacks.
 */
import type { MachineLiveRecord } from '@/api/endpoints/digMachine'
import { machineBadge } from '@/components/maps/siteMarker'

/** A state in words, and the colour of the theme that goes with it. */
export interface State {
  text: string
  colour: 'main' | 'good' | 'warn' | 'bad' | 'text-2'
  icon?: string
}

type Live = MachineLiveRecord | null | undefined
type States = Record<string, State | undefined>

const machineStates: States = {
  working: { text: '运行', colour: 'main', icon: 'play-circle-o' },
  idle: { text: '怠速', colour: 'warn', icon: 'pause-circle-o' },
  off: { text: '静止', colour: 'text-2', icon: 'stop-circle-o' },
}

const terminalStates: States = {
  normal: { text: '正常', colour: 'good' },
  fault: { text: '异常', colour: 'bad' },
  offline: { text: '离线', colour: 'text-2' },
}

/**
 * A sensor that reports `idle` or `fault` has no entry here and so yields `undefined`.
 */
const sensorStates: States = { working: terminalStates.normal, off: terminalStates.offline }

export const machineState = (live: Live) => machineStates[live?.state_info?.machine_state ?? '']

export const sensorState = (live: Live) => sensorStates[live?.sensor_infos?.[0]?.hardware_state ?? '']

/**
 * An absent terminal gives `undefined`, but one with an unknown or empty state reads 关机.
 */
export function terminalState(live: Live): State | undefined {
  const terminal = live?.device_info?.[0]
  if (terminal) return terminalStates[terminal.hardware_state ?? ''] ?? { text: '关机', colour: 'text-2' }
}

export const RUNNING = '#1677ff'
export const IDLING = '#fa8b15'

export const machinePictures = {
  working: machineBadge(RUNNING).image,
  idle: machineBadge(IDLING).image,
  off: machineBadge('#8a909e').image,
}

export function machinePicture(live: Live) {
  const state = live?.state_info?.machine_state
  return machinePictures[state === 'working' || state === 'idle' ? state : 'off']
}
