import { useOilStore } from '@/store/oil'
import { isLostNetwork } from '@/utils/failure'
import { is } from '@/utils/loose'
import { CardStatus } from '../cardOrder/cardOrder'

const changing = [
  'AC_oilOrderCreate',
  'AC_updateOilorder',
  'AC_oilOrderCancel',
  'AC_cancelConfirm',
  'AC_changeStork',
]

/** Calls back when any page has changed the station's orders or its stock. */
export function onStationChange(changed: () => void) {
  useOilStore().$onAction((action) => {
    const isRefund = action.name === 'AC_refund' && is(action.args[0].status, CardStatus.refunded)
    if (!isRefund && !changing.includes(action.name)) return
    action.after(changed)
    // After a network error the change may have been made anyway, with only the reply lost.
    action.onError((failure) => isLostNetwork(failure) && changed())
  })
}
