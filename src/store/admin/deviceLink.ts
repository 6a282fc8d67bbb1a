import { markRaw } from 'vue'
import { openDeviceSocket, type DeviceSocket } from '@/api/deviceSockets'
import { parseJson } from '@/utils/json'
import { sameId, type Id } from '@/utils/loose'
import { parseWeighbridgeWeight } from '@/utils/weighbridge'

declare global {
  interface Window {
    /** Takes the readings of all scales, whoever reads them. */
    getWeight(reading: { type: string; weight: number | string; connect: boolean }): void
  }
}

/** A link to a camera or weighbridge in the site's network, as the device lists show it. */
export interface DeviceSocketState {
  /** The site that asked for the link last: it outlives its page. */
  siteId: Id
  ws: DeviceSocket | null
  status: boolean
  statusText: string
  /** The last reading of a weighbridge, in tons. */
  weight: number
}

export const newDeviceLink = (): DeviceSocketState => ({
  siteId: 0,
  ws: null,
  status: false,
  statusText: '未连接',
  weight: 0,
})

interface Device {
  siteId: Id
  /** The name of the link. */
  type: string
  ip: string | undefined
  /** The user switched it off on this phone. */
  isOff: boolean
  closedText?: string
}

interface Link extends Device {
  port: number
  isHeartbeat?: boolean
  onFrame: (event: MessageEvent) => Promise<void>
}

/** Opens the link, or keeps the one that is open. Without an address, or switched off, it is closed. */
function connectDevice(link: DeviceSocketState, device: Link) {
  if (!sameId(link.siteId, device.siteId)) link.weight = 0
  link.siteId = device.siteId
  const ip = device.ip?.trim()
  const before = link.ws
  link.ws = null
  if (!ip || device.isOff) {
    before?.close()
    Object.assign(link, { status: false, statusText: ip ? '连接已断开' : 'ip不存在', weight: 0 })
    return
  }

  let socket: DeviceSocket | null = null
  // Events of an older, replaced socket must not change the link's status.
  const isCurrent = () => link.ws === null || link.ws === socket
  const report = (status: boolean, statusText: string) => () => {
    if (isCurrent()) Object.assign(link, { status, statusText })
  }
  link.statusText = '正在连接...'
  socket = markRaw(
    openDeviceSocket(`ws://${ip}:${device.port}`, {
      type: device.type,
      isHeartbeat: device.isHeartbeat,
      onOpen: report(true, '连接成功'),
      onMessage: (event) => void device.onFrame(event),
      onError: report(false, '连接失败'),
      onClose: report(false, device.closedText ?? '连接已断开'),
    }),
  )
  link.ws = socket
  if (before !== socket) before?.close()
}

export const connectCamera = (link: DeviceSocketState, camera: Device & Pick<Link, 'onFrame'>) =>
  connectDevice(link, { ...camera, port: 9800, isHeartbeat: true })

interface Weighbridge extends Device {
  /** Is given kilograms, or the frame itself when it came as text. */
  onWeight: (weight: number | string) => void
}

export const connectWeighbridge = (link: DeviceSocketState, { onWeight, ...bridge }: Weighbridge) =>
  connectDevice(link, {
    ...bridge,
    port: 6432,
    async onFrame({ data }: MessageEvent<string | Blob>) {
      Object.assign(link, { status: true, statusText: '连接成功' })
      const frame = typeof data === 'string' ? data : await data.text()
      const kilograms = parseWeighbridgeWeight(frame)
      link.weight = kilograms / 1000
      if (kilograms > 0) onWeight(frame === data ? frame : kilograms)
    },
  })

/** The devices that the user switched off on this phone, by link; `key` names the site. */
export const readOffSwitches = (key: string) =>
  parseJson<Record<string, boolean>>(localStorage.getItem(key), {})

export function saveOffSwitch(key: string, type: string, isOff: boolean) {
  const switches = { ...readOffSwitches(key), [type]: isOff }
  localStorage.setItem(key, JSON.stringify(switches))
  return switches
}
