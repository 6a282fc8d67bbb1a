import { adminApi } from '@/api/admin'
import { commonApi } from '@/api/common'
import { exportOrdersExcel } from '@/api/exportOrders'
import type { SiteOrder } from '@/api/order'
import type { Id } from '@/utils/loose'

export interface OrderExport {
  /** "YYYY-MM-DD", like `endDate`. */
  startDate: string
  endDate: string
  page: number
  pageSize: number
  projectId: Id
  roleId: Id
  sort: number
  workType: Id
}

/** Reads page after page; nothing when the server refuses one. */
export async function readAllOrders(query: OrderExport) {
  const orders: SiteOrder[] = []
  for (let page = 1, last = 1; page <= last; page++) {
    const { status, data } = await adminApi.projectOrderCountList({ ...query, page })
    if (status !== 0) return
    orders.push(...(data.data ?? []))
    last = data.last_page
  }
  return orders
}

/** Puts the orders into a spreadsheet on the server, and that into the list of exports. */
export async function saveSpreadsheet(
  orders: SiteOrder[],
  name: string,
  record: Omit<Parameters<typeof commonApi.uploadExcel>[0], 'file' | 'createTime'>,
) {
  const saved = await new Promise<{ filePath: string; createTime: string } | null>((resolve) => {
    void exportOrdersExcel({
      data: orders,
      name,
      title: record.title,
      uploadSuccessCallback: ({ data }) => resolve(data),
      failureCallback: () => resolve(null),
    })
  })
  // A file that is too large has been refused with a message of its own.
  if (!saved) return
  const reply = await commonApi.uploadExcel({ ...record, file: saved.filePath, createTime: saved.createTime })
  if (reply.status !== 0) throw reply
}
