/*
 * Sends the changes of a card order to the oil store and prints its ticket where one is due.
 * Confirming, reprinting and sending back capture the order's id and the visit first, do their
 * request, and go back only if that visit still lasts, while a refund stays on the page. If the
 * first request fails, nothing is printed and the page isn't left.
 */
import { showSuccessToast, showToast } from 'vant'
import type { FuelCardOrder } from '@/api/endpoints/oil'
import { tellFailure } from '@/api/tellFailure'
import { usePage } from '@/composables/usePage'
import { printCardTicket, printsCopies } from '@/print/otherTickets/cardTicket'
import { useAppStore } from '@/store/app'
import { asker } from '@/store/asker'
import { useOilStore } from '@/store/oil'
import { listOf, type Id } from '@/utils/loose'
import { CardStatus, photosOf } from './cardOrder'

/** What can be done with the card order of the page. Each rejects when it has failed. */
export function useCardActions() {
  const page = usePage()
  const app = useAppStore()
  const oil = useOilStore()

  /** Captures the current order before a request: the reply may come when the user has opened another. */
  function inHand() {
    const isHere = page.visit()
    return { id: page.query.value.id, leave: () => isHere() && page.router.back() }
  }

  /** A failed print doesn't fail the action on the order. */
  async function print(id: Id, reprint = 0) {
    // Read before the request, so a setting changed while it runs doesn't alter this ticket.
    const { oilPrintNum } = app
    const { showPrice } = oil
    try {
      const { data } = await oil.AC_getOrderDetail({ id })
      // A reprint above 0 prints even where printsCopies says no.
      if (data && (reprint || printsCopies(oilPrintNum)))
        printCardTicket(data, oilPrintNum, showPrice, reprint)
    } catch (failure) {
      tellFailure(failure)
    }
  }

  return {
    async confirm(order: FuelCardOrder, sceneIng: string[]) {
      const { id, leave } = inHand()
      // Keeps the plate photos the order already has and replaces the scene photos.
      const img = JSON.stringify({ carPlateImg: photosOf(order).plate.join(), sceneIng })
      await oil.AC_confirmCardOrder({ id, img })
      await print(id)
      leave()
    },

    async reprint(order: FuelCardOrder) {
      const { id, leave } = inHand()
      // The history lists earlier prints: with two of them this is number 3, and 1 without any.
      const printCount = listOf(order.print_history).length + 1
      await oil.AC_reprintCardOrder({ ...asker(), orderId: id, type: 2, printCount })
      await print(id, printCount)
      leave()
    },

    async refund() {
      await oil.AC_refund({ id: page.query.value.id, status: CardStatus.refunded })
      setTimeout(showSuccessToast, 200, '退款成功')
    },

    async sendBack() {
      const { id, leave } = inHand()
      await oil.AC_refund({ id, status: CardStatus.sentBack })
      setTimeout(showSuccessToast, 200, '打回成功')
      leave()
    },

    async addPlate({ muck_user_id, car_plate_number }: FuelCardOrder) {
      await oil.AC_addCheckPlate({ bossId: muck_user_id, carPlate: car_plate_number })
      showToast('车牌添加成功')
    },
  }
}
