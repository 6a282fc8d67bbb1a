/*
 * Runs an AI check from start to result. `prepare` resets the page each time it is shown and loads
 * the target, `start` launches the check, and `poll` repeats until the task is finished and
 * `openResult` moves on. Every wait for the server is followed by a test that the same visit is
 * still going on, so an old reply neither changes the state nor navigates.
 */
import { computed, ref } from 'vue'
import type { CheckTask } from '@/api/endpoints/orderCheck'
import { tellFailure } from '@/api/tellFailure'
import { useAnswer } from '@/composables/useAnswer'
import { usePage } from '@/composables/usePage'
import { useSiteBossStore } from '@/store/siteBoss'
import { failureText } from '@/utils/failure'
import { is } from '@/utils/loose'
import { dayText } from '@/utils/time'
import { markTwoStepsBack } from './wayBack'

const FINISHED = 2
const POLL_PAUSE = 5000
const START_PAUSE = 1500

/** Starts an AI check of the chosen order, and opens the result. Leaving the page stops the polling. */
export function useOrderCheck() {
  const siteBoss = useSiteBossStore()
  const { router, later, visit, onShown } = usePage()

  const isRunning = ref(false)
  const isLocked = ref(false)
  /** Why the last poll has failed. */
  const trouble = ref('')

  function askTarget() {
    const { order_sn = '', finish_time, project_id_FK } = siteBoss.orderInfo
    // The order's finishing day serves as both ends of the range.
    const day = dayText(finish_time)
    return siteBoss.AC_orderGetTarget({ order_sn, finish_time: [day, day], project_id: project_id_FK })
  }
  const target = useAnswer(askTarget)

  async function prepare() {
    const isHere = visit()
    // A start that was left midway returns without unlocking, so the locks are cleared here.
    isRunning.value = isLocked.value = false
    trouble.value = ''
    siteBoss.siteboss_set_taskInfo({})
    if (!siteBoss.orderInfo.order_sn) return
    if (!(await target.reload()) && isHere()) tellFailure(target.cause.value, target.failure.value)
  }
  onShown(() => void prepare())

  async function openResult(task_id: string, task: CheckTask) {
    isRunning.value = false
    siteBoss.siteboss_set_taskInfo(task)
    const query = { task_id, sn: siteBoss.orderInfo.order_sn }
    // The router resolves to a failure when the navigation is prevented, and to nothing when it
    // succeeds. The mark is set only on success, or it would be left behind for a later visit.
    const wasCancelled = await router.push({ name: 'aiAnalyseResult', query })
    if (!wasCancelled) markTwoStepsBack()
  }

  async function poll(task_id: string) {
    const isHere = visit()
    try {
      const reply = await siteBoss.AC_orderCheckGetTaskDetail({
        task_id,
        page: 1,
        pageSize: 10,
        data_type: 1,
      })
      if (!isHere()) return
      trouble.value = ''
      const task = reply.data?.task_info
      if (task && is(task.status, FINISHED)) return void openResult(task_id, task)
    } catch (failure) {
      if (!isHere()) return
      // A failed poll isn't the end: the reason is shown and the next poll is scheduled as usual.
      trouble.value = failureText(failure, '暂时查不到检测进度，正在重试')
    }
    // Scheduled only after the reply, so two polls of one run don't overlap however slow the
    // server is.
    later(POLL_PAUSE, () => void poll(task_id))
  }

  async function start() {
    // Two flags, because the lock covers the request and a short pause after it, whereas
    // `isRunning` lasts until the result opens.
    if (isRunning.value || isLocked.value) return
    const isHere = visit()
    isLocked.value = true
    try {
      // The target may have failed to load or may lack an id; it is then asked for once more.
      const task_id = target.data.value?.task_id ?? (await askTarget()).data?.task_id
      if (!isHere()) return
      await siteBoss.AC_orderCheckStart({ task_id })
      if (!isHere()) return
      isRunning.value = true
      void poll(String(task_id))
    } catch (failure) {
      if (!isHere()) return
      tellFailure(failure, '出错了')
    }
    // Reached after success and failure alike. After a failure this allows another try; after a
    // success `isRunning` still bars one.
    later(START_PAUSE, () => (isLocked.value = false))
  }

  return { loading: computed(() => target.state.value === 'loading'), isRunning, isLocked, trouble, start }
}
