/*
 * Lists the visits the sweep makes to these pages, with an array where one page is opened in
 * several ways. A `via` begins at an address and continues with the texts to tap, so the app
 * itself builds the final address.
 */
import { Role } from '../../../src/utils/roles'
import type { Visits } from '../plan'

/**
 * With `via`, the walker adds no query of its own, which is why carBorrWorkDetails has its
 * parameters written out in the address there.
 */
export default {
  carmanage: [{ query: { type: 'true' } }, {}],
  companydetails: { query: { type: 'true' } },
  statisticalWater: { query: { title: '白班一组', id: 1 } },
  searchInfo: { query: { car_unm: '粤BD12345' } },
  carBorrWorkDetails: { query: { driverId: 3, driverTitle: '刘德福', roleId: Role.driver } },
  carBorrdriverWorkInfo: [
    { isLocal: true },
    { via: ['/carBoss/carBorrWorkDetails?driverId=23&driverTitle=徐海涛&roleId=3', '打卡详情'] },
  ],
  repairApply: [
    { role: Role.driver, isLocal: true },
    { role: Role.driver, via: ['/driver/home', '粤BD12345', '补录'] },
  ],
  muckManage: { role: Role.carBoss, query: { type: 1 } },
} satisfies Visits
