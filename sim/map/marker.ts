/*
 * Draws markers as Leaflet div icons and drives them along a path. moveAlong places the marker on
 * the first point and stores a Move; resumeMove then runs a loop of animation frames that raises
 * the progress and hands it to show. That method works out the position between two points, turns
 * the body and fires the events that on listens for. A marker is in the driving set exactly while
 * its loop runs, and the loop ends by pausing, stopping or reaching the last point.
 */
import L from 'leaflet'
import type { IconOptions, MarkerOptions, Point, ServiceMarker } from '@/api/map/mapService'
import { latLng, type Drawn } from './shapes'

export class Icon {
  constructor(readonly options: IconOptions) {}
}

function pictureOf({ options: { image, imageSize } }: Icon) {
  const picture = Object.assign(new Image(imageSize.width, imageSize.height), { src: image, alt: '' })
  picture.style.display = 'block'
  return picture
}

interface Move {
  path: Point[]
  duration: number
  autoRotation: boolean
  /** The number of points passed, plus the fraction of the next stretch. */
  done: number
}

/** The moving markers: one keeps moving until it is stopped, even when it is removed from its map. */
export const driving = new Set<Marker>()

export class Marker implements ServiceMarker, Drawn {
  layer: L.Marker
  private body = document.createElement('div')
  private move?: Move
  private frame = 0

  constructor({ position, icon, content, offset, zIndex = 12 }: MarkerOptions) {
    // Content wins over the icon, which is read only without it, so one of the two must be given.
    this.body.append(content ?? pictureOf(icon as Icon))
    this.body.style.cssText = `position: absolute; left: ${offset.x}px; top: ${offset.y}px; width: max-content`
    this.layer = L.marker(latLng(position), {
      icon: L.divIcon({ html: this.body, className: 'marker', iconSize: [0, 0] }),
      keyboard: false,
    })
    this.setzIndex(zIndex)
  }

  extent = () => [this.layer.getLatLng()]

  getPosition() {
    return this.layer.getLatLng()
  }

  setPosition(position: Point) {
    this.layer.setLatLng(latLng(position))
  }

  setzIndex(zIndex: number) {
    this.layer.setZIndexOffset(zIndex * 1000)
  }

  on(event: string, listener: (event: { index: number }) => void) {
    this.layer.on(event, (fired) => listener(fired as L.LeafletEvent & { index: number }))
  }

  moveAlong(path: Point[], options: Pick<Move, 'duration' | 'autoRotation'>) {
    this.stopMove()
    if (!path.length) return
    this.setPosition(path[0])
    this.move = { path, ...options, done: 0 }
    this.resumeMove()
  }

  pauseMove() {
    cancelAnimationFrame(this.frame)
    driving.delete(this)
  }

  resumeMove() {
    const { move } = this
    // A second loop would double the speed, and pauseMove could cancel just one of them.
    if (!move || driving.has(this)) return
    driving.add(this)
    let last = performance.now()
    const step = () => {
      // Requested before show runs, because show may call stopMove, which has to cancel this very
      // frame.
      this.frame = requestAnimationFrame(step)
      // The duration is that of one stretch, not of the path: at 500 ms, a frame after 16 ms adds
      // 0.032.
      move.done += (performance.now() - last) / move.duration
      last = performance.now()
      this.show(move)
    }
    this.frame = requestAnimationFrame(step)
  }

  stopMove() {
    this.pauseMove()
    this.move = undefined
  }

  private show({ path, done, autoRotation }: Move) {
    const index = Math.floor(done)
    // With three points the move ends once done reaches 2. A path of one point ends at its first
    // frame.
    if (index >= path.length - 1) {
      this.stopMove()
      this.setPosition(path[path.length - 1])
      this.layer.fire('movealong')
      return
    }
    const [[lng, lat], next] = [path[index], path[index + 1]]
    const [east, north] = [next[0] - lng, next[1] - lat]
    this.setPosition([lng + east * (done - index), lat + north * (done - index)])
    // The angle runs clockwise from north: due east is atan2(1, 0), a quarter turn. Two equal
    // points give no direction, so the last rotation stays.
    if (autoRotation && (east || north)) this.body.style.transform = `rotate(${Math.atan2(east, north)}rad)`
    this.layer.fire('moving', { index })
  }
}
