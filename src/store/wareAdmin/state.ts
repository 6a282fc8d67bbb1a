import type { YardServerOrder } from '@/api/endpoints/ware'
import type { CarTypeRow, ClientRow, YardConfiguration } from '@/api/endpoints/wareAdmin'
import type { MaterialProject } from '@/api/endpoints/wareBoss'
import { parseJson } from '@/utils/json'
import { WARE_ADMIN_PROJECT_CONFIG, WARE_ORDER_SN_2 } from '@/utils/local_key'
import type { Id } from '@/utils/loose'
import { userValue } from '@/utils/ownValue'
import { unitNames, type Direction } from '@/utils/yard'
import { newWeighing } from './weighing'

/** The yard where the administrator is on duty. */
export const dutyHere = userValue('wareWorkingInfoKey')
export const YARD_KEY = 'selected.wareProjectInfo'

export interface Choice {
  title: string
  id: Id
}

export interface Duty {
  /** The yard's id. */
  id?: Id
  worktime?: string
  /** "0" day, "1" night */
  workType?: string
}

/** Saved whole, for each yard. */
export type YardSettings = Record<string, unknown>

type ByDirection<Value> = Record<Direction, Value>

const asRecord = <Value>(value: Value) => (value && typeof value === 'object' ? value : ({} as Value))
const recordIn = <Value>(text: string | null) => asRecord(parseJson<Partial<Value>>(text, {}))
const stored = <Value>(key: string) => recordIn<Value>(localStorage.getItem(key))
const noRows = <Row>(): ByDirection<Row[]> => ({ in: [], out: [] })

function storedNumbers(): ByDirection<Record<Id, string>> {
  const numbers = stored<ByDirection<Record<Id, string>>>(WARE_ORDER_SN_2)
  return { in: asRecord(numbers.in ?? {}), out: asRecord(numbers.out ?? {}) }
}

export const state = () => ({
  /** Empty while off duty. */
  workProject: recordIn<Duty>(dutyHere.get()),
  /** The administrator's yards, the one of his duty first. */
  projectList: [] as MaterialProject[],
  /** The chosen yard, also the boss's; empty before one is chosen. */
  project: stored<MaterialProject>(YARD_KEY),
  config: stored<YardSettings>(WARE_ADMIN_PROJECT_CONFIG),

  projectConfigList: [] as YardConfiguration[],
  materialList: noRows<Choice>(),
  clientList: noRows<ClientRow>(),
  carTypeList: noRows<CarTypeRow>(),
  weightUnitList: Object.entries(unitNames).map(([id, title]): Choice => ({ id: Number(id), title })),

  /** The truck on the scale. Each scan begins a new record; a late reply still belongs to its own. */
  orderInfo: newWeighing(),
  /** When trucks were handed over whose order the phone hasn't confirmed yet. */
  unconfirmed: {} as Record<string, string>,
  /** The first weighing, while the second is made; of an out order too. */
  inOrderInfo: {} as Partial<YardServerOrder>,
  /** Order numbers fetched ahead, by yard. */
  sn: storedNumbers(),
  /** Link of the entry and the exit weighbridge: 0 connected */
  WagonStatus: { in: 1, out: 1 } as ByDirection<Id>,
})
