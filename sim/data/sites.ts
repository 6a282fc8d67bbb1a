import type { ReleaseTemplate } from '@/api/endpoints/admin'
import type { PriceRow, SiteMuckPlace } from '@/api/endpoints/muckplace'
import type { InSource, SiteDigger, SiteMuckType } from '@/api/endpoints/mucktype'
import type { CustomContent, Fleet, SiteDetails, StoredSiteConfig } from '@/api/endpoints/project'
import type { SiteDevice } from '@/utils/config'
import { deviceAddress } from '../address.ts'

/** An entry of a list that the site can take out of use. */
export type Offered<Row> = Row & { isUsed: boolean }

export interface Site extends Omit<SiteDetails, 'muckPlaceList' | 'muckTypeList'> {
  id: number
  projectConfig: StoredSiteConfig
  fleets: Fleet[]
  muckPlaces: Offered<SiteMuckPlace>[]
  muckTypes: Offered<SiteMuckType>[]
  diggers: SiteDigger[]
  sources: InSource[]
  customContents: CustomContent[]
  templates: ReleaseTemplate[]
  /** By unit, place, muck type and hopper size; what isn't there has its usual price. */
  prices: Record<string, number | string>
  /** The older scheme: of places, and of muck types that the driver unloads where he likes. */
  tripPrices: { places: PriceRow[]; types: PriceRow[] }
  /** Only these trucks may leave, while there are any. */
  passPlates: string[]
}

/** Ids are unique across all lists, so that a test notices one taken from the wrong list. */
let lastId = 1000
export const newId = () => ++lastId

const rows = (...titles: string[]) => titles.map((title) => ({ id: newId(), title }))
const offered = (...titles: string[]) => rows(...titles).map((row) => ({ ...row, isUsed: true }))

type Config = StoredSiteConfig & { in_out?: object }

function site(
  id: number,
  title: string,
  address: string,
  [lat, lng]: [number, number],
  config: Config,
): Site {
  const fleets = rows('宏达车队', '顺通运输', '鹏程泥头车队', '金龙物流')
  const muckPlaces = offered('东湖渣土场', '西山受纳场', '坪山回填点', '盐田码头')
  const muckTypes = offered('黄土', '淤泥', '石渣', '建筑垃圾')
  // For trucks that leave without a gatekeeper.
  const template = { mucktype: muckTypes[1], muckplace: muckPlaces[1], car_company: fleets[1] }

  return {
    id,
    title,
    address,
    addressArr: ['广东省', '深圳市', address.slice(0, 3)],
    city_path: '广东省深圳市',
    lat,
    lng,
    create_user: { id: 1, username: '陈建国', mobile: '13800000001', config: '{}' },
    create_user_id_FK: 1,
    dumper_company: { id: 51, title: '宏达土石方工程有限公司' },
    startTime: '2026-03-02 08:00:00',
    projectConfig: config,
    fleets,
    muckPlaces,
    muckTypes,
    diggers: ['1号挖机', '2号挖机', '3号挖机'].map((digger_name) => ({ id: newId(), digger_name })),
    sources: rows('地铁14号线', '梅林隧道'),
    customContents: rows('夜间运输', '洒水清洁'),
    templates: [{ id: newId(), title: '夜间放行', isOpening: 1, carhopper: '18', ...template }],
    prices: {},
    tripPrices: {
      places: muckPlaces.map((muckplace, i) => ({ muckplace, carhopper: 18, price: 270 + 30 * i })),
      types: muckTypes.map((mucktype, k) => ({ mucktype, carhopper: 18, price: 240 + 10 * k })),
    },
    passPlates: [],
  }
}

/** One of each kind; all belong to the site boss 陈建国. */
export function sites(world: { id: string; port: number }): Site[] {
  const device = (mode: SiteDevice['mode'], ...place: ['entry' | 'exit', 'camera' | 'scale']) => ({
    mode,
    IP: deviceAddress(world, ...place),
  })

  return [
    site(101, '滨江新城一期土石方工程', '福田区滨河大道2001号', [22.5431, 114.0579], {
      work: { showWorkType: 1 },
    }),
    site(102, '前海湾地铁站基坑工程', '南山区前湾一路18号', [22.5312, 113.8994], {
      // Trucks are scanned and weighed when they come and when they leave.
      in_out: { scan_times_setting: 2, show_weight: 1, showCarhopperStatus: 1 },
      // The boss approves every modification of an order.
      work: { showWorkType: 1, editProjectInfo: 1 },
    }),
    site(103, '龙华科技园地块平整', '龙华区民治大道336号', [22.6197, 114.0314], {
      in_out: { scan_times_setting: 2, automatic_release: 2, show_weight: 1 },
      camera: { extra_picture_setting: 0 },
      work: { showWorkType: 1 },
      equipConfig: [
        device('approachCamera', 'entry', 'camera'),
        device('exitCamera', 'exit', 'camera'),
        device('approachBridge', 'entry', 'scale'),
        device('exitBridge', 'exit', 'scale'),
      ],
    }),
    site(104, '光明湖水库清淤工程', '光明区公明北环大道', [22.7763, 113.9112], {
      in_out: { diyContentSwitch: 1, isDigger: 1, checkedPrice: 1 },
      printTemplate: { definePrintTemplate: 1 },
      print: { printCount: 2, printAllot: { a1: '工地联', a2: '司机联' } },
      checkedPrintData: {
        a1: ['projecttitle', 'carplate', 'sn', 'dump_company', 'muckplace', 'mucktype', 'carteam', 'outtime'],
        a2: ['projecttitle', 'carplate', 'sn', 'muckplace', 'diyContent', 'digger', 'outtime'],
      },
    }),
    site(105, '坪山文化中心基坑工程', '坪山区汇德路8号', [22.7089, 114.3506], {
      // The excavators of 高志远 load here, and the gate links their loadings to its releases.
      in_out: { diggerManage: 1, link_digger: 1, carhopperList: ['10.6', '11.6', '18', '20'] },
      work: { showWorkType: 1 },
    }),
  ]
}
