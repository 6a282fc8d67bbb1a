/*
 * Stubs the global map service and returns the live set of markers that tests inspect. Members
 * that the stub doesn't define itself come from unavailableMap.
 */
import { vi } from 'vitest'
import { unavailableMap } from '@/api/map/mapLoader'
import type { MarkerOptions } from '@/api/map/mapService'

interface DrawnMarker {
  options?: MarkerOptions
  click?(): void
}

const elseInert = (own: object) =>
  new Proxy(own, { get: (_own, name) => Reflect.get(own, name) ?? Reflect.get(unavailableMap, name) })

/** For unit tests: a map service that only notes what is on its maps. */
export function noteMarkers() {
  const drawn = new Set<DrawnMarker>()
  const service = elseInert({
    // Not an arrow function, because it is called with new; the object it returns replaces the
    // instance.
    Map: function () {
      return elseInert({ add: drawn.add.bind(drawn), remove: drawn.delete.bind(drawn) })
    },
    Marker: class {
      constructor(readonly options: MarkerOptions) {}
      /**
       * Stores the listener under its event's name, so a test can call click() on a marker.
       */
      on = (event: string, listener: () => void) => Object.assign(this, { [event]: listener })
      setPosition() {}
    },
    plugin: (_names: string[], whenLoaded: () => void) => whenLoaded(),
  })
  vi.stubGlobal('AMap', service)
  return drawn
}
