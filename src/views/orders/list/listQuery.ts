import type { StatisticsFilter } from '@/store/common'
import type { Id } from '@/utils/loose'
import { isRole, Role } from '@/utils/roles'

/** What determines a list's orders, besides the page's query. */
export interface Asker {
  role: Id
  /** The list of a truck driver's own trips. */
  isDriverList: boolean
  siteId: Id
  /** The id of the shared shift filter. */
  shift: string
  /** The filter of the custom statistics, when the list was opened from there. */
  saved?: StatisticsFilter
}

/** On the site, released, or waiting to be cancelled. */
const LIVING = [1, 4, 5]

function fieldsFor(address: Record<string, string>, { role, isDriverList, siteId, shift, saved }: Asker) {
  const {
    order_sn: orderSn,
    car_plate_number: carPlateNumber,
    isAssign,
    muckPlaceId,
    car_company_id,
  } = address
  const period = {
    startDate: address.start_date,
    endDate: address.end_date,
    projectId: siteId,
    workType: address.workType || shift,
    carPlateNumber,
    isAssign,
    muckPlaceId,
    car_company_id,
  }
  const loaded = { ...period, diggerId: address.diggerId, isLoadingDigger: address.isLoadingDigger || 0 }

  if (isRole(role, Role.driver)) {
    if (isDriverList) return { ...period, orderSn, projectId: orderSn ? '' : siteId }
    // Request a single trip by its number alone: a deleted one wouldn't be found in a period's list.
    return orderSn ? { orderSn } : { ...loaded, status: LIVING, roleId: Role.driver }
  }
  if (saved) {
    const { muckplaceId, carTeamId } = saved
    return { carPlateNumber, ...saved, muckPlaceId: muckplaceId, car_company_id: car_company_id || carTeamId }
  }
  if (isRole(role, Role.carBoss))
    return { ...loaded, projectId: address._projectId || siteId, roleId: Role.carBoss }
  return { ...loaded, status: LIVING }
}

/** The request for the orders that an address names. */
export function listQuery(address: Record<string, string>, asker: Asker) {
  const given = Object.entries(address).filter(([, value]) => value !== '')
  return fieldsFor(Object.fromEntries(given), asker)
}
