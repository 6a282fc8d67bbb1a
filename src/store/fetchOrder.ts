import { useCommonStore } from './common'
import { listOf } from '@/utils/loose'

/** The server's order of this number, if it has one. Asked without a number it would list all orders. */
export async function fetchOrder(orderSn: string | undefined) {
  if (!orderSn) return undefined
  const { data } = await useCommonStore().AC_carCountList({ orderSn })
  return listOf(data).find(Boolean)
}
