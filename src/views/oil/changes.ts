import { useOilStore } from '@/store/oil'
import { is, type Id } from '@/utils/loose'
import { CardStatus } from './cardOrder/cardOrder'

// By the time of an answer the page that has asked may be left, so all pages that show the record listen.

const changing: (keyof ReturnType<typeof useOilStore>)[] = [
  'AC_oilOrderCreate',
  'AC_updateOilorder',
  'AC_oilOrderCancel',
  'AC_cancelConfirm',
  'AC_changeStork',
]

/** Calls back when any page may have changed the station's orders or its stock: also when the answer got lost. */
export function onStationChange(changed: () => void) {
  useOilStore().$onAction((action) => {
    const isRefund = action.name === 'AC_refund' && is(action.args[0].status, CardStatus.refunded)
    if (!isRefund && !changing.includes(action.name)) return
    action.after(changed)
    action.onError(changed)
  })
}

/** Calls back with the status of a card order that has changed, or that has just been read. */
export function onCardOrderChange(changed: (id: Id | undefined, status: Id) => void) {
  useOilStore().$onAction(({ name, args, after }) => {
    if (name === 'AC_confirmCardOrder') after(() => changed(args[0].id, CardStatus.completed))
    if (name === 'AC_refund') after(() => changed(args[0].id, args[0].status))
    // The answer to a change may have been lost.
    if (name === 'AC_getOrderDetail')
      after(({ data }) => {
        const status = data?.status ?? ''
        if (status !== '') changed(data?.id, status)
      })
  })
}

/** Calls back when a stock record has got another remark. */
export function onStockRemark(changed: (id: Id | undefined, remarks: string) => void) {
  useOilStore().$onAction(({ name, args, after }) => {
    if (name === 'AC_oilStocktRemark')
      after(({ status }) => status === 0 && changed(args[0].id, args[0].remarks))
  })
}
