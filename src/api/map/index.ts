import { toNumber, type Id } from '@/utils/loose'
import { pageScale } from '@/utils/page'
import { loadMapApi, unavailableMap } from './mapLoader'
import type {
  AreaStyle,
  LineStyle,
  LngLat,
  MapApi,
  Margins,
  Placement,
  Point,
  ServiceLine,
  ServiceMap,
  ServiceMarker,
  ViewOptions,
} from './mapService'

export type { AreaStyle, LineStyle, Point }

export interface MapOptions extends ViewOptions {
  /** Shows zoom buttons: at the map service's default position, or at the given one. */
  toolbar?: true | Placement
  /** Loads the animation plug-in, without which a marker can't `drive`. */
  moves?: boolean
}

export interface MarkerLook {
  icon?: { image: string; width: number; height: number }
  /** An element, never a string: the map service would render a string as HTML. */
  content?: HTMLElement
  /** From the position to the top left corner. */
  offset: [x: number, y: number]
  zIndex?: number
  onTap?: () => void
}

interface Drive {
  /** Milliseconds from one point to the next. */
  duration: number
  /** Many times a second: the marker is between `path[index]` and the next point. */
  onMove?: (index: number, position: Point) => void
  onEnd?: () => void
}

/** Something drawn on a map: a marker, line or shape. */
export interface Overlay {
  remove(): void
}

export interface Marker extends Overlay {
  setPosition(position: Point): void
  /** Raises the marker above all others, or lowers it again. */
  raise(isRaised: boolean): void
  /** Animates the marker along `path`, ending any earlier drive. It is rotated: its icon must face north. */
  drive(path: Point[], drive: Drive): void
  pause(): void
  resume(): void
  stop(): void
}

export interface Line extends Overlay {
  setPath(path: Point[]): void
}

/** The position of a record such as a site; nothing when it has no usable one. */
export function pointOf(record?: { lng?: Id | null; lat?: Id | null } | null): Point | undefined {
  const [lng, lat] = [toNumber(record?.lng, 0), toNumber(record?.lat, 0)]
  return lng && lat && Math.abs(lng) <= 180 && Math.abs(lat) <= 90 ? [lng, lat] : undefined
}

/** The map service's default z-index of a marker. */
const USUAL_Z_INDEX = 12

const toPoint = ({ lng, lat }: LngLat): Point => [Number(lng), Number(lat)]

const loadPlugin = (api: MapApi, name: string) => new Promise<void>((resolve) => api.plugin([name], resolve))

/** Loads the map API and the plug-ins these options need; a no-op stand-in when it can't be loaded. */
export async function loadMapService({ moves }: MapOptions) {
  const api = await loadMapApi()
  if (api && moves) await loadPlugin(api, 'AMap.MoveAnimation')
  return api ?? unavailableMap
}

const isNight = () => document.documentElement.classList.contains('night')

/**
 * One map in an element. Without the map service, and after it is destroyed, every call is a no-op. Sizes are in
 * px for a page 375 px wide, like those of all styles.
 */
export class MapView {
  private api: MapApi
  private map: ServiceMap
  private scale = pageScale()
  /** A tablet draws marks and labels larger: further in, it has room for them and shows what a phone shows. */
  private furtherIn = Math.round(Math.log2(this.scale))
  private overlays = new Set<Overlay>()

  constructor(api: MapApi, box: HTMLElement, { toolbar, moves: _moves, ...options }: MapOptions) {
    const zoom = options.zoom && options.zoom + this.furtherIn
    const view = { ...options, ...(zoom && { zoom }), ...(isNight() && { mapStyle: 'amap://styles/dark' }) }
    try {
      this.map = new api.Map(box, view)
      this.api = api
    } catch {
      // Creating the map can fail on an old phone that lacks the graphics support.
      this.api = unavailableMap
      this.map = new unavailableMap.Map(box, view)
    }
    if (toolbar) void this.addToolbar(toolbar === true ? {} : { position: toolbar })
  }

  private async addToolbar(options: { position?: Placement }) {
    await loadPlugin(this.api, 'AMap.ToolBar')
    this.map.addControl(new this.api.ToolBar(options))
  }

  get isDrawn() {
    return this.api !== unavailableMap
  }

  get zoom() {
    return Number(this.map.getZoom()) - this.furtherIn
  }

  get center() {
    return toPoint(this.map.getCenter())
  }

  setZoom(zoom: number) {
    this.map.setZoom(zoom + this.furtherIn, true)
  }

  centreOn(point: Point, zoom = this.zoom) {
    this.map.setZoomAndCenter(zoom + this.furtherIn, point, true)
  }

  panBy(x: number, y: number) {
    this.map.panBy(x * this.scale, y * this.scale)
  }

  /** Call this after the map's element has changed its size. */
  resize() {
    this.map.resize()
  }

  /** Zooms and pans so that all overlays are in view. */
  fit({ margins, animated = false }: { margins?: Margins; animated?: boolean } = {}) {
    this.map.setFitView(null, !animated, margins?.map((margin) => margin * this.scale) as Margins | undefined)
  }

  /** The listener is removed when the map is destroyed. */
  on(event: 'click' | 'zoomchange', listener: () => void) {
    this.map.on(event, listener)
  }

  private add(drawn: object, beforeRemoval?: () => void): Overlay {
    const overlay = {
      remove: () => {
        if (!this.overlays.delete(overlay)) return
        beforeRemoval?.()
        this.map.remove(drawn)
      },
    }
    this.overlays.add(overlay)
    this.map.add(drawn)
    return overlay
  }

  addMarker(position: Point, { icon, offset, onTap, ...look }: MarkerLook): Marker {
    const { api, scale } = this
    const size = icon && new api.Size(icon.width * scale, icon.height * scale)
    look.content?.style.setProperty('zoom', String(scale))
    const marker = new api.Marker({
      ...look,
      ...(size && { icon: new api.Icon({ image: icon.image, size, imageSize: size }) }),
      position,
      offset: new api.Pixel(offset[0] * scale, offset[1] * scale),
    })
    if (onTap) marker.on('click', onTap)
    const driving = drivingOf(marker)
    const { remove } = this.add(marker, driving.retire)
    return {
      ...driving.controls,
      remove,
      setPosition: (point) => marker.setPosition(point),
      raise: (isRaised) => marker.setzIndex(isRaised ? 999 : (look.zIndex ?? USUAL_Z_INDEX)),
    }
  }

  private scaled<Style extends LineStyle | AreaStyle>(style: Style): Style {
    return { ...style, ...(style.strokeWeight && { strokeWeight: style.strokeWeight * this.scale }) }
  }

  addLine(path: Point[], style: LineStyle): Line {
    const line: ServiceLine = new this.api.Polyline({ ...this.scaled(style), path })
    return { ...this.add(line), setPath: (points) => line.setPath(points) }
  }

  /** The radius is in metres. */
  addCircle(center: Point, radius: number, style: AreaStyle) {
    return this.add(new this.api.Circle({ ...this.scaled(style), center, radius }))
  }

  addPolygon(path: Point[], style: AreaStyle) {
    return this.add(new this.api.Polygon({ ...this.scaled(style), path }))
  }

  /** Removes all that is on the map, and ends every drive. */
  clear() {
    for (const overlay of this.overlays) overlay.remove()
  }

  destroy() {
    this.clear()
    this.map.destroy()
    this.api = unavailableMap
    this.map = unavailableMap as unknown as ServiceMap
  }
}

/** Tracks a marker's animation so that it can be stopped: the map service keeps moving a removed marker. */
function drivingOf(marker: ServiceMarker) {
  let current: Drive | undefined
  let isRetired = false

  function stop() {
    if (!current) return
    current = undefined
    marker.stopMove()
  }
  marker.on('moving', ({ index }) => current?.onMove?.(index, toPoint(marker.getPosition())))
  marker.on('movealong', () => current?.onEnd?.())

  return {
    controls: {
      drive(path: Point[], drive: Drive) {
        stop()
        if (isRetired) return
        current = drive
        marker.moveAlong(path, { duration: drive.duration, autoRotation: true })
      },
      pause: () => current && marker.pauseMove(),
      resume: () => current && marker.resumeMove(),
      stop,
    },
    retire() {
      stop()
      isRetired = true
    },
  }
}
