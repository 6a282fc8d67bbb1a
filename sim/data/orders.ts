/*
 * Generates the released orders and the site entries. moments supplies the times, release and
 * enter turn a site, a truck and a time into a handed-over record, and releasedOrder and
 * enteredOrder give that the server's form. For sites that scan twice, orders merges in the entry
 * before withStory adds history; deletedTwins may then add a duplicate. The position i, 0 for the
 * newest, selects truck, guard, place, price and story, while the times follow the clock.
 */
import dayjs from 'dayjs'
import type { DriverUnloading } from '@/api/endpoints/common'
import type { DiggerLoading, SiteOrder, TicketOrder } from '@/api/endpoints/order'
import type { SiteInOrder } from '@/api/endpoints/project'
import { parseJson } from '../../src/utils/json.ts'
import { minutesAgo, timeText } from '../time.ts'
import { orderFrom, type HandedOver } from './handedOver.ts'
import { deletedTwins, withStory } from './orderStories.ts'
import { newId, type Site } from './sites.ts'
import type { Truck } from './trucks.ts'

/**
 * A site order with the ticket's project data and, once the driver has reported unloading, his
 * report.
 */
export type ReleasedOrder = SiteOrder &
  Pick<TicketOrder, 'buildingproject'> & { driverReport?: DriverUnloading }

/** A release as the server keeps it. */
export function releasedOrder(site: Site | undefined, record: HandedOver): ReleasedOrder {
  const loading = parseJson<DiggerLoading>(record.diggerLoadingInfo, {})
  // This one object goes into both the history and the list of prints, so a change to it would
  // show in both. Without a print setting the count is 2.
  const printAtGate = {
    operation_type: 15,
    operator: { username: record.manageOutName },
    operation_time: record.finishTime,
    content: { printCount: site?.projectConfig.print?.printCount ?? 2 },
  }
  // orderFrom comes first because it sets id to 0, which newId then replaces. The digger loading
  // is kept only if it has a number, and a bind_type of its own overrides the record's.
  return {
    ...orderFrom(record),
    id: newId(),
    amount: 1,
    finance_done: 0,
    finance_muckpalce_done: 0,
    // The trucks of site 103 need a soil ticket.
    work_order_ticket_for_unloading_soil: site?.id === 103 ? 0 : 1,
    buildingproject: { title: record.projectTitle, dumper_company: site?.dumper_company ?? undefined },
    manager_out: { username: record.manageOutName },
    captain: { username: record.captainName },
    driver: { username: record.driverName, mobile: record.driverMobile },
    out_extra_img_paths: record.extraImg,
    ext_related: {
      order_remark: record.orderRemark,
      out_hopper_status: record.outHopperStatus,
      customized_id: record.customizedId,
      customized_related: record.customizedTitle ? { title: record.customizedTitle } : undefined,
      digger_list: record.diggerId ? { id: record.diggerId, digger_name: record.diggerName } : undefined,
      img_paths: JSON.stringify(record.imgPaths ?? {}),
      unloading_off: record.unloadingOff,
    },
    digger_loading: loading.digger_loading_number ? { bind_type: record.bindType, ...loading } : undefined,
    operate_related: [printAtGate],
    printFill: [printAtGate],
  }
}

/** What a release takes over from the entry of its truck. */
export const fromEntry = (entry: SiteInOrder): Partial<ReleasedOrder> => ({
  create_time: entry.create_time,
  manage_in_name: entry.manage_in_name,
  in_muckplace: entry.muckplace,
  in_mucktype: entry.mucktype,
  in_img_path: entry.in_img_path,
  in_extra_img_paths: entry.extra_img_paths,
})

/** A truck on the site. */
export function enteredOrder(record: HandedOver): SiteInOrder {
  // Describes a truck that is still inside. entries overrides is_out, and at times status, for
  // trucks that have left or were scanned twice.
  return {
    id: newId(),
    order_sn: record.orderSn,
    project_id_FK: record.projectId,
    project_title: record.projectTitle,
    car_plate_number: record.plateNumber,
    create_time: record.createTime,
    manage_in_name: record.manageInName,
    muckplace: record.muckplace,
    mucktype: record.mucktype,
    in_weight: record.inWeight,
    in_hopper_status: record.inHopperStatus,
    in_img_path: record.inImg,
    extra_img_paths: record.extraImg,
    driver_name: record.driverName,
    is_out: 0,
    status: 1,
  }
}

/**
 * One departure. `sn` is the start of the order number, and `hour` is the hour of the exit, which
 * decides the shift.
 */
interface Moment {
  sn: string
  entry: string
  exit: string
  hour: number
}

/**
 * Chosen by i % 4, so the guard listed twice handles half of the releases.
 */
const guards = [
  { id: 21, name: '赵一平' },
  { id: 4, name: '王小敏' },
  { id: 4, name: '王小敏' },
  { id: 3, name: '刘德福' },
]

/** Two of the trucks are at times released twice. */
const abnormality = (lastTime: string, i: number) =>
  i % 8 === 2 || i % 8 === 7
    ? { normal: '0', abnormalRemark: [`短时间内已经放行过一次，上一次放行时间${lastTime}`] }
    : { normal: '3', abnormalRemark: ['扫描车牌可能存在异常'] }

/**
 * The site's list of soil types must not be empty: i % 0 is NaN, and reading the title of the
 * missing type would throw. The same holds for its places when the load is assigned.
 */
function release(site: Site, truck: Truck, { sn, entry, exit, hour }: Moment, i: number): HandedOver {
  const place = site.muckPlaces[i % site.muckPlaces.length]
  const type = site.muckTypes[i % site.muckTypes.length]
  // Loads 0, 5, 10 and so on are unassigned and get '自倒' with place id 0 instead of one of the
  // site's places.
  const isAssign = i % 5 === 0 ? 0 : 1
  const guard = guards[i % guards.length]
  const digger = site.diggers[i % site.diggers.length]
  // The site id ends the order number because all sites share the same moments. Hours 6 to 17 give
  // work type '0', the rest '1'. Prices cycle through 260, 280, 300 and 320. Loads 7, 18, 29 and
  // so on are abnormal; 7 and 18 cite an earlier release, 29 a doubtful scan.
  return {
    index: 1,
    orderSn: `${sn}${site.id}`,
    projectId: site.id,
    projectTitle: site.title,
    plateNumber: truck.plate,
    workType: hour >= 6 && hour < 18 ? '0' : '1',
    tempCreateTime: entry,
    finishTime: exit,
    manageOutId: guard.id,
    manageOutName: guard.name,
    mucktype: type.title,
    mucktypeId: Number(type.id),
    muckplace: isAssign ? place.title : '自倒',
    muckplaceId: isAssign ? Number(place.id) : 0,
    isAssign,
    driverId: truck.driver.id,
    driverName: truck.driver.username,
    driverMobile: truck.driver.mobile,
    captainName: '黄志强',
    carCompany: truck.fleet,
    carCompanyId: Number(site.fleets.find(({ title }) => title === truck.fleet)?.id),
    carhopper: Number(truck.hopper),
    price: String(260 + 20 * (i % 4)),
    outImg: `uploader/${truck.plate}.png`,
    ...(site.projectConfig.in_out?.isDigger && {
      diggerId: Number(digger.id),
      diggerName: digger.digger_name,
    }),
    extraImg: ['uploader/车斗.png'],
    ...(i % 11 === 7 && abnormality(entry, i)),
  }
}

/** A truck leaves every 40 minutes, day and night. Newest first. */
const moments = (days: number): Moment[] =>
  Array.from({ length: days * 36 }, (_, i) => {
    // With 36 steps of 40 minutes a day is filled exactly. The newest truck left 10 minutes ago,
    // the next 50, and each had entered 24 minutes before leaving.
    const ago = 40 * i + 10
    const exit = minutesAgo(ago)
    return {
      sn: dayjs().subtract(ago, 'minute').format('YYMMDDHHmm'),
      entry: timeText(minutesAgo(ago + 24)),
      exit: timeText(exit),
      hour: exit.hour(),
    }
  })

const scansTwice = ({ projectConfig }: Site) => projectConfig.in_out?.scan_times_setting === 2

/** The releases of the last days at every site, newest first. */
export const orders = (sites: Site[], trucks: Truck[]): ReleasedOrder[] =>
  moments(5).flatMap((moment, i) =>
    sites.flatMap((site) => {
      // The truck depends on i alone, so at any one moment the same truck leaves all the sites.
      const truck = trucks[i % trucks.length]
      const order = releasedOrder(site, release(site, truck, moment, i))
      // This must precede withStory, whose weighing story applies only to orders with an entry
      // photo. The entry's creation time replaces the one from the release.
      if (scansTwice(site)) Object.assign(order, fromEntry(enter(site, truck, moment.entry, i)))
      return [withStory(order, i), ...deletedTwins(order, i)]
    }),
  )

/**
 * Keeps only the digits of the entry time for the order number, so entries of one site need
 * different times to have different numbers.
 */
const enter = (site: Site, truck: Truck, createTime: string, i: number) =>
  enteredOrder({
    index: 0,
    orderSn: `IN${createTime.replace(/\D/g, '')}${site.id}`,
    projectId: site.id,
    projectTitle: site.title,
    plateNumber: truck.plate,
    driverName: truck.driver.username,
    createTime,
    manageInName: '王小敏',
    muckplace: site.sources[i % site.sources.length].title,
    mucktype: site.muckTypes[i % site.muckTypes.length].title,
    inWeight: 15.2,
    inHopperStatus: 1,
    inImg: `uploader/${truck.plate}.png`,
  })

/**
 * Spread over an entry, this replaces its status 1 with -1 and adds the reason.
 */
const scannedTwice = (create_time: string) => ({
  status: -1,
  operator_history: [{ type: 1, remark: '重复扫描', create_time, operator_user: { username: '赵一平' } }],
})

/** The entries of the last days at the sites that scan trucks twice. Three trucks are still there. */
export function entries(sites: Site[], trucks: Truck[]): SiteInOrder[] {
  // With fewer than three trucks, slice simply returns them all.
  const inside = trucks.slice(-3)
  // The trucks inside entered 5, 10 and 15 minutes ago and the newest departed one 34, so each
  // site's list stays newest first. Of the departed, positions 1, 13, 25 and so on are marked as
  // scanned twice.
  return sites.filter(scansTwice).flatMap((site) => [
    ...inside.map((truck, i) => enter(site, truck, timeText(minutesAgo(5 * i + 5)), i)),
    ...moments(3).map(({ entry }, i) => ({
      ...enter(site, trucks[i % trucks.length], entry, i),
      is_out: 1,
      ...(i % 12 === 1 && scannedTwice(entry)),
    })),
  ])
}
