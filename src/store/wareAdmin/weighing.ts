import type { YardOrder, YardSupplement } from '@/api/endpoints/ware'
import { is, listOf, type Id } from '@/utils/loose'
import { timeText } from '@/utils/time'
import { Unit, type Direction } from '@/utils/yard'

export interface BodyPhoto {
  url: string
  isImage?: boolean
  path?: string
}

interface Yard {
  id?: Id
  title?: string
}

/** The order of the truck on the scale, as a confirmed scan begins it. */
export const newWeighing = (yard: Yard = {}) => ({
  /** Tells one scan from the next, also of the same truck. */
  scannedAt: Date.now(),
  /** "busy" while the phone is given the order, "done" once it has kept it. */
  state: 'ready' as 'ready' | 'busy' | 'done',
  /** The photo of the scan, and the plate cut out of it. */
  scan_plant_pic: '',
  image: '',
  angle: '' as Id,
  plateNumber: '',
  /** The photo's upload path. */
  img: {} as string[] | Record<string, never>,
  /** "1" in, "2" out */
  inOut: '' as Id,
  /** -1: the muck type of a site order, which the yard doesn't list. */
  materialId: '' as Id,
  materialTitle: '',
  clientId: '' as Id,
  clientTitle: '',
  carTypeId: '' as Id,
  carTypeTilte: '',
  unitId: '' as Id,
  unitTitle: '',
  /** Tonnes at the first and the second weighing, in both directions. */
  weightIn: '' as Id,
  weightOut: '' as Id,
  volume: '' as Id,
  settlement: '',
  checkOut: '' as Id,
  remark: '',
  extraImgPath: [] as BodyPhoto[],
  /** The linked site order, and the earth that it names. */
  muckOrderSn: '',
  muckType: '',
  sn: '',
  projectId: yard.id ?? '',
  projectTitle: yard.title ?? '',
})

export type Weighing = ReturnType<typeof newWeighing>

export type WeighingField = { [Key in keyof Weighing]: { key: Key; value: Weighing[Key] } }[keyof Weighing]

const photos = (order: Weighing, weighing: 'in' | 'out') =>
  JSON.stringify({
    [weighing]: order.img,
    extraImgPath: listOf(order.extraImgPath).flatMap(({ path }) => path || []),
  })

const weighed = (isLoaded: boolean, weight: Id, time: string) =>
  isLoaded ? { weightLoad: weight, weightLoadTime: time } : { weightEmpty: weight, weightEmptyTime: time }

interface Circumstances {
  yard: Yard
  sn: string
  workType: string
  username?: string
}

/** The record of a first weighing. It has only the chosen unit's measure, whatever the scale has read. */
function firstWeighing(
  direction: Direction,
  order: Weighing,
  { yard, sn, workType, username }: Circumstances,
): YardOrder {
  const time = timeText()
  return {
    projectId: yard.id ?? '',
    projectTitle: yard.title ?? '',
    img: photos(order, 'in'),
    plateNumber: order.plateNumber,
    materialId: order.materialId,
    materialTitle: order.materialTitle,
    clientId: order.clientId,
    clientTitle: order.clientTitle,
    carTypeId: order.carTypeId,
    carTypeTilte: order.carTypeTilte,
    unitId: order.unitId,
    ...weighed(direction === 'in', is(order.unitId, Unit.tonnes) ? order.weightIn : '', time),
    volume: is(order.unitId, Unit.cubicMetres) ? order.volume : '',
    checkOut: order.checkOut,
    settlement: order.settlement,
    remark: order.remark,
    muckOrderSn: order.muckOrderSn,
    sn,
    workType,
    manager_out: { username },
    printCount: 0,
    createTime: time,
  }
}

const secondWeighing = (direction: Direction, order: Weighing, sn: string): YardSupplement => ({
  sn,
  img: photos(order, 'out'),
  ...weighed(direction === 'out', order.weightOut, timeText()),
})

export const buildWareInOrder = firstWeighing.bind(null, 'in')
export const buildWareOutOrder = firstWeighing.bind(null, 'out')
export const buildWareInSupply = secondWeighing.bind(null, 'in')
export const buildWareOutSupply = secondWeighing.bind(null, 'out')
