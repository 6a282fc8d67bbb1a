import type { Id } from '@/utils/loose'
import type { OrderStreamPage, OrderStreamQuery } from './admin'
import { post } from './request'

/** How a fleet boss lets his drivers work. */
export interface CaptainWorkConfig {
  /** 1: drivers take a photo when they go to work. */
  is_photo?: Id
}

/** What a driver is doing now. */
export interface DriverWork {
  user?: { username?: string }
  car?: { car_plate_number?: string }
}

export interface DriverShift {
  begin_working_time?: string
  car_plate_number?: string
  project?: { title?: string }
}

export interface CarGroup {
  id: Id
  car_group_name: string
}

export const carBossApi = {
  carTeamList: post('/api/car/carTeamList')<
    { teamUserId: Id; noProjectId: 1; roleId: Id; projectId?: string },
    CarGroup[]
  >,
  captainWorkConfig: post('/api/driver/captainWorkConfig')<{ userId: string }, CaptainWorkConfig | null>,
  /** Status 0: the driver is at work. */
  driverWorkStatusNew: post('/api/driver/driverWorkStatus')<
    { driverId: Id; bossId: Id },
    unknown,
    { Driver_Working_History?: DriverShift }
  >,
  projectOrders: post('/api/carteam/projectOrders')<OrderStreamQuery, OrderStreamPage>,
  forceGoOffWork: post('/api/driver/forceGoOffWork')<{ userId: Id; roleId: string }>,
  /** Status 0: the driver can be removed, -2: he is at the wheel. */
  driverWorkStatus: post('/truckapi/truck/driverWorkStatus')<{ driverId: Id }, DriverWork | null>,
  deletedDriverNew: post('/truckapi/truck/deletedDriverNew')<{ bossId: Id; driverId: Id }>,
}
