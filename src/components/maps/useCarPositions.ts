import { onDeactivated, onUnmounted, shallowReactive, watchEffect, type Ref } from 'vue'
import type { ListedCar } from '@/api/endpoints/common'
import type { MapView, Overlay, Point } from '@/api/map'
import { useDetailOpening } from '@/composables/useReturnMark'
import { useCommonStore } from '@/store/common'
import { listOf } from '@/utils/loose'
import { liveWindow, toMapPoint } from '@/utils/track'

/** Set while a map is left for the orders of one of its trucks. */
export const MAP_TO_ORDER_LIST = 'mapToOrderList'

/** The last known positions of trucks, requested one by one, a truck per second. */
export function useCarPositions() {
  const common = useCommonStore()
  const openDetails = useDetailOpening(MAP_TO_ORDER_LIST)
  const positions = shallowReactive(new Map<string, Point>())
  let walk = { apiDone: true, pageDestroy: true }
  let period = liveWindow()

  const stop = () => void (walk.pageDestroy = true)
  // During a look at a truck's orders the search only waits.
  onDeactivated(() => localStorage.getItem(MAP_TO_ORDER_LIST) || stop())
  onUnmounted(stop)

  function forget() {
    stop()
    positions.clear()
  }

  function takeFound() {
    for (const [plate, row] of Object.entries(common.carCoordList)) {
      const point = toMapPoint(row)
      if (point && !positions.has(plate)) positions.set(plate, [point.longitude, point.latitude])
    }
  }

  return {
    positions,
    forget,
    /** Starts requesting these trucks' positions, and cancels the previous run. */
    locate(cars: ListedCar[] | null) {
      forget()
      const arr = listOf(cars).map(({ car_plate_number }) => car_plate_number)
      if (!arr.length) return
      const mine = { apiDone: false, pageDestroy: false, addCarMarker: () => mine.pageDestroy || takeFound() }
      walk = mine
      period = liveWindow()
      void common.AC_getCarCoordList({ arr, ...period, _vm: mine, renderFun: 'addCarMarker' })
    },
    /** Opens the truck's orders, for the days that the positions were requested for. */
    openOrders(plate: string, workType?: string) {
      const [start_date, end_date] = [period.qryBtm.slice(0, 10), period.qryEtm.slice(0, 10)]
      openDetails({
        path: '/common/orderList',
        query: { start_date, end_date, car_plate_number: plate, workType },
      })
    },
  }
}

/** Keeps a marker at each position. An unmoved marker isn't recreated: the user may be tapping it. */
export function useCarLayer(
  map: Ref<MapView | undefined>,
  positions: () => ReadonlyMap<string, Point> | undefined,
  draw: (map: MapView, point: Point, plate: string) => Overlay,
) {
  const drawn = new Map<string, { on: MapView; point: Point; marker: Overlay }>()

  watchEffect(() => {
    const wanted = positions() ?? new Map<string, Point>()
    for (const [plate, { on, point, marker }] of drawn) {
      if (on === map.value && point === wanted.get(plate)) continue
      marker.remove()
      drawn.delete(plate)
    }
    const on = map.value
    if (!on) return
    for (const [plate, point] of wanted)
      if (!drawn.has(plate)) drawn.set(plate, { on, point, marker: draw(on, point, plate) })
  })
}
