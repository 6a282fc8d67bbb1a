import type { Id } from '../../src/utils/loose.ts'

/** A reply that isn't a plain success, or that holds more than `data`. */
export class Reply<Body extends object = object> {
  constructor(readonly body: Body) {}
}

export const refuse = (errmsg: string, status = -1) => new Reply({ status, errmsg })

interface Paging {
  page?: Id
  pageSize?: Id
}

/** The page of the rows that a request asks for. */
export function pageOf<Row>(rows: Row[], { page = 1, pageSize = 10 }: Paging) {
  const size = Number(pageSize)
  const to = Number(page) * size
  return {
    current_page: Number(page),
    last_page: Math.max(1, Math.ceil(rows.length / size)),
    total: rows.length,
    to: Math.min(to, rows.length),
    data: rows.slice(to - size, to),
  }
}
