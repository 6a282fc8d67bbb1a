import dayjs from 'dayjs'
import { showToast } from 'vant'
import { toNumber } from '@/utils/loose'
import { randomString } from '@/utils/randomString'
import type { SiteOrder } from '@/api/endpoints/order'
import type { Cell, Sheet } from './orderSheet'
import { ossUpload, type UploadResult } from '@/api/upload'
import { timeText } from '@/utils/time'

interface OrdersExport {
  data: SiteOrder[]
  /** The file's name, without extension. */
  name?: string
  /** Comes back as the file's display name. */
  title?: string
  /** Called when writing the file begins. */
  exportCallback?: () => void
  uploadProgressCallback?: (fraction: number) => void
  uploadSuccessCallback?: (result: ExportedOrders) => void
  /** Called when the file is too large, or can't be written or uploaded. */
  failureCallback?: () => void
}

interface ExportedOrders extends UploadResult {
  data: UploadResult['data'] & { fileName?: string; createTime: string }
}

const maxSize = 5 * 1024 * 1024

/** Cubic metres, or else the load's weight. */
export function loadOf({ carhopper, in_weight, out_weight }: SiteOrder) {
  if (toNumber(carhopper, 0) > 0) return `${carhopper}方`
  const [before, after] = [toNumber(in_weight, 0), toNumber(out_weight, 0)]
  return before > 0 || after > 0 ? `${Math.abs(before - after).toFixed(2)}吨` : ''
}

const column = (header: string, cell: (order: SiteOrder, index: number) => Cell, width = 20) => ({
  header,
  cell,
  width,
})

const columns = [
  column('序号', (_order, index) => index + 1, 10),
  column('工单编号', (order) => order.order_sn),
  column('工地名称', (order) => order.project_title),
  column('车队名称', (order) => order.car_company),
  column('车牌号码', (order) => order.car_plate_number),
  column('计量单位', loadOf),
  column('渣土类型', (order) => order.mucktype),
  column('倒土方式', (order) => order.muckplace || '自倒'),
  column('放行时间', (order) => order.finish_time),
]

/** Uses a web worker: a year's orders would block the page for seconds. */
function writeInWorker(sheet: Sheet) {
  const worker = new Worker(new URL('./orderSheet.worker.ts', import.meta.url), { type: 'module' })
  return new Promise<Blob>((resolve, reject) => {
    worker.onmessage = ({ data }) => (data ? resolve(data) : reject())
    worker.onerror = reject
    worker.postMessage(sheet)
  }).finally(() => worker.terminate())
}

async function writeOrders(orders: SiteOrder[]) {
  const rows = orders.map((order, index) => columns.map(({ cell }) => cell(order, index)))
  const sheet = {
    widths: columns.map(({ width }) => width),
    rows: [columns.map(({ header }) => header), ...rows],
  }
  try {
    return await writeInWorker(sheet)
  } catch {
    // Older phones lack nested workers, which packing the file needs: fall back to the main thread.
    return (await import('./orderSheet')).writeSheet(sheet)
  }
}

/** Writes the orders into a spreadsheet and puts it into the object storage. */
export async function exportOrdersExcel({ data, title, ...options }: OrdersExport) {
  const name = options.name || `${dayjs().format('YYYY年MM月DD日HH时mm分ss秒')}_${randomString(8)}`
  try {
    const writing = writeOrders(data)
    options.exportCallback?.()
    const file = new File([await writing], name, { type: 'xlsx' })
    if (file.size >= maxSize) {
      showToast('上传文件不能大于5M')
      options.failureCallback?.()
      return
    }
    const created = dayjs(file.lastModified)
    const directory = `exportExcel/${created.format('YYYYMMDD')}/`
    const result = await ossUpload(file, directory, options.uploadProgressCallback)
    const createTime = timeText(created)
    options.uploadSuccessCallback?.({ ...result, data: { ...result.data, fileName: title, createTime } })
  } catch {
    showToast('下载失败，请重试')
    options.failureCallback?.()
  }
}
