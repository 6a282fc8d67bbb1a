/*
 * Prepares what the track map of a check needs: the query for the vehicle's track, and the site
 * drawn on the map. Both work from the detail and the task alone, and both do nothing when the
 * data they depend on is missing.
 */
import dayjs from 'dayjs'
import type { TrackQuery } from '@/api/endpoints/common'
import { pointOf, type MapView } from '@/api/map'
import { element } from '@/components/maps/element'
import { addSiteMarker } from '@/components/maps/siteMarker'
import { is } from '@/utils/loose'
import { timeText } from '@/utils/time'
import type { Check } from './useCheckResult'

type Subject = Pick<Check, 'detail' | 'task'>

/** The two hours after the exit; nothing when there is no track to ask for. */
export function checkTrackQuery({ detail, task }: Subject): TrackQuery | undefined {
  const { track_in_db, finish_time, car_plate_number } = detail
  // Only a zero in `track_in_db` rules the track out; when the field is missing, the track is
  // still asked for.
  if (is(track_in_db, 0) || !finish_time || !car_plate_number) return
  // An exit at 23:30 asks up to 01:30 of the next day, since the hours are added to the date and
  // not to the text.
  const exit = dayjs(finish_time)
  return {
    vclN: car_plate_number,
    qryBtm: timeText(exit),
    qryEtm: timeText(exit.add(2, 'hour')),
    projectId: task.project_id,
  }
}

const AROUND = {
  strokeColor: 'blue',
  strokeOpacity: 0.5,
  strokeWeight: 2,
  fillColor: '#fff',
  fillOpacity: 0.35,
}

/** The site, and the kilometre around it in which the track should begin. */
export function drawSite(map: MapView, { detail, task }: Subject) {
  const position = pointOf({ lng: task.project_lng, lat: task.project_lat })
  if (!position) return
  const lines = [`工地名称：${task.project_title ?? '-'}`, `出场时间：${detail.finish_time}`]
  const content = element('site-label', ...lines.map((line) => element('', line)))
  addSiteMarker(map, position, undefined, { offset: [-17, -35] })
  map.addMarker(position, { content, offset: [18, 0] })
  // The radius is in metres.
  map.addCircle(position, 1000, AROUND)
}
