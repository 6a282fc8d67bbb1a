/*
 * Makes the requests that wait for, or have had, somebody's decision: for roles, for changes to
 * places, for corrected fuel orders and about released orders. `joinApplication` and
 * `changeRequest` build one request from people and values, and `approvals` calls them through
 * short helpers that look people up by id. `orderRequests` stands apart, as it needs the releases.
 * Times count back from the moment of the call.
 */
import type { OrderRequest } from '@/api/endpoints/admin'
import type { ChangeRequest, JoinApplication, PlaceValues } from '@/api/endpoints/common'
import type { FuelOrderRequest, FuelOrderValues } from '@/api/endpoints/oil'
import { Role, roleInfo } from '../../src/utils/roles.ts'
import { hoursAgo, timeText } from '../time.ts'
import type { World } from '../world.ts'
import { disputedOrders } from './fuel.ts'
import type { ReleasedOrder } from './orders.ts'
import { contactOf, type Person } from './people.ts'
import { newId, type Site } from './sites.ts'

const station = { id: 501, title: '南坪加油站' }
const yard = { id: 601, title: '石岩砂石料场' }
/**
 * Has the id and title of the first site in dumpingSites.ts; change them together.
 */
const dumpingSite = { id: 701, title: '坪山渣土场' }

type Join = JoinApplication & { boss: number }
type Change = ChangeRequest & { boss: number }

/** Somebody asks a boss for a role. */
export const joinApplication = (
  applicant: Person,
  role: number,
  boss: Person,
  more: Partial<JoinApplication> = {},
): Join => ({
  id: newId(),
  boss: boss.id,
  status: 0,
  user: contactOf(applicant),
  user_role: { id: role, title: roleInfo[role].name },
  userrole_id_FK: role,
  approval_step: [{ user: contactOf(boss) }],
  notes: '',
  create_time: timeText(),
  from: 'app',
  ...more,
})

/**
 * Applications spell the key `building_project` and change requests `buildingproject`, so the two
 * helpers can't replace each other.
 */
export const siteApplied = ({ id, title }: Site) => ({ project_id_FK: id, building_project: { id, title } })
export const siteConcerned = ({ id, title }: Site) => ({ project_id_FK: id, buildingproject: { id, title } })

/** An administrator asks his boss to change a place. */
export function changeRequest(
  administrator: Person,
  boss: Person,
  [before, wish]: [PlaceValues, PlaceValues],
  more: Partial<ChangeRequest>,
): Change {
  // A wish names just the fields that change. Merged over `before`, it gives a full set: a wish of
  // `{ address }` keeps the old title.
  const after = { ...before, ...wish }
  return {
    id: newId(),
    boss: boss.id,
    status: 0,
    user: contactOf(administrator),
    auditor: contactOf(boss),
    create_time: timeText(),
    detail: { before, after },
    info: after,
    ...more,
  }
}

/**
 * Flattens the site's nested company into an id and a name. Both are undefined for a site without
 * a company.
 */
export const siteValues = ({ title, address, lng, lat, dumper_company }: Site): PlaceValues => ({
  title,
  address,
  lng,
  lat,
  area: '广东省深圳市',
  dumperCompanyId: dumper_company?.id,
  dumperCompanyName: dumper_company?.title,
})

/** The requests for approval that a new world starts with. Users are given by their ids. */
export function approvals({ people, sites }: Pick<World, 'people' | 'sites'>) {
  // The `!` hides a failed search, so every id used below has to exist among the world's people.
  const person = (id: number) => people.find((one) => one.id === id)!
  const who = (id: number) => contactOf(person(id))

  // The applicant's id doubles as the request's age, which spreads the times: person 21 asked 21
  // hours ago. `more` comes last, so one entry below can be 400 hours old instead.
  const join = (applicant: number, role: number, boss: number, more: Partial<JoinApplication> = {}) =>
    joinApplication(person(applicant), role, person(boss), { create_time: hoursAgo(applicant), ...more })

  // Reads the sites up to index 3, so a world needs at least four. Person 4 appears twice, with
  // different sites and statuses.
  const joins = [
    join(21, Role.siteAdmin, 1, { ...siteApplied(sites[1]), notes: '负责夜班放行' }),
    join(24, Role.carBoss, 1, { project_id_FK: 0, notes: '名下有12台泥头车，随时可以进场' }),
    join(13, Role.diggerBoss, 1, { project_id_FK: 0, from: 'web' }),
    join(2, Role.carBoss, 1, siteApplied(sites[2])),
    join(4, Role.siteAdmin, 1, { ...siteApplied(sites[0]), status: 2 }),
    join(4, Role.siteAdmin, 1, { ...siteApplied(sites[3]), status: 5, create_time: hoursAgo(400) }),
    join(22, Role.driver, 2, { notes: '粤B·A6688，驾龄十二年' }),
    join(23, Role.driver, 2, { from: 'web' }),
    join(3, Role.driver, 2),
    join(6, Role.oilAdmin, 5, { oil_project: station }),
    join(8, Role.placeAdmin, 7, { muck_place: { ...dumpingSite, user: who(7) } }),
    join(12, Role.wareAdmin, 11, { material_project: yard }),
    join(10, Role.diggerDriver, 13, { from: 'userback' }),
    join(14, Role.diggerAdmin, 13),
  ]

  const change = (
    administrator: number,
    boss: number,
    values: [PlaceValues, PlaceValues],
    more: Partial<ChangeRequest>,
  ) => changeRequest(person(administrator), person(boss), values, { create_time: hoursAgo(5), ...more })

  // Spread first into the old values of the station and of the dumping site, which then add their
  // own title and address.
  const place = { area: '广东省深圳市坪山区', lng: 114.35, lat: 22.69, cityPath: '广东省深圳市坪山区' }
  const [site, otherSite] = sites
  const changes = [
    change(
      4,
      1,
      [
        siteValues(site),
        {
          title: `${site.title}（二标段）`,
          dumperCompanyId: 52,
          dumperCompanyName: '顺通土石方工程有限公司',
        },
      ],
      siteConcerned(site),
    ),
    change(4, 1, [siteValues(otherSite), { address: '前湾一路18号3号门' }], {
      ...siteConcerned(otherSite),
      status: 4,
    }),
    change(
      6,
      5,
      [
        { ...place, title: station.title, address: '南坪大道88号', manageCompanyName: '深南石化' },
        { manageCompany: 53, manageCompanyName: '鹏程能源有限公司' },
      ],
      { oilproject: station },
    ),
    change(
      8,
      7,
      [
        { ...place, title: dumpingSite.title, address: '碧岭街道', dumper_company: '金龙土石方工程有限公司' },
        { address: '碧岭街道汤坑社区' },
      ],
      { muck_place_project: dumpingSite },
    ),
  ]

  // Merges like `changeRequest`, but keeps both versions under `info` instead of `detail`.
  const fuelRequest = (before: FuelOrderValues, after: FuelOrderValues): FuelOrderRequest => {
    return {
      id: newId(),
      status: 0,
      user: who(6),
      auditor: who(5),
      create_time: hoursAgo(3),
      info: { before, after: { ...before, ...after } },
    }
  }
  // Needs three disputed orders. The second request asks for a deletion by setting `delete_time`;
  // the others correct amounts, such as 1470 in total for 200, which makes 7.35 a unit.
  const fuelOrders = [
    fuelRequest(disputedOrders[0], { urea_price: 3.4, update_remark: '尿素单价录错' }),
    fuelRequest(disputedOrders[1], { delete_time: hoursAgo(3), cancel_remark: '重复录单' }),
    fuelRequest(disputedOrders[2], { mileage: 125900, oil_amount: 200, oil_total: 1470, update_remark: '' }),
  ]

  return { joins, changes, fuelOrders }
}

/** The site administrator's requests about its latest releases; one of the orders is already deleted. */
export function orderRequests(orders: ReleasedOrder[]): OrderRequest[] {
  // Compares with the text '1', so a numeric 1 would count as abnormal.
  const abnormal = orders.filter(({ normal }) => normal !== '1')
  const request = (type: 0 | 1, { order_sn, project_title, abnormal_remark, status }: ReleasedOrder) => ({
    id: newId(),
    type,
    status: 0,
    user: { username: '王小敏', mobile: '13800000004' },
    auditor: { mobile: '13800000001' },
    create_time: hoursAgo(2),
    info: { remark: type ? '' : '司机重复扫描，多出一单' },
    order: { order_sn, project_title, abnormal_remark, status },
  })
  // The first two orders must exist, because `request` takes them apart. The deleted one is a copy
  // with status -1, so that the release in the world's own list keeps its status.
  return [request(0, orders[0]), request(1, abnormal[0]), request(1, { ...abnormal[1], status: -1 })]
}
