import { useAnswer, type Loading } from '@/composables/useAnswer'
import { useUserStore } from '@/store/user'
import { figuresLoading } from './figuresLoading'

/** A record of figures, empty when the reply has none. The last ones stay as long as the query is the same. */
export const useFigures = <Query, Figures extends object>(
  action: (query: Query) => Promise<{ data: Figures | null }>,
  query: () => NoInfer<Query>,
  loading?: Loading,
) =>
  useAnswer<Partial<Figures>>(async () => ({ data: (await action(query())).data ?? {} }), {
    ...figuresLoading,
    ...loading,
    subject: () => [useUserStore().info.id, query()],
  })
