/*
 * Sets up the dumping sites of a new world, with their soil types, areas, ticket batches and
 * prints. `newDumpingSite` fills in defaults, `addBatch` makes a batch with its tickets and puts
 * it at the head of the site's list, and `print` then marks tickets of that same batch.
 * `dumpingSites` runs these steps in order of time, since the lists are kept newest first.
 */
import dayjs from 'dayjs'
import type {
  PlaceConfig,
  PlaceProject,
  SoilTicket,
  SoilTicketBatch,
  SoilTicketPrint,
  SoilType,
  UnloadingArea,
  UnmannedCar,
} from '@/api/endpoints/place'
import type { PlaceUnloading } from '@/api/endpoints/placeTicket'
import { deviceAddress } from '../address.ts'
import { timeText } from '../time.ts'
import type { World } from '../world.ts'
import { newId } from './sites.ts'

export interface Batch extends SoilTicketBatch {
  /**
   * `addBatch` makes exactly this many tickets.
   */
  count: number
  used_count: number
  /** Ordered by their numbers, and without their batch. */
  tickets: SoilTicket[]
  /** Newest first. */
  prints: SoilTicketPrint[]
}

export interface DumpingSite extends PlaceProject {
  id: number
  boss: number
  config: PlaceConfig
  areas: UnloadingArea[]
  soilTypes: SoilType[]
  /** This list and the next two are newest first. */
  batches: Batch[]
  unloadings: PlaceUnloading[]
  unmanned: UnmannedCar[]
}

const daysAgo = (days: number) => timeText(dayjs().subtract(days, 'day'))

/**
 * A type that a site adds itself: unlike the three defaults it has `is_default` 0 and a `map`
 * entry.
 */
export const ownSoilType = (title: string) => ({ id: newId(), title, is_default: 0, map: [{ id: newId() }] })

export const newDumpingSite = (title: string, more: Partial<DumpingSite> = {}): DumpingSite => ({
  id: newId(),
  title,
  boss: 7,
  config: {},
  print_setting: {
    print_invoice_batch: 1,
    print_invoice_buyer: 1,
    print_invoice_no: 0,
    print_invoice_seller: 1,
    print_invoice_time: 1,
  },
  areas: [],
  soilTypes: ['好土', '坏土', '泥浆'].map((type) => ({ id: newId(), title: type, is_default: 1 })),
  batches: [],
  unloadings: [],
  unmanned: [],
  ...more,
})

/** The third ticket of batch 00701000001 has the serial number TP00701000001-3. */
export function addBatch(site: DumpingSite, fields: Partial<SoilTicketBatch> & { count: number }) {
  // Site 701 with no batch yet gives 701000001, padded to 00701000001. The count comes from the
  // list's length, so batches must stay in the list, cancelled ones too, or a number would be
  // given twice.
  const batch_number = String(site.id * 1e6 + site.batches.length + 1).padStart(11, '0')
  // Batch and tickets share these two values: a batch added with status -1 gets tickets with
  // status -1.
  const { create_time = timeText(), status = 1 } = fields
  const tickets = Array.from({ length: fields.count }, (_, i) => ({
    id: newId(),
    serial_number: `TP${batch_number}-${i + 1}`,
    batch_number_FK: batch_number,
    ticket_number: i + 1,
    status,
    create_time,
  }))
  // The order of the spreads matters. `fields` can replace the issuer, but not the site, the
  // counter, the prints or the values worked out above.
  const batch: Batch = {
    issuer: { username: '郑大山' },
    ...fields,
    muck_place_fk: { id: site.id, title: site.title },
    used_count: 0,
    prints: [],
    ...{ batch_number, status, create_time, tickets },
  }
  site.batches.unshift(batch)
  // The very object that is in the list, so that `print` can go on to change it.
  return batch
}

/**
 * The price is 320 a ticket, so 100 tickets cost 32000. Only batches of more than 50 get the first
 * soil type.
 */
const sale = (project_title: string, purchaser_name: string, count: number, days: number) => ({
  ...{ project_title, purchaser_name, count },
  mobile: '13800000001',
  muck_type_name: count > 50 ? '好土' : '坏土',
  car_hopper: 18,
  money: count * 320,
  ticket_remark: '限本项目使用，雨天暂停进场，票面涂改无效',
  create_time: daysAgo(days),
})

function print(batch: Batch, last: number, print_remark: string) {
  const { batch_number, create_time } = batch
  // A print starts at ticket 1, which is why `last` is also the count.
  const range = { begin_ticket_id_FK: 1, end_ticket_id_FK: last, print_count: last }
  batch.prints.unshift({ batch_number, create_time, print_remark, ...range })
  // `slice` copies the list but not the tickets, so the batch's own tickets are marked. With
  // `last` 60 of 100, numbers 61 to 100 stay without a remark.
  for (const ticket of batch.tickets.slice(0, last))
    Object.assign(ticket, { print_remark, batch_history_fk: { print_remark } })
}

const areas = (...names: string[]) => names.map((place_name) => ({ id: newId(), place_name }))

const at = (district: string, address: string, lng: string, lat: string) => ({
  ...{ address, lng, lat },
  city_path: `广东省深圳市${district}`,
  dumper_company: '金龙土石方工程有限公司',
  dumper_company_id_FK: 54,
})

/** All belong to 郑大山. The first scans soil tickets at once, the second the plate before them. */
export function dumpingSites(world: World) {
  // Built for each world, because the scale's address contains the world's id and port.
  const worked = (InAndOutConfig: PlaceConfig['InAndOutConfig']): PlaceConfig => ({
    InAndOutConfig,
    equipConfig: [{ mode: 'approachBridge', IP: deviceAddress(world, 'entry', 'scale') }],
    placeSeeData: {
      ...{ isSeeData: true, isSeeBatch: true, isSeeCode: true, isSeePurchaser: true },
      ...{ isSeeTotal: true, isSeeUseNum: true, isSeeWaitNum: true },
    },
  })
  const first = newDumpingSite('坪山渣土场', {
    id: 701,
    ...at('坪山区', '碧岭街道', '114.35', '22.69'),
    config: worked({ plateScan: false, ticketScan: true, camera: 0 }),
    areas: areas('A区', 'B区', '东侧回填区'),
  })
  const second = newDumpingSite('龙岗东湖渣土场', {
    id: 702,
    ...at('龙岗区', '沙荷路88号', '114.15', '22.58'),
    config: worked({ plateScan: true, ticketScan: true, camera: 1 }),
    areas: areas('一号坑', '二号坑'),
  })
  const idle = newDumpingSite('大鹏葵涌受纳场', {
    id: 703,
    print_setting: null,
    ...at('龙岗区', '葵涌街道', '114.42', '22.63'),
  })
  // Stays in the returned list; only `delete_time` sets it apart.
  const deleted = newDumpingSite('光明临时消纳点', { id: 704, delete_time: daysAgo(2) })

  first.soilTypes.push(ownSoilType('石渣'))
  // Batches are added from the oldest to the newest, 9, 6, 3 and 0 days ago, because `addBatch`
  // puts each one in front.
  print(addBatch(first, sale('龙华科技园地块平整', '陈建国', 100, 9)), 60, '第一批，交车队长')
  print(addBatch(first, sale('滨江新城一期', '黄志强', 50, 6)), 50, '夜班用票')
  addBatch(first, { ...sale('前海湾地铁站', '冯军', 20, 3), status: -1 })
  addBatch(first, sale('光明湖水库清淤', '陈建国', 500, 0))
  print(addBatch(second, sale('滨江新城一期', '黄志强', 80, 7)), 40, '')
  return [first, second, idle, deleted]
}
