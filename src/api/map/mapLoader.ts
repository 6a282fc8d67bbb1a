import { servicesApi } from '@/api/endpoints/services'
import type { MapApi } from './mapService'

declare global {
  interface Window {
    AMap?: MapApi
    _AMapSecurityConfig?: { securityJsCode: string }
  }
}

const plainAnswers = new Map<PropertyKey, unknown>([
  ['__amapUnavailable', true],
  // With a `then`, `await` would take the stand-in for a promise and wait forever.
  ['then', undefined],
  ['length', 0],
  ['valueOf', () => 0],
  ['toString', () => ''],
  [Symbol.toPrimitive, () => 0],
  [Symbol.iterator, () => [].values()],
])

/**
 * Takes the place of the map service when it can't be reached. Every member, call and construction gives
 * the object itself, so that pages work on and only show no map.
 */
export const unavailableMap: MapApi = new Proxy(function () {} as unknown as MapApi, {
  get: (_target, name) => (plainAnswers.has(name) ? plainAnswers.get(name) : unavailableMap),
  apply: () => unavailableMap,
  construct: () => unavailableMap,
})

const usableMap = () =>
  window.AMap !== unavailableMap && typeof window.AMap?.Map === 'function' ? window.AMap : undefined

/** The server hands out the key, and the code that belongs to it. */
async function fetchMapKey() {
  const reply = await servicesApi.appConfig({}).catch(() => null)
  const amap = reply?.status === 0 ? reply.data?.amap : undefined
  const config = window.AppBaseConfig
  config.amapKey = amap?.web_key?.trim() || config.amapKey
  config.amapSecret = amap?.web_sert?.trim() || config.amapSecret
  return config
}

/** Resolves when the script has run, has failed or takes too long. */
function runScript(script: HTMLScriptElement) {
  return new Promise<void>((resolve) => {
    const timer = setTimeout(resolve, 15000)
    script.onload = script.onerror = () => {
      clearTimeout(timer)
      resolve()
    }
    document.head.append(script)
  })
}

async function load() {
  const { amapKey, amapSecret, amapUrl = 'https://webapi.amap.com/maps' } = await fetchMapKey()
  if (amapSecret) window._AMapSecurityConfig = { securityJsCode: amapSecret }
  if (!amapKey) return
  const script = document.createElement('script')
  script.src = `${amapUrl}?v=2.0&key=${encodeURIComponent(amapKey)}`
  await runScript(script)
  if (!usableMap()) script.remove()
}

let loading: Promise<void> | null = null

/** The map API, or nothing when it can't be had; a later call then tries again. */
export async function loadMapApi() {
  if (!usableMap()) {
    loading ??= load()
      .catch(() => {})
      .then(() => {
        loading = null
      })
    await loading
  }
  const map = usableMap()
  window.AMap = map ?? unavailableMap
  return map
}
