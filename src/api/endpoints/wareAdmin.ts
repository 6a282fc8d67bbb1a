import type { Id } from '@/utils/loose'
import type { BossWithPlaces } from './common'
import { get, post } from '@/api/request'
import { yardServer, type Material, type Titled, type YardPeriod, type YardServerOrder } from './ware'
import type { Asker, NewChoice } from './wareBoss'

/** An entry of a yard's materials. The figures come with those that it sells. */
export interface MaterialRow {
  id: Id
  material_id_FK?: Id
  material_related?: Material | null
  title?: string
  stock?: Id
  /** Out orders in the period. */
  outTotal?: Id
  outWeight?: Id
  inWeight?: Id
}

export interface ClientRow {
  id: Id
  client_related?: Titled | null
}

export interface CarTypeRow {
  id: Id
  car_type_related?: Titled | null
}

type Sides<Row> = { in?: Row[] | null; out?: Row[] | null } | null

/** What the weighing forms of a yard offer. */
export interface YardConfiguration {
  id: Id
  material_map_related?: Sides<MaterialRow>
  car_type_map_related?: Sides<CarTypeRow>
  client_map_related?: Sides<ClientRow>
}

/** A truck with its last order of a period. */
export interface YardTruck extends Partial<YardServerOrder> {
  project?: string
  /** Its orders in the period. */
  total?: Id
  /** This member and the next two are only in orders stored on the phone. */
  isupload?: Id
  in_img_path?: string
  out_img_path?: string
}

interface ChoiceQuery {
  projectId: Id
  /** 1 in, 2 out */
  inOut?: Id
  type?: Id
}

interface StockQuery extends ChoiceQuery {
  materialId?: Id
  outType?: 1
  startDateTime?: string
  endDateTime?: string
}

type TruckQuery = YardPeriod & { plateNumber?: string }
type Trucks = { list?: YardTruck[] | Record<string, YardTruck> | null } | null
type TruckAtYard = { projectId: Id; plateNumber: string }

/** Orders themselves reach the server only through the native app. */
export const wareAdminApi = {
  materialAdd: post('/api/material/add', yardServer)<NewChoice>,
  materialList: post('/api/material/list', yardServer)<StockQuery, MaterialRow[]>,
  materialDel: post('/api/material/unbind', yardServer)<{ id: Id }>,
  carTypeList: post('/api/carType/list', yardServer)<ChoiceQuery, CarTypeRow[]>,
  carTypeAdd: post('/api/carType/add', yardServer)<NewChoice>,
  carTypeDel: post('/api/carType/unbind', yardServer)<{ id: Id }>,
  clientAdd: post('/api/client/add', yardServer)<NewChoice>,
  clientList: post('/api/client/list', yardServer)<ChoiceQuery, ClientRow[]>,
  clientDel: post('/api/client/unbind', yardServer)<{ id: Id }>,

  inGenSn: post('/api/inOrder/genSn', yardServer)<{ projectId: Id }, string | null>,
  outGenSn: post('/api/outOrder/genSn', yardServer)<{ projectId: Id }, string | null>,
  deleteInOrder: post('/api/inOrder/deleteOrder', yardServer)<{ id: Id; remark: string }>,
  deleteOutOrder: post('/api/outOrder/deleteOrder', yardServer)<{ id: Id; remark: string }>,
  carInOrderCount: post('/api/inOrder/carOrderCount', yardServer)<TruckQuery, Trucks>,
  carOutOrderCount: post('/api/outOrder/carOrderCount', yardServer)<TruckQuery, Trucks>,
  inOrderPrint: post('/api/inOrder/print', yardServer)<{ id?: Id }, YardServerOrder>,
  outOrderPrint: post('/api/outOrder/print', yardServer)<{ id?: Id }, YardServerOrder>,

  configList: post('/api/config/list', yardServer)<Asker, YardConfiguration[]>,
  wareAdminWork: post('/api/work/work', yardServer)<Asker & { projectId: Id; workType: string }>,
  wareAdminOff: post('/api/work/off', yardServer)<Asker & { projectId: Id }>,
  /** Status -1: nobody has that number. */
  getProjectListByMobile: post('/api/user/getProjectListByMobile', yardServer)<
    { mobile: string; roleId: string },
    BossWithPlaces | null
  >,

  /** The order of a truck that waits for its second weighing. */
  inOrderInfo: post('/api/inOrder/getOrderByParams', yardServer)<TruckAtYard, YardServerOrder | null>,
  outOrderInfo: post('/api/outOrder/getOrderByParams', yardServer)<TruckAtYard, YardServerOrder | null>,
  /** Status -2: that site order is linked already. */
  checkMuckOrderUsed: get('/api/inOrder/checkMuckOrderUsed', yardServer)<{ sn: string }>,
}
