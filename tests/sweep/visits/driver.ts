/*
 * Lists visits to the driver's pages, most of them reached by taps from the driver's home page.
 */
import { Role } from '../../../src/utils/roles'
import type { Visits } from '../plan'

/**
 * The order of the texts in `via` matters: each is looked for on the page that the tap before it
 * has opened.
 */
export default {
  driverProjectView: { via: ['/driver/home', '粤BD12345'] },
  repairOrderDetail: [
    { role: Role.driver, isLocal: true },
    { role: Role.driver, via: ['/driver/home', '粤BD12345', '补录流水', '补录时间'] },
  ],
  driverMachineWork: { via: ['/driver/home', '粤BD12345', '下班打卡'], isLocal: true },
  driverWorkInfo: { isLocal: true },
  driverCarDispatch: { via: ['/driver/home', '运输任务'] },
  driverCarDispatchDetail: { query: { id: 5 }, localTabs: ['路线地图'] },
} satisfies Visits
