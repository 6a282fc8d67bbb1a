import { adminApi } from '@/api/endpoints/admin'
import { servicesApi } from '@/api/endpoints/services'
import { exportOrdersExcel } from '@/api/export/exportOrders'
import type { SiteOrder } from '@/api/endpoints/order'
import { eachOnce, listOf, toNumber, type Id } from '@/utils/loose'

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

/** Is told how many per cent of the whole export are done. */
type Progress = (percent: number) => void

/** The progress, in per cent, at the end of each step. */
const READ = 85
const UPLOADED = 99

/** Reads page after page; nothing when the server refuses one. */
export async function readAllOrders(query: OrderExport, progress: Progress) {
  const orders: SiteOrder[] = []
  for (let page = 1, last = 1; page <= last; page++) {
    // The order table uses the same endpoint: the key makes sure that only a newer export cancels this.
    const { status, data } = await adminApi.projectOrderCountList({ ...query, page }, { cancelKey: 'export' })
    if (status !== 0) return
    orders.push(...listOf(data.data))
    last = toNumber(data.last_page, 1)
    progress(Math.round((READ * page) / Math.max(page, last)))
  }
  return eachOnce(orders)
}

/** Puts the orders into a spreadsheet on the server, and that into the list of exports. */
export async function saveSpreadsheet(
  orders: SiteOrder[],
  name: string,
  record: Omit<Parameters<typeof servicesApi.uploadExcel>[0], 'file' | 'createTime'>,
  progress: Progress,
) {
  const saved = await new Promise<{ filePath: string; createTime: string } | null>((resolve) => {
    void exportOrdersExcel({
      data: orders,
      name,
      title: record.title,
      uploadProgressCallback: (fraction) => progress(Math.round(READ + (UPLOADED - READ) * fraction)),
      uploadSuccessCallback: ({ data }) => resolve(data),
      failureCallback: () => resolve(null),
    })
  })
  // The export has already shown its error message.
  if (!saved) return
  const reply = await servicesApi.uploadExcel({
    ...record,
    file: saved.filePath,
    createTime: saved.createTime,
  })
  if (reply.status !== 0) throw reply
}
