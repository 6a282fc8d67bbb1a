/*
 * Pages through the loadings held on the phone, 15 at a time, and keeps their total beside the
 * list. Each page request also asks for the count and starts loading that page's pictures. Answers
 * that are no longer the newest change neither total nor pictures.
 */
import { ref } from 'vue'
import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import type { ShownLoading } from '@/components/loadings/shownLoading'
import { useNativePictures } from '@/components/orders/pictures/pictures'
import { usePagedList } from '@/composables/usePagedList'
import { useDigMachineStore } from '@/store/digMachine'
import { useUserStore } from '@/store/user'
import { listOf } from '@/utils/loose'

/** The loadings of the chosen machine that the phone holds, with their pictures. */
export function useHeldLoadings() {
  const user = useUserStore()
  const machines = useDigMachineStore()
  const { imgBox, loadNativePictures, forgetPictures } = useNativePictures()
  const total = ref(0)

  const list = usePagedList<ShownLoading>(async (page, isNewest) => {
    const whose = { diggerId: String(machines.diggerInfo.digger_id), userId: String(user.info.id) }
    // Answers through a callback, so the rows don't wait for the total.
    jsbridge.DiggerNumber(whose, (reply) => {
      if (isNewest()) total.value = listOf(reply?.data).length
    })
    const reply = await ask(jsbridge.DiggerDetailCount, { ...whose, page, pageSize: 15 })
    // A failed reply rejects the page, whereas no reply at all gives an empty one.
    if (reply && !succeeded(reply)) throw reply
    const rows: ShownLoading[] = listOf(reply?.data?.list)
    if (isNewest()) loadNativePictures(rows.map(({ imgUrl }) => imgUrl))
    return { data: rows }
  })

  return { list, total, imgBox, forgetPictures }
}
