import type { Asker, WorkItem } from '@/api/endpoints/digMachine'
import { post } from '@/api/request'
import type { Switch } from '@/utils/config'
import type { Id } from '@/utils/loose'

/** How an excavator boss lets his drivers work. */
export interface DiggerBossConfig {
  /** "1" hours by hand, "2" with the tilt sensor */
  workHourType?: Id
  /** Work times are shown to the minute. */
  effectiveTime?: unknown
  /** A loading asks for soil type, car type and volume, on the sites of `projectIds`. */
  fill?: Switch
  projectIds?: Id[]
  /** On unless 0 or false, like `squares`. */
  soilType?: Switch
  squares?: Switch
  /** A loading asks for a weigh photo. */
  weight?: Switch
  onSiteTransport?: Switch
  /** A shift is saved in stages. */
  stagingType?: Switch
  /** "1" to "5": see `refreshIntervalMs`. */
  refreshTime?: string
  /** Loadings less than `abNormalLoadingTime` minutes apart (5 when absent) are marked. */
  oftenLoading?: Switch
  abNormalLoadingTime?: Id
  /** A driver's change or deletion of a loading needs approval, unless false. */
  editIsApprove?: Switch
  delIsApprove?: Switch
  /** 1: administrators help to manage machines. */
  assistManage?: Id
  /** 1: they all get every new machine. */
  autoAssign?: Id
  /** An administrator's user id → his machines. */
  assignedMachines?: Record<Id, Id[]> | null
  /** Codes joined by ",". */
  permissions?: string
  /** The asking administrator's codes; answered only to `getMyPermissions`. */
  myPermissions?: string
  [setting: string]: unknown
}

interface NewWorkItem extends Asker {
  title?: string
  /** "1" a kind of work, "2" a content */
  type?: Id
  hours?: boolean
  count?: boolean
  /** The text of an item without a type. */
  items?: string
}

/** Status 1 enables, -1 disables. */
type StatusChange = Asker & { id: Id; status: Id }

export const settingsApi = {
  diggergetConfig: post('/diggerapi/digger/getConfig')<
    { userId: Id; roleId: Id; getMyPermissions?: 1 },
    DiggerBossConfig | null
  >,
  diggersetConfig: post('/diggerapi/digger/setConfig')<
    Asker & { config: DiggerBossConfig },
    DiggerBossConfig | null
  >,
  /** An administrator's codes, joined by ",". */
  getPermissions: post('/diggerapi/digger/getPermissions')<
    Asker,
    { permissions?: string | null; digger_boss_id?: Id } | null
  >,
  /** The administrators of `ids` get the codes; all others lose theirs. */
  setPermissions: post('/diggerapi/digger/setPermissions', { isCancelToken: true })<{
    ids: Id[]
    permissions: string
    userId: Id
  }>,

  getWorkMatters: post('/diggerapi/digger/diggerItems')<Asker, WorkItem[] | null>,
  addWorkMatters: post('/diggerapi/digger/addDiggerItems')<NewWorkItem>,
  deleteWorkMatters: post('/diggerapi/digger/updateDiggerItems')<StatusChange>,
  editDiggerItems: post('/diggerapi/digger/editDiggerItems')<StatusChange>,
  addCompany: post('/diggerapi/digger/addCompany')<Asker & { title: string }>,
  editCompany: post('/diggerapi/digger/editCompany')<StatusChange>,
  /** The firms that refuel the boss's machines. */
  getCompanyList: post('/diggerapi/digger/getCompanyList')<
    { userId: Id; roleId: Id; status: Id },
    { id: Id; title: string }[] | null
  >,
}
