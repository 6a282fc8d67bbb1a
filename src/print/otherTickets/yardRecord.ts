import type { YardOrder, YardServerOrder } from '@/api/endpoints/ware'

/** A record of the phone, with whatever a list or the native app has added under the server's names. */
export type HeldYardOrder = Partial<YardOrder> & Omit<Partial<YardServerOrder>, keyof YardOrder>

/** An order that the phone holds, under the server's names. The record's own fields win. */
export const yardRecordToServerOrder = <Held extends HeldYardOrder>(
  record: Held,
): YardServerOrder & Held => ({
  id: '',
  project_id_FK: record.projectId,
  project_related: { id: record.projectId, title: record.projectTitle },
  car_plate_number: record.plateNumber,
  material_id_FK: record.materialId,
  material: { id: record.materialId, material: record.materialTitle },
  client_id_FK: record.clientId,
  client: { id: record.clientId, title: record.clientTitle },
  car_type_id_FK: record.carTypeId,
  car_type: { id: record.carTypeId, title: record.carTypeTilte },
  unit_id_FK: record.unitId,
  weight_load: record.weightLoad || 0,
  weight_load_time: record.weightLoadTime,
  weight_empty: record.weightEmpty || 0,
  weight_empty_time: record.weightEmptyTime,
  checkout: String(record.checkOut ?? ''),
  manager_load: record.manager_out,
  manager_empty: record.manager_out,
  muck_order: null,
  muck_order_sn: '0',
  work_type: record.workType,
  create_time: record.createTime,
  update_time: record.createTime,
  ...record,
})
