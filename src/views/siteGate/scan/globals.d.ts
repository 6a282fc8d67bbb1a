import type { CameraPlateRecord } from '@/store/admin/cameraRecords'

declare global {
  /** What the native app calls while the gate is open. */
  interface Window {
    /** A site camera that it links itself has read a plate. */
    dudoruz_camera(record?: CameraPlateRecord | string): void
    /** It has uploaded releases that it held. */
    refreshUploadOrderList(): unknown
  }
}
