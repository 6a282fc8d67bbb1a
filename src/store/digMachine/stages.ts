import { readPhoneCopy } from '@/api/dualRead'
import { removeNativeKey, saveNativeJSON } from '@/api/nativeStore'
import { isOn, listOf, type Id } from '@/utils/loose'
import type { Switch } from '@/utils/config'
import { useUserStore } from '@/store/user'

/** What is known of a stage only when the next one begins. */
export interface StageEnd {
  order_count?: Id
  hours?: Id
  workEndTime?: string
  workEnd?: string
}

/** A part of a shift with one kind of work. */
export interface WorkStage extends StageEnd {
  selectWorkTypeId?: Id
  selectWorkContentIds?: Id[]
  /** Whether its kind of work counts hours, and loadings. */
  show_hours?: Switch
  show_count?: Switch
  workStartTime?: string
  /** As shown, like `workEnd`: "次日00:05:00". */
  workStart?: string
  create_time?: string
  remark?: string
  imgs?: string[]
}

interface Stages {
  WorkingInfo: { id?: Id }
  stagingType: boolean
  stagingData: WorkStage[]
}

interface Staging {
  type?: Switch
  data?: WorkStage
  lastStageData?: StageEnd
}

const keyOf = (shiftId: Id | undefined, member: 'stagingType' | 'stagingData') =>
  `${useUserStore().info.id}_${shiftId}${member}`

const ignore = () => {}

/** The stages of the shift, in memory and on the phone. */
export const stageActions = {
  AC_setstaging(this: Stages, { type, data, lastStageData = {} }: Staging) {
    const { id } = this.WorkingInfo
    if (isOn(type)) {
      this.stagingType = true
      saveNativeJSON(keyOf(id, 'stagingType'), true).catch(ignore)
    }
    if (!data) return
    const { order_count, hours, workEndTime, workEnd } = lastStageData
    const closed = this.stagingData
      .slice(-1)
      .map((last) => ({ ...last, order_count, hours, workEndTime, workEnd }))
    this.stagingData = [...this.stagingData.slice(0, -1), ...closed, data]
    saveNativeJSON(keyOf(id, 'stagingData'), this.stagingData).catch(ignore)
  },

  /**
   * Reads the stages from the phone, unless they are known. A late answer replaces neither newer stages nor
   * another shift's. False when the phone doesn't answer: it may still hold stages.
   */
  async AC_getAppData(this: Stages) {
    if (this.stagingType && this.stagingData.length) return true
    const { id } = this.WorkingInfo
    const shiftId = () => this.WorkingInfo.id
    const answered = await Promise.all([
      readPhoneCopy<Switch>(keyOf(id, 'stagingType'), shiftId, (type) => (this.stagingType = isOn(type))),
      readPhoneCopy<WorkStage[]>(
        keyOf(id, 'stagingData'),
        () => `${shiftId()} ${this.stagingData.length}`,
        // Ignore a stored list that is shorter than the one in memory: its last save has failed.
        (stages) => listOf(stages).length >= this.stagingData.length && (this.stagingData = listOf(stages)),
      ),
    ])
    return answered.every(Boolean)
  },

  /** The phone's keys contain the shift's id, so call this before the working record is cleared. */
  AC_deleteAppData(this: Stages) {
    if (!this.stagingType) return
    const { id } = this.WorkingInfo
    removeNativeKey(keyOf(id, 'stagingType')).then(() => (this.stagingType = false), ignore)
    removeNativeKey(keyOf(id, 'stagingData')).then(() => (this.stagingData = []), ignore)
  },

  AC_resetStaging(this: Stages) {
    this.stagingType = false
    this.stagingData = []
  },
}
