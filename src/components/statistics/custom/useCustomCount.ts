import { proxyRefs, ref, shallowRef } from 'vue'
import { useAnswer } from '@/composables/useAnswer'
import { useReturnMark } from '@/composables/useReturnMark'
import { useSending } from '@/composables/useSending'
import { latestOnly } from '@/utils/latestOnly'
import { GO_BACK_PRO_VIEW } from '@/utils/local_key'
import type { Id } from '@/utils/loose'
import { noConditions, type Conditions } from './conditions'

interface Counting<Options, Result> {
  siteId: () => Id | undefined
  /** What the sheet offers. */
  askOptions: () => Promise<{ data: Options | null | undefined }>
  askResult: (conditions: Conditions) => Promise<{ data: Result }>
  /** Called when the counts for new conditions are shown. */
  onCounted?: (conditions: Conditions) => void
}

const wording = '网络信号差，请检查!'

/** The state of a page of custom statistics; `CustomFrame` draws it. Only a return from its details keeps it. */
export function useCustomCount<Options, Result>({
  siteId,
  askOptions,
  askResult,
  onCounted,
}: Counting<Options, Result>) {
  const isChoosing = ref(false)
  const submitted = shallowRef(noConditions())
  const result = shallowRef<Result>()
  const options = useAnswer(askOptions, { wording, toast: true })
  const newest = latestOnly()
  const { sending, send } = useSending({ wording })

  /** Sets conditions and counts together, so that the page never shows a mismatched pair. */
  function show(conditions: Conditions, counts?: Result) {
    submitted.value = conditions
    result.value = counts
    isChoosing.value = false
    onCounted?.(conditions)
  }

  function reset() {
    newest()
    show(noConditions())
  }

  const { openDetails } = useReturnMark(GO_BACK_PRO_VIEW, {
    subject: siteId,
    onFresh() {
      reset()
      void options.reload()
    },
  })

  return proxyRefs({
    isChoosing,
    submitted,
    result,
    options: options.data,
    sending,
    reset,
    openDetails,
    /** Opens or closes the sheet. */
    choose: (isOpen: boolean) => {
      if (isOpen && options.state.value === 'failed') void options.reload()
      isChoosing.value = isOpen
    },
    submit: (conditions: Conditions) =>
      send(async () => {
        const isNewest = newest()
        const { data } = await askResult(conditions)
        if (isNewest()) show(conditions, data)
      }),
  })
}

export type CustomCount = ReturnType<typeof useCustomCount<unknown, unknown>>
