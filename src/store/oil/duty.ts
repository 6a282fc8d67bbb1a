import type { OilStationRow } from '@/api/endpoints/oil'
import { is, sameId, type Id } from '@/utils/loose'

const ON_DUTY = 3
const OFF_DUTY = 1

/** Of a station: the attendant who has asked for the list works there now. Of an attendant: he works now. */
export const isOnDuty = ({ work_status }: { work_status?: Id }) => is(work_status, ON_DUTY)

/** The stations after the attendant has gone to work at one of them, or to none. */
export const withDuty = (rows: OilStationRow[], stationId?: Id) =>
  rows.map((row) => ({
    ...row,
    work_status: sameId(row.oilproject?.id, stationId) ? ON_DUTY : OFF_DUTY,
  }))

let lastChange: Promise<unknown> = Promise.resolve()

/** Goes to work or off it, once the server has heard of the change before. */
export function changeDuty<Reply>(send: () => Promise<Reply>) {
  const change = lastChange.then(send)
  lastChange = change.catch(() => {})
  return change
}

/** Reads the stations, and again if the attendant changes his duty meanwhile: the answer may not know of it. */
export async function readWithDuty<Reply>(read: () => Promise<Reply>): Promise<Reply> {
  const known = lastChange
  await known
  const reply = await read()
  return known === lastChange ? reply : readWithDuty(read)
}
