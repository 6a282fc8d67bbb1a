import { showDialog, showNotify } from 'vant'
import { jsbridge } from '@/api/jsbridge'
import { recordPlateRelease } from '@/api/plateCheck'
import { PATIENCE, tellUnconfirmed } from '@/composables/unconfirmed'
import { usePage } from '@/composables/usePage'
import { useWareAdminStore } from '@/store/wareAdmin'
import { failureText } from '@/utils/failure'
import { directions, type Form } from './weighings'

let unread: string[] = []

/** Stays until it is read, whatever page comes next: the truck may have gone without an order. */
function tellLateFailure(message: string) {
  unread.push(message)
  void showDialog({ message: unread.join('\n'), closeOnPopstate: false }).then(() => (unread = []))
}

/** Gives each weighing to the phone once, however often the user taps, leaves and comes back. */
export function useHandOver({ direction, step }: Form, leave: () => void) {
  const page = usePage()
  const yard = useWareAdminStore()

  return async function handOver() {
    const { orderInfo } = yard
    const { plateNumber, state } = orderInfo
    if (state !== 'ready') return
    page.later(PATIENCE, () => {
      if (orderInfo.state !== 'busy') return
      tellUnconfirmed(plateNumber)
      leave()
    })
    /** False once the user has left, or the next truck is on the scale. */
    const isAwaited = () => orderInfo === yard.orderInfo && !page.isAway()
    try {
      await yard[directions[direction].handOver[step]]()
      jsbridge.speak({ speakContent: `${plateNumber}放行成功` })
      showNotify({ type: 'success', message: `【${plateNumber}】放行成功!` })
      if (direction === 'out') void recordPlateRelease(plateNumber)
    } catch (failure) {
      const message = `【${plateNumber}】${failureText(failure, '放行失败')}`
      if (isAwaited()) showNotify({ type: 'danger', message })
      else tellLateFailure(message)
    }
    if (isAwaited()) leave()
  }
}
