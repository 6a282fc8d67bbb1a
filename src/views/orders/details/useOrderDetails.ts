/*
 * Supplies the details page with one order, read from the phone or from the server, together with
 * its pictures and unloading data. The loading functions don't fetch directly: they put a closure
 * into `question` and reload the shared `answer`, which runs it. `refresh` repeats the load for
 * whatever order is shown, so after a step it concerns the neighbour.
 */
import { showToast } from 'vant'
import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import type { NativeSiteOrder } from '@/api/endpoints/order'
import { tellFailure } from '@/api/tellFailure'
import { useUnloadings } from '@/components/maps/tracks/useUnloadings'
import { fetchOrder } from '@/store/fetchOrder'
import { heldPictures, useNativePictures } from '@/components/orders/pictures/pictures'
import { withLoading } from '@/components/orders/siteOrder'
import { useAnswer } from '@/composables/useAnswer'
import { useCommonStore } from '@/store/common'
import { useProjectStore } from '@/store/project'
import { listOf } from '@/utils/loose'

type Question = (isNewest: () => boolean) => Promise<NativeSiteOrder | undefined>

/** The order on the page. Loading it and stepping to a neighbour share one `useAnswer`: the latest wins. */
export function useOrderDetails(isHeld: () => boolean) {
  const { loadingList, askUnloading, forgetUnloadings } = useUnloadings()
  const { imgBox, loadNativePictures, forgetPictures } = useNativePictures()

  // Has to be assigned before `answer.reload`, because the callback below reads it when it runs.
  let question: Question
  const answer = useAnswer(async (isNewest) => ({ data: await question(isNewest) }))

  async function fromPhone(sn: string) {
    const reply = await ask(jsbridge.carCountInfoFromSn, { sn })
    // A missing reply isn't treated as a failure; it ends in an undefined order.
    if (reply && !succeeded(reply)) throw reply
    const order = reply?.data
    if (order) loadNativePictures(heldPictures(order))
    return order
  }

  async function fromServer(sn: string) {
    if (sn) askUnloading(sn)
    const order = await fetchOrder(sn)
    return order && withLoading(order)
  }

  function get_data(sn = '', { keep = false } = {}) {
    // `keep` leaves the pictures in place, as a refresh of the same order wants.
    if (!keep) forgetPictures()
    question = () => {
      forgetUnloadings()
      // `isHeld` is asked when the question runs, not when the composable is set up.
      return isHeld() ? fromPhone(sn) : fromServer(sn)
    }
    void answer.reload({ keep })
  }

  /** Steps to the same truck's abnormal order before or after this one. */
  function checkedOrder(shown: NativeSiteOrder, near: 'last' | 'next') {
    // `isNewest` guards the messages below, so a step that was overtaken by a later request tells
    // the user nothing.
    question = async (isNewest) => {
      try {
        const { data } = await useCommonStore().AC_getNearOrder({
          projectId: shown.project_id_FK ?? useProjectStore().Selected.id,
          carPlateNumber: shown.car_plate_number,
          finishTime: shown.finish_time ?? '',
          near,
          normal: '0',
        })
        const [neighbour] = listOf(data)
        if (!neighbour && isNewest()) showToast('没有更多了')
        // A copy of the record, so that its track is requested again.
        return neighbour ?? { ...shown }
      } catch (failure) {
        if (isNewest()) tellFailure(failure)
        // Returning the shown order makes a failed step count as an answer, and the page keeps its
        // content.
        return shown
      }
    }
    void answer.reload()
  }

  function refresh() {
    const shown = answer.data.value
    // Does nothing until an order has been loaded, as there is no number to ask for.
    if (shown) get_data(shown.order_sn, { keep: true })
  }

  return { answer, loadingList, imgBox, get_data, checkedOrder, refresh }
}
