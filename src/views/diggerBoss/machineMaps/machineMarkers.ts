/*
 * Places machines and address bubbles on a map. A terminal's position is converted from WGS-84 to
 * the map's coordinates by `mapPointOf`; if that gives no point, no machine marker is added.
 * `addAddressLabel` converts nothing, so its caller must pass a position that is already in map
 * coordinates.
 */
import type { MachineLiveRecord, TerminalPlace } from '@/api/endpoints/digMachine'
import { pointOf, type MapOptions, type MapView, type Point } from '@/api/map'
import { element, svgImage } from '@/components/maps/element'
import { wgs84ToMars } from '@/utils/geo'
import { truncateByWidth } from '@/utils/text'
import { machinePicture } from '../telematics/states'
import './addressLabel.css'

export const ZOOM = 15

/**
 * The default centre is read from the configuration at each call, not when the module loads.
 */
export const viewAt = (center = window.AppBaseConfig.diggerMapCenter): MapOptions => ({
  center,
  zoom: ZOOM,
  doubleClickZoom: false,
})

/** Where a terminal's position lies on the map. */
export function mapPointOf(place?: TerminalPlace | null): Point | undefined {
  // A missing place or coordinate is left to `pointOf` to judge; without a point there is nothing
  // to convert.
  const point = pointOf({ lng: place?.longitude, lat: place?.latitude })
  if (!point) return
  const { mglng, mglat } = wgs84ToMars(...point)
  return [mglng, mglat]
}

/** A machine in the colour of its state, if it has a position. */
export function addLiveMarker(
  map: MapView,
  live: MachineLiveRecord | null | undefined,
  { size = 25.6, onTap }: { size?: number; onTap?: () => void },
) {
  const position = mapPointOf(live?.location_info)
  const icon = { image: machinePicture(live), width: size, height: size }
  // Moving the picture left and up by half its size, 12.8 by default, centres it on the position.
  if (position) map.addMarker(position, { icon, offset: [-size / 2, -size / 2], onTap })
}

/** An address cut to three lines, and how far above its position the bubble begins. */
function addressLabel(address: string) {
  const { text, numLen } = truncateByWidth(address, 50)
  // Each line takes 22 units of `numLen` and adds 20 to the height: 30 units make two lines and a
  // top of -114, and from 45 on it stays at three lines and -134.
  return { text, top: -74 - 20 * Math.min(3, Math.ceil(numLen / 22)) }
}

const ARROW = svgImage(19, 19, '<path d="M7 4l6 5.5L7 15" fill="none" stroke="#fff" stroke-width="2"/>')

export function addAddressLabel(map: MapView, position: Point, address: string, onTap: () => void) {
  const { text, top } = addressLabel(address)
  const arrow = Object.assign(new Image(), { src: ARROW, alt: '' })
  const content = element('site-label-address', element('', text), arrow)
  map.addMarker(position, { content, offset: [-96, top], onTap })
}
