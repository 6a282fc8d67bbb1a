import type { Loading } from '@/composables/useAnswer'
import { usePage } from '@/composables/usePage'
import { useRows } from '@/composables/useRows'
import type { Id } from '@/utils/loose'

/** What the page's `id` names, read at each showing. The server answers with one record or with a list. */
export function useEntries<Entry>(
  ask: (query: { id: Id }) => Promise<{ data: Entry | Entry[] }>,
  loading?: Loading,
) {
  const page = usePage()
  const entries = useRows(async () => {
    const { id } = page.query.value
    const { data } = id ? await ask({ id }) : { data: [] }
    return { data: Array.isArray(data) ? data : [data] }
  }, loading)

  page.onShown(() => void entries.reload())
  return entries
}
