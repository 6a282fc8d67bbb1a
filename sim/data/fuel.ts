/*
 * Builds fuel stations and their order history. newStation fills in the defaults for a station,
 * and stations uses it for two examples, one recorded by attendants and one paid by card.
 * pastOrders varies usualOrder over the shared vehicle list to make a week of orders, then mixes
 * in the disputed ones by time. The disputed orders have fixed ids and numbers and get their times
 * only there.
 */
import dayjs from 'dayjs'
import type { FeeHikeSetting, FuelOrder, FuelStation, OilStockRecord } from '@/api/endpoints/oil'
import { hoursAgo, minutesAgo, timeText } from '../time.ts'
import { newId } from './sites.ts'

export interface Station extends FuelStation {
  id: number
  boss: number
  /** Its attendants record the orders; otherwise drivers pay with a card. */
  isOld: boolean
  /** 2: stopped */
  status: number
  /** Attendant → since when. */
  onDuty: Map<number, string>
  fee_hike: FeeHikeSetting['fee_hike']
  /** Litres of fuel and kilograms of urea, by `material_type`. */
  tanks: { balance: number; totalIn: number }[]
  /** Newest first. */
  stock: (OilStockRecord & { id: number; create_time: string })[]
  vehicles: { id: number; car_sn: string; car_plate_number: string }[]
  /** `type`: 1 fuel, 2 urea */
  priceTags: { id: number; type: number; price: string }[]
}

/**
 * The map, the tanks and the lists are created anew in each call, so stations don't share state
 * unless the caller passes the same object. `more` comes last and therefore overrides any default,
 * the new id included.
 */
export const newStation = (title: string, more: Partial<Station> = {}): Station => ({
  id: newId(),
  title,
  boss: 5,
  isOld: false,
  status: 1,
  show_price: 1,
  area: '广东省深圳市坪山区',
  city_path: '广东省深圳市坪山区',
  address: '',
  manage_company: null,
  onDuty: new Map(),
  fee_hike: null,
  tanks: [0, 1].map(() => ({ balance: 0, totalIn: 0 })),
  stock: [],
  vehicles: [],
  priceTags: [],
  ...more,
})

/**
 * Pairs of car_sn and plate, either of which may be empty. pastOrders treats a vehicle without a
 * plate as a machine with working hours instead of mileage.
 */
const vehicles = [
  ['挖机01', ''],
  ['挖机02', ''],
  ['铲车A3', ''],
  ['T08', '粤B12345'],
  ['', '粤BD12345'],
  ['', '粤BDK3072'],
]

const tags = (type: number, ...prices: string[]) => prices.map((price) => ({ id: newId(), type, price }))

/** One of each order model. */
export const stations = () => [
  newStation('南坪加油站', {
    id: 501,
    isOld: true,
    address: '南坪大道88号',
    manage_company: { id: 54, title: '深南石化' },
    vehicles: vehicles.map(([car_sn, car_plate_number]) => ({ id: newId(), car_sn, car_plate_number })),
    priceTags: [...tags(1, '7.35', '7.28', '6.99'), ...tags(2, '3.20', '2.80')],
  }),
  newStation('龙岗中心油站', {
    id: 502,
    address: '龙翔大道216号',
    manage_company: { id: 53, title: '鹏程能源有限公司' },
    fee_hike: { title: '0#柴油', listing_price: '7.62', deal_price: '7.15', external_price: '7.45' },
  }),
]

/**
 * The totals must fit the amounts when these are changed: 180 × 7.35 = 1323 and 20 × 3.2 = 64.
 */
const usualOrder = {
  type: 1,
  status: 1,
  carnumber_type: 0,
  oilproject_id_FK: 501,
  oilproject_title: '南坪加油站',
  manage_user_id_FK: 6,
  manage_name: '吴丽华',
  oilcar_plate_number: '粤B12345',
  mileage: 125800,
  oil_amount: 180,
  oil_price: 7.35,
  oil_total: 1323,
  urea_amount: 20,
  urea_price: 3.2,
  urea_total: 64,
  out_type: 0,
  remarks: '',
  plate_img_path: 'uploader/车牌.png',
  gun_img_path: 'uploader/加油枪.png',
  sign_img_path: 'uploader/签名.png',
}

/** The attendant has asked to change the first and the third, and to delete the second. */
export const disputedOrders = [1, 2, 3].map((n) => ({
  ...usualOrder,
  id: 5100 + n,
  order_sn: `JY261225000${n}`,
  ...(n === 2 && { status: 2, cancel_remark: '重复录单' }),
}))

/** A week of the station whose attendants record the orders, oldest first. */
export function pastOrders(): FuelOrder[] {
  const week = Array.from({ length: 36 }, (_, i) => {
    const [car_sn, plate] = vehicles[i % vehicles.length]
    const litres = 120 + ((i * 35) % 160)
    // The square crowds the orders towards the present: the last is 0 minutes old, the one before
    // it 7.5, and the first 7.5 × 35² = 9187.5, a little over six days.
    const create_time = timeText(minutesAgo(7.5 * (35 - i) ** 2))
    // Later spreads win. Order 0 has no plate and becomes type 3, but since 0 is also a multiple
    // of 11 it ends as type 2, still with its work_time. Urea stays only on multiples of 4.
    return {
      ...usualOrder,
      id: newId(),
      order_sn: `JY${dayjs(create_time).format('YYMMDD')}${1001 + i}`,
      create_time,
      oilcar_plate_number: plate,
      oilcar_sn: car_sn,
      mileage: plate ? 98000 + 310 * i : 0,
      oil_amount: litres,
      oil_total: (litres * usualOrder.oil_price).toFixed(2),
      ...(i % 4 > 0 && { urea_amount: 0, urea_price: 0, urea_total: 0 }),
      ...(!plate && { type: 3, carnumber_type: 1, work_time: 1200 + 9 * i, plate_img_path: '' }),
      ...(i % 11 === 0 && { type: 2, out_type: 2, replenish_reason: '当时手机没电' }),
    }
  })
  const disputed = disputedOrders.map((order, i) => ({ ...order, create_time: hoursAgo(28 - i) }))
  // The times are compared as text. The disputed orders, 28, 27 and 26 hours old, land between
  // orders 20 and 21 of the week.
  return [...week, ...disputed].sort((a, b) => a.create_time.localeCompare(b.create_time))
}
