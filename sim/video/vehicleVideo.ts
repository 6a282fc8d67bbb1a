/*
 * Puts a vehicle player on the window whose toolbar is there from the start, while picture or
 * error follows once `startLive` knows about the signal.
 */
import { hasSignal, showError, showPicture } from './picture'

window.VehicleVideoPlayer = class {
  toolBar = document.createElement('div')
  fullScreenButtons = [Object.assign(document.createElement('button'), { textContent: '⛶' })]
  setWindowCount?: () => void
  private isDestroyed = false
  private stop = () => {}

  constructor(private host: HTMLElement) {
    this.toolBar.style.cssText = 'position: absolute; inset: auto 0 0; height: 1.17rem; background: #0009'
    this.toolBar.append(...this.fullScreenButtons)
    host.append(this.toolBar)
  }

  setLanguageFile() {}

  async startLive(_window: number, address: string) {
    const isConnected = await hasSignal()
    if (this.isDestroyed) return
    // Absent until the signal check is over, and set even when it fails.
    this.setWindowCount = () => {}
    if (isConnected) this.stop = showPicture(this.host, address)
    else showError(this.host)
  }

  destroy() {
    this.isDestroyed = true
    this.stop()
    // Removes the toolbar along with the picture.
    this.host.textContent = ''
  }
}
