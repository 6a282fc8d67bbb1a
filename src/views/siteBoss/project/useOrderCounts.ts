import { dayRange } from '@/components/calendar/ranges'
import { figuresLoading } from '@/components/statistics/figuresLoading'
import { useAnswer } from '@/composables/useAnswer'
import { useAdminStore } from '@/store/admin'
import { useCommonStore } from '@/store/common'
import { useProjectStore } from '@/store/project'
import { useUserStore } from '@/store/user'

/** How many orders of each kind the selected site has, and who is on duty there. */
export function useOrderCounts() {
  const queryOf = (days: Date[]) => ({
    roleId: useUserStore().info.selectedRole,
    workType: useCommonStore().workType.id,
    projectId: useProjectStore().Selected.id,
    ...dayRange(days),
  })
  let query: ReturnType<typeof queryOf>
  const isAsked = (days: Date[]) => JSON.stringify(queryOf(days)) === JSON.stringify(query)

  const counts = useAnswer(() => useAdminStore().Admin_MyOrderCount({ ...query }), figuresLoading)

  /** The old numbers stay during the request, unless they are those of another site, day or shift. */
  function count(days: Date[]) {
    const keep = isAsked(days)
    query = queryOf(days)
    return counts.reload({ keep })
  }

  return { counts, count, isAsked }
}
