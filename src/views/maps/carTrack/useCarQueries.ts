/*
 * Asks for the history of one truck in a chosen period and turns the answer into a track to draw
 * or into its last position. Both requests go through ask, which reads the period at that moment
 * and hands on the function that words a failure. The refs returned are shared with the caller,
 * who can change period and plate between requests, while closeTrack gives up the running request
 * before it clears the view.
 */
import { showToast } from 'vant'
import { ref, shallowRef } from 'vue'
import type { Point } from '@/api/map'
import type { Track } from '@/components/maps/tracks/fetchTrack'
import { useTrackQuestion } from '@/components/maps/tracks/useTrackQuestion'
import { useCommonStore } from '@/store/common'
import { failureText } from '@/utils/failure'
import { is, type Id } from '@/utils/loose'
import { lastTwoHours } from './period'

const FAILED = '查询失败，请重试'
const NO_TRACK = '2小时内未查到该车辆信息'

/**
 * A failure of null or undefined reads as one without codes.
 */
const codesOf = (failure: unknown) => (failure ?? {}) as { status?: Id; thirdStatus?: Id }

const trackFailure = (failure: unknown) =>
  is(codesOf(failure).status, -5) ? NO_TRACK : failureText(failure, FAILED)

function positionFailure(failure: unknown) {
  const { status, thirdStatus } = codesOf(failure)
  const isUnknown = is(status, -5) && is(thirdStatus, 1006)
  return isUnknown ? '因第三方原因，未查询到该车辆轨迹信息' : failureText(failure, FAILED)
}

/** One truck's position or track in a period. Only the latest request counts, of either kind. */
export function useCarQueries(proId: () => Id) {
  const { isAsking: maskLoading, askTrack, giveUp } = useTrackQuestion()
  const period = ref(lastTwoHours())
  /** Whose track is asked for. */
  const plate = ref('')
  const track = shallowRef<Track>()
  /** The track is shown instead of the fleet's map. */
  const trackLine = ref(false)

  function ask(vclN: string, wordsFor: (failure: unknown) => string) {
    const { start_time, end_time } = period.value
    // The period stops at the minute, so 09:30 is sent as 09:30:00.
    const query = { vclN, qryBtm: `${start_time}:00`, qryEtm: `${end_time}:00`, projectId: proId() }
    return askTrack(query, wordsFor)
  }

  function closeTrack() {
    giveUp()
    trackLine.value = false
    track.value = undefined
  }

  return {
    period,
    plate,
    track,
    trackLine,
    maskLoading,
    closeTrack,

    async showTrack(of = plate.value) {
      // Another truck's track goes at once; a repeat for the same truck keeps it until the answer.
      if (of !== plate.value) track.value = undefined
      plate.value = of
      const found = await ask(of, trackFailure)
      if (!found) return
      if (!found.points.length) showToast(NO_TRACK)
      track.value = found
      trackLine.value = true
    },

    /** The last position in the period. */
    async findPosition(of: string): Promise<Point | undefined> {
      const found = await ask(of, positionFailure)
      if (!found) return
      const last = found.points[found.points.length - 1]
      // An empty list has no last point, so it ends in the message below too.
      if (last && is(found.trail_switch, 1)) return [last.longitude, last.latitude]
      showToast(useCommonStore().carCoordErrMsg[of] || '暂无该车辆位置信息')
    },
  }
}
