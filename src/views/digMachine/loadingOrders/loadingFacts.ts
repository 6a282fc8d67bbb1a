/*
 * Turns a loading order into labelled rows for its card, its deletion and its warnings. The same
 * fact can sit under several field names, so values are taken from the first field that is filled.
 * A row that doesn't apply is left in the list as false, and whoever reads the rows has to skip
 * it.
 */
import type { ShownLoading } from '@/components/loadings/shownLoading'
import type { Fact, Facts } from '@/components/orders/card/fact'
import { is, listOf, toNumber } from '@/utils/loose'

/**
 * An amount that is empty, zero or NaN gives an empty text instead of a bare unit. A weight of
 * "35.60" is parsed to 35.6 and becomes 35.6吨, and a missing weight parses to NaN and stays blank.
 */
const withUnit = (amount: string | number | null | undefined, unit: string) => (amount ? amount + unit : '')

const uploadState = ({ isUpload }: ShownLoading): Fact => ({
  label: '上传状态',
  value: [is(isUpload, 1) ? { text: '已上传', colour: 'good' } : { text: '未上传', colour: 'bad' }],
})

/**
 * The type is checked first, so a recognised order counts as AI识别 even if it has a serial number.
 */
function photoMethod({ type, serial_number }: ShownLoading) {
  if (is(type, 1)) return 'AI识别'
  return serial_number ? '按钮拍照' : '手机拍照'
}

/** The rows of a card. In a list it begins with its running `number`, and names only the site's soil. */
export function loadingFacts(order: ShownLoading, number?: number): Facts {
  const { project_related: site, driver_related: driver } = order
  const isListed = number !== undefined
  const otherSoil = order.projectMucktypeTitle || order.mucktype_title || order.digger_mucktype?.title
  // `||` rather than `??`, so that a volume of 0 or an empty text also gives way to the next
  // field.
  const squares = order.project_hopper || order.hopper || order.hopper_title || order.digger_hopper?.hopper
  // The upload state needs a number from 0 up: a missing one becomes -1 and drops the row, while 0
  // shows 未上传.
  return [
    isListed
      ? { label: '车序', value: `第${number}车` }
      : { label: '装车单号', value: order.digger_loading_number || order.loading_sn },
    !!(site || order.projectTitle) && { label: '工地名称', value: order.projectTitle || site?.title },
    { label: '挖机编号', value: order.digger_related?.number ?? order.diggerNumber },
    toNumber(order.isUpload, -1) >= 0 && uploadState(order),
    !!(driver || order.diggerDriverName) && {
      label: '挖机司机',
      value: order.diggerDriverName || driver?.username,
    },
    { label: '泥头车牌', value: order.car_plate_number },
    { label: '土类型', value: order.project_mucktype_related?.title || (isListed ? '' : otherSoil) },
    { label: '车型', value: order.digger_cartype?.title || order.cartype_title },
    { label: '方数', value: withUnit(squares, '方') },
    { label: '称重', value: withUnit(parseFloat(String(order.weight)), '吨') },
    { label: '拍照方式', value: photoMethod(order) },
    { label: '装车时间', value: order.create_time },
  ]
}

export function deletionFacts({ del_history: deletion }: ShownLoading): Facts {
  // With an approval the deletion is dated by its request, and two rows about the auditor are
  // added. Without one the time of the operation is used.
  const approval = deletion?.update_order_apply
  return [
    { label: '删除人', value: deletion?.operator?.username },
    { label: '删除时间', value: approval?.create_time || deletion?.operation_time },
    !!approval?.create_time && { label: '审批人', value: approval.auditor?.username },
    !!approval?.create_time && { label: '审批时间', value: approval.update_time },
  ]
}

export function warningFacts(order: ShownLoading): Facts {
  const warnings = listOf(order.digger_loading_abnormal)
  if (!warnings.length) return []
  // Only warnings of type 1 fill the rows. If an order has just other types, both rows remain but
  // are empty.
  const frequent = warnings.filter(({ type }) => is(type, 1))
  return [
    { label: '异常原因：', value: [{ text: frequent.length ? '频繁装车' : '', colour: 'bad' }] },
    { label: '上一车装车时间：', value: frequent.map(({ remark }) => remark).join('，') },
  ]
}
