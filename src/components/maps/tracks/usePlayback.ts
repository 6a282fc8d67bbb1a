import { computed, reactive, ref, shallowRef } from 'vue'
import type { Line, MapView, Marker, MarkerLook, Point } from '@/api/map'
import { svgImage } from '@/components/maps/element'
import { standingMarks, timeConversion, type MapPoint } from '@/utils/track'
import { placeOf } from './drawTrack'

/** Milliseconds from one point to the next. */
export const speeds = { X1: 700, X2: 400, X3: 100 }
export type Speed = keyof typeof speeds

const TRUCK_FROM_ABOVE = `<g stroke="#2e2d3d"><rect x="2" y="1" width="14" height="11" rx="3" fill="#fff"/>
  <rect x="1" y="13" width="16" height="24" rx="1" fill="#ffa53b"/></g><path d="M4 4h10v3H4z" fill="#2e2d3d"/>`

const CAR: MarkerLook = {
  icon: { image: svgImage(18, 38, TRUCK_FROM_ABOVE), width: 18, height: 38 },
  offset: [-9, -19],
  zIndex: 200,
}

/** The driven part of a path. For speed, only its last segment is redrawn on each frame. */
function passedLine(map: MapView, path: Point[]) {
  const style = { strokeColor: '#AF5', strokeWeight: 6, strokeOpacity: 1 }
  let lines: { steps: Line; tip: Line } | undefined
  let reached = -1
  return {
    reach(index: number, position: Point) {
      const tip = [path[index], position]
      lines ??= { steps: map.addLine([...tip], style), tip: map.addLine([...tip], style) }
      if (index !== reached) lines.steps.setPath([path[0], ...path.slice(0, index + 1)])
      lines.tip.setPath(tip)
      reached = index
    },
    remove() {
      lines?.steps.remove()
      lines?.tip.remove()
      lines = undefined
      reached = -1
    },
  }
}

/** Drives a car along a track. `PlaybackPanel` holds its controls. */
export function usePlayback() {
  const mapPoints = shallowRef<MapPoint[]>([])
  /** The index of the point that the car is at, or is driving to. */
  const sliderValue = ref(0)
  /** True while it plays. */
  const trackPlaybackType = ref(false)
  const playspeedValue = ref<Speed>('X1')

  let drawn: { lineArr: Point[]; car: Marker; passed: ReturnType<typeof passedLine> } | undefined
  /** A drive has begun, and can be resumed. */
  let isUnderWay = false
  /** Whether it played when the slider was grabbed. */
  let dragType = false

  function run() {
    if (!drawn) return
    const { lineArr, car, passed } = drawn
    const from = sliderValue.value
    trackPlaybackType.value = true
    if (isUnderWay) return car.resume()
    if (from >= lineArr.length - 1) return stop()
    isUnderWay = true
    car.drive(lineArr.slice(from), {
      duration: speeds[playspeedValue.value],
      onMove(step, position) {
        sliderValue.value = Math.min(from + step + 1, lineArr.length - 1)
        passed.reach(from + step, position)
      },
      onEnd: stop,
    })
  }

  function pause() {
    trackPlaybackType.value = false
    drawn?.car.pause()
  }

  /** Puts the car on a point. While playing, it drives on from there. */
  function seek(index: number) {
    sliderValue.value = index
    isUnderWay = false
    if (!drawn) return
    const { lineArr, car, passed } = drawn
    car.stop()
    car.setPosition(lineArr[index])
    if (index) passed.reach(index, lineArr[index])
    else passed.remove()
    if (trackPlaybackType.value) run()
  }

  function stop() {
    trackPlaybackType.value = false
    seek(0)
  }

  /** A point without a time keeps that of the one before it. */
  function timeAt(index: number) {
    const points = mapPoints.value
    while (index > 0 && !points[index]?.gtm) index--
    return timeConversion(points[index]?.gtm)
  }
  const trajectoryPoints = computed(() => Math.max(0, mapPoints.value.length - 1))

  return reactive({
    sliderValue,
    trajectoryPoints,
    trackPlaybackType,
    playspeedValue,
    PlayTrackStartTime: computed(() => timeAt(sliderValue.value)),
    PlayTrackEndTime: computed(() => timeAt(trajectoryPoints.value)),
    marks: computed(() => standingMarks(mapPoints.value)),
    run,
    pause,
    seek,
    stop,
    /** Begins again from the first point. */
    changeSpeed(chosen: Speed) {
      playspeedValue.value = chosen
      seek(0)
    },
    startSlider() {
      dragType = trackPlaybackType.value
      pause()
    },
    endSlider() {
      if (dragType) run()
      dragType = false
    },
    /** Puts the car, stopped, on the first point. The previous car was removed when the map was cleared. */
    lineInit(map: MapView | undefined, points: MapPoint[]) {
      const lineArr = points.map(placeOf)
      drawn =
        map && points.length
          ? { lineArr, car: map.addMarker(lineArr[0], CAR), passed: passedLine(map, lineArr) }
          : undefined
      mapPoints.value = points
      playspeedValue.value = 'X1'
      stop()
    },
  })
}

export type Playback = ReturnType<typeof usePlayback>
