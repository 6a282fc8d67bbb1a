/*
 * Turns the service's lines, polygons and circles into Leaflet layers that don't react to the
 * pointer. Each shape offers the layer that a map adds or removes, and an extent with the points
 * to fit into view. All coordinates go through latLng, and all styles through pathStyle, which
 * fills in the defaults. A line that shows its direction also carries chevrons, which are worked
 * out anew after each move of the map it is on.
 */
import L from 'leaflet'
import type { AreaStyle, LineStyle, Point, ServiceLine } from '@/api/map/mapService'

/** Whatever can be put on a map. */
export interface Drawn {
  layer: L.Layer
  /** What must be seen of it when the view is fitted. */
  extent(): L.LatLng[]
}

/**
 * The service puts longitude first and Leaflet latitude: [114.06, 22.55] becomes latitude 22.55,
 * longitude 114.06.
 */
export const latLng = ([lng, lat]: Point) => L.latLng(lat, lng)

const pathStyle = (style: AreaStyle): L.PathOptions => ({
  color: style.strokeColor,
  weight: style.strokeWeight ?? 2,
  opacity: style.strokeOpacity ?? 0.9,
  dashArray: style.strokeStyle === 'dashed' ? (style.strokeDasharray ?? [10, 5]) : undefined,
  fillColor: style.fillColor,
  fillOpacity: style.fillOpacity,
  interactive: false,
})

const MARK_DISTANCE = 50

/** A chevron every 50 px of the visible part of a path. */
function chevrons(map: L.Map, path: L.LatLng[]) {
  const points = path.map((point) => map.project(point))
  const view = map.getPixelBounds()
  const marks: L.LatLng[][] = []
  // The first mark comes 25 px into the path, so that a short line gets one too.
  let ahead = MARK_DISTANCE / 2
  for (let i = 1; i < points.length; i++) {
    const length = points[i].distanceTo(points[i - 1])
    // Two equal points divide by zero here, but the loop below doesn't run for a length of 0, so
    // the result is never used.
    const along = points[i].subtract(points[i - 1]).divideBy(length)
    for (; ahead < length; ahead += MARK_DISTANCE) {
      const tip = points[i - 1].add(along.multiplyBy(ahead))
      if (!view.contains(tip)) continue
      // The wings start 3 px behind the tip and 2.5 px to either side of the line.
      const [back, side] = [tip.subtract(along.multiplyBy(3)), L.point(-along.y, along.x).multiplyBy(2.5)]
      marks.push([back.add(side), tip, back.subtract(side)].map((point) => map.unproject(point)))
    }
    // Carries the spacing over the bend: after a stretch of 60 px with its mark at 25, ahead falls
    // from 75 to 15, again 50 px from the last mark.
    ahead -= length
  }
  return marks
}

export class Polyline implements ServiceLine, Drawn {
  layer = L.layerGroup()
  private line: L.Polyline

  constructor({ path, showDir, ...style }: LineStyle & { path: Point[] }) {
    this.line = L.polyline(path.map(latLng), { ...pathStyle(style), className: 'line' }).addTo(this.layer)
    if (showDir) this.markDirection()
  }

  private markDirection() {
    const marks = L.polyline([], { color: '#fff', weight: 1.5, interactive: false }).addTo(this.layer)
    // The chevrons need a map to measure pixels, and the layer has one only once it is added.
    // Removing it ends the listening, so adding it again doesn't pile up listeners.
    this.layer.on('add', ({ target }) => {
      const map: L.Map = target._map
      const place = () => marks.setLatLngs(chevrons(map, this.extent()))
      place()
      map.on('moveend', place)
      this.layer.once('remove', () => map.off('moveend', place))
    })
  }

  setPath(path: Point[]) {
    this.line.setLatLngs(path.map(latLng))
  }

  extent = () => this.line.getLatLngs() as L.LatLng[]
}

export class Polygon implements Drawn {
  layer: L.Polygon
  extent: () => L.LatLng[]

  constructor({ path, ...style }: AreaStyle & { path: Point[] }) {
    this.layer = L.polygon(path.map(latLng), { ...pathStyle(style), className: 'polygon' })
    // Leaflet nests a polygon's points in rings, so the flat list comes from the path.
    this.extent = () => path.map(latLng)
  }
}

export class Circle implements Drawn {
  layer: L.Circle
  extent: () => L.LatLng[]

  constructor({ center, radius, ...style }: AreaStyle & { center: Point; radius: number }) {
    this.layer = L.circle(latLng(center), { ...pathStyle(style), radius, className: 'circle' })
    // toBounds takes the full width in metres, hence twice the radius. Unlike the circle's own
    // bounds, this works before it is on a map.
    const box = latLng(center).toBounds(2 * radius)
    this.extent = () => [box.getNorthWest(), box.getSouthEast()]
  }
}
