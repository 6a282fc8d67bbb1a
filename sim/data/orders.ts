import dayjs from 'dayjs'
import type { SiteOrder, TicketOrder } from '@/api/order'
import type { SiteInOrder } from '@/api/project'
import { orderFrom, type HandedOver } from './handedOver.ts'
import { newId, type Site } from './sites.ts'
import type { Truck } from './trucks.ts'

const FORMAT = 'YYYY-MM-DD HH:mm:ss'

export type ReleasedOrder = SiteOrder & Pick<TicketOrder, 'buildingproject'>

/** A release as the server keeps it. */
export function releasedOrder(site: Site | undefined, record: HandedOver): ReleasedOrder {
  return {
    ...orderFrom(record),
    id: newId(),
    amount: 0,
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
    },
    operate_related: [],
  }
}

/** A truck on the site. */
export function enteredOrder(record: HandedOver): SiteInOrder {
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

interface Moment {
  sn: string
  entry: string
  exit: string
  hour: number
}

const guards = [
  { id: 21, name: '赵一平' },
  { id: 4, name: '王小敏' },
  { id: 4, name: '王小敏' },
  { id: 3, name: '刘德福' },
]

function release(site: Site, truck: Truck, { sn, entry, exit, hour }: Moment, i: number): HandedOver {
  const place = site.muckPlaces[i % site.muckPlaces.length]
  const type = site.muckTypes[i % site.muckTypes.length]
  const isAssign = i % 5 === 0 ? 0 : 1
  const guard = guards[i % guards.length]
  const digger = site.diggers[i % site.diggers.length]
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
    ...(i % 11 === 7 && { normal: '3', abnormalRemark: ['扫描车牌可能存在异常'] }),
  }
}

/** A truck leaves every 40 minutes, day and night. Newest first. */
const moments = (days: number): Moment[] =>
  Array.from({ length: days * 36 }, (_, i) => {
    const exit = dayjs().subtract(40 * i + 10, 'minute')
    return {
      sn: exit.format('YYMMDDHHmm'),
      entry: exit.subtract(24, 'minute').format(FORMAT),
      exit: exit.format(FORMAT),
      hour: exit.hour(),
    }
  })

/** The releases of the last days at every site, newest first. */
export const orders = (sites: Site[], trucks: Truck[]): ReleasedOrder[] =>
  moments(5).flatMap((moment, i) =>
    sites.map((site) => ({
      ...releasedOrder(site, release(site, trucks[i % trucks.length], moment, i)),
      // Some loads can't be told to an excavator.
      digger_loading: i % 7 ? { digger_loading_number: `ZC${moment.sn}${site.id}` } : undefined,
    })),
  )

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

/** The entries of the last day at the sites that scan trucks twice. Three trucks are still there. */
export function entries(sites: Site[], trucks: Truck[]): SiteInOrder[] {
  const inside = trucks.slice(-3)
  return sites
    .filter(({ projectConfig }) => projectConfig.in_out?.scan_times_setting === 2)
    .flatMap((site) => [
      ...inside.map((truck, i) =>
        enter(
          site,
          truck,
          dayjs()
            .subtract(5 * i + 5, 'minute')
            .format(FORMAT),
          i,
        ),
      ),
      ...moments(1).map(({ entry }, i) => ({
        ...enter(site, trucks[i % trucks.length], entry, i),
        is_out: 1,
      })),
    ])
}
