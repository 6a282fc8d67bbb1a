import { vi } from 'vitest'
import { http } from '@/api/http'
import { unavailableMap } from '@/api/map/mapLoader'

const timers = ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date', 'performance'] as const

/** Fake time goes on. */
export const pass = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds)

/**
 * The whole app in a unit test and in fake time, with the platform of `simulate` around it. `restart` kills it first:
 * only the phone, the servers and the browser's storage go on. `send` is the network between page and servers.
 */
export function installApp(send = http.send) {
  vi.useFakeTimers({ now: new Date(2026, 2, 2, 9), toFake: [...timers] })
  Object.assign(document, { fonts: { load: async () => {} } })
  Object.assign(window, { AMap: unavailableMap, versionFile: '' })
  Object.defineProperty(navigator, 'userAgent', { configurable: true, value: 'QQJSSDK' })
  const listeners = vi.spyOn(window, 'addEventListener')

  async function start() {
    // Whatever the old page still waits for comes by a timer.
    const now = Date.now()
    vi.clearAllTimers()
    vi.setSystemTime(now)
    for (const [type, listener] of listeners.mock.calls) window.removeEventListener(type, listener)
    listeners.mockClear()

    vi.resetModules()
    document.body.innerHTML = '<div id="app"></div>'
    Object.assign((await import('@/api/http')).http, { send })
    await import('@/main')
    for (let i = 0; i < 5; i++) {
      await pass(100)
      await vi.dynamicImportSettled()
    }
  }

  let started = Promise.resolve()
  const restart = () => (started = start())
  vi.spyOn(window.location, 'reload').mockImplementation(() => void restart())
  return {
    restart,
    /** The app reloads itself when another user takes the phone. */
    untilStarted: () => started,
  }
}
