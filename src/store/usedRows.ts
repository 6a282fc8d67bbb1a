import type { ApiReply } from '@/api/request'
import { latestOnly } from '@/utils/latestOnly'
import { sameId, type Id } from '@/utils/loose'

interface RowQuery {
  projectId: Id
  /** 1: what the site uses; 0: what it could use. */
  status: 0 | 1
  driverOutId?: Id
}

/** Rows, with the `status` that was asked for. */
export type MarkedRows<Row> = Row[] & Pick<RowQuery, 'status'>

interface RowLists<Row> {
  selectlist: Row[]
  unselectlist: Row[]
}

export const noRows = <Row>(): RowLists<Row> => ({ selectlist: [], unselectlist: [] })

/** Puts the rows into the used or the unused list, by their `status`; without rows it clears both. */
export function placeRows<Row>(rows?: MarkedRows<Row>): Partial<RowLists<Row>> {
  if (!rows) return noRows()
  return rows.status === 1 ? { selectlist: rows } : { unselectlist: rows }
}

/** A store action that reads one of the two lists and hands it to the store's mutation. */
export function readRows<Row>(endpoint: (query: RowQuery) => Promise<ApiReply<Row[]>>, mutation: string) {
  const newest = { 0: latestOnly(), 1: latestOnly() }
  const sites: { 0?: Id; 1?: Id } = {}

  return async function (this: unknown, query: RowQuery) {
    const { projectId, status } = query
    const keep = (rows: Row[]) =>
      (this as Record<string, (rows: MarkedRows<Row>) => void>)[mutation](Object.assign(rows, { status }))

    // Clear another site's rows first, so that they don't stay in view if this request fails.
    if (!sameId(sites[status], projectId)) keep([])
    sites[status] = projectId

    const isNewest = newest[status]()
    const reply = await endpoint(query)
    if (reply.status !== 0) throw reply
    if (isNewest()) keep(reply.data ?? [])
    return reply
  }
}
