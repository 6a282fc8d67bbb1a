import type { HeldTruck, SiteOrder } from '@/api/endpoints/order'
import { entriesOf, is, toNumber } from '@/utils/loose'
import { parseJson } from '@/utils/json'
import { hostedUrl } from '@/utils/page'

/** A truck with its orders of a day, of a period or on the phone; its latest order stands for them. */
export type CarRow = Partial<HeldTruck> & {
  car_plate_number: string
  ids?: unknown
  /** JSON text: an object whose first member is a list of pictures. */
  img?: string
  driver_user_name?: string
  /** An order lacks the excavator that loaded the truck. */
  showDefaultDiggerTag?: boolean
}

/** The trucks of a day, in the order of their first rows. */
export function carRows(orders: SiteOrder[]): (CarRow & { total: number })[] {
  const rows = new Map<string, CarRow & { total: number }>()
  for (const order of orders) {
    const row = rows.get(order.car_plate_number) ?? { ...order, total: 0, showDefaultDiggerTag: false }
    row.total++
    row.showDefaultDiggerTag ||= !order.digger_loading
    rows.set(order.car_plate_number, row)
  }
  return [...rows.values()]
}

const isHeld = ({ isupload }: CarRow) => toNumber(isupload, -1) >= 0

/** `held` are the pictures that only the phone has. */
export function pictureOf(row: CarRow, held?: Record<string, string>) {
  const path = row.out_img_path || row.in_img_path
  if (isHeld(row)) return held?.[path ?? '']
  const firstOther = () => entriesOf(parseJson<Record<string, string[]>>(row.img, {}))[0]?.[1][0]
  const shown = path || firstOther()
  return shown && hostedUrl(shown)
}

/** Where the truck went; it may still be on the site. */
export function destinationOf({ status, out_img_path, is_assign, muckplace }: CarRow) {
  if (is(status, 1) || !out_img_path) return '-'
  return is(is_assign, 1) ? muckplace || '-' : '自倒'
}

const partOf = (time: string | undefined, part: 0 | 1) => time?.split(' ')[part] || '-'

export const lastDay = ({ finish_time }: CarRow) => partOf(finish_time, 0)
export const lastExit = ({ status, finish_time }: CarRow) => (is(status, 1) ? '-' : partOf(finish_time, 1))
