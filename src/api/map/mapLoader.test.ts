/*
 * Drives the map loader with fake timers and a replaced `document.head.append`, so no script is
 * ever fetched: a test plays the browser's part by letting time pass or calling `onload`. What the
 * loader leaves in `window.AMap` decides whether the next call tries again.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { loadMapApi, unavailableMap } from './mapLoader'
import type { MapApi } from './mapService'
import { answerWith } from '@/api/testServer'

let scripts: HTMLScriptElement[]

beforeEach(() => {
  vi.useFakeTimers()
  // `fetchMapKey` writes the server's key into this object, so a fresh one for each test keeps a
  // key from reaching the next.
  vi.stubGlobal('AppBaseConfig', { amapKey: '', amapSecret: '' })
  vi.stubGlobal('AMap', undefined)
  scripts = []
  vi.spyOn(document.head, 'append').mockImplementation((script) => {
    scripts.push(script as HTMLScriptElement)
  })
})
afterEach(() => vi.useRealTimers())

test('pages work on without a map', async () => {
  const map = new unavailableMap.Map(document.body, {}) as unknown as Record<
    string,
    (...options: unknown[]) => unknown
  >
  expect(map.setZoom(12)).toBe(unavailableMap)
  expect(map.constructor).toBe(unavailableMap)
  expect(await Promise.resolve(unavailableMap)).toBe(unavailableMap)
  expect([...(map as unknown as Iterable<unknown>)]).toEqual([])
  expect(`${Number(map)} ${unavailableMap.__amapUnavailable}`).toBe('0 true')
})

test('without a key there is no map', async () => {
  answerWith({ amap: { web_key: '  ' } })
  expect(await loadMapApi()).toBeUndefined()
  expect(window.AMap).toBe(unavailableMap)
  expect(scripts).toEqual([])
})

test('a map that did not load is tried again, one that did is kept', async () => {
  answerWith({ amap: { web_key: ' a&b ', web_sert: 'code' } })
  // Both calls wait for the same `loading` promise, which is why one script is expected.
  const [first, second] = [loadMapApi(), loadMapApi()]
  await vi.advanceTimersByTimeAsync(100)
  expect(scripts.map(({ src }) => src)).toEqual(['https://webapi.amap.com/maps?v=2.0&key=a%26b'])
  expect(window._AMapSecurityConfig).toEqual({ securityJsCode: 'code' })
  // Nobody calls `onload` here, so only the 15000 ms limit in `runScript` ends the wait.
  await vi.advanceTimersByTimeAsync(15000)
  expect([await first, await second]).toEqual([undefined, undefined])

  const again = loadMapApi()
  await vi.advanceTimersByTimeAsync(100)
  // `usableMap` asks only that `Map` is a function, so an empty class will do.
  const api = { Map: class {} } as unknown as MapApi
  window.AMap = api
  scripts[1].onload?.(new Event('load'))
  expect(await again).toBe(api)
  expect(await loadMapApi()).toBe(api)
  expect(scripts).toHaveLength(2)
})
