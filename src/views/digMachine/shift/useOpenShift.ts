import { showToast } from 'vant'
import { computed, reactive, ref, shallowRef, watch } from 'vue'
import type { DiggerAttendance } from '@/api/endpoints/digMachine'
import { usePage } from '@/composables/usePage'
import { asker } from '@/store/asker'
import { useDigMachineStore } from '@/store/digMachine'
import { sameId } from '@/utils/loose'

/**
 * Loads the open shift for a form. `build` runs only once the stored stages are known: a form built without
 * them would overwrite them, on the phone and on the server.
 */
export function useOpenShift(build: () => void) {
  const store = useDigMachineStore()
  const { router, visit } = usePage()
  const isHere = visit()
  const workOn = shallowRef<DiggerAttendance>()
  const isAsking = ref(true)
  const stages = ref<'reading' | 'ready' | 'failed'>('reading')

  async function readStages() {
    const { id } = store.WorkingInfo
    stages.value = 'reading'
    const isKnown =
      !!id && ((store.stagingType && store.stagingData.length > 0) || (await store.AC_getAppData()))
    if (!isHere() || String(id) !== String(store.WorkingInfo.id)) return
    stages.value = isKnown ? 'ready' : 'failed'
    if (isKnown) build()
  }

  async function askServer() {
    const { project_id_FK: projectId, digger_related } = store.diggerInfo
    const query = { ...asker(), projectId, diggerId: digger_related?.id }
    isAsking.value = true
    const reply = await store.AC_diggerGetUserAttendanceStatus(query).catch(() => null)
    isAsking.value = false
    if (!reply || !isHere()) return
    if (!reply.data?.id) {
      showToast('挖机上班状态异常，请联系老板')
      store.AC_resetStaging()
      return router.back()
    }
    workOn.value = reply.data
    if (!sameId(reply.data.id, store.WorkingInfo.id))
      store.AC_Dig_workingStatus({ ...reply.data, diggerId: reply.data.digger_id_FK })
  }

  const open = () => void Promise.all([readStages(), askServer()])
  open()
  watch(
    () => String(store.WorkingInfo.id),
    () => store.WorkingInfo.id && void readStages(),
  )

  return reactive({
    /** As the server tells it now, or else as it was last known. */
    record: computed(() => ({ ...store.WorkingInfo, ...workOn.value })),
    isAsking,
    stages,
    open,
  })
}

export type OpenShift = ReturnType<typeof useOpenShift>
