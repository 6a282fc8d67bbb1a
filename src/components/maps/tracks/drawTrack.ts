import type { LineStyle, MapView, MarkerLook, Point } from '@/api/map'
import { element, svgImage } from '@/components/maps/element'
import { timeText } from '@/utils/time'
import { trackLength, withoutRepeats, type MapPoint } from '@/utils/track'
import type { Fence } from './fences'
import type { Track } from './fetchTrack'
import './trackLabel.css'

export const placeOf = ({ longitude, latitude }: MapPoint): Point => [longitude, latitude]

export const TRACK_LINE: LineStyle = { strokeColor: '#0054a6', strokeWeight: 6, showDir: true }

const drop = (colour: string, inside: string) =>
  svgImage(
    30,
    37,
    `<path d="M15 36S2 24 2 14a13 13 0 0 1 26 0c0 10-13 22-13 22z" fill="${colour}" stroke="#fff"/>${inside}`,
  )

const lettered = (colour: string, letter: string): MarkerLook => ({
  icon: {
    image: drop(
      colour,
      `<text x="15" y="20" fill="#fff" font-size="14" text-anchor="middle">${letter}</text>`,
    ),
    width: 30,
    height: 37,
  },
  offset: [-15, -34],
})

export const PIN: MarkerLook = {
  icon: {
    image: svgImage(35, 35, '<circle cx="17" cy="17" r="8" fill="#c9221d" stroke="#fff" stroke-width="3"/>'),
    width: 35,
    height: 35,
  },
  offset: [-17, -17],
}

/** The markers of a track's two ends, and how far from the place a label above or below it begins. */
export const ends = {
  pins: { start: PIN, end: PIN, above: -14, below: 14 },
  images: { start: lettered('#0a7d3c', '起'), end: lettered('#c9221d', '终'), above: -42, below: 26 },
}

/** Marks the two ends of a track with the times that were asked for, and the end with its length. */
export function addMarkers(map: MapView, { points, query, distance }: Track, style: keyof typeof ends) {
  const { start, end, ...sides } = ends[style]
  const [first, last] = [points[0], points[points.length - 1]]

  function mark(point: MapPoint, look: MarkerLook, side: keyof typeof sides, ...lines: (Node | string)[]) {
    map.addMarker(placeOf(point), look)
    map.addMarker(placeOf(point), {
      content: element(`track-label ${side}`, element('box', ...lines)),
      offset: [-24, sides[side]],
    })
  }
  // The northern end has its label above and the southern one below, so that neither covers the other.
  const isSouthward = first.latitude > last.latitude
  const length = element('length', `(${trackLength(points, distance)}公里)`)
  mark(first, start, isSouthward ? 'above' : 'below', `起:${timeText(query.qryBtm)}`)
  mark(last, end, isSouthward ? 'below' : 'above', `终:${timeText(query.qryEtm)}`, length)
}

/** Leaves room for the labels, which reach to the right of their places, and for the toolbar. */
export const fitTrack = (map: MapView) => map.fit({ margins: [90, 75, 35, 190] })

function chevron() {
  const canvas = Object.assign(document.createElement('canvas'), { width: 20, height: 20 })
  const pen = canvas.getContext('2d')
  if (!pen) return
  Object.assign(pen, { strokeStyle: '#fff', lineWidth: 6, lineJoin: 'round' })
  pen.stroke(new Path2D('M-4 16L10 6L24 16'))
  return canvas
}

/** A track without playback, in place of all that was on the map. */
export function drawPlainTrack(map: MapView, track: Track) {
  map.clear()
  if (!track.points.length) return
  const path = withoutRepeats(track.points).map(placeOf)
  try {
    addMarkers(map, track, 'pins')
    map.addLine(path, { ...TRACK_LINE, strokeOpacity: 0.9, lineJoin: 'round', dirImg: chevron() })
    map.fit({ margins: [60, 60, 35, 190] })
  } catch {
    // Keep whatever was drawn before the error.
  }
}

const FENCE = { strokeColor: '#1677ff', strokeWeight: 2, fillColor: '#1677ff', fillOpacity: 0.1 }
const ROUND_FENCE = {
  ...FENCE,
  strokeOpacity: 0.3,
  borderWeight: 3,
  strokeStyle: 'solid',
  zIndex: 50,
} as const

export const drawFence = (map: MapView, fence: Fence) =>
  'path' in fence
    ? map.addPolygon([...fence.path], FENCE)
    : map.addCircle(fence.center, fence.radius, ROUND_FENCE)
