/*
 * Loads the checks of the order held in the store and the detail of one of them. `show` sets the
 * record and reloads; the loader then fetches that record's detail, or first looks up the latest
 * record when none was given. The page's open kind follows each newly loaded detail.
 */
import { ref } from 'vue'
import type { CheckTask, OrderCheckDetail, OrderCheckRecord } from '@/api/endpoints/orderCheck'
import { useAnswer } from '@/composables/useAnswer'
import { usePagedList } from '@/composables/usePagedList'
import { useSiteBossStore } from '@/store/siteBoss'
import { listOf, toNumber } from '@/utils/loose'
import { firstKind, Kind } from './findings'

/** One check with all that it has found. */
export interface Check {
  record: OrderCheckRecord
  detail: OrderCheckDetail
  task: CheckTask
  isNormal: boolean
}

/** The checks of the chosen order, and the one that is shown. */
export function useCheckResult() {
  const siteBoss = useSiteBossStore()
  /** The kind of finding that is open. */
  const kind = ref(Kind.频繁放行)
  // Not reactive: a new value takes effect only through the reload in `show`.
  let chosen: OrderCheckRecord | undefined

  async function askRecords(page: number) {
    const { order_sn } = siteBoss.orderInfo
    if (order_sn) return (await siteBoss.AC_getTaskList({ order_sn, page, pageSize: 5, byOrderSn: 1 })).data
  }

  const check = useAnswer<Check>(async (isNewest) => {
    const record = chosen ?? listOf((await askRecords(1))?.data)[0]
    // A newer request may have started while the records were loading, in which case the detail
    // isn't fetched at all.
    if (!record || !isNewest()) return
    // A missing error count is taken as zero and therefore as normal. This also decides which
    // `data_type` is asked for.
    const isNormal = toNumber(record.err_count, 0) <= 0
    const { data } = await siteBoss.AC_orderCheckGetTaskDetail({
      task_detail_id: String(record.task_detail_id),
      task_id: String(record.task_id),
      data_type: isNormal ? 1 : 2,
    })
    const detail = data?.data ?? {}
    // An unknown or absent first finding leaves the open kind as it was. A late answer must not
    // switch it under a newer one.
    if (isNewest()) kind.value = firstKind(detail) ?? kind.value
    return { data: { record, detail, task: data?.task_info ?? {}, isNormal } }
  })

  return {
    check,
    kind,
    records: usePagedList(askRecords),
    /** Without a record: the latest. */
    show(record?: OrderCheckRecord) {
      chosen = record
      void check.reload()
    },
  }
}
