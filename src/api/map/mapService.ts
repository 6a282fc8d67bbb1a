/** The types of the map service's own API, as far as the app uses it. Pages use `MapView` instead. */

/** Longitude and latitude, in the map's coordinates (GCJ-02). */
export type Point = [lng: number, lat: number]

export interface LngLat {
  lng: number
  lat: number
}

interface Pixel {
  x: number
  y: number
}

interface Size {
  width: number
  height: number
}

interface Stroke {
  strokeColor?: string
  strokeWeight?: number
  strokeOpacity?: number
  strokeStyle?: 'solid' | 'dashed'
  strokeDasharray?: [dash: number, gap: number]
  zIndex?: number
}

export interface LineStyle extends Stroke {
  lineJoin?: 'round'
  lineCap?: 'round'
  /** Direction marks along the line: the service's own, or `dirImg`. */
  showDir?: boolean
  dirImg?: HTMLCanvasElement
}

export interface AreaStyle extends Stroke {
  borderWeight?: number
  fillColor?: string
  fillOpacity?: number
}

export interface ViewOptions {
  center?: Point
  zoom?: number
  viewMode?: '2D' | '3D'
  doubleClickZoom?: boolean
  scrollWheel?: boolean
  zoomEnable?: boolean
  resizeEnable?: boolean
}

/** `mapStyle` names the colours of the ground; without it they are those for the day. */
export type ServiceOptions = ViewOptions & { mapStyle?: string }

export interface IconOptions {
  image: string
  size: Size
  imageSize: Size
}

export interface MarkerOptions {
  position: Point
  icon?: object
  content?: HTMLElement
  offset: Pixel
  zIndex?: number
}

/** CSS lengths from the map's edges. */
export type Placement = Partial<Record<'top' | 'right' | 'bottom' | 'left', string>>

export type Margins = [top: number, bottom: number, left: number, right: number]

export interface ServiceMarker {
  getPosition(): LngLat
  setPosition(position: Point): void
  setzIndex(zIndex: number): void
  on(event: 'click' | 'moving' | 'movealong', listener: (event: { index: number }) => void): void
  // These four methods need the move animation plug-in.
  moveAlong(path: Point[], options: { duration: number; autoRotation: boolean }): void
  pauseMove(): void
  resumeMove(): void
  stopMove(): void
}

export interface ServiceLine {
  setPath(path: Point[]): void
}

export interface ServiceMap {
  add(overlay: object): void
  remove(overlay: object): void
  addControl(control: object): void
  getCenter(): LngLat
  getZoom(): number
  setZoom(zoom: number, immediately: boolean): void
  setZoomAndCenter(zoom: number, center: Point, immediately: boolean): void
  setFitView(overlays: null, immediately: boolean, avoid?: Margins): void
  panBy(x: number, y: number): void
  on(event: 'click' | 'zoomchange', listener: () => void): void
  resize(): void
  destroy(): void
}

export interface MapApi {
  Map: new (container: HTMLElement, options: ServiceOptions) => ServiceMap
  Marker: new (options: MarkerOptions) => ServiceMarker
  Polyline: new (options: LineStyle & { path: Point[] }) => ServiceLine
  Polygon: new (options: AreaStyle & { path: Point[] }) => object
  Circle: new (options: AreaStyle & { center: Point; radius: number }) => object
  Icon: new (options: IconOptions) => object
  Pixel: new (x: number, y: number) => Pixel
  Size: new (width: number, height: number) => Size
  /** A plug-in. */
  ToolBar: new (options: { position?: Placement }) => object
  plugin(names: string[], whenLoaded: () => void): void
  /** True for the stand-in that draws nothing. */
  __amapUnavailable?: boolean
}
