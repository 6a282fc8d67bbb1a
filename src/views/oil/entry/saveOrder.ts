import { showSuccessToast, showToast } from 'vant'
import { askQuestion } from '@/components/sheets/question'
import { useAppStore } from '@/store/app'
import { useOilStore } from '@/store/oil'
import { isSame, type SentOrder } from '@/store/oil/orders'
import { failureText } from '@/utils/failure'
import { vehicleOf } from '../details/fuelRecord'

/** Another order of the same vehicle that may not have been saved. */
export const unsavedTwin = (order: SentOrder) =>
  useOilStore().ownUnsaved.find((one) => vehicleOf(one) === vehicleOf(order) && !isSame(one)(order))

/** A vehicle whose order seems lost is easily recorded anew, and would then pay twice. */
export const confirmSecond = (twin: SentOrder) =>
  askQuestion({
    title: '重复提示',
    text: [
      { text: vehicleOf(twin), colour: 'main' },
      `已有未保存的工单（${twin.timestamp?.slice(11, 16)}），确定再录入一单吗？`,
    ],
    note: '如是同一次加油，请返回重新提交该工单',
  })

/** Saves an order. By the time of the answer another may be in hand, so every message names the vehicle. */
export async function saveOrder(order: SentOrder) {
  const vehicle = vehicleOf(order)
  try {
    const saved = await useOilStore().AC_oilOrderCreate(order)
    if (JSON.stringify(saved) !== JSON.stringify(order))
      showToast(`${vehicle}已按修改前的内容保存，请在工单详情中修改`)
    else if (useAppStore().oilPrintNum !== '0') showSuccessToast(`${vehicle}保存成功`)
  } catch (failure) {
    throw { errmsg: `${vehicle}：${failureText(failure, '网络信号差，请检查!')}` }
  }
}
