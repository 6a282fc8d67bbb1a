import type { RoutePoint } from '@/api/endpoints/driver'
import { pointOf, type LineStyle, type MapView, type Point } from '@/api/map'
import { element } from '@/components/maps/element'
import { kindOf, nameOf, ROUTE_COLOUR } from './task'
import './routeMarker.css'

/** A point of the route that has a position. */
export interface Stop {
  point: RoutePoint
  position: Point
}

export const stopsOf = (route: RoutePoint[]) =>
  route.flatMap((point): Stop[] => {
    const position = pointOf(point)
    return position ? [{ point, position }] : []
  })

const spotOf = ({ position }: Stop) => position.map((degrees) => degrees.toFixed(6)).join()

/** Finds a stop again, also in a route that has changed. */
export const keyOf = (stop: Stop) =>
  (stop.point.id ?? '') === '' ? `coord:${spotOf(stop)}` : `id:${stop.point.id}`

/** The indices of the stops at each place: those that share an id or a position are one. */
function placesOf(stops: Stop[]) {
  const byKey = new Map<string, number[]>()
  const bySpot = new Map<string, number[]>()
  stops.forEach((stop, index) => {
    const place = byKey.get(keyOf(stop)) ?? bySpot.get(spotOf(stop)) ?? []
    if (!place.length) bySpot.set(spotOf(stop), place)
    byKey.set(keyOf(stop), place)
    place.push(index)
  })
  return [...bySpot.values()]
}

/** One marker for each place, named after its first stop. */
export const buildMarkerRenderList = (stops: Stop[], selectedIndex: number) =>
  placesOf(stops).map((place) => {
    const stop = stops[place[0]]
    const ends = [place.includes(0) && '起', place.includes(stops.length - 1) && '终'].filter(Boolean)
    const prefix = kindOf(stop.point).isParking && ends.length ? `${ends.join('/')}：` : ''
    return { stop, label: prefix + nameOf(stop.point), isActive: place.includes(selectedIndex) }
  })

const dashed: LineStyle = {
  strokeColor: ROUTE_COLOUR,
  strokeWeight: 3,
  strokeOpacity: 0.9,
  strokeStyle: 'dashed',
  strokeDasharray: [10, 8],
  lineJoin: 'round',
  lineCap: 'round',
  zIndex: 50,
}

/** Labels reach to the right of their points. */
export const showWholeRoute = (map: MapView) => map.fit({ margins: [60, 80, 60, 140], animated: true })

export function renderMapRoute(
  map: MapView,
  stops: Stop[],
  selectedIndex: number,
  select: (stop: Stop) => void,
) {
  map.clear()
  if (!stops.length) return
  stops.slice(1).forEach(({ position }, before) => map.addLine([stops[before].position, position], dashed))

  for (const { stop, label, isActive } of buildMarkerRenderList(stops, selectedIndex)) {
    const content = element(isActive ? 'route-marker active' : 'route-marker', element('label', label))
    content.style.setProperty('--kind', kindOf(stop.point).colour)
    map.addMarker(stop.position, {
      content,
      offset: [-12, -36],
      zIndex: isActive ? 120 : 100,
      onTap: () => select(stop),
    })
  }
  showWholeRoute(map)
}
