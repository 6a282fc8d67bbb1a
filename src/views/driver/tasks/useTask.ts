import { computed, ref, watch } from 'vue'
import { driverApi, type DispatchTask } from '@/api/endpoints/driver'
import { ask, isUnanswered, jsbridge, succeeded } from '@/api/jsbridge'
import { onOrderShown } from '@/components/orders/onOrderShown'
import { useAnswer } from '@/composables/useAnswer'
import { usePage } from '@/composables/usePage'
import { latestOnly } from '@/utils/latestOnly'
import { isRerouted } from './task'

const RELOAD_MS = 300_000

/** The task that the page's query names, kept fresh while it is shown. `onStart`: a visit begins. */
export function useTask(onStart: () => void) {
  const page = usePage()
  const isPushed = computed(() => Boolean(page.query.value.pushid || page.query.value.pushId))
  /** A push message can open this page while nobody is signed in on the phone. */
  const account = ref<'asked' | 'present' | 'absent'>('asked')

  const answer = useAnswer(async (): Promise<{ data: DispatchTask | null | undefined }> => {
    const { id } = page.query.value
    if (!id) return { data: null }
    const reply = await driverApi.getTaskDetail({ id })
    return { ...reply, data: reply.data ?? answer.data.value }
  })
  const task = answer.data
  /** With `keep` a failure shows nothing, and the task stays on the screen. */
  const loadTask = answer.reload

  const newest = latestOnly()
  async function start() {
    const [isNewest, isHere] = [newest(), page.visit()]
    function enter(isSignedIn: boolean) {
      if (!isNewest() || !isHere()) return
      account.value = isSignedIn ? 'present' : 'absent'
      if (isSignedIn) void loadTask()
    }
    onStart()
    if (!isPushed.value) return enter(true)
    account.value = 'asked'
    const reply = await ask(jsbridge.GetApplyTokenInfo, {}, (late) => succeeded(late) || enter(false))
    // If the phone doesn't answer, trust the user that the router guard has already checked.
    enter(!reply || isUnanswered(reply) || succeeded(reply))
  }
  onOrderShown(page, () => void start())
  page.onShown(() =>
    page.every(RELOAD_MS, () => void (account.value === 'present' && loadTask({ keep: true }))),
  )

  const tipKey = () => `carDispatch_routeTipDismissed_${task.value?.id}`
  const hasTip = ref(false)
  watch(task, (now) => (hasTip.value = !!now && isRerouted(now) && localStorage.getItem(tipKey()) !== '1'))

  function dismissTip() {
    localStorage.setItem(tipKey(), '1')
    hasTip.value = false
  }

  return { isPushed, account, answer, task, loadTask, hasTip, dismissTip }
}
