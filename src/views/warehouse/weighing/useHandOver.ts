/*
 * Sends a weighing to the phone and copes with an answer that is late, bad or never comes.
 * handOver notes the truck in yard.unconfirmed, runs the store action for its direction and step,
 * and drops the note once that settles. A timer runs beside it, so a silent phone doesn't keep the
 * user on the form.
 */
import { showDialog, showNotify } from 'vant'
import { jsbridge } from '@/api/jsbridge'
import { recordPlateRelease } from '@/api/plateCheck'
import { askQuestion } from '@/components/sheets/question'
import { PATIENCE, tellUnconfirmed } from '@/composables/unconfirmed'
import { usePage } from '@/composables/usePage'
import { useWareAdminStore } from '@/store/wareAdmin'
import { failureText } from '@/utils/failure'
import { timeText } from '@/utils/time'
import { directions, type Form } from './weighings'

let unread: string[] = []

/** Stays until it is read, whatever page comes next: the truck may have gone without an order. */
function tellLateFailure(message: string) {
  // Vant has one shared dialog, so a later failure has to repeat the texts that are still unread.
  unread.push(message)
  void showDialog({ message: unread.join('\n'), closeOnPopstate: false }).then(() => (unread = []))
}

const mayRepeat = (plateNumber: string, time: string) =>
  askQuestion({
    title: '提示',
    text: [
      `【${plateNumber}】已于`,
      { text: time, colour: 'bad' },
      '提交放行，手机尚未确认。再次提交可能重复，是否继续？',
    ],
  })

/** Gives each weighing to the phone once, however often the user taps, leaves and comes back. */
export function useHandOver({ direction, step }: Form, leave: () => void) {
  const page = usePage()
  const yard = useWareAdminStore()

  return async function handOver() {
    const { orderInfo } = yard
    const { plateNumber, state } = orderInfo
    if (state !== 'ready') return
    // Direction and step are part of the key, so a truck's second weighing isn't taken for a
    // repeat of its first.
    const truck = `${direction} ${step} ${plateNumber}`
    const time = yard.unconfirmed[truck]
    if (time && !(await mayRepeat(plateNumber, time))) return

    const isHere = page.visit()
    setTimeout(() => {
      if (orderInfo.state !== 'busy') return
      tellUnconfirmed(plateNumber)
      if (isHere()) leave()
    }, PATIENCE)
    yard.unconfirmed[truck] = timeText()
    try {
      await yard[directions[direction].actions[step]]()
      jsbridge.speak({ speakContent: `${plateNumber}放行成功` })
      showNotify({ type: 'success', message: `【${plateNumber}】放行成功!` })
      if (direction === 'out') void recordPlateRelease(plateNumber)
      // Also when it was scanned again meanwhile.
      if (plateNumber === yard.orderInfo.plateNumber && !page.isAway()) leave()
    } catch (failure) {
      const message = `【${plateNumber}】${failureText(failure, '放行失败')}`
      if (orderInfo !== yard.orderInfo || page.isAway()) return tellLateFailure(message)
      showNotify({ type: 'danger', message })
      leave()
    } finally {
      // Runs after success and failure alike. While the phone is silent the note stays, and
      // another try asks first.
      delete yard.unconfirmed[truck]
    }
  }
}
