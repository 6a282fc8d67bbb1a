/*
 * Connects the gate devices of the selected site to the store's links and passes on what they
 * report. Each connect action looks up the device's address and off switch, then hands the link to
 * `connectCamera` or `connectWeighbridge` with a handler for incoming data. The handlers outlive a
 * change of site, so they compare the link's site with the selected one before they tell the page
 * anything.
 */
import { sameId, type Id } from '@/utils/loose'
import { handleCameraPlateMessage, type CameraPlateRecord } from './cameraRecords'
import {
  connectCamera,
  connectWeighbridge,
  newDeviceLink,
  readOffSwitches,
  saveOffSwitch,
  type DeviceSocketState,
} from './deviceLink'
import { useProjectStore } from '@/store/project'

interface SiteLink extends DeviceSocketState {
  /** Of the page that asked for the link last. */
  onPlate?: (record: CameraPlateRecord) => void
}

/** Part of the admin store: the cameras and weighbridges at the gate of the selected site. */
export const siteDeviceState = () => ({
  carCameraIn: newDeviceLink() as SiteLink,
  carCameraOut: newDeviceLink() as SiteLink,
  wagonIn: newDeviceLink(),
  wagonOut: newDeviceLink(),
  /** Devices that the user switched off on this phone. */
  isColseConnect: {} as Record<string, boolean>,
})

type SiteDevices = ReturnType<typeof siteDeviceState>
type LinkName = Exclude<keyof SiteDevices, 'isColseConnect'>

const cameras = {
  carCameraIn: { mode: 'approachCamera', recordType: 1 },
  carCameraOut: { mode: 'exitCamera', recordType: 2 },
} as const

const weighbridges = {
  wagonIn: { mode: 'approachBridge', scale: '1', closedText: '连接已断开' },
  wagonOut: { mode: 'exitBridge', scale: '2', closedText: '连接已关闭' },
} as const

const selectedSite = () => useProjectStore().Selected
const isSelected = (siteId: Id) => sameId(siteId, selectedSite().id)
/**
 * Built anew on each call, so switches are read and saved per site.
 */
const switchesKey = () => `colseConnectDevice_${selectedSite().id}`

const openCamera = (name: keyof typeof cameras) =>
  function (this: SiteDevices, { callback }: { callback?: SiteLink['onPlate'] }) {
    const { mode, ...camera } = cameras[name]
    const { id: siteId, deviceIP } = selectedSite()
    // The callback is kept on the link, not in the closure, so a page that connects later replaces
    // the earlier page's, even with none.
    const link = Object.assign(this[name], { onPlate: callback })
    connectCamera(link, {
      siteId,
      type: name,
      ip: deviceIP[mode]?.IP,
      isOff: this.isColseConnect[name],
      async onFrame(event) {
        // Taken before the wait: the link may pass to another site meanwhile, and the record
        // belongs to the site where the frame arrived.
        const { siteId } = link
        const record = await handleCameraPlateMessage(event, { ...camera, projectId: siteId })
        if (record && isSelected(siteId)) link.onPlate?.(record)
      },
    })
  }

const openWeighbridge = (name: keyof typeof weighbridges) =>
  function (this: SiteDevices) {
    const { mode, scale, closedText } = weighbridges[name]
    const { id: siteId, deviceIP } = selectedSite()
    const link = this[name]
    connectWeighbridge(link, {
      siteId,
      type: name,
      ip: deviceIP[mode]?.IP,
      isOff: this.isColseConnect[name],
      closedText,
      onWeight(weight) {
        // `link.status` is read for each weight, so the page learns the connection's state at that
        // moment.
        if (isSelected(link.siteId)) window.getWeight({ type: scale, weight, connect: link.status })
      },
    })
  }

export const siteDeviceActions = {
  AC_admin_connect_carCameraIn: openCamera('carCameraIn'),
  AC_admin_connect_carCameraOut: openCamera('carCameraOut'),
  AC_admin_connect_wagonIn: openWeighbridge('wagonIn'),
  AC_admin_connect_wagonOut: openWeighbridge('wagonOut'),

  // Only saves the choice and clears the weight; it neither closes nor opens a socket. A page
  // closes `ws` itself and connects again afterwards.
  AC_admin_set_colseConnect(this: SiteDevices, { key, value }: { key: LinkName; value: boolean }) {
    this.isColseConnect = saveOffSwitch(switchesKey(), key, value)
    this[key].weight = 0
  },
  AC_admin_get_colseConnect(this: SiteDevices) {
    this.isColseConnect = readOffSwitches(switchesKey())
  },
}
