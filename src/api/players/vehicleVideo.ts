import { kitLoader } from './loadKit'

interface VehicleVideoOptions {
  live: true
  width: number
  height: number
  language: 'zh'
}

export interface VehicleVideo {
  startLive(window: number, address: string): void
  /** Absent until the player is ready; call the three methods below only after that. */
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
