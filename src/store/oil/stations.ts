import type { FuelStation, OilStationRow, StationSwitches } from '@/api/endpoints/oil'
import { parseJson } from '@/utils/json'
import { is, type Id } from '@/utils/loose'
import { isRole, Role } from '@/utils/roles'
import { isOnDuty } from './duty'

export const switchesOf = (station?: Partial<FuelStation>) =>
  parseJson<StationSwitches | undefined>(station?.create_user?.config, undefined)

/** 1: its attendants record the orders; 0: drivers pay with a card. */
export const stationModel = (row?: OilStationRow) =>
  is(switchesOf(row?.oilproject)?.switch_new_old_oil, 1) ? 1 : 0

const newestFirst = (a: OilStationRow, b: OilStationRow) =>
  (b.project_time ?? '').localeCompare(a.project_time ?? '')

/** Where the attendant is on duty, then the stations at work, then the rest as the server lists them. */
export function inDisplayOrder(rows: OilStationRow[], role: Id) {
  if (!isRole(role, Role.oilBoss, Role.oilAdmin)) return []
  const groupOf = (row: OilStationRow) => {
    if (isRole(role, Role.oilAdmin) && isOnDuty(row)) return 'onDuty'
    return is(row.project_status, 3) ? 'atWork' : 'rest'
  }
  const group = (name: ReturnType<typeof groupOf>) => rows.filter((row) => groupOf(row) === name)
  return [...group('onDuty').sort(newestFirst), ...group('atWork').sort(newestFirst), ...group('rest')]
}
