import { showToast } from 'vant'
import { computed, shallowRef, watch, type Ref } from 'vue'
import { tellFailure } from '@/api/tellFailure'
import { checkFleetBoss, hasAgreed, rememberAgreement } from '@/components/hailing/agreement'
import { useForm } from '@/components/form/useForm'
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

/** The buttons below a loaded form: a site boss saves or ends his order, a fleet boss accepts it. */
export function useOrderActions(form: Ref<OrderForm | undefined>, freight: Freight) {
  const hailing = useCarHailingStore()
  const page = usePage()
  const publish = usePublishing()
  const { point } = useForm()
  const { sending, send } = useSending()
  const { isLocked: isResting, lock: rest } = useLock(1000)
  /** What the user has begun and must sign for first. The agreements are shown meanwhile. */
  const unsigned = shallowRef<() => unknown>()
  watch(form, () => (unsigned.value = undefined))
  const isBusy = computed(() => sending.value || !!unsigned.value || isResting.value)

  /** Guards code after an `await`: the user may have left by then, or opened another order. */
  function visit() {
    const [isHere, shown] = [page.visit(), form.value]
    return () => isHere() && form.value === shown
  }

  async function onceSigned(goOn: () => unknown) {
    const isHere = visit()
    const isSigned = await hasAgreed()
    if (!isHere()) return
    if (isSigned) await goOn()
    else unsigned.value = goOn
  }

  /** Leads back to the list, which then loads anew. */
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

  async function save() {
    const problem = problemOf(form.value!)
    if (problem) return point(problem)
    freight.check()
    await (form.value!.task ? submit() : onceSigned(submit))
  }

  function finishEarly() {
    const request = { ...roleAndSite(), taskSn: form.value!.task!.task_sn, taskStatus: '3' }
    void askQuestion({
      title: '提示',
      text: [{ text: '您确定项目施工完毕，提前结束订单？', colour: 'bad' }],
      action: () => change(hailing.AC_carHailing_orderStatus(request), '操作成功').catch(tellFailure),
    })
  }

  async function accept() {
    const isHere = visit()
    const { task_sn: taskSn } = form.value!.task!
    // Not awaited: when the page can't be loaded, the router tells the user.
    const choosePlates = () => void page.router.push({ name: 'carHailingPlateChange', query: { taskSn } })
    await checkFleetBoss()
    if (isHere()) await onceSigned(choosePlates)
  }

  return {
    unsigned,
    isBusy,
    finishEarly,
    save: () => send(save),
    accept: () => send(accept, { lost: '网络信号差，请检查网络!' }),
  }
}
