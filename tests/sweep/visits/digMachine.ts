/*
 * Lists visits to the digger pages. They reach their machine in one of three ways: by taps from
 * the home page, by a stored selection, or by an id in the query.
 */
import { Role } from '../../../src/utils/roles'
import type { Visits } from '../plan'

/**
 * The selection that a tap on a machine would otherwise leave behind. The walker stores it again
 * before each visit, so a page that clears it doesn't spoil the next one.
 */
const onMachine = { stored: { 'selected.diggerInfo': { digger_id: 701, digger_related: { number: 'A01' } } } }

/**
 * Each `map` gives one visit per value: DigMachineWork opens with type=1 up to type=4. The dates
 * of flowStatistic lie so far apart that the day of the run falls between them.
 */
export default {
  digMachineProjectView: { via: ['/digMachine/home', 'A01'], localTabs: ['装车记录'] },
  digMachineLoadingConfig: { via: ['/digMachine/home', 'A01', '装车拍照'] },
  ForLoading: onMachine,
  LoadedSoil: [
    { ...onMachine, query: { type: 1 } },
    { ...onMachine, query: { type: 3 }, isLocal: true },
  ],
  digMachineOrderInfo: { role: Role.diggerDriver, query: { id: 700_001, isPrint: 'true' } },
  DigMachineEditOrderInfo: { role: Role.diggerDriver, query: { id: 700_001, projectId: 105 } },
  digMachineMoreOrderInfo: { role: Role.diggerBoss, query: { diggerId: 701 } },
  diggerStatisticsCustom: { role: Role.diggerBoss, isLocal: true },
  flowStatistic: { query: { digId: 701, startDate: '2020-01-01 00:00:00', endDate: '2099-01-01 00:00:00' } },
  DigMachineWork: [1, 2, 3, 4].map((type) => ({ query: { type } })),
  diggerWorkInfo: [900_010, 900_020, 900_030, 900_050].map((id) => ({
    role: Role.diggerBoss,
    query: { id, type: 1 },
  })),
  diggerWorkTimeInfo: { role: Role.diggerBoss, isLocal: true },
  RefuelingDetails: { via: ['/digMachine/refuelingDeclaration', '查看数据', '昨天'] },
} satisfies Visits
