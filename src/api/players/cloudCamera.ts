import { kitLoader } from './loadKit'

export interface CloudCameraOptions {
  url: string
  accessToken: string
  width: number
  height: number
  template: 'mobileLive'
  onSuccess(): void
  /** The kit shows its errors itself. */
  onError(error?: { retcode?: number | string }): void
}

export interface CloudCamera {
  pause(): void
  destroy?(): void
}

declare global {
  interface Window {
    /** Shows the live picture of a cloud camera in an element. */
    CloudCameraPlayer?: new (host: HTMLElement, options: CloudCameraOptions) => CloudCamera
  }
}

export const loadCloudCameraKit = kitLoader('cloudCamera.js', () => window.CloudCameraPlayer)
