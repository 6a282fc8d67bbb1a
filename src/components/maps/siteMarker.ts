import { pointOf, type MapView, type Overlay, type Point } from '@/api/map'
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
const addLabel = (
  map: MapView,
  position: Point,
  { look = '', zIndex }: { look?: string; zIndex?: number },
  ...lines: (Node | string)[]
) =>
  map.addMarker(position, {
    content: element(`site-label above ${look}`, ...lines),
    offset: [0, -20],
    zIndex,
  })

/** A site's icon on its position, and its title above. */
export function addSiteMarker(
  map: MapView,
  position: Point,
  title: string | undefined,
  { icon = 'site', offset = [-17, -17], look, onTap }: SiteLook = {},
): Overlay {
  const markers = [map.addMarker(position, { icon: icons[icon], offset, onTap })]
  if (title) markers.push(addLabel(map, position, { look }, title))
  return { remove: () => markers.forEach((marker) => marker.remove()) }
}

/** Above the title of the machines' site. */
const zIndex = 100

/** A machine at work, and above it its number, hours and loads. */
export function addMachineMarker(map: MapView, machine: MachinePoint) {
  const position = pointOf(machine)
  if (!position) return
  const hours = `${formatDecimalHours(machine.hours)}${window.effectiveTime ? '' : 'h'}`
  const figures = element('', `(${hours}；${machine.orderCount ?? 0}车)`)
  map.addMarker(position, { icon: icons.machine, offset: [-17, -17], zIndex })
  addLabel(map, position, { look: 'machine', zIndex }, machine.digger?.number ?? '', figures)
}
