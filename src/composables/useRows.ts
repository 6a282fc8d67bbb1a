import { computed } from 'vue'
import { listOf } from '@/utils/loose'
import { useAnswer, type Loading } from './useAnswer'

/** `useAnswer` for a list that is read whole: whatever the reply holds, its data is a list without gaps. */
export function useRows<Row>(
  ask: (isNewest: () => boolean) => Promise<{ data: Row[] | null | undefined; status?: number }>,
  loading?: Loading,
) {
  const answer = useAnswer(async (isNewest) => {
    const reply = await ask(isNewest)
    return { ...reply, data: listOf(reply.data) }
  }, loading)

  return { ...answer, rows: computed(() => answer.data.value ?? []) }
}
