/*
 * Puts one `Fleet` interface over two sources of trucks, so that pages can list, add, move and
 * rename without knowing which one answers. `fleetOf` picks the source from the page's `type`
 * query. `ownFleet` asks with the user's id and works out counts and pages here; `siteTeam` asks
 * with the selected site's id and takes both from the server. Each reads its id once, when it is
 * made, so a fleet that is kept would go on asking for the former user or site; `useFleet`
 * therefore makes a new one for each request.
 */
import type { FleetCar } from '@/api/endpoints/common'
import type { ApiReply, PagedList } from '@/api/request'
import { useCarBossStore } from '@/store/carBoss'
import { useCarHailingStore } from '@/store/carHailing'
import { useCommonStore } from '@/store/common'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'
import { listOf, sumOf, type Id } from '@/utils/loose'

export interface Group {
  text: string
  value: Id
  cars_count?: Id
}

interface Overview {
  groups: Group[]
  groupCount: Id
  carCount: Id
  companyName: string
}

/** Where the trucks and their groups are kept. */
export interface Fleet {
  overview(): Promise<Overview>
  /** The trucks of a group, or of all for the empty text, page after page. */
  cars(groupId: Id): (page: number) => Promise<Partial<PagedList<FleetCar>> | null>
  /** Renames `group`, or else adds one. */
  saveGroup(name: string, group?: Group): Promise<ApiReply>
  addCar(plate: string, groupId: Id): Promise<ApiReply>
  moveCar(car: FleetCar, groupId: Id): Promise<ApiReply>
  saveCompany(name: string): Promise<ApiReply>
}

/**
 * Sets both the slices cut for the own fleet and the page size asked of the server for a site.
 */
const PAGE_SIZE = 20

/**
 * The first place that holds an id wins. `??` passes over null and undefined only, so an id of 0
 * is kept.
 */
export const groupIdOf = (car: FleetCar) => car.group_related?.id ?? car.group?.id ?? car.car_group_id_FK
export const groupNameOf = (car: FleetCar) => (car.group ?? car.group_related)?.car_group_name ?? ''

/** The boss's own trucks, wherever they work. */
function ownFleet(): Fleet {
  const common = useCommonStore()
  const hailing = useCarHailingStore()
  const { id } = useUserStore().info
  return {
    async overview() {
      const { data, carCompany } = await common.AC_truckgetCarGroup({ boss_id_FK: id })
      const groups = listOf(data).map((group) => ({
        text: group.car_group_name,
        value: group.id,
        cars_count: group.cars_count,
      }))
      // Both counts are derived from the groups here: two groups with 3 and 4 trucks give 2 and 7.
      return {
        groups,
        groupCount: groups.length,
        carCount: sumOf(groups, 'cars_count'),
        companyName: carCompany?.car_company ?? '',
      }
    },
    // The server sends all trucks at once, so the pages are cut here.
    cars(car_group_id_Fk) {
      // Belongs to one call of `cars`, so fresh trucks are read only by calling `cars` again, not
      // by asking for page 1 again.
      let all: FleetCar[] | undefined
      return async (page) => {
        // The first page fetches and the later ones reuse the list. After a failed request `all`
        // is still undefined, so the next call asks again.
        all ??= listOf((await common.AC_getCarBossCarPlateNumber({ car_group_id_Fk, boss_id_FK: id })).data)
        // Pages count from 1: page 2 is rows 20 to 39. A page past the end is empty, while `total`
        // stays the full count.
        return { data: all.slice((page - 1) * PAGE_SIZE, page * PAGE_SIZE), total: all.length }
      }
    },
    // One endpoint both adds and renames; without `group` the id goes as undefined.
    saveGroup: (car_group_name, group) =>
      hailing.AC_truckAddCarGroup({ boss_id_Fk: id, car_group_name, car_group_id_FK: group?.value }),
    addCar: (car_plate_number, car_group_id_FK) =>
      hailing.AC_truckAddCar({ boss_id_Fk: id, car_plate_number, car_group_id_FK }),
    // This endpoint wants the old group beside the new one. The truck's own field comes first, and
    // the nested groups serve only when it is missing.
    moveCar: (car, new_car_group_id_FK) =>
      hailing.AC_truckMoveCar({
        boss_id_Fk: id,
        car_plate_number: car.car_plate_number,
        new_car_group_id_FK,
        car_group_id_FK: car.car_group_id_FK ?? groupIdOf(car),
      }),
    saveCompany: (name) => hailing.AC_carhailingSaveCarCompany({ name }),
  }
}

/** The boss's trucks at the selected site. */
function siteTeam(): Fleet {
  const carBoss = useCarBossStore()
  const projectId = useProjectStore().Selected.id
  return {
    async overview() {
      const { data } = await useCommonStore().AC_carGroupList({ is_dropdown: 1, projectId })
      return {
        groups: listOf(data?.data),
        groupCount: data?.group_count ?? 0,
        carCount: data?.car_count ?? 0,
        companyName: data?.car_company ?? '',
      }
    },
    cars: (group_id) => async (page) =>
      (await carBoss.AC_carList({ group_id, page_size: PAGE_SIZE, page, projectId })).data,
    saveGroup: (group_name, group) =>
      group
        ? carBoss.AC_editCarGroup({ group_id: group.value, group_name, projectId })
        : carBoss.AC_addCarGroup({ group_name, projectId }),
    addCar: (car_plate_number, group_id) => carBoss.AC_addCar({ group_id, car_plate_number, projectId }),
    // Here the truck's record is named by its `id`, sent as `map_id`, and the old group is not
    // sent.
    moveCar: ({ car_plate_number, id }, group_id) =>
      carBoss.AC_moveCar({ group_id, car_plate_number, projectId, map_id: id }),
    saveCompany: (name) => carBoss.AC_saveCarCompany({ name }),
  }
}

/**
 * Only the exact text 'true' counts, as in the home menu's link `?type=true`; a missing or
 * different value means the site's trucks.
 */
export const isOwnFleet = (query: { type?: string }) => query.type === 'true'

export const fleetOf = (query: { type?: string }) => (isOwnFleet(query) ? ownFleet() : siteTeam())
