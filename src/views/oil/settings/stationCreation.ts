import { asker } from '@/store/asker'
import { useOilStore } from '@/store/oil'
import type { recordOf } from './stationForm'

/** Makes retries safe, so that only one station is created: a request without an answer may have arrived. */
export function stationCreation() {
  const oil = useOilStore()
  const known = new Set(oil.projectList.map((row) => row.project_id_FK))
  const unanswered = new Set<string | undefined>()

  async function hasArrived() {
    await oil.AC_getOilProjectList(asker())
    return oil.projectList.some(
      (row) => !known.has(row.project_id_FK) && unanswered.has(row.oilproject?.title),
    )
  }

  return async (record: ReturnType<typeof recordOf>) => {
    if (unanswered.size && (await hasArrived())) return
    const reply = await oil.AC_createOilProject({ ...record, status: 1, stockNumber: 0 }).catch((failure) => {
      unanswered.add(record.title)
      throw failure
    })
    if (reply.status !== 0) throw reply
  }
}
