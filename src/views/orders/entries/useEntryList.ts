import { dayRange } from '@/components/calendar/ranges'
import { usePagedList } from '@/composables/usePagedList'
import { useProjectStore } from '@/store/project'

/** The first entries of a period: the valid ones (1), or the deleted ones (-1). */
export function useEntryList(status: 1 | -1, filter: { days: Date[]; plate?: string }) {
  const project = useProjectStore()
  return usePagedList(async (page) => {
    const of = { projectId: project.Selected.id, ...dayRange(filter.days), plateNumber: filter.plate }
    const { data } = await project.AC_getInCarDetailsList({ ...of, status, pageSize: 15, page })
    return { data, last_page: 1 }
  })
}
