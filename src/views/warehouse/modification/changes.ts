import type { YardServerOrder } from '@/api/endpoints/ware'

type Order = Partial<YardServerOrder> & { normal?: string; muck_order_id_FK?: number }

/** An order under the names of the request that changes it. */
const sentFields = (order: Order): Record<string, unknown> => ({
  plateNumber: order.car_plate_number,
  materialId: order.material_id_FK,
  material: order.material?.material,
  clientId: order.client_id_FK,
  client: order.client?.title,
  carTypeId: order.car_type_id_FK,
  carType: order.car_type?.title,
  unitId: order.unit_id_FK,
  weightEmpty: order.weight_empty,
  weightLoad: order.weight_load,
  volume: order.volume,
  checkOut: order.checkout,
  settlement: order.settlement,
  workType: order.work_type,
  normal: order.normal,
  abnormalRemark: order.abnormal_remark,
  remark: order.remark,
  sn: order.sn,
  muckOrderId: order.muck_order_id_FK,
})

const asText = (value: unknown) => [value].flat().join()

/** The fields that differ. 1 equals "1", and what is absent, null or empty is the same. */
export function changesOf(opened: Order, edited: Order) {
  const before = sentFields(opened)
  const changed = Object.entries(sentFields(edited)).filter(
    ([key, value]) => asText(value) !== asText(before[key]),
  )
  return changed.length ? Object.fromEntries(changed) : undefined
}
