/*
 * Loads what one machine's camera has of a chosen day and derives the time segments and figures
 * from it. `load` sets the date and then starts three independent requests, for the work times,
 * the files and the loading analysis. Each reads the current machine and date when it starts, so
 * nothing is handed over between them, and none waits for another.
 */
import { showNotify } from 'vant'
import { computed, ref, shallowRef, watch, type Ref } from 'vue'
import { digMachineApi, type PowerRecord } from '@/api/endpoints/digMachine'
import type { ApiReply } from '@/api/request'
import { segmentsOf } from '@/components/workTime/segments'
import { figuresFrom } from '@/components/statistics/figures'
import { usePage } from '@/composables/usePage'
import { useRows } from '@/composables/useRows'
import type { MonitoredMachine } from '@/store/diggerBoss'
import { is, listOf } from '@/utils/loose'
import { dayText } from '@/utils/time'
import { loadingCount } from './analysis/analysis'
import { videoBaseUrl, workFigures } from './camera'
import { recordingsOf } from './playback/recordings'

/** The server answers a day without data with an error status, which counts as empty here. */
const unlessRefused = <Data>({ status, data }: ApiReply<Data>) => ({ data: is(status, 0) ? data : null })

/** What a machine's camera has of one day: work times, recordings and the analysis of its loading. */
export function useCameraDay(machine: Ref<MonitoredMachine>) {
  const page = usePage()
  const currentDate = ref('')
  const hasAnalysis = computed(() => is(machine.value.loading_analysis, 1))
  // A function rather than a constant, so that each request takes the serial number of the machine
  // shown at that moment.
  const camera = () => ({ machine_uuid: machine.value.cameral_device_serial ?? '' })

  const work = useRows(() =>
    digMachineApi
      .getWorkTimeMachinesRecords({ ...camera(), work_date: currentDate.value })
      .then(unlessRefused),
  )
  const batteryStatus = shallowRef<PowerRecord[]>([])
  const files = useRows(async (isNewest) => {
    // Emptied first, so that battery records of the day loaded before don't stand beside the new
    // day's files.
    batteryStatus.value = []
    const { data } = unlessRefused(await digMachineApi.getAnalysis({ ...camera(), date: currentDate.value }))
    // These records lie outside the rows that `useRows` returns, so a late answer must be kept
    // here from overwriting a newer one.
    if (isNewest()) batteryStatus.value = listOf(data?.batteryStatus)
    return { data: recordingsOf(listOf(data?.tasks), videoBaseUrl(machine.value)) }
  })
  const analysis = useRows(
    async () => {
      const { id } = machine.value
      // Without an id or the analysis no request goes out, and the result is an empty list.
      if (!id || !hasAnalysis.value) return { data: [] }
      return unlessRefused(await digMachineApi.getAiLoadingByDay({ digger_id: id, date: currentDate.value }))
    },
    { wording: '装车分析获取失败' },
  )

  const timeSegments = computed(() => segmentsOf(work.rows.value[0]))
  // A day without time segments is passed on as `undefined`, which `workFigures` treats as an
  // empty day.
  const figures = computed(() => [
    ...figuresFrom(work.data.value, workFigures(timeSegments.value.length ? work.rows.value[0] : undefined)),
    ...(hasAnalysis.value
      ? figuresFrom(analysis.data.value, [
          { label: '总装车数', value: loadingCount(analysis.rows.value), unit: '车' },
        ])
      : []),
  ])

  watch(files.state, (state) => {
    if (state === 'failed' && !page.isAway()) showNotify({ type: 'warning', message: '网络异常，稍后重试！' })
  })

  return {
    currentDate,
    hasAnalysis,
    work,
    files,
    analysis,
    timeSegments,
    figures,
    videoTasks: files.rows,
    batteryStatus,
    /** Without a `day` it loads today. */
    load(day?: string) {
      // Must be set before the reloads, since their requests read it.
      currentDate.value = dayText(day || undefined)
      void work.reload()
      void files.reload()
      void analysis.reload()
    },
  }
}
