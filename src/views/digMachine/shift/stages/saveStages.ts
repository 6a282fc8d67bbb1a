import { showToast } from 'vant'
import { tellFailure } from '@/api/tellFailure'
import { useSending } from '@/composables/useSending'
import { asker } from '@/store/asker'
import { useDigMachineStore, type StageEnd, type WorkStage } from '@/store/digMachine'
import { useDiggerBossStore } from '@/store/diggerBoss'
import { isOn, sameId, type Id } from '@/utils/loose'
import { dealData } from './stages'

/** Shared by all forms, so that the stages reach the server in the order in which they were saved. */
export const stageSaving = useSending(undefined, { rest: 1500 })

/** Always sends the whole list, so that the next save makes up for a lost one. */
async function sendStages(attendance_id: Id, isStaging: boolean) {
  const store = useDigMachineStore()
  await store.AC_setAttendanceBefore({ attendance_id, data: dealData(store.stagingData, isStaging) })
  showToast('保存工作阶段成功')
}

/** Closes the last stage and begins the next. The phone stores it without waiting for the server. */
export function handleSaveStaging(data: WorkStage, lastStageData?: StageEnd) {
  const store = useDigMachineStore()
  store.AC_setstaging({ data, lastStageData })
  return sendStages(store.WorkingInfo.id!, store.stagingType)
}

/** Right after clock-on, if the boss wants stages. */
export async function saveFirstStage(data: WorkStage, workId: Id) {
  const store = useDigMachineStore()
  const keep = () => store.stagingData.length || store.AC_setstaging({ data, flag: true, workId })

  // Store the stage before the request too, so that a lost answer or a reload can't lose it.
  if (isOn(store.bossConfig.stagingType)) keep()
  const { data: config } = await useDiggerBossStore()
    .AC_diggergetConfig(asker())
    .catch(() => ({ data: store.bossConfig }))
  if (!isOn(config?.stagingType) || !sameId(store.WorkingInfo.id, workId)) return
  keep()
  await sendStages(workId, true).catch(tellFailure)
}
