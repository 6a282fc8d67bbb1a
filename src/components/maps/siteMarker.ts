import type { MapView, Overlay, Point } from '@/api/map'
import { element, svgImage } from './element'
import './siteMarker.css'

function badge(colour: string, drawing: string) {
  const disc = `<circle cx="17.5" cy="17.5" r="16" fill="${colour}" stroke="#fff" stroke-width="2"/>`
  const lines = `<path d="${drawing}" fill="none" stroke="#fff" stroke-width="2" stroke-linejoin="round"/>`
  return { image: svgImage(35, 35, disc + lines), width: 35, height: 35 }
}

const icons = {
  /** A crane; blue is for trucks. */
  site: badge('#334155', 'M10 26h9M14.5 26V9L8 14h19L14.5 9M24 14v7'),
  /** A heap: a dumping site or a yard. */
  place: badge('#0a7d3c', 'M8 23l7-12 4 7 2.5-3L27 23z'),
  digger: badge('#d97706', 'M8 25h13M9 22v-7h6l3 7zM16 16l6-7 5 7v5h-4'),
}

interface SiteLook {
  icon?: keyof typeof icons
  /** From the position to the icon's top left corner; usually it is centred. */
  offset?: [x: number, y: number]
  /** Pixels to the left for each character of the title: that centres it, about. */
  shift?: number
  /** White on blue, instead of dark on white. */
  isBlue?: boolean
  onTap?: () => void
}

/** A site's icon on its position, and its title above. */
export function addSiteMarker(
  map: MapView,
  position: Point,
  title: string | undefined,
  { icon = 'site', offset = [-17, -17], shift = 7, isBlue = false, onTap }: SiteLook = {},
): Overlay {
  const markers = [map.addMarker(position, { icon: icons[icon], offset, onTap })]
  if (title) {
    const content = element(isBlue ? 'site-label blue' : 'site-label', title)
    markers.push(map.addMarker(position, { content, offset: [-shift * title.length, -40] }))
  }
  return { remove: () => markers.forEach((marker) => marker.remove()) }
}
