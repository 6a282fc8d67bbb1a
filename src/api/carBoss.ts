import { post } from './request'

type Id = number | string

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

export const carBossApi = {
  captainWorkConfig: post<{ userId: string }, CaptainWorkConfig | null>('/api/driver/captainWorkConfig'),
  /** Status 0: the driver is at work. */
  driverWorkStatusNew: post<{ driverId: Id; bossId: Id }, unknown, { Driver_Working_History?: DriverShift }>(
    '/api/driver/driverWorkStatus',
  ),
  forceGoOffWork: post<{ userId: Id; roleId: string }>('/api/driver/forceGoOffWork'),
  /** Status 0: the driver can be removed, -2: he is at the wheel. */
  driverWorkStatus: post<{ driverId: Id }, DriverWork | null>('/truckapi/truck/driverWorkStatus'),
  deletedDriverNew: post<{ bossId: Id; driverId: Id }>('/truckapi/truck/deletedDriverNew'),
}
