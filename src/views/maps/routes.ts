/*
 * Registers the two truck map pages, each behind a lazy import.
 */
import { page } from '@/utils/route'

export default [
  page('/carBoss/carTrack', 'carTrack', '车辆轨迹', () => import('./carTrack/CarTrackPage.vue')),

  page('/common/mapCar', 'mapCar', '地图', () => import('./liveMap/MapCarPage.vue')),
]
