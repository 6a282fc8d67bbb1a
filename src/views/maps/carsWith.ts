import type { ListedCar } from '@/api/endpoints/common'
import { contains } from '@/utils/text'

/** The trucks whose plate contains the text, ignoring case. */
export const carsWith = (cars: ListedCar[], text: string) =>
  cars.filter(({ car_plate_number }) => contains(car_plate_number, text))
