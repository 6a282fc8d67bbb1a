/*
 * Puts a player on the window that shows the drawn picture if it has an access token and a signal,
 * and otherwise reports an error.
 */
import type { CloudCameraOptions } from '@/api/players/cloudCamera'
import { hasSignal, showError, showPicture } from './picture'

window.CloudCameraPlayer = class {
  private isDestroyed = false
  pause = () => {}

  constructor(host: HTMLElement, options: CloudCameraOptions) {
    void this.connect(host, options)
  }

  private async connect(host: HTMLElement, { url, accessToken, onSuccess, onError }: CloudCameraOptions) {
    const isConnected = accessToken && (await hasSignal())
    // `destroy` may come during the wait; going on would start a picture that nobody stops.
    if (this.isDestroyed) return
    if (!isConnected) {
      showError(host)
      return onError({ retcode: 1003 })
    }
    this.pause = showPicture(host, url)
    onSuccess()
  }

  destroy() {
    this.isDestroyed = true
    this.pause()
  }
}
