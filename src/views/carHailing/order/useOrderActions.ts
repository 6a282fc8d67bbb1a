import { showToast } from 'vant'
import { computed, ref, type Ref } from 'vue'
import { tellFailure } from '@/api/tellFailure'
import { checkFleetBoss, hasAgreed, rememberAgreement } from '@/components/hailing/agreement'
import { askQuestion } from '@/components/sheets/question'
import { useLock } from '@/composables/useLock'
import { usePage } from '@/composables/usePage'
import { useSending } from '@/composables/useSending'
import { useCarHailingStore } from '@/store/carHailing'
import { carHailingViewGoBack } from '@/utils/local_key'
import { sleep } from '@/utils/time'
import { roleAndSite } from '../roleAndSite'
import { problemOf, requestOf, type OrderForm } from './orderForm'
import type { Freight } from './useFreight'
import { usePublishing } from './usePublishing'

/** Milliseconds for reading one message before the next takes its place. */
const READING_TIME = 1500

/** What the buttons below a loaded form do. */
export function useOrderActions(form: Ref<OrderForm | undefined>, freight: Freight) {
  const hailing = useCarHailingStore()
  const page = usePage()
  const publish = usePublishing()
  const { sending, send } = useSending()
  const agreeing = ref(false)
  const { isLocked: isResting, lock: rest } = useLock(1000)
  const isBusy = computed(() => sending.value || agreeing.value || isResting.value)

  /** Guards code after an `await`: the user may have left by then, or opened another order. */
  function visit() {
    const [isHere, shown] = [page.visit(), form.value]
    return () => isHere() && form.value === shown
  }

  async function change(request: Promise<unknown>, message: string) {
    const isHere = visit()
    await request
    showToast(message)
    localStorage.removeItem(carHailingViewGoBack)
    hailing.MU_set_carHailing_orderInfo({ public: true })
    if (isHere()) page.later(100, page.router.back)
  }

  async function submit() {
    const request = requestOf(form.value!, roleAndSite())
    const freightFailure = freight.listconfirm().catch((failure: unknown) => failure)
    const saving = request.taskSn ? hailing.AC_carHailing_createCarOrder(request) : publish(request)
    await change(saving, `${request.taskSn ? '编辑' : '发布'}成功`)
      .then(rememberAgreement)
      .catch(tellFailure)
    rest()
    void Promise.all([freightFailure, sleep(READING_TIME)]).then(([failure]) => {
      if (failure) tellFailure(failure, '运费保存失败')
    })
  }

  function choosePlates() {
    void page.router.push({ name: 'carHailingPlateChange', query: { taskSn: form.value?.task?.task_sn } })
  }

  /** Calls `goOn` at once if the agreements are signed, else after their dialog. */
  async function onceAgreed(goOn: () => unknown, check?: () => Promise<void>) {
    const isHere = visit()
    await check?.()
    const isSigned = await hasAgreed()
    if (!isHere()) return
    if (isSigned) await goOn()
    else agreeing.value = true
  }

  async function save() {
    const problem = problemOf(form.value!)
    if (problem) return showToast(problem)
    freight.check()
    await (form.value!.task ? submit() : onceAgreed(submit))
  }

  function finishEarly() {
    const request = { ...roleAndSite(), taskSn: form.value!.task!.task_sn, taskStatus: '3' }
    void askQuestion({
      title: '提示',
      text: [{ text: '您确定项目施工完毕，提前结束订单？', colour: 'bad' }],
      action: () => change(hailing.AC_carHailing_orderStatus(request), '操作成功').catch(tellFailure),
    })
  }

  return {
    agreeing,
    isBusy,
    submit,
    choosePlates,
    finishEarly,
    save: () => isBusy.value || send(save),
    accept: () => send(() => onceAgreed(choosePlates, checkFleetBoss), { lost: '网络信号差，请检查网络!' }),
  }
}
