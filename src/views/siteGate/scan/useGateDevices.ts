/*
 * Keeps the gate linked to its cameras and weighbridges and hands plate records to takeRecord. The
 * site's isSocket setting decides who holds the links: with 1 the native app does, and reports
 * through window.dudoruz_camera; otherwise the page opens them through the admin store once the
 * site is ready. While the page is shown, its own links that have no status are renewed at
 * intervals.
 */
import { closeDeviceSocketsExcept } from '@/api/deviceSockets'
import { useGateFamily } from '@/composables/gate/useGateFamily'
import { usePage } from '@/composables/usePage'
import { useAdminStore } from '@/store/admin'
import type { CameraPlateRecord } from '@/store/admin/cameraRecords'
import { useProjectStore } from '@/store/project'
import { parseJson } from '@/utils/json'
import { is } from '@/utils/loose'
import { useSiteReady } from './useSiteReady'

/**
 * The keys double as field names of the admin store and as endings of its AC_admin_connect_
 * actions, so a new device needs both there.
 */
export const gateDevices = {
  carCameraIn: { title: '进场摄像头', mode: 'approachCamera', isScale: false },
  carCameraOut: { title: '出场摄像头', mode: 'exitCamera', isScale: false },
  wagonIn: { title: '进场地磅', mode: 'approachBridge', isScale: true },
  wagonOut: { title: '出场地磅', mode: 'exitBridge', isScale: true },
} as const

export type GateDevice = keyof typeof gateDevices

const allDevices = Object.keys(gateDevices) as GateDevice[]

/** The native app links the site's devices, instead of the page. */
export const isLinkedByApp = () => is(useProjectStore().Selected.projectConfig.in_out.isSocket, 1)

/** Links the cameras and weighbridges of the site, or leaves that to the native app. */
export function useGateDevices(takeRecord: (record: CameraPlateRecord) => void) {
  const { isDriver } = useGateFamily()
  const page = usePage()
  const admin = useAdminStore()
  const project = useProjectStore()
  const names: GateDevice[] = isDriver ? ['wagonOut'] : allDevices

  const link = (name: GateDevice) => admin[`AC_admin_connect_${name}`]({ callback: takeRecord })
  // The old socket is closed first, so that a device isn't left with two.
  function relink(name: GateDevice) {
    admin[name].ws?.close()
    link(name)
  }

  function handleConnectDevice() {
    admin.AC_admin_get_colseConnect()
    const addresses = Object.values(project.Selected.deviceIP).map(({ IP }) => IP?.trim())
    // An entry without an IP gives undefined or an empty text, which is dropped here; sockets to
    // the remaining addresses stay open.
    closeDeviceSocketsExcept(addresses.filter(Boolean))
    names.forEach(link)
  }

  useSiteReady(() => {
    if (!isLinkedByApp()) return handleConnectDevice()
    // A driver's page deals with the exit weighbridge only, so it takes no camera reports.
    if (isDriver) return
    window.dudoruz_camera = (given) => {
      // The app may pass the record as JSON text. Text that can't be parsed becomes null and is
      // ignored, like a record without data.
      const record = typeof given === 'string' ? parseJson<CameraPlateRecord | null>(given, null) : given
      if (record?.data) takeRecord(record)
    }
  })

  // A link gives up when the network is away for more than half a minute.
  page.onShown(() =>
    page.every(30_000, () => {
      if (!isLinkedByApp()) names.filter((name) => !admin[name].status).forEach(relink)
    }),
  )

  return {
    names,
    reconnect(name: GateDevice) {
      admin.AC_admin_set_colseConnect({ key: name, value: false })
      relink(name)
    },
    disconnect(name: GateDevice) {
      admin[name].ws?.close()
      admin.AC_admin_set_colseConnect({ key: name, value: true })
    },
  }
}
