import { kitLoader } from './loadKit'

export interface VehicleVideoOptions {
  live: true
  width: number
  height: number
  language: 'zh'
}

export interface VehicleVideo {
  startLive(window: number, address: string): void
  /** Absent until the player is ready; the three below wait for it. */
  setWindowCount?(count: number): void
  setLanguageFile(file: string): void
  toolBar: HTMLElement
  fullScreenButtons: HTMLElement[]
  destroy(): void
}

declare global {
  interface Window {
    /** Shows live streams that come over WebSocket in an element, and follows that element's size. */
    VehicleVideoPlayer?: new (host: HTMLElement, options: VehicleVideoOptions) => VehicleVideo
  }
}

export const loadVehicleVideoKit = kitLoader('vehicleVideo.js', () => window.VehicleVideoPlayer)
