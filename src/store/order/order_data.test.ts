/*
 * Pins down what the native app receives for an exit and an entry, and the form of order numbers
 * made on the phone. The exit rows go through outOrder, which builds a site around a few settings
 * and sends the result through JSON. The expectations name only the members that a row is about.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { SiteConfig } from '@/utils/config'
import { makeLocalOrderSn } from '@/utils/orderNumber'
import { format_In_Order, format_Out_Order } from './order_data'
import { zeroRecord, type ReleaseOrder } from './releaseOrder'

interface Site {
  in_out?: object
  deviant?: number
  plates?: object
}

/**
 * Passing through JSON matters: members that are undefined disappear, as they do on the way to the
 * app, and the checks for absent members rely on it.
 */
const outOrder = (order: Partial<ReleaseOrder>, { in_out = {}, deviant = 0, plates = {} }: Site = {}) => {
  const projectConfig = { print: { printCount: '2' }, in_out } as unknown as SiteConfig
  const orderInfo = { ...zeroRecord(), projectId: 7, plateNumber: '粤B12345', ...order }
  const site = { Selected: { projectConfig }, plateConfigList: plates, deviant }
  // As it travels to the native app.
  return JSON.parse(JSON.stringify(format_Out_Order({ orderInfo, snList: { 7: 'SN7' } }, site)))
}

// The weights are worked out from this global at the time of the call, so it has to exist before
// an exit is formatted.
beforeEach(() => {
  vi.stubGlobal('AppBaseConfig', { isNewCarSize: true })
})

const weighed = { in_weight: '12.1', out_weight: '30', carhopper: '18' }
const place = { type: 1, address: '龙华' }

// The limits are part of the rules: an angle of 40 is marked and 41 is not, and 2.1 kilometres is
// beyond the limit of 2. Several marks are joined in a fixed order, hence '2,3'. A bindType of 0
// together with a loading order becomes 2, while 1 stays 1.
test.each<[string, Partial<ReleaseOrder>, Site, object]>([
  [
    'numbers out of texts',
    { mucktypeId: '5', carhopper: '10.6', price: 280 },
    {},
    { mucktypeId: 5, carhopper: 10.6, price: '280', printCount: 2 },
  ],
  [
    'null for what the site does not ask',
    { customizedId: undefined, mucktypeId: undefined },
    {},
    { customizedId: null, mucktypeId: null, diggerId: 0 },
  ],
  ['by volume no weights', weighed, {}, { inWeight: 0, outWeight: 0, carhopper: 18, sizeType: 1 }],
  [
    'weights where the site wants them',
    weighed,
    { in_out: { show_weight: '1' } },
    { inWeight: 12.1, outWeight: 30 },
  ],
  ['by weight no hopper', { ...weighed, unitType: 2 }, {}, { inWeight: 12.1, outWeight: 30, carhopper: 0 }],
  ['a scan at a slant', { angle: '40' }, {}, { normal: '3', abnormalRemark: ['扫描车牌可能存在异常'] }],
  ['far from the site, at a slant', { angle: 0 }, { deviant: 2.1 }, { normal: '2,3' }],
  [
    'released twice',
    { angle: 41, isShortTime: true, shortTimeTitle: '30分钟内重复放行' },
    {},
    { normal: '0', abnormalRemark: ['30分钟内重复放行'] },
  ],
  [
    'a loading order chosen among several',
    { diggerLoadingId: 9, bindType: 0 },
    {},
    { diggerLoadingId: 9, bindType: 2 },
  ],
  ['the only loading order', { diggerLoadingId: 9, bindType: 1 }, {}, { bindType: 1 }],
  [
    'a site that manages its excavators',
    { diggerId: 3, diggerName: '3号', loadingId: 4 },
    { in_out: { diggerManage: 1 } },
    { diggerId: 0, diggerName: '', loadingId: 4 },
  ],
  [
    'details of the dumping place',
    { muckplace_related: place },
    {},
    { diggerLoadingInfo: JSON.stringify({ muckplace_related: place }) },
  ],
  ['nothing linked', { muckplace_related: {} }, {}, { diggerLoadingInfo: '{}' }],
  ['a followed truck', {}, { plates: { plateConfig: 1, plateList: ['粤B12345'] } }, { unloadingOff: 1 }],
  ['all trucks followed', {}, { plates: { plateConfig: '1', plateList: [] } }, { unloadingOff: 1 }],
  [
    'photos, as far as they are stored',
    { extraImgPath: [{ url: '', path: 'a' }, { url: '' }], manageSign: 's' },
    {},
    { extraImg: ['a'], imgPaths: { manageSign: 's' } },
  ],
])('an exit: %s', (_case, order, site, expected) => {
  expect(outOrder(order, site)).toMatchObject(expected)
})

test('an ordinary exit carries no marks', () => {
  const order = outOrder({}, { plates: { plateConfig: 1, plateList: ['粤B00000'] } })
  // These members must be absent, not null or empty. The followed list holds another plate, and
  // zeroRecord has neither an angle nor a shift.
  for (const member of ['normal', 'abnormalRemark', 'unloadingOff', 'workType', 'imgPaths'])
    expect(order).not.toHaveProperty(member)
  expect(order).toMatchObject({ orderSn: 'SN7', tempCreateTime: '', in_muckplace: '' })
})

const source = { in_muckplace: '南山工地', in_muckplaceId: '8', in_isAssign: 1 } as const

// The source needs its name, its id and in_isAssign 1 together; the muck needs only name and id.
// In the last row mucktype and isAssign belong to an exit, so the entry ignores them.
test.each<[Partial<ReleaseOrder>, object]>([
  [source, { muckplace: '南山工地', muckplaceId: 8, isAssign: 1, mucktypeId: 0 }],
  [
    { ...source, in_muckplaceId: 0, in_isAssign: 0 },
    { isAssign: 0, mucktypeId: 0 },
  ],
  [
    { in_mucktype: '黄土', in_mucktypeId: 5 },
    { isAssign: 0, mucktype: '黄土', mucktypeId: 5 },
  ],
  [
    { mucktype: '黄土', mucktypeId: 5, isAssign: 1 },
    { isAssign: 0, mucktypeId: 0 },
  ],
])('an entry with %j brings %j', (order, expected) => {
  const entry = format_In_Order({ orderInfo: { ...zeroRecord(), ...order } })
  const { muckplace, muckplaceId, isAssign, mucktype, mucktypeId } = entry
  // Picking the five members first makes a surplus one show up: a place that should not be there
  // would fail the comparison, while an undefined one passes.
  expect({ muckplace, muckplaceId, isAssign, mucktype, mucktypeId }).toEqual(expected)
})

// The site id is filled up to four digits, 7 to 0007, but a longer one is not cut; twelve digits
// follow.
test.each([
  [7, /^LXD0007\d{12}$/],
  [123456, /^LXD123456\d{12}$/],
])('site %d numbers its orders without a network', (siteId, pattern) => {
  expect(makeLocalOrderSn(siteId)).toMatch(pattern)
})
