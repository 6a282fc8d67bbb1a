import { showToast } from 'vant'
import { onUnmounted, ref } from 'vue'
import type { TrackQuery } from '@/api/endpoints/common'
import { usePage } from '@/composables/usePage'
import { latestOnly } from '@/utils/latestOnly'
import { fetchTrack } from './fetchTrack'

/** Requests a track while the old one stays on the map. Only the latest request counts. */
export function useTrackQuestion() {
  const page = usePage()
  const newest = latestOnly()
  const isAsking = ref(false)

  /** Resolves with nothing when the request fails or is outdated. */
  async function askTrack(query: TrackQuery, wordsFor: (failure: unknown) => string) {
    const [isNewest, isHere] = [newest(), page.visit()]
    isAsking.value = true
    const found = await fetchTrack(query).catch((failure) => {
      if (isNewest() && isHere()) showToast(wordsFor(failure))
    })
    if (!isNewest()) return
    isAsking.value = false
    if (found && isHere()) return found
  }

  function giveUp() {
    newest()
    isAsking.value = false
  }
  onUnmounted(giveUp)

  return { isAsking, askTrack, giveUp }
}
