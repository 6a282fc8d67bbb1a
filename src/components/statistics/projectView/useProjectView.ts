import { computed, ref, shallowRef } from 'vue'
import { statRange } from '@/components/calendar/statRange'
import { useReturnMark } from '@/composables/useReturnMark'
import { useProjectStore } from '@/store/project'
import { GO_BACK_PRO_VIEW } from '@/utils/local_key'

export type Days = [first: Date, last: Date]

const today = (): Days => [new Date(), new Date()]

interface ProjectView {
  /** Loads every panel; with "changeDate" they keep their tabs. A false among the outcomes is a failure. */
  load(days: Days, mode?: 'changeDate'): Promise<unknown>
  /** Called when the user comes back from a page opened with the return mark. Without it nothing reloads. */
  onReturn?(days: Days): unknown
  /** Whose figures the page shows. */
  subject?(): unknown
}

/** The days of a page with the figures of one site: today at a fresh visit, kept on a return. */
export function useProjectView({
  load,
  onReturn,
  subject = () => useProjectStore().Selected.id,
}: ProjectView) {
  const range = shallowRef(today())
  const isCalendarOpen = ref(false)

  function show(days: Days, mode?: 'changeDate') {
    range.value = days
    void load(days, mode)
  }

  const { openDetails } = useReturnMark(GO_BACK_PRO_VIEW, {
    subject,
    onFresh: () => show(today()),
    onReturn: () => void onReturn?.(range.value),
  })

  return {
    range,
    /** For the `v-bind` of a calendar bar. */
    calendar: computed(() => ({
      default_date: range.value,
      onOnConfirm: (choice: Parameters<typeof statRange>[0]) => show(statRange(choice), 'changeDate'),
      onOpen: () => (isCalendarOpen.value = true),
      onClose: () => (isCalendarOpen.value = false),
    })),
    /** For `<PullToReload v-bind>`. */
    pull: computed(() => ({ reload: () => load(range.value, 'changeDate'), disabled: isCalendarOpen.value })),
    /** Opens a page from which the user comes back to the same days and tab. */
    open: openDetails,
  }
}
