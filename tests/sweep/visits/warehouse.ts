/*
 * Lists visits to the warehouse pages for boss and administrator, all around one yard. Shared
 * settings store that yard, and the scanning pages are reached through a whole scan, with the
 * plate supplied by the simulated camera.
 */
import { Role } from '../../../src/utils/roles'
import { inShift, type Visits } from '../plan'

/**
 * Role and chosen yard together, for pages that can be opened directly. Entries spread it and add
 * or replace single fields.
 */
const asBoss = {
  role: Role.wareBoss,
  stored: { 'selected.wareProjectInfo': { id: 601, project_id_FK: 601, title: '石岩砂石料场' } },
}
/**
 * The later `role` replaces the boss's, while the stored yard stays the same.
 */
const asAdmin = { ...asBoss, role: Role.wareAdmin }
const toMaterial: [string, string] = ['/warehouseBoss/stockBossList', '机制砂']

/** A truck that is inside the yard comes before the camera. */
const scanned = (plate: string, word: string, step: string) =>
  ({
    role: Role.wareAdmin,
    phone: { plates: [plate] },
    stored: { wareWorkingInfoKey: { id: 601 }, ...inShift(word === '入料' ? 0 : 1) },
    via: ['/warehouseAdmin/home', '石岩砂石料场', `${word}扫描`, word + step, /^\s*确认\s*$/],
  }) satisfies Visits[string]

/**
 * scanned('粤B90T37', '出料', '重量补充') stores inShift(1), lets the camera see that plate, and taps the
 * yard, 出料扫描, 出料重量补充 and 确认. The last is a pattern from start to end, so it matches a text that is
 * 确认 alone and not a longer one containing it.
 */
export default {
  warehouseScan1: { stored: asBoss.stored },
  warehouseScanIn: scanned('粤B6K218', '入料', '信息登记'),
  warehouseScanInReplenish: scanned('粤B6K218', '入料', '重量补充'),
  warehouseScanOut: scanned('粤B90T37', '出料', '信息登记'),
  warehouseScanOutReplenish: scanned('粤B90T37', '出料', '重量补充'),
  warehouseConfig: asAdmin,
  inOutBaseConfig: { ...asAdmin, query: { type: 1, title: 2 } },
  orderDelete: asAdmin,
  warehouseAdminOrderModify: asAdmin,
  modifyInfo: { ...asAdmin, via: ['/warehouseAdmin/orderModify', '粤BF52086', /^\s*修改工单\s*$/] },
  offlineOrder: { ...asAdmin, isLocal: true },
  wareOrderDetail: { ...asAdmin, via: ['/common/warehouseOrderStatistics', '粤BF52086'] },
  warehouseOrderStatistics: asBoss,
  warehouseBossprojectView: asBoss,
  stockBossList: asBoss,
  addStock: asBoss,
  stockBoss: { ...asBoss, via: toMaterial },
  wareOrderInfo: { ...asBoss, via: [...toMaterial, '库存备注：今日生产入库'] },
  BosswarehouseDetailsInfo: { via: ['/warehouseBoss/home', '详情'] },
  warehouseinformation: [
    { role: Role.wareBoss, query: { creat: 1 }, isLocal: true },
    { role: Role.wareBoss, via: ['/warehouseBoss/home', '石岩砂石料场', '详细信息'], isLocal: true },
  ],
} satisfies Visits
