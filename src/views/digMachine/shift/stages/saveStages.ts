import { showToast } from 'vant'
import { tellFailure } from '@/api/tellFailure'
import { useSending } from '@/composables/useSending'
import { useDigMachineStore, type StageEnd, type WorkStage } from '@/store/digMachine'
import { useDiggerBossStore } from '@/store/diggerBoss'
import { ownIdentity } from '@/store/diggerBoss/actingBoss'
import { isOn, sameId, type Id } from '@/utils/loose'
import { dealData } from './stages'

/** Outlives a form: the stages reach the server in the order of their saves. */
export const stageSaving = useSending(undefined, { rest: 1500 })

/** The whole list goes each time, so that a save that was lost is made good by the next. */
async function sendStages(attendance_id: Id, isStaging: boolean) {
  const store = useDigMachineStore()
  await store.AC_setAttendanceBefore({ attendance_id, data: dealData(store.stagingData, isStaging) })
  showToast('保存工作阶段成功')
}

/** Closes the last stage and begins the next: on the phone at once, whatever the server will say. */
export function handleSaveStaging(data: WorkStage, lastStageData?: StageEnd) {
  const store = useDigMachineStore()
  store.AC_setstaging({ data, lastStageData })
  return sendStages(store.WorkingInfo.id!, store.stagingType)
}

/** Right after clock-on, if the boss wants stages. */
export async function saveFirstStage(data: WorkStage, workId: Id) {
  const store = useDigMachineStore()
  const keep = () => store.stagingData.length || store.AC_setstaging({ data, flag: true, workId })

  // Neither a lost answer nor a reload while it is awaited may cost the stage.
  if (isOn(store.bossConfig.stagingType)) keep()
  const { data: config } = await useDiggerBossStore()
    .AC_diggergetConfig(ownIdentity())
    .catch(() => ({ data: store.bossConfig }))
  if (!isOn(config?.stagingType) || !sameId(store.WorkingInfo.id, workId)) return
  keep()
  await sendStages(workId, true).catch(tellFailure)
}
