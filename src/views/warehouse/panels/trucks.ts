/*
 * Groups yard orders into trucks by plate, keeping the order in which the plates first appear, and
 * finds the picture of a truck.
 */
import type { YardServerOrder } from '@/api/endpoints/ware'
import type { YardTruck } from '@/api/endpoints/wareAdmin'
import type { ImgBox } from '@/components/orders/pictures/pictures'
import { toNumber } from '@/utils/loose'
import { hostedUrl } from '@/utils/page'
import { allPhotosOf } from '../orders/yardOrder'

/** The first order of each plate stands for the truck. */
export function formatBillsList(orders: YardServerOrder[]): YardTruck[] {
  const trucks = new Map<string | undefined, YardTruck & { total: number }>()
  for (const order of orders) {
    // A new plate gets a copy, so counting doesn't alter the order passed in. Orders without a
    // plate share one truck.
    const truck = trucks.get(order.car_plate_number) ?? { ...order, total: 0 }
    truck.total++
    trucks.set(order.car_plate_number, truck)
  }
  return [...trucks.values()]
}

/** `held` are the pictures that only the phone has. */
export function pictureOf(truck: YardTruck, held?: ImgBox) {
  const [path] = allPhotosOf(truck)
  // Either spelling may be present. 0 counts as held; a missing field becomes -1 and leads to the
  // hosted picture.
  const isHeld = toNumber(truck.isupload ?? truck.isUpload, -1) >= 0
  if (isHeld) return held?.[truck.out_img_path || truck.in_img_path || path || '']
  return path && hostedUrl(path)
}
