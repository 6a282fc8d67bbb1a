/*
 * Checks the way from a corrected form to the requests. `modify` derives a form from a sample
 * order and lays the typed fields over it, so a row needs to name just what deviates. The tables
 * then follow the program's own path: which changes are found, which obstacle is reported first,
 * and what goes to the server, to the boss and to the phone. Expected values are written out in
 * full, because number or text, and "" or "0", matter to the receiver.
 */
import { expect, test } from 'vitest'
import type { NativeSiteOrder } from '@/api/endpoints/order'
import { recordOfOrder } from '@/store/order/orderToModify'
import type { ReleaseOrder } from '@/store/order/releaseOrder'
import { findChanges } from './changes'
import {
  approvalRequest,
  directRequest,
  findObstacle,
  nativeRequest,
  type Modification,
} from './modification'

type Order = Partial<NativeSiteOrder>
type Form = Partial<ReleaseOrder>

/**
 * An order without `type_system`, so `findObstacle` judges it by its `apiChanges`. The weights 0
 * and "0.00" both count as not weighed, hence the plain hopper case expects no old weights. The
 * amounts are texts with decimals, to show that 18 and "18.00" are the same.
 */
const released: NativeSiteOrder = {
  ...{ id: 7, order_sn: 'A7', car_plate_number: '粤B12345', work_type: 3, price: '260.00' },
  ...{ carhopper: '18.00', in_weight: 0, out_weight: '0.00', mucktype: '黄土', mucktype_id_FK: 1 },
  ...{ is_assign: 1, muckplace: '东湖', muckplace_id_FK: 11, car_company: '宏达', car_company_id_FK: 5 },
  ...{ driver_name: '老刘', driver_user_id_FK: 3 },
}
/**
 * With `type_system` 1 the check for changes counts `recordChanges` instead. The null inside
 * `jsonstr` must not pass for a change of the custom content.
 */
const held: Order = { type_system: 1, digger_id: 0, order_remark: '', jsonstr: '{"customizedId":null}' }
const linked: Order = { diggerLoadingInfo: { digger_loading_number: 'ZC1' } }
const reason = { modify_remark: '录错' }
/**
 * Just the `path` of a picture gets into the requests, as `["a.png","b.png"]`.
 */
const photos = { modifyImgPath: ['a.png', 'b.png'].map((path) => ({ url: '', path })) }

/**
 * `more` alters the order before the form is derived from it, so it changes both sides and isn't
 * an edit in itself; `typed` is the edit. `site` replaces the defaults, under which no photo is
 * needed and weights are shown, so no zeros are added for them.
 */
function modify(typed: Form, more: Order = {}, site: Partial<Modification> = {}): Modification {
  const order = { ...released, ...more }
  // `typed` comes last, so even an explicit undefined replaces the loaded value; the case of the
  // own loading order chosen again depends on that.
  const form = { ...recordOfOrder(order), ...typed }
  return { form, order, in_out: { SelfDump: 0, show_weight: 1 }, hasUnits: true, needsPhoto: false, ...site }
}

// The three objects at the end of a row are the complete expected maps. In the self dump case
// place 0 is turned into "" with an empty name, which gives "" under the server's key but "0"
// under the record's; the old name 东湖 is kept as the value before. The shift case expects the old
// value 0, because `work_type` 3 is loaded into the form as 0.
test.each<[string, Form, Order, api: object, record: object, before: object]>([
  [
    'plate',
    { plateNumber: '粤B54321' },
    {},
    { plateNumber: '粤B54321' },
    { car_plate_number: '粤B54321' },
    { plateNumber: '粤B12345' },
  ],
  [
    'remark',
    { remark: '' },
    { ext_related: { order_remark: '旧' } },
    { orderRemark: '' },
    { order_remark: '' },
    { orderRemark: '旧' },
  ],
  ['hopper', { carhopper: '20' }, {}, { carhopper: '20' }, { carhopper: '20' }, { carhopper: '18.00' }],
  [
    'hopper of a weighed truck',
    { carhopper: '20' },
    { out_weight: 30 },
    { carhopper: '20' },
    { carhopper: '20' },
    { carhopper: '18.00', inWeight: 0, outWeight: 30 },
  ],
  [
    'weights',
    { in_weight: '15', out_weight: '' },
    { out_weight: 30 },
    { inWeight: '15', outWeight: '0' },
    { in_weight: '15', out_weight: '0' },
    { inWeight: 0, outWeight: 30 },
  ],
  [
    'driver',
    { driverId: 0, driverName: '' },
    {},
    { driverId: 0, driverName: '' },
    { driver_user_id_FK: '0', driver_name: '' },
    { driverName: '老刘' },
  ],
  [
    'muck',
    { mucktypeId: 2, mucktype: '淤泥' },
    {},
    { muckTypeId: 2, muckType: '淤泥' },
    { mucktype_id_FK: '2', mucktype: '淤泥' },
    { muckType: '黄土' },
  ],
  [
    'place',
    { muckplaceId: 12, muckplace: '盐田' },
    {},
    { muckplaceId: 12, muckplace: '盐田' },
    { muckplace_id_FK: '12', muckplace: '盐田' },
    { muckplace: '东湖' },
  ],
  [
    'self dump',
    { muckplaceId: 0, muckplace: '自倒', isAssign: 0 },
    {},
    { isAssign: '0', muckplaceId: '', muckplace: '' },
    { is_assign: '0', muckplace_id_FK: '0', muckplace: '' },
    { isAssign: 1, muckplace: '东湖' },
  ],
  [
    'place that a self dump still names',
    {},
    { is_assign: 0 },
    { muckplaceId: '', muckplace: '' },
    { muckplace_id_FK: '0', muckplace: '' },
    { muckplace: '东湖' },
  ],
  [
    'fleet',
    { carCompanyId: '6', carCompanyTitle: '顺通' },
    {},
    { carCompany: '顺通' },
    { car_company: '顺通', car_company_id_FK: '6' },
    { carCompany: '宏达' },
  ],
  ['price', { price: 12.5 }, {}, { price: '12.5' }, { price: '12.5' }, { price: '260.00' }],
  ['shift', { workType: 1 }, {}, { workType: '1' }, { work_type: '1' }, { workType: 0 }],
  [
    'first excavator',
    { diggerId: 21, diggerName: '1号' },
    {},
    { diggerId: 21, digger_name: '1号' },
    { digger_id_FK: '21', digger_name: '1号' },
    { diggerId: '0', digger_name: '' },
  ],
  [
    'custom content',
    { customizedId: '5', customizedTitle: '洒水' },
    { ext_related: { customized_id: 4, customized_related: { title: '夜间' } } },
    { customizedId: '5', customizedTitle: '洒水' },
    { customizedId: '5', customizedTitle: '洒水' },
    { customizedId: 4, customizedTitle: '夜间' },
  ],
  ['first loading order', { loadingSn: 'ZC2' }, {}, { loadingSn: 'ZC2' }, {}, { loadingSn: '-' }],
  ['other loading order', { loadingSn: 'ZC2' }, linked, { loadingSn: 'ZC2' }, {}, { loadingSn: 'ZC1' }],
  ['loading order taken away', { loadingSn: '' }, linked, { loadingSn: '' }, {}, { loadingSn: 'ZC1' }],
])('only this changes: %s', (_case, typed, more, apiChanges, recordChanges, beforeValues) => {
  const { form, order } = modify(typed, more)
  // The strict comparison also fails on an extra key that holds undefined, which `toEqual` would
  // let pass.
  expect(findChanges(form, order)).toStrictEqual({ apiChanges, recordChanges, beforeValues })
})

const unchanged = '未有修改项'

// The fourth item is the message of the first check that fails, and undefined means that the order
// may be sent. Several rows fail more than one check and so fix their order: a size of 1 is
// reported before the missing reason, "nothing changed" before the missing reason, and a blank
// reason before the missing photo. Clearing a remark passes, since changed keys are counted,
// whatever their values.
test.each<[string, Form, Order, string | undefined, Partial<Modification>?]>([
  ['nothing touched', reason, {}, unchanged],
  ['nothing touched, and no reason', {}, {}, unchanged],
  ['nothing touched on the phone', reason, held, unchanged],
  ['nor its excavator', reason, { ...held, digger_id: 21 }, unchanged],
  [
    'weights, shift and price that were never given',
    reason,
    { in_weight: '', out_weight: undefined, work_type: '', price: undefined },
    unchanged,
  ],
  [
    'the same values, written otherwise',
    { price: 260, carhopper: 18, mucktypeId: '1', driverId: '3' },
    {},
    unchanged,
  ],
  ['another fleet of the same name', { carCompanyId: '6' }, {}, unchanged],
  ['the own loading order chosen again', { loadingSn: undefined }, linked, unchanged],
  [
    'only the remark cleared on the phone',
    { ...reason, remark: '' },
    { ...held, order_remark: '旧' },
    undefined,
  ],
  ['a size of 1', { carhopper: '1' }, {}, '请先选择或输入有效的车斗大小'],
  ['a size of 1.5', { ...reason, carhopper: '1.5' }, {}, undefined],
  [
    'tons where there are no units',
    {},
    { carhopper: 0, out_weight: 30 },
    '请先选择或输入有效的车斗大小',
    { hasUnits: false },
  ],
  ['tons without weights', {}, { carhopper: 0 }, '请输入进出场车重'],
  [
    'a self dump that the site forbids',
    {},
    { is_assign: 0, muckplace_id_FK: 0 },
    '请选择倒土方式',
    { in_out: { SelfDump: 1, show_weight: 0 } },
  ],
  ['a blank reason', { price: 1, modify_remark: ' ' }, {}, '请输入修改原因', { needsPhoto: true }],
  ['no photo', { ...reason, price: 1 }, {}, '请上传现场照', { needsPhoto: true }],
])('check: %s', (_case, typed, more, message, site) => {
  expect(findObstacle(modify(typed, more, site))?.message).toBe(message)
})

/**
 * A site that doesn't show weights: for a load measured by size, both weights are then sent as
 * "0", unless `hasUnits` is false.
 */
const unweighed = { in_out: { SelfDump: 0, show_weight: 0 } }

// The last item holds what is expected beyond the common fields. For tons the size is sent as "0"
// although it was 0 already, and the weights stay as typed although the site doesn't show them.
test.each<[string, Modification, object]>([
  ['a weighing site', modify({ ...reason, remark: '晚' }), { orderRemark: '晚' }],
  [
    'a site without weights',
    modify({ ...reason, price: 1 }, {}, unweighed),
    { price: '1', inWeight: '0', outWeight: '0' },
  ],
  ['no units', modify({ ...reason, price: 1 }, {}, { ...unweighed, hasUnits: false }), { price: '1' }],
  [
    'tons',
    modify({ ...reason, out_weight: '31' }, { carhopper: 0 }, unweighed),
    { outWeight: '31', carhopper: '0' },
  ],
  [
    'photos',
    modify({ ...reason, ...photos, price: 1 }, {}, { needsPhoto: true }),
    { price: '1', operationImage: '["a.png","b.png"]' },
  ],
])('to the server: %s', (_case, modification, changes) => {
  // `toEqual` ignores keys that hold undefined, and `operationImage` is such a key where no photo
  // is needed.
  expect(directRequest(modification, 4)).toEqual({
    userId: 4,
    orderId: 7,
    remark: '录错',
    carCompanyId: 5,
    ...changes,
  })
})

test('the boss is told the added zeros, but no old values for them', () => {
  // These values are expected twice: spread over the request itself and again under `after`. The
  // zeros are added after the comparison, so `before` holds nothing but the old price.
  const after = { price: '1', inWeight: '0', outWeight: '0' }
  expect(approvalRequest(modify({ ...reason, price: 1 }, {}, unweighed), 4, 4)).toEqual({
    ...{ userId: 4, orderId: 7, remark: '录错', carCompanyId: 5, ...after },
    ...{ roleId: 4, orderType: 1, type: 2, order_sn: 'A7', before: { price: '260.00' }, after },
  })
})

// The price goes along in fen: "12.5" × 100 gives "1250.00". An emptied price becomes "0", which
// is still a non-empty text, so "0.00" is sent rather than nothing. The last row leaves the price
// alone and expects no `price` at all; its photo paths precede the reason, separated by "||".
test.each<[Form, boolean, after: object, more: object]>([
  [{ price: '12.5' }, false, { price: '12.5' }, { price: '1250.00', operationRemark: '录错' }],
  [{ price: '' }, false, { price: '0' }, { price: '0.00', operationRemark: '录错' }],
  [{ remark: '晚', ...photos }, true, { order_remark: '晚' }, { operationRemark: '["a.png","b.png"]||录错' }],
])('to the phone: %j', (typed, needsPhoto, after, more) => {
  const request = nativeRequest(modify({ ...reason, ...typed }, held, { needsPhoto }))
  // `after` and `update` are expected to be equal. The strict comparison makes sure that an
  // unchanged price leaves no `price: undefined` behind.
  expect(request).toStrictEqual({ order_sn: 'A7', after, update: after, ...more })
})
