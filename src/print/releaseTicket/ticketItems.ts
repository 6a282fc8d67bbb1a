/*
 * Decides what a fixed layout can print of an order and builds the elements for it. Site switches
 * and missing values are settled here: a hidden piece is falsy, which layOut turns into no element
 * at all. Pieces that differ between layouts come in several variants, and each template names the
 * ones it wants.
 */
import { is, isOn } from '@/utils/loose'
import {
  cutText,
  imageElement,
  noteElement,
  qrElement,
  textElement,
  wrappedText,
  wrappedTitle,
  type PrintElement,
} from '@/print/elements'
import { logoOrStamp } from '@/print/stamps'
import { isShortPlate, showsWeights, ticketTexts, type TicketSource } from './ticketTexts'

/** Nothing, one element, or a line and its continuation. */
type Item = PrintElement | PrintElement[] | false | '' | undefined

/** All that a fixed layout may show of an order. What the site hides or the order lacks is empty. */
export function ticketItems(source: TicketSource, stampedByDefault?: boolean) {
  const { order, siteConfig, operatorName } = source
  const { print, in_out, work } = siteConfig
  const texts = ticketTexts(order, siteConfig)

  // A name of blanks only counts as no boss.
  const boss = texts.boss.trim()
  const showsBoss = boss && !is(print.printInCaptain, 0)
  // Boss, hopper and price are hidden only by a 0, but the shift is shown only by a 1. A value
  // that is neither leaves the first three on and the shift off.
  const showsHopper = !is(print.printCarhopper, 0)
  const showsPrice = !is(print.print_price_setting, 0)
  const showsShift = is(work.showWorkType, 1)
  const weighed = showsWeights(order)

  const signature = order.ext_related?.manageSignBase64
  // The two parts are separate items because each has its own spot in the head. A name of 14
  // characters splits into 10 and 4, and a short one leaves the rest undefined.
  const [dumpCompany, dumpCompanyRest] = cutText('土方单位:', texts.dumpCompany, 10, 11)
  // Just one of the two hopper items gets this element: a plate of 7 characters fills `hopper`,
  // one of 8 fills `hopperAfterLongPlate`, and so does an empty plate.
  const hopper = showsHopper && textElement(texts.hopperSize)
  const price = showsPrice && textElement(`价    格：${texts.price}`)

  // releasedBy has to stay unconditional: layOut ties the reprint stamp to that line, so hiding it
  // would lose the stamp too. `satisfies` keeps the exact keys, from which the templates take
  // their item names.
  return {
    siteTitle: wrappedTitle(texts.siteTitle.slice(0, 20)),
    dumpCompanyTitle: wrappedTitle(texts.dumpCompany.slice(0, 20)),
    qrCode: qrElement(texts.qrCode),
    note: noteElement('(电子联单)'),
    dumpCompany,
    dumpCompanyRest,
    orderNumber: textElement(`工单:${texts.orderNumber}`),
    wideOrderNumber: textElement(`工    单:${texts.orderNumber}`),
    signature: signature && imageElement(signature),
    ...logoOrStamp(source, stampedByDefault),

    plateLabel: textElement('车牌:'),
    plate: textElement(texts.plate, { txtSize: '7', sizeVertical: 3 }),
    plateLine: textElement(`泥头车牌：${texts.plate}${showsHopper ? texts.hopperSize : ''}`),
    hopper: isShortPlate(texts.plate) && hopper,
    hopperAfterLongPlate: !isShortPlate(texts.plate) && hopper,
    hopperState:
      is(print.printCarStatus, 1) && texts.hopperState && textElement(`出场车斗状态：${texts.hopperState}`),
    netWeight: weighed && textElement(`净    重：${texts.netWeight}吨`),
    weights: weighed && textElement(texts.weights),

    dumpWay: is(print.printSlagType, 1) && textElement(`倒土方式：${texts.dumpWay}`),
    muckType: is(print.printSoilType, 1) && textElement(`渣土类型：${texts.muckType}`),
    customContent: isOn(in_out.diyContentSwitch) && textElement(`自定义内容：${texts.customContent}`),
    excavator: is(print.digger, 1) && texts.excavator && textElement(`挖机名称：${texts.excavator}`),
    excavatorNumber:
      is(in_out.diggerManage, 1) &&
      texts.excavatorNumber &&
      textElement(`挖机编号：${texts.excavatorNumber}`),

    boss: showsBoss && cutText('泥头车老板：', boss, 15, 15),
    bossInLongLine: showsBoss && cutText('泥头车老板：', boss, 16),
    bossInHead: showsBoss && textElement(`泥头车老板:${texts.boss}`),
    fleet: texts.fleet && !is(print.printInCompany, 0) && cutText('车队名称：', texts.fleet, 16, 16),
    driver: texts.driver && !is(print.printDriver, 0) && textElement(`驾驶司机：${texts.driver}`),
    releasedBy: textElement(`放行人员：${texts.releasedBy}`),

    price,
    priceBesideShift: showsShift && price,
    priceAlone: !showsShift && price,
    shift: showsShift && textElement(`班    次：${texts.shift}`),
    remark: is(print.printRemark, 1) && wrappedText(`备    注：${texts.remark}`, 23),
    entryTime: texts.entryTime && !is(print.printInTime, 0) && textElement(`入场时间：${texts.entryTime}`),
    exitTime: textElement(`出场时间：${texts.exitTime}`),
    printTime: textElement(`打印时间：${texts.printTime}`),
    operator: is(print.print_fill_open, 1) && operatorName && textElement(`补 打 人：${operatorName}`),
  } satisfies Record<string, Item>
}
