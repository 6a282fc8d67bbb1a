import { computed } from 'vue'
import { listOf } from '@/utils/loose'
import { useAnswer, type Asking } from './useAnswer'

/** `useAnswer` for an unpaged list: whatever the reply holds, the data is an array without null entries. */
export function useRows<Row>(
  ask: (isNewest: () => boolean) => Promise<{ data: Row[] | null | undefined; status?: number }>,
  asking?: Asking,
) {
  const answer = useAnswer(async (isNewest) => {
    const reply = await ask(isNewest)
    return { ...reply, data: listOf(reply.data) }
  }, asking)

  return { ...answer, rows: computed(() => answer.data.value ?? []) }
}
