import { showToast } from 'vant'
import { tellFailure } from '@/api/tellFailure'
import { useSending } from '@/composables/useSending'
import { asker } from '@/store/asker'
import { useDigMachineStore, type StageEnd, type WorkStage } from '@/store/digMachine'
import { useDiggerBossStore } from '@/store/diggerBoss'
import { isOn, sameId } from '@/utils/loose'
import { dealData } from './stages'

/** Shared by all forms, so that the stages reach the server in the order in which they were saved. */
export const stageSaving = useSending(undefined, { rest: 1500 })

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

/** Right after clock-on: saves the first stage if the boss wants stages. He may have decided so just now. */
export async function saveFirstStage(data: WorkStage) {
  const store = useDigMachineStore()
  const { id } = store.WorkingInfo
  const wantsStages = () => isOn(store.bossConfig.stagingType)
  const keep = () => store.stagingData.length || store.AC_setstaging({ data })

  // Before the question too, so that neither a lost answer nor a reload can lose the stage.
  if (wantsStages()) keep()
  const isWanted = await useDiggerBossStore()
    .AC_diggergetConfig(asker())
    .then((reply) => isOn(reply.data?.stagingType), wantsStages)
  if (!isWanted || !sameId(store.WorkingInfo.id, id)) return
  keep()
  await sendStages(true).catch(tellFailure)
}
