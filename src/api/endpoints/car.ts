import type { Id } from '@/utils/loose'
import { post } from '@/api/request'

/** The open entry of a truck at a site. */
export interface CarEntry {
  create_time?: string
  /** Where the truck came from. */
  muckplace?: string
  /** Tons. */
  in_weight?: number | string
}

export interface PlateCarInfo {
  /** The truck's fleet; `car_company` is its title. */
  carTeam?: { id: Id; car_company: string }
  driver?: { username?: string; mobile?: string }
}

interface CarQuery {
  plateNumber: string
  projectId: Id
}

type UrgentCarQuery = CarQuery & { timeout?: number }

export const carStatusByOrder = post('/api/order/carInOutStatus')<
  UrgentCarQuery & { driverOutId?: Id },
  CarEntry | null
>
export const plateNumberCheck = post('/api/order/plateNumberCheck')<
  CarQuery,
  string[] | null,
  { is_perfect_match?: Id }
>

export const carApi = {
  /** Status -3: the truck is not on the site. */
  carStatusByOrder: (query: Parameters<typeof carStatusByOrder>[0]) =>
    carStatusByOrder(query, { timeout: query.timeout }),
  carInfo: post('/api/car/carInfo')<CarQuery, PlateCarInfo | null>,
  /** Status 1: the plate is right as far as the server knows. */
  plateNumberCheck: ({ plateNumber, projectId, timeout }: UrgentCarQuery) =>
    plateNumberCheck({ plateNumber, projectId }, { timeout }),
  /** How often the plate was released at the site. */
  plateNumberStatistics: post('/api/order/plateNumberStatistics')<CarQuery, number>,
}
