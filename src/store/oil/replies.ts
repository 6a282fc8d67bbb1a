/*
 * Turns replies of the oil endpoints into what the pages need: a successful reply, its data alone,
 * or one page of rows under shorter names.
 */
import type { OilPage } from '@/api/endpoints/oil'
import type { ApiReply } from '@/api/request'
import { tellFailure } from '@/api/tellFailure'
import { listOf } from '@/utils/loose'

/** Resolves with a successful reply. A failure is shown as a toast, and rejects. */
export async function told<Reply extends ApiReply>(asked: Promise<Reply>) {
  try {
    const reply = await asked
    // Thrown inside the try, so that a refusal takes the same way through tellFailure as a request
    // that rejects.
    if (reply.status !== 0) throw reply
    return reply
  } catch (failure) {
    throw tellFailure(failure)
  }
}

export const dataOrTold =
  <Req, Data>(endpoint: (record: Req) => Promise<ApiReply<Data>>) =>
  async (record = {} as Req) =>
    (await told(endpoint(record))).data

export function pageResult<Row>(page: OilPage<Row> | null) {
  // A null page leaves the page numbers undefined instead of throwing.
  const { data, current_page, last_page, to, total } = page ?? {}
  return { data: listOf(data), page: current_page, lastPage: last_page, to, total }
}
