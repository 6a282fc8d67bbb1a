/*
 * Sends a new batch through `useCreation` and gives it the means to recognise that batch in the
 * site's list. The list is also loaded whenever the page is shown, so that the batches from before
 * the sale are known.
 */
import type { SoilTicketBatch } from '@/api/endpoints/place'
import type { NewBatch } from '@/api/endpoints/placeBoss'
import { useCreation } from '@/composables/useCreation'
import { onShown } from '@/composables/onShown'
import { useRows } from '@/composables/useRows'
import { usePlaceStore } from '@/store/place'
import { usePlaceBossStore } from '@/store/placeBoss'
import { is, type Id } from '@/utils/loose'

/** Sells a batch of soil tickets. */
export function useTicketSale() {
  const place = usePlaceStore()
  const batchesOf = (muckPlaceId?: Id) => place.AC_Place_batchList({ muckPlaceId })
  const earlier = useRows(() => batchesOf(place.project.id))
  onShown(() => void earlier.reload())

  return useCreation('soilTickets', {
    send: (batch: NewBatch) => usePlaceBossStore().AC_Place_createTicket(batch),
    // Asks for the site the batch was sent to, which need not be the one selected by now.
    newest: async ({ muckPlaceId }) => (await batchesOf(muckPlaceId)).data,
    // No id is compared: buyer, phone, project and count together must match, the count as a
    // number.
    isIt: (batch: SoilTicketBatch, sold) =>
      batch.mobile === sold.mobile &&
      batch.purchaser_name === sold.purchaserName &&
      batch.project_title === sold.projectTitle &&
      is(batch.count, Number(sold.count)),
    earlier: { idOf: (batch) => batch.batch_number, shown: () => earlier.data.value },
  })
}
