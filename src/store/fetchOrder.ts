import { useCommonStore } from './common'
import { listOf } from '@/utils/loose'

/** The server's order with this number, if any. Without a number the endpoint would list all orders. */
export async function fetchOrder(orderSn: string | undefined) {
  if (!orderSn) return undefined
  const { data } = await useCommonStore().AC_carCountList({ orderSn })
  return listOf(data).find(Boolean)
}
