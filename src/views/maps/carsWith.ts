import type { ListedCar } from '@/api/endpoints/common'

/** Those whose plate holds the text, in whatever case. */
export const carsWith = (cars: ListedCar[], text: string) =>
  cars.filter(({ car_plate_number }) => (car_plate_number ?? '').toUpperCase().includes(text.toUpperCase()))
