/*
 * Pages through truck orders that come over the app's bridge, ten at a time, and looks up one
 * picture for each row that names a path. The rows don't wait for their pictures: these arrive
 * later in a map from path to source, where a row finds its own.
 */
import { shallowRef } from 'vue'
import { ask, jsbridge, succeeded } from '@/api/jsbridge'
import { usePagedList } from '@/composables/usePagedList'
import { useProjectStore } from '@/store/project'
import { listOf } from '@/utils/loose'
import type { CarRow } from './carRows'
import { figuresLoading } from '@/components/statistics/figuresLoading'
import { hostedUrl } from '@/utils/page'

/** The trucks whose orders the phone holds, with their pictures. */
export function useHeldReleases() {
  /** By path. */
  const pictures = shallowRef<Record<string, string>>({})

  async function loadPicture(path?: string) {
    if (!path || pictures.value[path]) return
    const reply = await ask(jsbridge.getPic, { path })
    // Without a picture in the reply the hosted address is stored, so this path counts as known
    // and isn't asked for again.
    const picture = succeeded(reply) && reply?.data?.pic
    // A shallowRef notices only a new object, not a key added to the old one.
    pictures.value = { ...pictures.value, [path]: picture || hostedUrl(path) }
  }

  const list = usePagedList<CarRow>(async (page) => {
    const projectId = String(useProjectStore().Selected.id)
    const reply = await ask(jsbridge.carCountByPage, { projectId, page, pageSize: 10 })
    // No reply at all isn't an error here; only one that reports a failure is thrown.
    if (reply && !succeeded(reply)) throw reply
    const rows = listOf(reply?.data?.list)
    for (const row of rows) void loadPicture(row.out_img_path || row.in_img_path)
    // The phone doesn't tell how many there are: the last page is the empty one.
    return { data: rows }
  }, figuresLoading)

  return {
    ...list,
    pictures,
    reload({ keep = false } = {}) {
      if (!keep) pictures.value = {}
      return list.reload({ keep })
    },
  }
}
