/*
 * Lists visits to order pages, often the same page for several roles, since role and `type` decide
 * together what is opened. Two shared values, a truck and an order number, keep the entries on the
 * same data.
 */
import { fullOrderSn } from '../../../sim/data/orderStories'
import { Role } from '../../../src/utils/roles'
import type { Visits } from '../plan'

const truck = { car_plate_number: '粤BD12345' }
/**
 * The order belongs to site 101. scanQrcodeDetails receives the same number under the short name
 * `o`.
 */
const sn = fullOrderSn(101)

/**
 * A zero isn't dropped from a query: `_projectId: 0` reaches the address as `_projectId=0`, which
 * differs from leaving it out, as the first two orderList visits do.
 */
export default {
  orderDetails: [
    { query: { sn, type: 'ab' } },
    { role: Role.siteBoss, query: { sn } },
    { role: Role.driver, query: { sn, type: 'del' } },
  ],
  PlaceOrderList: { role: Role.placeBoss, isLocal: true },
  scanQrcodeDetails: { query: { o: sn, t: 2 } },
  chatShare: { role: 0, phone: { native: false }, query: { groupName: '滨江工地运输群', memberCount: 38 } },
  mapThinUnfold: { role: Role.placeBoss, query: { title: '东湖渣土场', lng: 114.15, lat: 22.58 } },
  orderList: [
    { query: truck },
    { role: Role.siteBoss, query: truck },
    { role: Role.carBoss, query: { ...truck, _projectId: 0 } },
    { query: { ...truck, type: 'nat' }, isLocal: true },
  ],
  DriverOrderList: { role: Role.driver, query: truck },
  statOrderList: [
    {},
    { role: Role.siteBoss, query: { type: 'update' } },
    { role: Role.carBoss, query: { type: 'del' } },
  ],
  statisticsCustom: { isLocal: true },
  statSearch: { query: { title: '车队1' } },
  scanInList: [{ site: 102 }, { site: 102, role: Role.siteBoss }],
  orderInManage: { site: 102 },
  scanInDetail: { site: 102, query: truck },
} satisfies Visits
