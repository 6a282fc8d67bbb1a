/*
 * Holds which size is marked and what is typed, apart from the order itself. `show` fills this
 * state from the order, `choose`, `type` and `clear` change only the state, and `store` alone
 * writes to the order.
 */
import { computed, reactive, ref } from 'vue'
import { useOrderStore } from '@/store/order'
import { plainNumber } from '@/store/order/releaseOrder'
import { useProjectStore } from '@/store/project'

/** The current truck's hopper size: one that the site offers, or another one that is typed. */
export function useSizeChoice() {
  const order = useOrderStore()
  const project = useProjectStore()

  const listed = computed(() =>
    project.Selected.projectConfig.in_out.carhopperList.map((size) => ({
      id: plainNumber(size),
      title: `${size} 方`,
    })),
  )
  const inOrder = computed(() => plainNumber(order.orderInfo.carhopper))
  const chosen = ref<'listed' | 'other'>()
  const typed = ref('')

  return reactive({
    listed,
    inOrder,
    chosen,
    typed,
    /** Marks the size that the order has. */
    show() {
      // With 10 and 15 on offer, an order with 12 gives "other" and the text "12". An order with 0
      // gives "listed" and an empty text.
      const isOther = inOrder.value !== '0' && !listed.value.some(({ id }) => id === inOrder.value)
      chosen.value = isOther ? 'other' : 'listed'
      typed.value = isOther ? inOrder.value : ''
    },
    clear() {
      chosen.value = undefined
      typed.value = ''
    },
    choose(kind: 'listed' | 'other') {
      chosen.value = kind
    },
    type(text: string) {
      typed.value = text
    },
    store(size: string) {
      // The size must be in the order before the price is calculated from it.
      order.setOrderCarHopper(size)
      order.AC_calcOrderPrice()
    },
  })
}

export type ChosenSize = ReturnType<typeof useSizeChoice>
