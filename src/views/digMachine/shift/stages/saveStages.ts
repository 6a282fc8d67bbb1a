import { showToast } from 'vant'
import { tellFailure } from '@/api/tellFailure'
import { useSending } from '@/composables/useSending'
import { asker } from '@/store/asker'
import { useDigMachineStore, type StageEnd, type WorkStage } from '@/store/digMachine'
import { useDiggerBossStore } from '@/store/diggerBoss'
import { outcomeOf } from '@/utils/failure'
import { parseJson } from '@/utils/json'
import { isOn } from '@/utils/loose'
import { userValue } from '@/utils/ownValue'
import { dealData, startingAt } from './stages'

/** Shared by all forms, so that the stages reach the server in the order in which they were saved. */
export const stageSaving = useSending({ rest: 1500 })

/** Always sends the whole list, so that the next save makes up for a lost one. */
async function sendStages(isStaging: boolean) {
  const store = useDigMachineStore()
  const data = dealData(store.stagingData, isStaging)
  await store.AC_setAttendanceBefore({ attendance_id: store.WorkingInfo.id!, data })
  showToast('保存工作阶段成功')
}

/** Closes the last stage and begins the next. The phone stores it without waiting for the server. */
export function handleSaveStaging(data: WorkStage, lastStageData?: StageEnd) {
  const store = useDigMachineStore()
  store.AC_setstaging({ data, lastStageData })
  return sendStages(store.stagingType)
}

const firstStage = userValue('work_digger_up')

/** Notes the first stage before the request, so that it outlives a lost answer and a killed app. */
export async function clockOnWith<Reply>(stage: WorkStage, clockOn: () => Promise<Reply>) {
  const isRetry = firstStage.get() !== null
  firstStage.set(JSON.stringify(stage))
  try {
    return await clockOn()
  } catch (failure) {
    // Refused again, the shift may have begun with the last try.
    if (!isRetry && outcomeOf(failure) === 'refused') firstStage.remove()
    throw failure
  }
}

/** Whether the boss wants stages: he may have decided so just now. Undefined if he can't be asked. */
export async function wantsStages() {
  if (isOn(useDigMachineStore().bossConfig.stagingType)) return true
  const ask = useDiggerBossStore().AC_diggergetConfig(asker())
  return ask.then(
    ({ data }) => isOn(data?.stagingType),
    () => undefined,
  )
}

/** Once the shift has begun: saves its first stage if the boss wants stages and it has none. */
export async function saveFirstStage() {
  const store = useDigMachineStore()
  if (firstStage.get() === null) return
  const isWanted = await wantsStages()
  const noted = firstStage.get()
  const { id, start_time } = store.WorkingInfo
  if (isWanted === undefined || noted === null || !id) return
  firstStage.remove()
  if (!isWanted || store.stagingData.length) return
  const data = { ...parseJson<WorkStage>(noted, {}), ...startingAt(start_time, start_time) }
  store.AC_setstaging({ type: true, data })
  await sendStages(true).catch(tellFailure)
}
