import { page } from '@/utils/route'

export default [
  page('/carBoss/carTrack', 'carTrack', '车辆轨迹'),

  page('/common/mapCar', 'mapCar', '地图'),
]
