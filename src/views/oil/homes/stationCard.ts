/*
 * Derives the card of a station from its row and decides whether an attendant may enter it. Both
 * rely on `isOnDuty` for the attendant, while other users see the status of the order model that
 * the station uses.
 */
import type { OilStationRow } from '@/api/endpoints/oil'
import { isOnDuty } from '@/store/oil/duty'
import { stationModel } from '@/store/oil/stations'
import { is, sameId } from '@/utils/loose'

const AT_WORK = 3
const STOPPED = 2

export function stationCard(row: OilStationRow, isAttendant: boolean) {
  const [status, start] = stationModel(row)
    ? [row.old_project_status, row.old_project_time]
    : [row.project_status, row.project_time]
  // For an attendant only his own duty counts, so a station where others work stays inactive for
  // him.
  const isActive = isAttendant ? isOnDuty(row) : is(status, AT_WORK)
  return {
    title: row.oilproject?.title ?? '',
    isActive,
    status: isAttendant && isActive ? '上班中' : '管理',
    figures: [],
    start: `开工时间：${start || '未开工'}`,
  }
}

/** Why the attendant can't go to work at this station, if so. */
export function entryRefusal(row: OilStationRow, rows: OilStationRow[]) {
  // Comes first, so a stopped station is refused even to someone on duty there.
  if (is(row.status, STOPPED)) return '该油站工地已停工'
  // The station itself is left out, so he can return to the one where he is on duty.
  const isOther = ({ oilproject }: OilStationRow) => !sameId(oilproject?.id, row.oilproject?.id)
  if (rows.filter(isOther).some(isOnDuty)) return '您正在油站上班，不能进入其它油站'
}

export const countsOf = ({ today_oil_count, oilproject }: OilStationRow) => ({
  todayOil: today_oil_count,
  allOil: oilproject?.all_oil_count ?? '0',
})
