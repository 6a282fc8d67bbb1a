import type { CameraPlateRecord } from '@/store/admin/cameraRecords'

declare global {
  /** What the native app calls while the gate is open. */
  interface Window {
    /** A site camera that the native app has connected has read a plate. */
    dudoruz_camera(record?: CameraPlateRecord | string): void
    /** The native app has uploaded releases that it had stored. */
    refreshUploadOrderList(): unknown
  }
}
