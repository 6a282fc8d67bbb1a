import type { ListedCar } from '@/api/endpoints/common'

/** The trucks whose plate contains the text, ignoring case. */
export const carsWith = (cars: ListedCar[], text: string) =>
  cars.filter(({ car_plate_number }) => (car_plate_number ?? '').toUpperCase().includes(text.toUpperCase()))
