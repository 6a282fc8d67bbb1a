import { showNotify } from 'vant'
import { computed, ref } from 'vue'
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
  /** The scan whose reply is pending. Kept per scan, so that it doesn't block the next truck. */
  const awaited = ref<number>()
  const state = computed(() => {
    if (awaited.value === yard.scan) return 'busy'
    return yard.isHandedOver ? 'done' : 'ready'
  })

  async function handOver() {
    if (state.value !== 'ready') return
    const { scan } = yard
    const { plateNumber } = yard.orderInfo
    awaited.value = scan
    try {
      await yard[directions[direction].handOver[step]]()
      jsbridge.speak({ speakContent: `${plateNumber}放行成功` })
      showNotify({ type: 'success', message: `【${plateNumber}】放行成功!` })
      if (direction === 'out') void recordPlateRelease(plateNumber)
    } catch (failure) {
      showNotify({ type: 'danger', message: `【${plateNumber}】${failureText(failure, '放行失败')}` })
    }
    if (scan !== yard.scan) return
    awaited.value = undefined
    if (!page.isAway()) leave()
  }

  return { state, handOver }
}
