import { showSuccessToast, showToast } from 'vant'
import { oilApi, type FuelCardOrder } from '@/api/endpoints/oil'
import { tellFailure } from '@/api/tellFailure'
import { usePage } from '@/composables/usePage'
import { printCardTicket, printsCopies } from '@/print/otherTickets/cardTicket'
import { useAppStore } from '@/store/app'
import { asker } from '@/store/asker'
import { useOilStore } from '@/store/oil'
import { listOf, type Id } from '@/utils/loose'
import { CardStatus, GO_BACK_DETAIL_ID, GO_BACK_DETAIL_ID_CALLBACK, photosOf } from './cardOrder'

/** What can be done with the card order of the page. Each rejects when it has failed. */
export function useCardActions(reload: () => unknown) {
  const page = usePage()
  const app = useAppStore()
  const oil = useOilStore()

  /** Captures the current order before a request: the reply may come when the user has opened another. */
  function inHand() {
    const isHere = page.visit()
    const { id } = page.query.value
    function leave(key: string) {
      localStorage.setItem(key, id)
      if (isHere()) page.router.back()
    }
    return { id, isHere, leave }
  }

  /** A failed print doesn't fail the action on the order. */
  async function print(id: Id, reprint = 0) {
    const { oilPrintNum } = app
    const { showPrice } = oil
    try {
      const { data } = await oil.AC_getOrderDetail({ id })
      if (data && (reprint || printsCopies(oilPrintNum)))
        printCardTicket(data, oilPrintNum, showPrice, reprint)
    } catch (failure) {
      tellFailure(failure)
    }
  }

  return {
    async confirm(order: FuelCardOrder, sceneIng: string[]) {
      const { id, leave } = inHand()
      const img = JSON.stringify({ carPlateImg: photosOf(order).plate.join(), sceneIng })
      const reply = await oilApi.updateCardOrder({ id, img })
      if (reply.status !== 0) throw reply
      await print(id)
      leave(GO_BACK_DETAIL_ID)
    },

    async reprint(order: FuelCardOrder) {
      const { id, leave } = inHand()
      const printCount = listOf(order.print_history).length + 1
      const reply = await oilApi.addPrintHistory({ ...asker(), orderId: id, type: 2, printCount })
      if (reply.status !== 0) throw reply
      await print(id, printCount)
      leave(GO_BACK_DETAIL_ID)
    },

    async refund() {
      const { id, isHere } = inHand()
      await oil.AC_refund({ id, status: CardStatus.refunded })
      setTimeout(showSuccessToast, 200, '退款成功')
      if (isHere()) reload()
    },

    async sendBack() {
      const { id, leave } = inHand()
      await oil.AC_refund({ id, status: CardStatus.sentBack })
      setTimeout(showSuccessToast, 200, '打回成功')
      leave(GO_BACK_DETAIL_ID_CALLBACK)
    },

    async addPlate({ muck_user_id, car_plate_number }: FuelCardOrder) {
      await oil.AC_addCheckPlate({ bossId: muck_user_id, carPlate: car_plate_number })
      showToast('车牌添加成功')
    },
  }
}
