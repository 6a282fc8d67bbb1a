/*
 * Serves the oil stations: listing, creating and changing them, attendance, fee hikes and the
 * settings of users. Stations come in two kinds, told apart by isOld, which decides where their
 * orders come from and which status fields a row fills. Direct edits go through valuesOf onto the
 * station, while a manager's edit becomes a request that changes the station only when it is
 * approved. Stations are changed in place, so their tanks, orders and attendance survive an edit.
 */
import dayjs from 'dayjs'
import type { FuelStation, OilStationRow, StationFields } from '@/api/endpoints/oil'
import { is, isOn, sameId, type Id } from '../../../src/utils/loose.ts'
import { isRole, Role } from '../../../src/utils/roles.ts'
import { changeRequest } from '../../data/approvals.ts'
import { newStation, type Station } from '../../data/fuel.ts'
import { contactOf } from '../../data/people.ts'
import { refuse } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { timeText } from '../../time.ts'
import type { World } from '../../world.ts'
import { approvalsOf, decideChange } from '../account/approvals.ts'
import { companiesOf } from '../account/companies.ts'
import { cardOrdersOf } from './cardOrders.ts'
import { fuelOf, fuelOrdersOf, stationOf } from './world.ts'

/**
 * The boss of a station must exist among the people of the world, since recordOf reads his config
 * without a check.
 */
const bossOf = (world: World, { boss }: Station) => world.people.find(({ id }) => id === boss)!

/** A boss has his own; an attendant works for them all. */
const stationsOf = (world: World, { userId, roleId }: { userId: Id; roleId: Id }) =>
  fuelOf(world).stations.filter(({ boss }) => isRole(roleId, Role.oilAdmin) || sameId(boss, userId))

function recordOf(world: World, station: Station): FuelStation {
  const { id, title, show_price, area, city_path, address, manage_company } = station
  const boss = bossOf(world, station)
  // The flag is a property of the station but travels in the boss's config, so one boss can appear
  // with 1 at one station and 0 at another.
  const config = JSON.stringify({ ...boss.config, switch_new_old_oil: Number(station.isOld) })
  const create_user = { ...contactOf(boss), config }
  return { id, title, show_price, area, city_path, address, manage_company, create_user }
}

function rowOf(world: World, station: Station, userId: Id): OilStationRow {
  // Old stations use the orders that attendants record, the others use card orders. Both are
  // already filtered of the ones that no longer count.
  const ordersOf = station.isOld ? fuelOrdersOf : cardOrdersOf
  const orders: { create_time?: string }[] = ordersOf(world, station.id)
  const today = orders.filter(({ create_time }) => dayjs().isSame(create_time, 'day'))
  // A Map keeps the order of insertion, so the first value is the time of the attendant who has
  // been on duty longest.
  const [since] = station.onDuty.values()
  // The last of today's rows is the earliest where the list runs newest first. Without orders
  // today the start of duty stands in, and without either the station shows as not started, with
  // status 1.
  const start = today.at(-1)?.create_time ?? since
  const status = start ? 3 : 1
  return {
    status: station.status,
    work_status: station.onDuty.has(Number(userId)) ? 3 : 1,
    ...(station.isOld
      ? { old_project_status: status, old_project_time: start }
      : { project_status: status, project_time: start }),
    today_oil_count: today.length,
    project_id_FK: station.id,
    oilproject: { ...recordOf(world, station), all_oil_count: orders.length, old_oil_count: orders.length },
  }
}

/** Without a newly picked address the station stays where it is. */
function valuesOf(world: World, fields: StationFields, station?: Station) {
  const { title, address, province, city, area, manageCompany, showPrice } = fields
  const company = companiesOf(world).find(({ id }) => sameId(id, manageCompany))
  // When no address is picked the joined text is empty: area keeps its old value, and city_path is
  // left out so that assigning the result does not clear it.
  const place = province + city + area
  // An unchanged company keeps the station's own object, which matters when its id is not found
  // among the companies, as the search would then give undefined.
  const keepsCompany = sameId(station?.manage_company?.id, manageCompany)
  return {
    title,
    address,
    area: place || station?.area,
    ...(place && { city_path: place }),
    manage_company: keepsCompany ? station?.manage_company : company,
    show_price: showPrice,
  }
}

/**
 * Both sides of a change request take this flat form, so old and wished values line up under the
 * same keys. The approval below puts the company's id and name back together.
 */
const asRequested = ({ title, area, address, manage_company }: Partial<FuelStation>) => ({
  title,
  area,
  address,
  manageCompany: manage_company?.id,
  manageCompanyName: manage_company?.title,
})

serve({
  '/oilapi/oilorder/oilProjectList': (world, asker) =>
    stationsOf(world, asker).map((station) => rowOf(world, station, asker.userId)),
  '/oilapi/OilProject/getOilProjectInfo': (world, { id }) => recordOf(world, stationOf(world, id)),
  '/oilapi/OilProject/getOilProjectListByOwnMobile': (world, { mobile }) => {
    const boss = world.people.find((one) => one.mobile === mobile && one.roles.includes(Role.oilBoss))
    // The role is part of the search, so a known number without the oilBoss role is refused like
    // an unknown one.
    if (!boss) return refuse('该手机号不是油站老板', -2)
    const stations = stationsOf(world, { userId: boss.id, roleId: Role.oilBoss })
    return { ...contactOf(boss), oilproject: stations.map(({ id, title }) => ({ id, title })) }
  },

  '/oilapi/OilProject/checkOilUserWhite': (_world, _fields, user) => ({
    isOilUserWhite: !!user?.roles.includes(Role.oilBoss),
  }),
  '/oilapi/OilProject/createOilProject': (world, fields) => {
    // The boss is stored as a number because bossOf compares ids strictly.
    const station = newStation(fields.title, { ...valuesOf(world, fields), boss: Number(fields.userId) })
    fuelOf(world).stations.push(station)
  },
  '/oilapi/OilProject/modifyOilProject': (world, fields) => {
    const station = stationOf(world, fields.projectId)
    Object.assign(station, valuesOf(world, fields, station))
  },
  '/oilapi/OilProject/managerModifyOilProject': (world, fields, user) => {
    const station = stationOf(world, fields.projectId)
    // The station is only read here. The wish starts from its present values where the fields
    // leave area or company unchanged.
    const wish = asRequested(valuesOf(world, fields, station))
    const about = { oilproject: { id: station.id, title: station.title } }
    approvalsOf(world).changes.unshift(
      changeRequest(user!, bossOf(world, station), [asRequested(station), wish], about),
    )
  },
  '/oilapi/OilProject/auditModifyOilProject': (world, decision) => {
    const { info } = decideChange(world, decision)
    // Only status 2 applies the wish; with another status the station stays as it is.
    if (!is(decision.status, 2) || !info) return
    const { title, area, address, manageCompany: id, manageCompanyName } = info
    const manage_company = { id, title: manageCompanyName }
    Object.assign(stationOf(world, decision.projectId), { title, area, address, manage_company })
  },

  '/oilapi/OilProject/managerGoToWork': (world, { userId, projectId }) => {
    const { onDuty } = stationOf(world, projectId)
    // Clocking in twice keeps the first time, which rowOf may show as the start of the day's work.
    if (!onDuty.has(Number(userId))) onDuty.set(Number(userId), timeText())
  },
  '/oilapi/OilProject/managerGoOffWork': (world, { userId, projectId }) => {
    stationOf(world, projectId).onDuty.delete(Number(userId))
  },

  '/oilapi/oilorder/getSettingFeeHikeLists': (world, asker) =>
    stationsOf(world, asker)
      .filter((one) => sameId(one.boss, asker.userId) || isOn(bossOf(world, one).config?.switch_oil_fee_hike))
      .map(({ id, title, fee_hike }) => ({ id, title, fee_hike })),
  '/oilapi/oilorder/setFeeHike': (world, { data }) => {
    // Each entry replaces the whole fee_hike of its station, with the names changed to those that
    // the list replies with.
    for (const { oilProjectId, title, listingPrice, dealPrice, externalPrice } of data)
      stationOf(world, oilProjectId).fee_hike = {
        title,
        listing_price: listingPrice,
        deal_price: dealPrice,
        external_price: externalPrice,
      }
  },
  '/api/user/updateUser': (world, { mobile, config }) => {
    const person = world.people.find((one) => one.mobile === mobile)
    if (!person) return refuse('用户不存在')
    // Settings that are not sent keep their values. The config may arrive as an object or as JSON
    // text.
    person.config = { ...person.config, ...(typeof config === 'string' ? JSON.parse(config) : config) }
  },
})
