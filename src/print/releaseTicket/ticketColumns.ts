/*
 * Supplies the labels and the lines for tickets whose columns a site picks itself. A label is
 * looked up per copy, from the site's own lists if it has any. A builder gets that label with the
 * finished texts and the source, and returns the column's elements without settling where on the
 * ticket they stand.
 */
import { toNumber } from '@/utils/loose'
import { cutText, textElement, wrappedText, type PrintElement } from '@/print/elements'
import {
  firstText,
  printNumber,
  showsWeights,
  type TicketConfig,
  type TicketSource,
  type TicketTexts,
} from './ticketTexts'

/** Columns that aren't here have no label. */
const ticketColumnLabels: Record<string, string | undefined> = {
  dump_company: '土方单位',
  muckplace: '倒土方式',
  mucktype: '渣土类型',
  diyContent: '自定义内容',
  carteam: '车队名称',
  driver: '驾驶司机',
  price: '价    格',
  work: '班    次',
  manager_out_name: '放行人员',
  outtime: '出场时间',
  printtime: '打印时间',
  remark: '备    注',
  intime: '入场时间',
  in_muckplace: '进场来源',
  carboss: '泥头车老板',
  hopper: '车斗状态',
  operatorName: '补 打 人',
  digger: '挖    机',
}

/** Spreads short labels to the width of four characters. */
function padTicketLabel(label: string) {
  // 价格 becomes 价    格 and 司机名 becomes 司 机 名, while four characters stay as they are.
  if (label === '车牌' || label === '工单') return label
  if (label.length === 2) return label.split('').join('    ')
  return label.length === 3 ? label.split('').join(' ') : label
}

/** Undefined when the site has its own labels, but none for this column. */
export function ticketColumnLabel({ printlist }: TicketConfig, key: string, copy: number) {
  // The lists are matched to the copies by their order, not by their keys: the first belongs to
  // copy 0. A copy beyond the last list finds no label.
  const ownLabels = Object.values(printlist ?? {})
  const standard = ticketColumnLabels[key] ?? ''
  if (!ownLabels.length || !standard) return standard
  const own = ownLabels[copy]?.find((column) => column.key === key)
  // A column with the title 价格 and the customField 运费 is labelled 运    费.
  return own && padTicketLabel(firstText(own.customField, own.title))
}

interface Column {
  label: string
  texts: TicketTexts
  source: TicketSource
  /** The index of the copy, from 0. */
  copy: number
}

type ColumnBuilder = (column: Column) => PrintElement[]

/**
 * An empty text still prints its label, so the column keeps its line.
 */
const labelled =
  (text: keyof TicketTexts): ColumnBuilder =>
  ({ label, texts }) => [textElement(`${label}：${texts[text]}`)]

function printTimeLine({ label, texts, source }: Column) {
  const line = `${label}：${texts.printTime}`
  const number = printNumber(source.order)
  // A reprint puts its number in place of the first underscore: with an amount of 1, 第_次打印 becomes
  // 第2次打印.
  return [textElement(number === 1 ? line : line.replace('_', String(number)))]
}

export const copyCount = ({ siteConfig }: TicketSource) => toNumber(siteConfig.print.printCount, 2)

function copyLine({ source, copy }: Column) {
  // The keys of printAllot count from a1, so copy 1 finds its name under a2.
  const name = source.siteConfig.print.printAllot?.[`a${copy + 1}`]
  return [
    textElement(`第${copy + 1}联，共${copyCount(source)}联 ${name ? `(${name})` : ''}`, { txtSize: '7' }),
  ]
}

/** Column → its lines on the ticket. */
export const ticketColumnBuilders: Record<string, ColumnBuilder | undefined> = {
  diyContent: labelled('customContent'),
  muckplace: labelled('dumpWay'),
  mucktype: labelled('muckType'),
  hopper: labelled('hopperState'),
  digger: labelled('excavator'),
  driver: labelled('driver'),
  manager_out_name: labelled('releasedBy'),
  price: labelled('price'),
  work: labelled('shift'),
  intime: labelled('entryTime'),
  in_muckplace: labelled('entrySource'),
  outtime: labelled('exitTime'),
  printtime: printTimeLine,
  couplet: copyLine,
  operatorName: ({ label, source }) => [textElement(`${label}：${source.operatorName ?? ''}`)],
  remark: ({ label, texts }) => [wrappedText(`${label}：${texts.remark}`, 23)],
  carteam: ({ label, texts }) => cutText(`${label}：`, texts.fleet, 16, 16),
  carboss: ({ label, texts }) => cutText(`${label}：`, texts.boss.trim() || '-', 15, 15),
  // An empty array takes no line: a column after this one then stands at 260 instead of 300.
  calculate: ({ source, texts }) =>
    showsWeights(source.order) ? [textElement(texts.weights, { id: 'in_weight' })] : [],
}
