import { showToast } from 'vant'
import { computed, shallowRef, watch, type Ref } from 'vue'
import { tellFailure } from '@/api/tellFailure'
import { checkFleetBoss, hasAgreed, rememberAgreement } from '@/components/hailing/agreement'
import { useForm } from '@/components/form/useForm'
import { askQuestion } from '@/components/sheets/question'
import { stayWhile } from '@/composables/stayWhile'
import { useCreation } from '@/composables/useCreation'
import { useLock } from '@/composables/useLock'
import { usePage } from '@/composables/usePage'
import { useSending } from '@/composables/useSending'
import { useCarHailingStore } from '@/store/carHailing'
import { carHailingViewGoBack } from '@/utils/local_key'
import { sleep } from '@/utils/time'
import { roleAndSite } from '../roleAndSite'
import { problemOf, requestOf, type OrderForm } from './orderForm'
import type { Freight } from './useFreight'

/** Milliseconds for reading one message before the next takes its place. */
const READING_TIME = 1500

/** The buttons below a loaded form: a site boss saves or ends his order, a fleet boss accepts it. */
export function useOrderActions(form: Ref<OrderForm | undefined>, freight: Freight) {
  const hailing = useCarHailingStore()
  const page = usePage()
  const publish = useCreation(hailing.AC_carHailing_createCarOrder, ({ title }) => title)
  const { point } = useForm()
  const tap = useSending()
  const request = useSending()
  stayWhile(request.sending)
  const { isLocked: isResting, lock: rest } = useLock(1000)
  /** What the user has begun and must sign for first. The agreements are shown meanwhile. */
  const unsigned = shallowRef<() => unknown>()
  watch(form, () => (unsigned.value = undefined))
  const isBusy = computed(
    () => tap.sending.value || request.sending.value || !!unsigned.value || isResting.value,
  )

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

  /** Leads back to the list. */
  async function change(action: () => Promise<unknown>, message: string) {
    // Without its mark the list that led here is read again.
    localStorage.removeItem(carHailingViewGoBack)
    if (!(await request.send(action))) return false
    showToast(message)
    hailing.MU_set_carHailing_orderInfo({ public: true })
    page.router.back()
    return true
  }

  async function submit() {
    const order = requestOf(form.value!, roleAndSite())
    const freightFailure = freight.listconfirm().catch((failure: unknown) => failure)
    const [send, word] = order.taskSn ? [hailing.AC_carHailing_createCarOrder, '编辑'] : [publish, '发布']
    if (await change(() => send(order), `${word}成功`)) rememberAgreement()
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
    const end = { ...roleAndSite(), taskSn: form.value!.task!.task_sn, taskStatus: '3' }
    void askQuestion({
      title: '提示',
      text: [{ text: '您确定项目施工完毕，提前结束订单？', colour: 'bad' }],
      action: () => change(() => hailing.AC_carHailing_orderStatus(end), '操作成功'),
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
    save: () => tap.send(save),
    accept: () => tap.send(accept, { lost: '网络信号差，请检查网络!' }),
  }
}
