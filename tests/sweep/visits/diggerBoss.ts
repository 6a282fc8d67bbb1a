/*
 * Lists visits to the pages around a digger's owner. Many start from the machine list and tap
 * their way on, while others open directly with a stored machine or a query.
 */
import { Role } from '../../../src/utils/roles'
import type { Visits } from '../plan'

/**
 * The address of the list and the machine to tap there. Without the tuple type this would be a
 * string[], which promises no first entry, and the walker needs the first one as its address.
 */
const MACHINE: [string, string] = ['/diggerBoss/diggerManage', 'A01']
/**
 * This key has a capital D, unlike `selected.diggerInfo` in digMachine.ts, so the two are separate
 * entries.
 */
const OPENED = { 'selected.DiggerInfo': { id: 701, number: 'A01', machine_uuid: 'T701', bind_status: 1 } }

/**
 * The walker turns query values into text with String(), which would make "[object Object]" of an
 * object. So workApprovalDetails passes its `data` as JSON.
 */
export default {
  configurationWorking: [{}, { role: Role.diggerAdmin, query: { type: 'admin' } }],
  diggerBossContentOrType: [1, 2, 3, 4, 5, 6, 7].map((type) => ({ query: { type } })),
  attendanceDetails: [{ query: { driverId: 10, driverTitle: '李铁牛' } }, { role: Role.diggerDriver }],
  diggerProjectView: { via: ['/diggerBoss/home', '坪山文化中心基坑工程'] },
  diggerAdminProjectView: { via: ['/diggerAdmin/home', '坪山文化中心基坑工程'] },
  diggerBossProjectStatInfo: { via: ['/diggerBoss/home', '数据统计'] },
  videoMonitoring: { via: ['/diggerBoss/diggerManage', '视频监控'] },
  realTimeVideo: { query: { machine_uuid: 'T702', number: 'A02', cameral_device_serial: 'CAM702' } },
  DiggerCreateDigger: [{ isLocal: true }, { via: [...MACHINE, '编辑'] }],
  diggerGetOne: { via: MACHINE },
  machineWorkTime: { via: [...MACHINE, '更多'] },
  workTimeDetail: { query: { uuid: 'T701' } },
  fuelSeach: { stored: OPENED, query: { id: 701, title: 'A01' } },
  fuelList: { stored: OPENED },
  fuelDetail: { isLocal: true },
  diggerMapLocat: { stored: { TRV_IS_SITE_DIGGER: 1 } },
  diggerMapTrack: { via: [...MACHINE, '行驶轨迹'] },
  workApprovalDetails: {
    query: { data: JSON.stringify({ id: 900_010, status: 0, start_time: '2026-03-02 08:00:00' }) },
    isLocal: true,
  },
} satisfies Visits
