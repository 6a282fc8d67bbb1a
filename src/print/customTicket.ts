/*
 * Builds a print job from the columns that a site has chosen for each copy. The texts are worked
 * out once per order; each copy then gets a head at fixed positions, followed by its remaining
 * columns one under another. A column key selects both a label and a builder, and the builder's
 * elements receive their final position only when the copy is laid out. A running y marks the
 * place of the next line, so the order of the chosen columns is the order on paper.
 */
import { toNumber } from '@/utils/loose'
import {
  cutText,
  imageElement,
  qrElement,
  textElement,
  topRule,
  wrappedText,
  wrappedTitle,
  type CustomPrintJob,
  type PrintElement,
} from './elements'
import { addLine } from './paper'
import { buildReprintStamp, logoOrStamp } from './stamps'
import {
  firstText,
  isShortPlate,
  printNumber,
  showsWeights,
  ticketTexts,
  type TicketConfig,
  type TicketSource,
} from './ticketTexts'

const ticketColumnLabels: Record<string, string | undefined> = {
  projecttitle: '工地名称',
  carplate: '车牌',
  dump_company: '土方单位',
  sn: '工单',
  muckplace: '倒土方式',
  mucktype: '渣土类型',
  diyContent: '自定义内容',
  calculate: '计量单位',
  carteam: '车队名称',
  driver: '驾驶司机',
  price: '价    格',
  work: '班    次',
  manager_out_name: '放行人员',
  outtime: '出场时间',
  printtime: '打印时间',
  remark: '备    注',
  couplet: '',
  intime: '入场时间',
  in_muckplace: '进场来源',
  carboss: '泥头车老板',
  hopper: '车斗状态',
  operatorName: '补 打 人',
  digger: '挖    机',
}

/** Spreads short labels to the width of four characters. */
export function padTicketLabel(label: string) {
  if (label === '车牌' || label === '工单') return label
  // Four spaces stand in for the two absent characters, so "司机" becomes "司    机". Three characters
  // get one space in each gap, and other lengths pass unchanged.
  if (label.length === 2) return label.split('').join('    ')
  return label.length === 3 ? label.split('').join(' ') : label
}

/** Undefined when the site has its own labels, but none for this column. */
export function ticketColumnLabel({ printlist }: TicketConfig, key: string, copy: number) {
  const ownLabels = Object.values(printlist ?? {})
  const standard = ticketColumnLabels[key] ?? ''
  // This comes before the search in the site's labels, so a key with an empty standard label, such
  // as couplet, yields '' and not undefined. The difference matters in ticketCopy, where undefined
  // suppresses the line.
  if (!ownLabels.length || !standard) return standard
  const own = ownLabels[copy]?.find((column) => column.key === key)
  return own && padTicketLabel(firstText(own.customField, own.title))
}

type Texts = ReturnType<typeof ticketTexts>

interface Column {
  label: string
  texts: Texts
  source: TicketSource
  /** From 0. */
  copy: number
}

type ColumnBuilder = (column: Column) => PrintElement[]

const labelled =
  (text: keyof Texts): ColumnBuilder =>
  ({ label, texts }) => [textElement(`${label}：${texts[text]}`)]

function printTimeLine({ label, texts, source }: Column) {
  const line = `${label}：${texts.printTime}`
  const number = printNumber(source.order)
  // Replacing with a string changes the first underscore of the line only, and on the first print
  // an underscore stays as it is.
  return [textElement(number === 1 ? line : line.replace('_', String(number)))]
}

function copyLine({ source, copy }: Column) {
  const { printCount, printAllot } = source.siteConfig.print
  // Copies count from 0 but the names from a1, so copy 0 of 2 with the name "甲" prints "第1联，共2联
  // (甲)".
  const name = printAllot?.[`a${copy + 1}`]
  return [textElement(`第${copy + 1}联，共${printCount}联 ${name ? `(${name})` : ''}`, { txtSize: '7' })]
}

/** Column → its lines on the ticket. */
const ticketColumnBuilders: Record<string, ColumnBuilder | undefined> = {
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
  // An empty list makes ticketCopy leave a blank line. The id given here survives, because
  // ticketCopy lets an element's own id win on the first line.
  calculate: ({ source, texts }) =>
    showsWeights(source.order) ? [textElement(texts.weights, { id: 'in_weight' })] : [],
}

/**
 * Printed in place of a title, plate or order number that the copy doesn't show, so the head keeps
 * its shape.
 */
const HIDDEN = '***'
const HEAD_COLUMNS = ['projecttitle', 'carplate', 'sn', 'dump_company']

type Placed = [id: string, x: number, y: number, element: PrintElement | '' | undefined]

/**
 * Drops the rows without an element, so callers can pass optional pictures and stamps directly.
 * The id and position of the row replace those of the element.
 */
const place = (rows: Placed[]) =>
  rows.flatMap(([id, x, y, element]) => (element ? [{ ...element, id, x, y }] : []))

/** Title, QR code, plate, company and order number, with the pictures and stamps at their side. */
function headElements(source: TicketSource, texts: Texts, columns: string[], copy: number): PrintElement[] {
  const { order, siteConfig } = source
  const shown = (column: string, text: string) => (columns.includes(column) ? text : HIDDEN)
  const signature = order.ext_related?.manageSignBase64
  const { logo, stamp, stampFrame } = logoOrStamp(source)
  const hasCompany = columns.includes('dump_company')
  const companyLabel = ticketColumnLabel(siteConfig, 'dump_company', copy)
  // A company name of 14 characters puts 10 after the label and the other 4 in companyRest, one
  // step lower. Without the column or its label both are undefined, and place leaves them out.
  const [company, companyRest] =
    hasCompany && companyLabel ? cutText(`${companyLabel}:`, texts.dumpCompany, 10, 11) : []

  return [
    topRule,
    ...place([
      ['projecttitle', 0, 20, wrappedTitle(shown('projecttitle', texts.siteTitle))],
      ['Qrcode', 30, 100, qrElement(texts.qrCode)],
      ['carplatename', 180, 100, textElement('车牌:')],
      ['carplate', 240, 85, textElement(shown('carplate', texts.plate), { txtSize: '7', sizeVertical: 3 })],
    ]),
    ...(printNumber(order) > 1 ? buildReprintStamp(300, order) : []),
    ...place([
      ['manageSign', 440, 480, signature && imageElement(signature)],
      ['logo', 440, 570, logo],
      ['-2', 460, 640, stamp],
      ['-2.1', 445, 630, stampFrame],
      ['dump_company', 180, 150, company],
      ['dump_company_new', 290, 175, companyRest],
      ['sn', 180, hasCompany ? 210 : 150, textElement(`工单:${shown('sn', texts.orderNumber)}`)],
    ]),
  ]
}

/** Stands beside the plate. */
function loadElement({ hopperSize, netLoad, plate }: Texts) {
  // The net load is the fallback when there is no hopper size. A longer plate moves the hopper
  // size 20 dots to the right.
  if (!hopperSize) return textElement(netLoad, { id: 'weight', x: 455, y: 100 })
  return textElement(hopperSize, { id: 'hoppersize', x: isShortPlate(plate) ? 453 : 473, y: 100 })
}

function ticketCopy(source: TicketSource, texts: Texts, columns: string[], copy: number) {
  const elements = headElements(source, texts, columns, copy)
  let y = 260
  for (const key of columns) {
    // Already drawn by headElements; skipping here takes up no line.
    if (HEAD_COLUMNS.includes(key)) continue
    if (key === 'calculate') elements.push(loadElement(texts))
    // With a hopper size the weights are left out and y stays put, so the next column moves up.
    // That differs from a builder that returns nothing, which costs 40 dots.
    if (key === 'calculate' && texts.hopperSize) continue

    const label = ticketColumnLabel(source.siteConfig, key, copy)
    // Neither a column without a label nor a key without a builder is an error: both give no
    // lines.
    const lines =
      label === undefined ? [] : (ticketColumnBuilders[key]?.({ label, texts, source, copy }) ?? [])
    lines.forEach((element, i) => {
      // The second part of a cut text is indented to x 120 and gets an id of its own, derived from
      // the key.
      const line = i ? { ...element, id: `${key}_new`, x: 120 } : { id: key, ...element, x: 0 }
      y = addLine(elements, (top) => [{ ...line, y: top }], y, 40)
    })
    // A column that has nothing to print leaves its line empty.
    if (!lines.length) y += 40
  }
  return elements
}

/** A ticket in the site's own layout. Each copy shows the columns that the site has chosen for it. */
export function buildCustomTicketJob(source: TicketSource): CustomPrintJob {
  const { print, checkedPrintData } = source.siteConfig
  // The number of copies is limited by both settings: a printCount of 3 with two column lists
  // gives two copies, and no lists give an empty job.
  const copies = Object.values(checkedPrintData ?? {}).slice(0, toNumber(print.printCount, 2))
  const texts = ticketTexts(source.order, source.siteConfig)
  return { data: copies.map((columns, copy) => ({ newdata: ticketCopy(source, texts, columns, copy) })) }
}
