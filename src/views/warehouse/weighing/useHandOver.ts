import { showNotify } from 'vant'
import { jsbridge } from '@/api/jsbridge'
import { recordPlateRelease } from '@/api/plateCheck'
import { usePage } from '@/composables/usePage'
import { useWareAdminStore } from '@/store/wareAdmin'
import { failureText } from '@/utils/failure'
import { directions, type Form } from './weighings'

/** Gives each weighing to the phone once, however often the user taps, leaves and comes back. */
export function useHandOver({ direction, step }: Form, leave: () => void) {
  const page = usePage()
  const yard = useWareAdminStore()

  return async function handOver() {
    const { orderInfo } = yard
    const { plateNumber, state } = orderInfo
    if (state !== 'ready') return
    try {
      await yard[directions[direction].handOver[step]]()
      jsbridge.speak({ speakContent: `${plateNumber}放行成功` })
      showNotify({ type: 'success', message: `【${plateNumber}】放行成功!` })
      if (direction === 'out') void recordPlateRelease(plateNumber)
    } catch (failure) {
      showNotify({ type: 'danger', message: `【${plateNumber}】${failureText(failure, '放行失败')}` })
    }
    // The next truck may be on the scale by now.
    if (orderInfo === yard.orderInfo && !page.isAway()) leave()
  }
}
