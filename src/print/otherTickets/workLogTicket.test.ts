/*
 * Builds work log tickets from sample records and checks ids, heights and texts of the elements,
 * then measures them against the QR code and the paper's edge. Nothing is sent to a printer.
 */
import { expect, test } from 'vitest'
import { PAPER_WIDTH, qrSize, textSize, textWidth } from '@/print/paper'
import { buildWorkLogTicket } from './workLogTicket'

test('the ticket tells the shift as it was approved', () => {
  window.AppBaseConfig = { ...window.AppBaseConfig, infoUrl: 'https://t.example' }
  const ext = {
    hours: '7.50',
    start_time: '2026-05-12 08:00:40',
    remark: '一二三四五六七八九十一二三四五六七八',
  }
  // The approved hours in `ext` win over the record's own: 7.50 is printed, not 9. The slice drops
  // everything up to the driver's line, so the list starts with the shift in row 1, at 300 + 40 =
  // 340.
  const { data } = buildWorkLogTicket({ id: 123, work_type: 2, hours: 9, ext })
  expect(data.slice(7).map(({ id, y, printContent }) => `${id} ${y} ${printContent}`)).toEqual([
    '7 340 班    次：晚班',
    '8 380 装 车 单：0',
    '9 420 有效工时：7.50',
    '10 460 审 批 人：',
    '11 500 工作内容：',
    '12 540 开始时间：2026-05-12 08:00',
    '13 580 结束时间：',
    '14 620 备    注：一二三四五六七八九十一二三四五六',
    '15 300 https://t.example/g?workinglog=123',
  ])
  expect(data.filter(({ sizeVerticat }) => sizeVerticat === 3).map(({ id }) => id)).toEqual([2, 7])
})

test('neither the large shift nor a long name runs into the code', () => {
  const { data } = buildWorkLogTicket({ id: 1, user: { username: '阿卜杜热合曼买买提' } })
  const code = data[data.length - 1]
  // The name with its label is 14 characters long and ends at 30 + 14 * 24 = 366, before the code
  // at 400.
  for (const line of data.filter(({ id }) => id === 6 || id === 7))
    expect(line.x! + textWidth(line.printContent!, textSize(line))).toBeLessThan(code.x!)
  expect(code.x! + qrSize(code)).toBeLessThan(PAPER_WIDTH)
})
