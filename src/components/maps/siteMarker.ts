import { pointOf, type MapView, type MarkerLook, type Overlay, type Point } from '@/api/map'
import type { MachinePoint } from '@/api/endpoints/diggerBoss'
import { formatDecimalHours } from '@/utils/time'
import { element, svgImage } from './element'
import './siteMarker.css'

function badge(colour: string, drawing: string) {
  const disc = `<circle cx="17.5" cy="17.5" r="16" fill="${colour}" stroke="#fff" stroke-width="2"/>`
  const lines = `<path d="${drawing}" fill="none" stroke="#fff" stroke-width="2" stroke-linejoin="round"/>`
  return { image: svgImage(35, 35, disc + lines), width: 35, height: 35 }
}

const excavator = 'M8 25h13M9 22v-7h6l3 7zM16 16l6-7 5 7v5h-4'

export const machineBadge = (colour: string) => badge(colour, excavator)

const icons = {
  /** A crane; blue is for trucks. */
  site: badge('#334155', 'M10 26h9M14.5 26V9L8 14h19L14.5 9M24 14v7'),
  /** A heap: a dumping site or a yard. */
  place: badge('#0a7d3c', 'M8 23l7-12 4 7 2.5-3L27 23z'),
  digger: machineBadge('#d97706'),
  machine: machineBadge('#1677ff'),
}

interface SiteLook {
  icon?: keyof typeof icons
  /** From the position to the icon's top left corner; usually it is centred. */
  offset?: [x: number, y: number]
  /** The title white on blue, or blue on white with round ends, instead of dark on white. */
  look?: 'blue' | 'pill'
  onTap?: () => void
}

/** A label in the middle above the icon, however long it is. */
const label = (look = '', ...lines: (Node | string)[]): MarkerLook => ({
  content: element(`site-label above ${look}`, ...lines),
  offset: [0, -20],
})

/** A site's icon on its position, and its title above. */
export function addSiteMarker(
  map: MapView,
  position: Point,
  title: string | undefined,
  { icon = 'site', offset = [-17, -17], look, onTap }: SiteLook = {},
): Overlay {
  const markers = [map.addMarker(position, { icon: icons[icon], offset, onTap })]
  // The title covers none of the trucks and machines at the site.
  if (title) markers.push(map.addMarker(position, { ...label(look, title), zIndex: 1 }))
  return { remove: () => markers.forEach((marker) => marker.remove()) }
}

/** A machine at work, and above it its number, hours and loads. */
export function addMachineMarker(map: MapView, machine: MachinePoint) {
  const position = pointOf(machine)
  if (!position) return
  const hours = `${formatDecimalHours(machine.hours)}${window.effectiveTime ? '' : 'h'}`
  const figures = element('', `(${hours}；${machine.orderCount ?? 0}车)`)
  map.addMarker(position, { icon: icons.machine, offset: [-17, -17] })
  map.addMarker(position, label('machine', machine.digger?.number ?? '', figures))
}
