import dayjs from 'dayjs'
import type { YardServerOrder } from '@/api/endpoints/ware'
import type { StockMovement } from '@/api/endpoints/wareBoss'
import { shiftCodeAt } from '../../src/utils/shift.ts'
import type { Direction } from '../../src/utils/yard.ts'
import { hoursAgo, timeText } from '../time.ts'
import { newId } from './sites.ts'

/** A material, client or car type that a yard offers. */
export interface Offer {
  /** Of the entry, by which it is removed. */
  id: number
  /** Of the material, client or car type itself, which orders name. */
  itemId: number
  title: string
  direction: Direction
}

export interface Yard {
  id: number
  boss: number
  title: string
  address: string
  detailed_address: string
  lng: string
  lat: string
  /** Set while it is in the recycle bin. */
  deletedAt?: string
  /** Administrator → since when. */
  onDuty: Map<number, string>
  materials: Offer[]
  clients: Offer[]
  carTypes: Offer[]
  /** Newest first; `materialId` is an offer's `itemId`. */
  movements: (StockMovement & { materialId: number; quantity: number; stock: number; create_time: string })[]
}

export interface WeighedOrder extends YardServerOrder {
  id: number
  sn: string
  direction: Direction
  project_id_FK: number
  car_plate_number: string
  create_time: string
  status: number
  /** Who has registered it. */
  managerId: number
}

export const newOffer = (direction: Direction, title: string): Offer => ({
  id: newId(),
  itemId: newId(),
  title,
  direction,
})

const offers = (coming: string[], going: string[]) => [
  ...coming.map((title) => newOffer('in', title)),
  ...going.map((title) => newOffer('out', title)),
]

export const newYard = (title: string, more: Partial<Yard> = {}): Yard => ({
  id: newId(),
  boss: 11,
  title,
  address: '广东省深圳市宝安区',
  detailed_address: '石岩街道料坑大道18号',
  lng: '113.9402',
  lat: '22.6785',
  onDuty: new Map(),
  materials: [],
  clients: [],
  carTypes: [],
  movements: [],
  ...more,
})

const stocked = () => ({
  materials: offers(['石渣', '建筑垃圾', '毛石'], ['机制砂', '碎石', '石粉']),
  clients: offers(['宏达土石方', '鹏程基础工程', '散户'], ['华南混凝土', '金龙建材', '散户']),
  carTypes: offers(['后八轮', '前四后八', '半挂'], ['后八轮', '前四后八', '半挂']),
})

/** A busy one, a quiet one, and one in the recycle bin. */
export const yards = () => [
  newYard('石岩砂石料场', { id: 601, ...stocked() }),
  newYard('盐田再生骨料场', {
    id: 602,
    address: '广东省深圳市盐田区',
    detailed_address: '盐田街道东海道66号',
    ...stocked(),
  }),
  newYard('观澜临时料场', { id: 603, deletedAt: hoursAgo(50) }),
]

/** None of them comes from a building site, so those trucks find no open order. */
const plates = ['粤B6K218', '粤B90T37', '粤BF52086', '粤S3M771', '粤L8A605']
const settlements = ['签单', '收现', '土票', '欠票']
const manager = { username: '罗燕' }

/** Minutes before the last work of a day. Early in the day they are scaled down, to stay within today. */
function timeOf(days: number, minutes: number) {
  if (days) return dayjs().subtract(days, 'day').hour(20).subtract(minutes, 'minute')
  const share = Math.min(1, dayjs().diff(dayjs().startOf('day'), 'minute', true) / 240)
  return dayjs().subtract(minutes * share * 60, 'second')
}

function pastOrder(yard: Yard, i: number, days: number): WeighedOrder {
  const direction: Direction = i % 2 ? 'out' : 'in'
  const n = Math.floor(i / 2)
  const pick = (all: Offer[], k: number) => all.filter((one) => one.direction === direction)[k % 3]
  const [material, client, carType] = [
    pick(yard.materials, n),
    pick(yard.clients, n >> 1),
    pick(yard.carTypes, n),
  ]
  const ago = 15 + 19 * (i % 12)
  const arrival = timeOf(days, ago)
  const [first, second] = [arrival, timeOf(days, ago - 12)].map((time) => timeText(time))
  const unit = [1, 1, 1, 2, 1, 1, 3][n % 7]
  return {
    id: newId(),
    sn: `${direction === 'in' ? 'RL' : 'CL'}${arrival.format('YYMMDD')}${yard.id}${String(i).padStart(3, '0')}`,
    direction,
    status: 1,
    project_id_FK: yard.id,
    project_related: { id: yard.id, title: yard.title },
    car_plate_number: plates[i % plates.length],
    material_id_FK: material.itemId,
    material: { id: material.itemId, material: material.title },
    client_id_FK: client.itemId,
    client: { id: client.itemId, title: client.title },
    car_type_id_FK: carType.itemId,
    car_type: { id: carType.itemId, title: carType.title },
    unit_id_FK: unit,
    weight_load: unit === 1 ? (3860 + ((i * 137) % 900)) / 100 : 0,
    weight_load_time: direction === 'in' ? first : second,
    weight_empty: unit === 1 ? (1420 + ((i * 53) % 160)) / 100 : 0,
    weight_empty_time: direction === 'in' ? second : first,
    volume: unit === 2 ? 18 : 0,
    checkout: direction === 'in' ? 1 : 0,
    settlement: settlements[n % settlements.length],
    remark: '',
    muck_order_sn: '0',
    managerId: 12,
    manager_load: manager,
    manager_empty: manager,
    manager_out: manager,
    work_type: shiftCodeAt(first),
    create_time: first,
    update_time: second,
    print_count: 1,
    img: JSON.stringify({
      in: ['uploader/车牌.png'],
      out: ['uploader/车牌.png'],
      extraImgPath: ['uploader/车身.png'],
    }),
    operate_related: [],
  }
}

/** As it is before the truck has left. */
export function firstWeighingOf(order: WeighedOrder): WeighedOrder {
  const second =
    order.direction === 'in'
      ? { weight_empty: 0, weight_empty_time: null, manager_empty: null }
      : { weight_load: 0, weight_load_time: null, manager_load: null }
  return { ...order, ...second, status: 3, update_time: order.create_time }
}

const deleted = (order: WeighedOrder): WeighedOrder => ({
  ...order,
  status: -1,
  update_remark: '重复登记',
  operate_related: [{ operation_type: 7, operator: manager, operation_time: order.update_time }],
})

/** Today the busy yard has, in each direction, a truck still inside, an abnormal order and a deleted one. */
export function pastOrders([busy, quiet]: Yard[]) {
  const stories = [
    firstWeighingOf,
    undefined,
    (order: WeighedOrder) => ({ ...order, abnormal_remark: '两次过磅间隔过短' }),
    undefined,
    deleted,
  ]
  const orders = [
    ...Array.from({ length: 60 }, (_, i) => {
      const order = pastOrder(busy, i, Math.floor(i / 12))
      return stories[Math.floor(i / 2)]?.(order) ?? order
    }),
    ...Array.from({ length: 8 }, (_, i) => pastOrder(quiet, i, 1 + Math.floor(i / 4))),
  ]
  return orders.sort((a, b) => b.create_time.localeCompare(a.create_time))
}
