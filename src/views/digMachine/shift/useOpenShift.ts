import { showToast } from 'vant'
import { computed, reactive, ref, watch } from 'vue'
import { useAnswer } from '@/composables/useAnswer'
import { usePage } from '@/composables/usePage'
import { asker } from '@/store/asker'
import { useDigMachineStore } from '@/store/digMachine'

/**
 * The open shift, for a form. The server tells which shift is open, and the phone holds its stages. `build`
 * runs only once the stages are known: a form built without them would overwrite them, also on the server.
 */
export function useOpenShift(build: () => void) {
  const store = useDigMachineStore()
  const { router, visit } = usePage()
  const isHere = visit()
  const stages = ref<'reading' | 'ready' | 'failed'>('reading')
  const ask = () => {
    const { project_id_FK: projectId, digger_related } = store.diggerInfo
    return store.findShift({ ...asker(), projectId, diggerId: digger_related?.id })
  }
  const attendance = useAnswer(ask)

  const shiftId = () => String(store.WorkingInfo.id ?? '')

  async function readStages() {
    const id = shiftId()
    stages.value = 'reading'
    const isRead = !!id && (await store.AC_getAppData())
    if (!isHere() || id !== shiftId()) return
    stages.value = isRead ? 'ready' : 'failed'
    if (isRead) build()
  }

  async function askServer() {
    if (!(await attendance.reload()) || !isHere() || attendance.data.value?.id) return
    showToast('挖机上班状态异常，请联系老板')
    router.back()
  }

  const open = () => void Promise.all([readStages(), askServer()])
  open()
  watch(shiftId, (id) => id && readStages())

  return reactive({
    /** As the server tells it now, or else as it was last known. */
    record: computed(() => store.WorkingInfo),
    isAsking: computed(() => attendance.state.value === 'loading'),
    stages,
    open,
    /** Asks again if there was no answer. Rejects if there still is none. */
    async insist() {
      if (attendance.state.value === 'failed') await ask()
    },
  })
}

export type OpenShift = ReturnType<typeof useOpenShift>
