/*
 * Lists visits to the pages of a soil-dumping place, for its boss and its administrator. Pages
 * that only need a chosen place get it stored, and those that follow a scan or a list are reached
 * by taps from the administrator's home page.
 */
import { Role } from '../../../src/utils/roles'
import type { Visits } from '../plan'

/**
 * Stands in for the choice of a place on the home page.
 */
const selected = { 'selected.placeProjectInfo': { id: 701, title: '坪山渣土场', create_user: { id: 7 } } }

/**
 * The common start of the ways through the gate; each entry appends its own taps.
 */
const atGate: [string, string] = ['/placeAdmin/home', '坪山渣土场']

/**
 * The batch numbers are strings because a number would lose the leading zeros of '00701000001'.
 */
export default {
  placeAdminProjectView: { stored: selected },
  placeConfig: { stored: selected },
  // A separate setting: an administrator on duty here could not go to the other site.
  plateCheck: { phone: { plates: ['粤BD12345'] }, via: ['/placeAdmin/home', '龙岗东湖渣土场', '扫描车牌'] },
  ticketCheck: [{ via: [...atGate, '扫描土票'] }, { via: [...atGate, '扫描小票'] }],
  ticketDetail: { role: Role.placeAdmin, via: [...atGate, '土票流水', '已关联'] },
  xpDetail: { role: Role.placeAdmin, via: [...atGate, '小票流水', '卸土区域'], isLocal: true },
  carDetail: { query: { id: 701001 } },
  placeBossProjectView: { stored: selected },
  ticketManage: [
    { role: Role.placeBoss, stored: selected },
    { role: Role.placeAdmin, stored: selected },
  ],
  generateTicket: { stored: selected },
  useRecord: { stored: selected, query: { batchNumber: '00701000001' } },
  printRecord: { stored: selected, query: { batchNumber: '00701000001' } },
  bossPlaceConfig: { stored: selected },
  uploadMuck: { stored: selected },
  createProject: [
    { role: Role.placeBoss, query: { creat: 1 }, isLocal: true },
    { role: Role.placeAdmin, stored: selected, query: { modify: 2 }, isLocal: true },
  ],
} satisfies Visits
