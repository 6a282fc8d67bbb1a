import type { Ref } from 'vue'
import type { DiggerLoading } from '@/api/endpoints/order'
import type { Answer } from '@/composables/useAnswer'

/** The loading order that an order is linked to, and those that it can be linked to instead. */
export interface LoadingLink {
  linked: Ref<DiggerLoading | undefined>
  loadings: Ref<DiggerLoading[]>
  /** For `AnswerFrame`: the loading orders, or why there are none. */
  offered: Answer<DiggerLoading[]>
  /** There is nothing to choose. */
  isFixed: Ref<boolean>
  /** The one that a released order has had all along. */
  own?: DiggerLoading
  link: (loading?: DiggerLoading) => void
}

/** An order's own loading order may come without its id. */
export const keyOf = (loading?: DiggerLoading) => loading?.digger_loading_number || loading?.id

export const unknownLoading = '未找到该装车单'
