import type { WorkRecord } from '@/api/endpoints/digMachine'
import { diggerShiftName } from '@/utils/diggerShift'
import { toMinute } from '@/utils/hours'
import {
  PrintElementType,
  qrElement,
  textElement,
  ticketQrBaseUrl,
  type PrintElement,
  type PrintJob,
} from '@/print/elements'

const magnified = (size: number) => ({ sizeHorizontal: size, sizeVertical: size, sizeVerticat: size })

/**
 * `more` is spread last, so a caller can replace the left margin and the single size.
 */
const line = (id: number, y: number, text: string, more?: Partial<PrintElement>) =>
  textElement(text, { id, x: 30, y, ...magnified(1), ...more })

/** The ticket of an approved shift. */
export function buildWorkLogTicket(record: WorkRecord): PrintJob {
  const { ext } = record
  const large = { x: 150, txtSize: '7' } as const
  // The order of these entries is the order on paper: the row number gives both the id and the
  // height. Nine rows take the ids 6 to 14, and the QR code has 15, so a tenth row would need
  // another id there.
  const lines = Object.entries({
    挖机司机: record.user?.username,
    '班    次': diggerShiftName(record.work_type),
    '装 车 单': record.loading_count || 0,
    有效工时: ext?.hours,
    '审 批 人': record.applyUser?.username,
    工作内容: ext?.end_item_name,
    开始时间: toMinute(ext?.start_time),
    结束时间: toMinute(ext?.end_time),
    '备    注': ext?.remark?.slice(0, 16),
  })
  return {
    data: [
      line(2, 45, '工作详情', { type: PrintElementType.title, x: 0, txtSize: '7', ...magnified(3) }),
      line(3, 140, '挖机名称：'),
      line(3.1, 130, record.digger?.number ?? '', large),
      line(4, 190, '工作类型：'),
      line(4.1, 180, record.start_item?.work_items ?? '', large),
      line(5, 240, `工地项目：${record.project?.title ?? ''}`),
      ...lines.map(([label, value], row) =>
        line(6 + row, 300 + 40 * row, `${label}：${value ?? ''}`, magnified(label === '班    次' ? 3 : 1)),
      ),
      {
        ...qrElement(`${ticketQrBaseUrl()}?workinglog=${record.id}`),
        id: 15,
        x: 400,
        y: 300,
        level: 'M',
        num: 6,
      },
    ],
    printtype: 1,
  }
}
