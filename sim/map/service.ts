/*
 * Offers a map service on the window, built on Leaflet, in the shape that MapApi describes. A
 * SimulatedMap wraps one Leaflet map and keeps a set of the overlays added to it, from which
 * setFitView gathers the points to show. Points arrive as longitude and latitude and pass through
 * latLng on their way to Leaflet. Each map joins the shared maps set when it is constructed and
 * leaves it in destroy, so mapsInUse can count those still alive together with the markers that
 * are driving.
 */
import L from 'leaflet'
import 'leaflet/dist/leaflet.css'
import type { MapApi, Margins, Placement, Point, ServiceMap, ServiceOptions } from '@/api/map/mapService'
import { Ground } from './ground'
import { driving, Icon, Marker } from './marker'
import { Circle, latLng, Polygon, Polyline, type Drawn } from './shapes'
import './toolbar.css'

// Use pointer events instead, because pages stop touch events on a map from propagating.
Object.assign(L.Browser, { touchNative: false })

const maps = new Set<SimulatedMap>()

class ToolBar {
  constructor(readonly options: { position?: Placement }) {}
}

class SimulatedMap implements ServiceMap {
  private map: L.Map
  private overlays = new Set<Drawn>()
  /**
   * Replaces Leaflet's own tracking of the window size, which is off below, and also notices when
   * just the container changes.
   */
  private sizes = new ResizeObserver(() => this.map.invalidateSize())

  constructor(container: HTMLElement, options: ServiceOptions) {
    // A throwaway element, because Leaflet never removes one of its listeners from it.
    const box = L.DomUtil.create('div', '', container)
    box.style.height = '100%'
    this.map = L.map(box, {
      center: latLng(options.center ?? [114.06, 22.55]),
      zoom: options.zoom ?? 11,
      minZoom: 3,
      maxZoom: 20,
      zoomSnap: 0.5,
      doubleClickZoom: options.doubleClickZoom ?? true,
      scrollWheelZoom: options.scrollWheel ?? true,
      zoomControl: false,
      attributionControl: false,
      keyboard: false,
      trackResize: false,
      // No animations: their timers would outlive the map.
      zoomAnimation: false,
      fadeAnimation: false,
    })
    new Ground(options.mapStyle === 'amap://styles/dark').addTo(this.map)
    this.sizes.observe(box)
    maps.add(this)

    // For the journeys.
    const tellView = () => {
      const { lng, lat } = this.getCenter()
      box.dataset.view = `${lng.toFixed(4)},${lat.toFixed(4)} at ${this.getZoom()}`
    }
    this.map.on('moveend', tellView)
    // Leaflet set the first view before the listener was attached, so this call writes it:
    // 114.0600,22.5500 at 11 with the default options.
    tellView()
  }

  add(overlay: Drawn) {
    this.overlays.add(overlay)
    this.map.addLayer(overlay.layer)
  }

  remove(overlay: Drawn) {
    this.overlays.delete(overlay)
    this.map.removeLayer(overlay.layer)
  }

  addControl({ options }: ToolBar) {
    const bar = L.DomUtil.create('div', 'map-toolbar', this.map.getContainer())
    Object.assign(bar.style, options.position ?? { top: '10px', left: '10px' })
    // Otherwise a press on a button would also count as a click on the map.
    L.DomEvent.disableClickPropagation(bar)
    for (const [textContent, ariaLabel, step] of [['+', '放大', 1] as const, ['−', '缩小', -1] as const]) {
      const onclick = () => this.setZoom(this.getZoom() + step)
      Object.assign(L.DomUtil.create('button', '', bar), { type: 'button', textContent, ariaLabel, onclick })
    }
  }

  getCenter = () => this.map.getCenter()
  getZoom = () => this.map.getZoom()
  setZoom = (zoom: number) => this.map.setZoom(zoom, { animate: false })
  setZoomAndCenter = (zoom: number, center: Point) =>
    this.map.setView(latLng(center), zoom, { animate: false })
  /**
   * Leaflet moves the view and this interface the content, hence the signs: panBy(10, 0) shifts
   * the picture 10 px to the right.
   */
  panBy = (x: number, y: number) => this.map.panBy([-x, -y], { animate: false })
  resize = () => this.map.invalidateSize()

  setFitView(_overlays: null, _immediately: boolean, [top, bottom, left, right]: Margins = [60, 60, 60, 60]) {
    const points = [...this.overlays].flatMap((overlay) => overlay.extent())
    // Without points there are no valid bounds, and fitBounds would throw. The view stays as it
    // is.
    if (!points.length) return
    // Measures the container first, because the observer reports a new size only later and the
    // zoom depends on it.
    this.map.invalidateSize().fitBounds(L.latLngBounds(points), {
      paddingTopLeft: [left, top],
      paddingBottomRight: [right, bottom],
      maxZoom: 18,
      animate: false,
    })
  }

  on(event: 'click' | 'zoomchange', listener: () => void) {
    // Leaflet's zoomend stands in for zoomchange, so the listener runs once a zoom is complete. It
    // gets no event.
    this.map.on(event === 'click' ? 'click' : 'zoomend', () => listener())
  }

  destroy() {
    // Stops the observer before the map goes, so that no late resize reaches a removed map. Then
    // the inner box is removed too, while the caller's container stays.
    this.sizes.disconnect()
    this.map.remove().getContainer().remove()
    maps.delete(this)
  }
}

const service: MapApi = {
  Map: SimulatedMap,
  Marker,
  Polyline,
  Polygon,
  Circle,
  Icon,
  ToolBar,
  Pixel: L.Point,
  Size: class {
    constructor(
      readonly width: number,
      readonly height: number,
    ) {}
  },
  // Calls back after the current code has finished, so callers can't rely on an immediate answer.
  plugin: (_names, whenLoaded) => queueMicrotask(whenLoaded),
}

Object.assign(window, {
  AMap: service,
  /** For the journeys' leak checks: the maps and drives that are still alive. */
  mapsInUse: () => ({ maps: maps.size, drives: driving.size }),
})
