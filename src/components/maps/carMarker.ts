import type { MapView, Point } from '@/api/map'
import './carMarker.css'
import { element, svgImage } from './element'

const TRUCK = svgImage(
  40,
  40,
  `<circle cx="20" cy="20" r="18" fill="#1677ff" stroke="#fff" stroke-width="2"/>
  <path d="M8 13h14v11H8zM23 16h5l4 5v3h-9z" fill="#fff"/>
  <g fill="#fff" stroke="#1677ff"><circle cx="13" cy="26" r="3"/><circle cx="27" cy="26" r="3"/></g>`,
)

interface CarLook {
  text: string
  onTap?: () => void
  /** The actions of the marker's pop-up menu; without them it has no menu. */
  see?: { lockOrder(): void; lockTrack(): void }
}

function entry(text: string, action: () => void) {
  const button = Object.assign(document.createElement('button'), { type: 'button', textContent: text })
  button.addEventListener('click', (tap) => {
    tap.stopPropagation()
    action()
  })
  // Otherwise the map would treat the touch as a tap on the marker.
  button.addEventListener('touchend', (touch) => touch.stopPropagation())
  return button
}

/** A truck on a map, under its label. */
export function createCarMarker(map: MapView, position: Point, { text, onTap, see }: CarLook) {
  const icon = Object.assign(new Image(), { src: TRUCK, alt: '' })
  const content = element('car-marker', icon, element('plate', text))
  if (see)
    content.append(element('entries', entry('查看工单', see.lockOrder), entry('查看轨迹', see.lockTrack)))
  return {
    ...map.addMarker(position, { content, offset: [-20, -20], onTap }),
    /** Shows or hides the marker's pop-up menu. */
    showPopTrack: (isShown: boolean) => void content.classList.toggle('showPopTrack', isShown),
  }
}
